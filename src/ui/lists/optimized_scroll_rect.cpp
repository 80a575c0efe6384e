/*
 * Shows a long list of entries through a small pool of rows. Setup builds the fixed parts once,
 * UpdateData takes the entries and sizes the content for all that scroll, and from then on each
 * change of the content's position passes through SetContentPosition to UpdateView, which gives
 * the rows their entries and places. ShowConstantItem then settles the pinned copy and hides what
 * it covers. Places are computed as distances from the edge where the list begins; Sign turns them
 * into coordinates.
 */
#include "ui/lists/optimized_scroll_rect.h"

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(OptimizedScrollRect)

using Engine::Axis;
using Engine::Vec2;

namespace {

/// Less than this isn't out of view.
constexpr float Tolerance = 0.5f;

Vec2 AlongOnly(Axis axis, float length, Vec2 across) {
  return axis == Axis::X ? Vec2{length, across.y} : Vec2{across.x, length};
}

}  // namespace

// Set-up

bool OptimizedScrollRect::Setup() {
  // A failed attempt leaves isSetUp false, so the next UpdateData tries again.
  if (isSetUp) return true;
  if (horizontal == vertical) {
    Engine::Log::Error("Please select one type. Horizontal or Vertical?");
    return false;
  }
  if (!scrollViewItemTemplate || !Content()) return false;
  // The carrier comes first because it is also the measure: its length is taken as that of every
  // scrolling row.
  carrier = MakeRow(scrollViewItemTemplate, Self());
  itemSize = LengthOf(carrier->Self());
  if (itemSize + padding <= 0) {
    Engine::Log::Error("A list's rows have no length");
    return false;
  }
  isSetUp = true;
  for (int i = 0; i < freezeItemCount; ++i) freezeItems.emplace_back(MakeRow(freezeItemTemplate, Self()));
  if (!freezeItems.empty()) freezeItemSize = LengthOf(freezeItems.front()->Self());
  if (freezeAreaSeparator) freezeAreaSeparator->SetActive(freezeItemCount > 0);
  if (hasConstantItemsAtBottomAndTop) {
    constantItem = MakeRow(scrollViewItemTemplate, Self());
    constantItem->SetIsConstantItem(true);
    constantItem->Self().SetName("OwnRow");
    Listen(constantItem->OnClick, [this] {
      // Going there would end a running move, so a tap during one does nothing.
      if (!move) GoToConstantItem(0.5f);
    });
  }
  carrier->Self().MoveToFront();
  return true;
}

OptimizedScrollViewItem& OptimizedScrollRect::MakeRow(const Engine::Template& look, Engine::Object& parent) {
  auto& row = *look.Build<OptimizedScrollViewItem>(&parent);
  row.Release();
  return row;
}

// Gives the viewport what the frozen rows leave over: with 120 frozen it becomes 120 shorter and
// shifts by 60, so a viewport with its pivot in the middle keeps its far edge. The pool only
// grows; a smaller view keeps its spare rows.
void OptimizedScrollRect::FitRows() {
  Engine::Object& view = Viewport();
  if (&view != &Self()) {
    const float frozen = FrozenLength();
    view.SetAnchors({0, 0}, {1, 1});
    view.SetSizeDelta(AlongOnly(Direction(), -frozen, {}));
    view.SetAnchoredPosition(AlongOnly(Direction(), Sign() * frozen / 2, {}));
  }
  // A view of 600 with rows of 100 gets 7, since six whole rows become five and two cut ones as
  // soon as the list is scrolled a little.
  const int seen = static_cast<int>(std::ceil(std::max(LengthOf(view), 0.f) / itemSize)) + 1;
  const auto make = [this]() -> OptimizedScrollViewItem& {
    auto& row = MakeRow(scrollViewItemTemplate, *Content());
    HangOnEdge(row.Self(), Direction(), NearEdge());
    return row;
  };
  if (seen > rows.Count()) rows.Resize(seen, make);
}

// Where everything lies

float OptimizedScrollRect::FrozenLength() const {
  return freezeAreaMargins.Total(Direction()) +
         static_cast<float>(freezeItemCount) * (freezeItemSize + freezeItemPadding);
}

float OptimizedScrollRect::FrozenStart(int index) const {
  return Start(freezeAreaMargins) + static_cast<float>(index) * (freezeItemSize + freezeItemPadding);
}

// With two frozen entries, a margin of 20, rows of 100 and padding of 10, entry 5 starts at 20 + 3
// * 110 = 350. Only meant for entries that scroll; a frozen index would count backwards from the
// margin.
float OptimizedScrollRect::RowStart(int index) const {
  return Start(margins) + static_cast<float>(index - freezeItemCount) * (itemSize + padding);
}

float OptimizedScrollRect::GetItemStartPositionFromItemIndex(int index) const {
  if (!Has(index)) return -1;
  return IsFrozen(index) ? FrozenStart(index) : FrozenLength() + RowStart(index);
}

// The content moves against the list's direction, hence the minus. A list from the top has Sign
// -1, so content moved up by 250 counts as 250 scrolled.
float OptimizedScrollRect::Scrolled() const { return -Sign() * Along(Content()->AnchoredPosition(), Direction()); }

float OptimizedScrollRect::MostScrolled() const {
  return std::max(LengthOf(*Content()) - LengthOf(Viewport()), 0.f);
}

// In a view of 600 with rows of 100, Center wants 250 before the row: one that starts at 350 needs
// 100 scrolled. Near the ends the clamp wins and the row lies off its target.
float OptimizedScrollRect::ScrolledFor(int index, TargetPosition target) const {
  const float room = LengthOf(Viewport()) - itemSize;
  float before = room / 2;
  if (target == TargetPosition::Top) before = Start(constantItemMargins);
  if (target == TargetPosition::Bottom) before = room - End(constantItemMargins);
  return std::clamp(RowStart(index) - before, 0.f, MostScrolled());
}

void OptimizedScrollRect::Place(Engine::Object& row, float start) const {
  row.SetAnchoredPosition(AlongOnly(Direction(), Sign() * start, row.AnchoredPosition()));
}

void OptimizedScrollRect::SetScrolled(float distance) {
  SetContentPosition(AlongOnly(Direction(), -Sign() * distance, Content()->AnchoredPosition()));
}

// Data

bool OptimizedScrollRect::Has(int index) const {
  // Logs an error on a bad index, so code for which "no such entry" is a normal answer compares
  // the range itself.
  if (index >= 0 && index < EntryCount()) return true;
  Engine::Log::Error("Invalid item index!");
  return false;
}

void OptimizedScrollRect::UpdateData(ScrollViewEntries to, bool reversed, int pinned) {
  if (!Setup()) return;
  entries = std::move(to);
  resting.reset();
  const bool turned = isReversed != reversed || rows.Count() == 0;
  // Must be set before FitRows and the hanging below, as NearEdge and Sign read it.
  isReversed = reversed;
  constantItemIndex = pinned;
  FitRows();
  if (turned) {
    HangOnEdge(*Content(), Direction(), NearEdge());
    HangOnEdge(carrier->Self(), Direction(), NearEdge());
    if (constantItem) HangOnEdge(constantItem->Self(), Direction(), NearEdge());
    for (const auto& item : freezeItems) HangOnEdge(item->Self(), Direction(), NearEdge());
    for (const auto& row : rows.All()) HangOnEdge(row->Self(), Direction(), NearEdge());
  }
  const int scrolling = std::max(EntryCount() - freezeItemCount, 0);
  // No gap follows the last row: ten entries with two frozen make 8 rows and 7 gaps, 870 with rows
  // of 100 and padding of 10, plus the margins.
  const float gaps = padding * static_cast<float>(std::max(scrolling - 1, 0));
  const float length = margins.Total(Direction()) + itemSize * static_cast<float>(scrolling) + gaps;
  Content()->SetSizeDelta(AlongOnly(Direction(), length, Content()->SizeDelta()));
  // The new list may be shorter than the distance scrolled so far.
  SetScrolled(std::clamp(Scrolled(), 0.f, MostScrolled()));
  ForceUpdateView();
  // Last, so that the move's onComplete already finds the new list. True keeps EndMove from
  // reordering the new entries by indices that belonged to the old ones.
  EndMove(true);
}

void OptimizedScrollRect::FillFrozenRows() {
  for (int i = 0; i < freezeItemCount; ++i) {
    OptimizedScrollViewItem& row = *freezeItems[static_cast<std::size_t>(i)];
    if (i >= EntryCount()) {
      row.Release();
      continue;
    }
    row.Self().SetActive(true);
    Place(row.Self(), FrozenStart(i));
    row.UpdateItemData(i, entries[static_cast<std::size_t>(i)]);
  }
}

void OptimizedScrollRect::ForceUpdateView() {
  if (!isSetUp) return;
  rows.Forget();
  FillFrozenRows();
  UpdateView();
}

void OptimizedScrollRect::SetConstantItemIndex(int index) {
  constantItemIndex = index;
  ForceUpdateView();
}

void OptimizedScrollRect::SetScrollViewMargins(const Engine::Edges& to) {
  // Finishes a move while its order can still be applied; the EndMove inside UpdateData would take
  // the entries as they are.
  EndMove();
  margins = to;
  UpdateData(std::move(entries), isReversed, constantItemIndex);
}

void OptimizedScrollRect::SetConstantItemMargins(const Engine::Edges& to) {
  constantItemMargins = to;
  ForceUpdateView();
}

void OptimizedScrollRect::UpdateScrollHeight(float height) {
  if (!vertical) return Engine::Log::Error("Scroll rect type is not vertical!");
  Self().SetSize({Self().Size().x, height});
  OnRectChanged();
}

void OptimizedScrollRect::OnRectChanged() {
  if (!isSetUp || rows.Count() == 0) return;
  FitRows();
  if (resting) {
    // Not StopScroll, which would clear `resting` just before it is read.
    StopMovement();
    SetScrolled(ScrolledFor(resting->first, resting->second));
  }
  UpdateView();
}

OptimizedScrollViewItemData* OptimizedScrollRect::GetViewItemDataFromIndex(int index) const {
  return Has(index) ? entries[static_cast<std::size_t>(index)].get() : nullptr;
}

// View

void OptimizedScrollRect::SetContentPosition(Vec2 anchored) {
  NestedScrollRect::SetContentPosition(anchored);
  UpdateView();
}

// With two frozen entries, no margin and a pitch of 110, 250 scrolled gives floor(2.27) + 2, so
// entry 4 comes first. The clamp covers pulling past either end: 20 entries and 7 rows never start
// later than 13. When the list is shorter than the pool, it starts at the first entry that isn't
// frozen.
void OptimizedScrollRect::UpdateView() {
  if (!isSetUp) return;
  const int last = std::max(freezeItemCount, EntryCount() - rows.Count());
  const float passed = std::floor((Scrolled() - Start(margins)) / (itemSize + padding));
  const float first = std::clamp(passed + static_cast<float>(freezeItemCount), static_cast<float>(freezeItemCount),
                                 static_cast<float>(last));
  rows.Show(entries, static_cast<int>(first), EntryCount(),
            [this](OptimizedScrollViewItem& row, int entry) { Place(row.Self(), RowStart(entry)); });
  // After Show, because covering goes by the entries that the rows hold now.
  if (constantItem) ShowConstantItem();
}

OptimizedScrollViewItem* OptimizedScrollRect::GetScrollViewItemFromIndex(int index) const {
  // The copy is asked first, since the entry's own row is switched off while it shows.
  if (constantItem && constantItem->Self().IsActive() && constantItem->ItemIndex() == index)
    return constantItem.Get();
  // IsFrozen is true for negative indices as well, so the range needs its own check.
  if (IsFrozen(index) && index >= 0 && index < EntryCount())
    return freezeItems[static_cast<std::size_t>(index)].Get();
  return rows.Find(index);
}

std::vector<OptimizedScrollViewItem*> OptimizedScrollRect::VisibleItems() const {
  std::vector<OptimizedScrollViewItem*> visible;
  for (const auto& item : freezeItems)
    if (item->Self().IsActive()) visible.push_back(item.Get());
  // The pool reaches past the view, so an active row may still be out of sight.
  for (const auto& row : rows.All())
    if (row->Self().IsActive() && IsVisible(row->Self())) visible.push_back(row.Get());
  if (constantItem && constantItem->Self().IsActive()) visible.push_back(constantItem.Get());
  return visible;
}

// The pinned entry

TargetPosition OptimizedScrollRect::GetConstantItemTargetPosition() const {
  // Also catches -1, the value for no pinned entry.
  if (IsFrozen(constantItemIndex)) return TargetPosition::Center;
  // With no margins, a view of 600 and rows of 100, an entry starting at 800 with 100 scrolled has
  // 700 before it and -200 after it: Top, the view lies ahead of it. A row that is only partly cut
  // off counts as out of view too.
  const float before = RowStart(constantItemIndex) - Scrolled(), after = LengthOf(Viewport()) - before - itemSize;
  if (after < End(constantItemMargins) - Tolerance) return TargetPosition::Top;
  if (before < Start(constantItemMargins) - Tolerance) return TargetPosition::Bottom;
  return TargetPosition::Center;
}

void OptimizedScrollRect::ShowConstantItem() {
  const bool exists = constantItemIndex >= 0 && constantItemIndex < EntryCount();
  const TargetPosition pinned = exists ? GetConstantItemTargetPosition() : TargetPosition::Center;
  if (pinned == TargetPosition::Center) {
    if (constantItem->ItemIndex() >= 0) constantItem->Release();
  } else {
    const auto& entry = entries[static_cast<std::size_t>(constantItemIndex)];
    constantItem->Self().SetActive(true);
    // This runs at every scroll step, so the copy is filled only when its index or its data object
    // changes.
    if (constantItem->ItemIndex() != constantItemIndex || constantItem->ScrollViewItemData() != entry.get())
      constantItem->UpdateItemData(constantItemIndex, entry);
    Place(constantItem->Self(), pinned == TargetPosition::Bottom
                                    ? FrozenLength() + Start(constantItemMargins)
                                    : LengthOf(Self()) - itemSize - End(constantItemMargins));
  }
  // Sets each filled row both ways, so rows that were covered before come back once the copy
  // leaves.
  for (const auto& row : rows.All())
    if (row->ItemIndex() >= 0) row->Self().SetActive(!IsCovered(*row, pinned));
}

bool OptimizedScrollRect::IsCovered(const OptimizedScrollViewItem& row, TargetPosition pinned) const {
  if (pinned == TargetPosition::Center) return false;
  if (row.ItemIndex() == constantItemIndex) return true;
  // Without the mask only the entry's own row is hidden, so that it isn't seen twice. With it,
  // rows sticking out past the copy's place go too: at the far edge of a 600 view without margins,
  // those starting beyond 500.
  if (!maskScrollItemsWhenConstantItemActive) return false;
  const float before = RowStart(row.ItemIndex()) - Scrolled();
  if (pinned == TargetPosition::Bottom) return before < Start(constantItemMargins);
  return before > LengthOf(Viewport()) - itemSize - End(constantItemMargins);
}

void OptimizedScrollRect::GoToConstantItem(float seconds, std::function<void()> onComplete) {
  if (!isSetUp || !Has(constantItemIndex)) return;
  // The row arrives where its copy was.
  TargetPosition target = GetConstantItemTargetPosition();
  // As an answer Top means that the view lies before the entry, with the copy at the far edge; as
  // a target it means the near edge. Hence the swap.
  if (target != TargetPosition::Center)
    target = target == TargetPosition::Top ? TargetPosition::Bottom : TargetPosition::Top;
  SetItemPositionFromItemIndex(constantItemIndex, seconds, Engine::Ease::InOutSine, target, nullptr,
                               std::move(onComplete));
}

}  // namespace UI
