/*
 * Scrolls the list to an entry, at once or over time, and moves an entry to another index before
 * the user's eyes. Such a move is a scroll to the destination, then Glide, then EndMove, and
 * `move` is set meanwhile. StopScroll ends a running move, and each new scroll by code begins with
 * it. The entries are reordered when Glide starts, or by EndMove if it never did.
 */
#include <algorithm>
#include <utility>

#include "ui/lists/optimized_scroll_rect.h"

namespace UI {

using Engine::Ease;

// Scrolling

void OptimizedScrollRect::SetItemPositionFromItemIndex(int index, TargetPosition target) {
  if (!isSetUp || !Has(index)) return;
  StopScroll();
  SetScrolled(ScrolledFor(index, target));
  // Set after StopScroll, which clears it.
  resting = {index, target};
}

void OptimizedScrollRect::SetItemPositionFromItemIndex(int index, float seconds, Ease ease, TargetPosition target,
                                                       RowAction onUpdate, std::function<void()> onComplete) {
  if (!isSetUp || !Has(index)) return;
  // Here onComplete runs before the call returns.
  if (seconds <= 0) {
    SetItemPositionFromItemIndex(index, target);
    if (onComplete) onComplete();
    return;
  }
  StopScroll();
  const auto step = [this, onUpdate = std::move(onUpdate)](double distance) {
    SetScrolled(static_cast<float>(distance));
    // Looked up at each step, because scrolling can pass the entry from its row to the copy or
    // back.
    OptimizedScrollViewItem* pinned = onUpdate ? GetScrollViewItemFromIndex(constantItemIndex) : nullptr;
    if (pinned) onUpdate(*pinned);
  };
  scroll = Engine::Animate(*this, Scrolled(), ScrolledFor(index, target), seconds, step);
  scroll.SetEase(ease);
  if (onComplete) scroll.OnComplete(std::move(onComplete));
}

void OptimizedScrollRect::StopScroll() {
  EndMove();
  scroll.Kill();
  resting.reset();
  StopMovement();
}

void OptimizedScrollRect::OnBeginDrag(const Engine::PointerEvent& event) {
  if (!move) StopScroll();
  // The base still gets the start during a move, so that a drag meant for the parents reaches
  // them; the list's own part is ended right after.
  NestedScrollRect::OnBeginDrag(event);
  if (move) EndOwnDrag();
}

void OptimizedScrollRect::OnScroll(const Engine::PointerEvent& event) {
  if (move) return;
  StopScroll();
  NestedScrollRect::OnScroll(event);
}

// An entry that goes to another place

void OptimizedScrollRect::MoveIndexOfScrollViewItemWithAnimation(int from, int to, TargetPosition target,
                                                                 float scrollSeconds, float moveSeconds,
                                                                 RowAction onMoving,
                                                                 std::function<void()> onComplete) {
  if (!isSetUp || !Has(from) || !Has(to)) return;
  EndOwnDrag();
  const auto leave = [=, this] { Glide(from, to, moveSeconds, onMoving).OnComplete([this] { EndMove(); }); };
  SetItemPositionFromItemIndex(to, scrollSeconds, Ease::OutQuad, target, onMoving, leave);
  // Only now, since the scroll above begins with StopScroll, which would end this move at once if
  // it were already set.
  move = {from, to, std::move(onComplete)};
}

void OptimizedScrollRect::EndMove(bool hasNewEntries) {
  if (!move) return;
  // Emptied first, so that a nested EndMove returns and onComplete can start another move.
  const Move ended = *std::exchange(move, std::nullopt);
  scroll.Kill();
  // A carrier without an entry shows that Glide hasn't begun, so the order is still the old one.
  // Otherwise Glide has already changed it, and a second MoveEntry would shift the entries again.
  if (!hasNewEntries && carrier->ItemIndex() < 0) MoveEntry(ended.from, ended.to);
  // Tweens left running would pull the rows away from where ForceUpdateView puts them.
  for (const auto& row : rows.All()) Engine::KillTweens(row->Self());
  for (const auto& row : freezeItems) Engine::KillTweens(row->Self());
  Engine::KillTweens(carrier->Self());
  carrier->Release();
  ForceUpdateView();
  if (ended.onComplete) ended.onComplete();
}

namespace {

/// Where an entry is after another one has left its place for a new one.
int IndexAfterMove(int index, int from, int to) {
  if (index == from) return to;
  if (to < from) return index >= to && index < from ? index + 1 : index;
  return index > from && index <= to ? index - 1 : index;
}

}  // namespace

void OptimizedScrollRect::MoveEntry(int from, int to) {
  const auto at = [this](int index) { return entries.begin() + index; };
  if (to < from)
    std::rotate(at(to), at(from), at(from + 1));
  else
    std::rotate(at(from), at(from + 1), at(to + 1));
  const int step = to < from ? 1 : -1;
  // Walks the passed entries at their new places: for 5 to 2 those at 3, 4 and 5, each rank going
  // up by one.
  for (int i = to + step; i != from + step; i += step) {
    OptimizedScrollViewItemData& passed = *entries[static_cast<std::size_t>(i)];
    passed.SetRank(passed.Rank() + step);
  }
  constantItemIndex = IndexAfterMove(constantItemIndex, from, to);
}

Engine::Tween OptimizedScrollRect::Glide(int from, int to, float seconds, RowAction onMoving) {
  // Seen from the list's own edge; from beyond the view it comes from where its pinned copy was.
  const auto seenAt = [this](int index) {
    return IsFrozen(index) ? FrozenStart(index) : FrozenLength() + RowStart(index) - Scrolled();
  };
  const float start = std::clamp(seenAt(from), 0.f, std::max(LengthOf(Self()) - itemSize, 0.f));
  const auto glide = [&](OptimizedScrollViewItem& row, float place) {
    Engine::Vec2 goal{Engine::Same, Engine::Same};
    (horizontal ? goal.x : goal.y) = Sign() * place;
    return Engine::AnchorTo(row.Self(), goal, seconds).SetEase(Ease::OutSine);
  };
  const auto makeRoom = [&](OptimizedScrollViewItem& row, auto placeOf) {
    // The carrier stands in for this row. The others keep their old indices while they glide,
    // until EndMove redraws them.
    if (row.ItemIndex() == from) return row.Self().SetActive(false);
    const int index = IndexAfterMove(row.ItemIndex(), from, to);
    if (row.ItemIndex() >= 0 && index != row.ItemIndex()) glide(row, placeOf(index));
  };
  for (const auto& row : rows.All()) makeRoom(*row, [this](int index) { return RowStart(index); });
  for (const auto& row : freezeItems) makeRoom(*row, [this](int index) { return FrozenStart(index); });
  if (constantItem) constantItem->Self().SetActive(false);

  // Before the carrier is filled, which reads the entry at its new index.
  MoveEntry(from, to);
  carrier->Self().SetActive(true);
  carrier->UpdateItemData(to, entries[static_cast<std::size_t>(to)]);
  Place(carrier->Self(), start);
  const Engine::Tween way = glide(*carrier, seenAt(to));
  if (onMoving) way.OnUpdate([this, onMoving = std::move(onMoving)] { onMoving(*carrier); });
  return way;
}

}  // namespace UI
