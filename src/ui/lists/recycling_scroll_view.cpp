/*
 * Shows a list of any length with just enough rows to cover the viewport, plus optional rows of
 * their own for the first and last entry. New entries or a new rect lead through `MakeRows` to
 * `RefreshContent`, which sizes the content as if every entry had a row; each content move then
 * leads to `RefreshVisibleItems`, which picks the window of entries. Positions are computed from
 * the start of the list, and `isReversed` turns them over only where they meet the canvas. Drags,
 * wheel turns and glides set `isSettling`, which `Settle` clears when it tells the jump buttons.
 */
#include "ui/lists/recycling_scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/data/register.h"
#include "ui/lists/scroll_jump_buttons.h"

namespace UI {

COMPONENT(RecyclingScrollView)

using Engine::Axis;

namespace {

/// Shares of the way that count as its end, and lengths that count as none.
constexpr float EdgeEpsilon = 0.0005f;
/// Units a second.
constexpr float SettleVelocityThreshold = 5;

}  // namespace

// Rows

bool RecyclingScrollView::MakeRows() {
  if (!scrollViewItemTemplate || !Content()) return false;
  const float height = Viewport().Size().y;
  if (height <= 0) return false;
  // The template's height is measured once on a row built for that purpose; the later arithmetic
  // divides by height plus spacing, so their sum must be above 0.
  if (itemHeight <= 0) {
    auto& first = MakeRow(scrollViewItemTemplate);
    itemHeight = first.Self().Size().y;
    first.Self().Destroy();
  }
  if (itemHeight <= 0 || itemHeight + itemSpacing <= 0) return false;
  if (headItemTemplate && !head) {
    head = MakeRow(headItemTemplate);
    headHeight = head->Self().Size().y;
  }
  if (tailItemTemplate && !tail) {
    tail = MakeRow(tailItemTemplate);
    tailHeight = tail->Self().Size().y;
  }
  // A viewport of 1000 with rows of 90 and spacing of 10 needs 10 + 2 = 12: a partly scrolled view
  // can touch 11, and one is spare.
  const int needed = static_cast<int>(std::ceil(height / (itemHeight + itemSpacing))) + 2;
  rows.Resize(needed, [this]() -> OptimizedScrollViewItem& { return MakeRow(scrollViewItemTemplate); });
  return true;
}

OptimizedScrollViewItem& RecyclingScrollView::MakeRow(const Engine::Template& look) {
  auto& row = *look.Build<OptimizedScrollViewItem>(Content());
  HangOnEdge(row.Self(), Axis::Y, isReversed ? 0 : 1);
  Listen(row.OnClick, [this](int index) { OnItemClicked(index); });
  row.Release();
  return row;
}

// A single entry goes to the head if there is one, because `MiddleEnd` leaves the tail out then.
float RecyclingScrollView::Height(int index) const {
  if (head && index == 0) return headHeight;
  return index >= MiddleEnd() ? tailHeight : itemHeight;
}

// With a top padding of 20, a head of 200, rows of 90 and spacing of 10, entry 3 begins at 20 +
// 200 + 2 * 90 + 3 * 10 = 430.
float RecyclingScrollView::Offset(int index) const {
  const float begin = isReversed ? padding.bottom : padding.top;
  if (index == 0) return begin;
  // Only the first can be of another height among those before.
  return begin + Height(0) + static_cast<float>(index - 1) * itemHeight + static_cast<float>(index) * itemSpacing;
}

void RecyclingScrollView::Place(OptimizedScrollViewItem& row, int index) const {
  // The row stretches across the content, so its width is given as a difference. Paddings of 30
  // left and 10 right make it 40 narrower and shift its middle by 10.
  row.Self().SetSizeDelta({-padding.Total(Axis::X), Height(index)});
  const float offset = Offset(index);
  row.Self().SetAnchoredPosition({(padding.left - padding.right) / 2, isReversed ? offset : -offset});
}

void RecyclingScrollView::ShowEnd(OptimizedScrollViewItem* row, int index, bool used) {
  if (!row) return;
  if (!used) return row->Release();
  row->Self().SetActive(true);
  Place(*row, index);
  row->UpdateItemData(index, entries[static_cast<std::size_t>(index)]);
}

// Content

void RecyclingScrollView::UpdateData(ScrollViewEntries to) {
  entries = std::move(to);
  if (MakeRows()) RefreshContent();
}

void RecyclingScrollView::RefreshContent() {
  const float length = Count() > 0
                           ? Offset(Count() - 1) + Height(Count() - 1) + (isReversed ? padding.top : padding.bottom)
                           : padding.Total(Axis::Y);
  const float edge = isReversed ? 0 : 1;
  // Hanging puts the content back to position 0 along the list, so it is done only when the edge
  // is wrong; otherwise a refresh would lose the player's place.
  if (Content()->AnchorMin().y != edge || Content()->Pivot().y != edge) HangOnEdge(*Content(), Axis::Y, edge);
  Content()->SetSizeDelta({Content()->SizeDelta().x, length});
  ShowEnd(head.Get(), 0, Count() > 0);
  ShowEnd(tail.Get(), Count() - 1, MiddleEnd() < Count());
  // The window may begin at the same entry as before while the entries or places differ, and
  // `Show` would then do nothing.
  rows.Forget();
  RefreshVisibleItems();
}

void RecyclingScrollView::RefreshVisibleItems() {
  if (rows.Count() == 0) return;
  // The last window still fills all rows: 50 entries with head and tail and 12 rows give 49 - 12 =
  // 37, so it shows 37 to 48.
  const int first = FirstMiddleIndex(), last = std::max(first, MiddleEnd() - rows.Count());
  // With entry 1 at 230 and a step of 100, a scroll of 1234 has passed 10 entries, so the window
  // begins at 11, which lies at 1230.
  const float passed = std::floor((Scrolled() - Offset(first)) / (itemHeight + itemSpacing));
  const float lead =
      std::clamp(passed + static_cast<float>(first), static_cast<float>(first), static_cast<float>(last));
  rows.Show(entries, static_cast<int>(lead), MiddleEnd(),
            [this](OptimizedScrollViewItem& row, int index) { Place(row, index); });
}

void RecyclingScrollView::SetContentPosition(Engine::Vec2 anchored) {
  ScrollRect::SetContentPosition(anchored);
  RefreshVisibleItems();
}

void RecyclingScrollView::OnRectChanged() {
  // Entries that came while the viewport had no height get their rows here, and a changed height
  // changes how many rows are needed.
  if (!entries.empty() && MakeRows()) RefreshContent();
}

// Positions

float RecyclingScrollView::MostScrolled() const {
  return Content() ? std::max(Content()->Size().y - Viewport().Size().y, 0.f) : 0;
}

// Position 1 is the visual top. With 800 to scroll, 0.75 means 200 from the start of a list that
// runs down, and 600 in a reversed one. The clamp ignores any pull past the ends.
float RecyclingScrollView::Scrolled() const {
  const float position = std::clamp(NormalizedPosition().y, 0.f, 1.f);
  return MostScrolled() * (isReversed ? position : 1 - position);
}

bool RecyclingScrollView::IsScrollable() const { return MostScrolled() > EdgeEpsilon; }
bool RecyclingScrollView::IsAtVisualTop() const { return NormalizedPosition().y >= 1 - EdgeEpsilon; }
bool RecyclingScrollView::IsAtVisualBottom() const { return NormalizedPosition().y <= EdgeEpsilon; }

float RecyclingScrollView::NormalizedFor(int index) const {
  const float most = MostScrolled();
  if (most <= 0) return isReversed ? 0 : 1;
  // An entry at 1230, 90 high, in a viewport of 1000 needs a scroll of 1230 + 45 - 500 = 775; out
  // of 3100 that is a share of 0.25, so 0.75 in a list that runs down.
  const float scrolled = Offset(index) + Height(index) / 2 - Viewport().Size().y / 2;
  const float share = std::clamp(scrolled, 0.f, most) / most;
  return isReversed ? share : 1 - share;
}

float RecyclingScrollView::CompareItemToViewportCenter(int itemIndex) const {
  if (rows.Count() == 0 || entries.empty()) return 0;
  const int index = std::clamp(itemIndex, 0, LastIndex());
  // Positive when the entry lies further along the list, which is below the middle unless the list
  // is reversed; hence the sign below.
  const float beyond = Offset(index) + Height(index) / 2 - (Scrolled() + Viewport().Size().y / 2);
  return isReversed ? beyond : -beyond;
}

// Moving

void RecyclingScrollView::SetItemPositionFromItemIndex(int itemIndex) { ScrollToItemSmooth(itemIndex, 0); }

void RecyclingScrollView::ScrollToItemSmooth(int itemIndex, float pixelsPerSecond) {
  if (rows.Count() == 0 || entries.empty()) return;
  ScrollToNormalizedSmooth(NormalizedFor(std::clamp(itemIndex, 0, LastIndex())), pixelsPerSecond);
}

void RecyclingScrollView::ScrollToNormalizedSmooth(float target, float pixelsPerSecond) {
  scroll.Kill();
  const float distance = std::abs(target - NormalizedPosition().y) * MostScrolled();
  if (pixelsPerSecond <= 0 || distance <= EdgeEpsilon) return SetNormalizedPosition(Axis::Y, target);
  // Set without `StartMoving`, so a glide brings no jump buttons up, yet they are told when it
  // ends.
  isSettling = true;
  StopMovement();
  // The speed is an average: 1600 units at 2000 a second take 0.8 seconds, and the easing begins
  // faster and ends slower.
  scroll = Engine::Animate(*this, NormalizedPosition().y, target, distance / pixelsPerSecond,
                           [this](double to) { SetNormalizedPosition(Axis::Y, static_cast<float>(to)); });
  scroll.SetEase(Engine::Ease::OutCubic).OnComplete([this] { Settle(); });
}

void RecyclingScrollView::OnPotentialDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnPotentialDrag(event);
  scroll.Kill();
}

void RecyclingScrollView::OnBeginDrag(const Engine::PointerEvent& event) {
  ScrollRect::OnBeginDrag(event);
  // Asked after the base class has handled the event, since it may not take up the drag.
  if (IsDragged()) StartMoving();
}

void RecyclingScrollView::OnScroll(const Engine::PointerEvent& event) {
  StartMoving();
  ScrollRect::OnScroll(event);
}

void RecyclingScrollView::StartMoving() {
  scroll.Kill();
  isSettling = true;
  if (jumpButtons) jumpButtons->OnScrollStarted();
}

void RecyclingScrollView::OnLateUpdate() {
  ScrollRect::OnLateUpdate();
  // Reports rest once per movement, when neither a finger nor a glide holds the list and its speed
  // has run down. A glide that a touch cut short ends here too.
  if (isSettling && !IsDragged() && !scroll.IsRunning() && std::abs(velocity.y) <= SettleVelocityThreshold)
    Settle();
}

void RecyclingScrollView::Settle() {
  isSettling = false;
  if (jumpButtons) jumpButtons->OnScrollSettled();
}

void RecyclingScrollView::SetSelectedIndexProvider(std::function<int()> provider) {
  if (!jumpButtons) return;
  // Buttons without a list ignore its scrolling, so they are bound before they get the provider.
  jumpButtons->Bind(*this);
  jumpButtons->SetSelectedIndexProvider(std::move(provider));
}

}  // namespace UI
