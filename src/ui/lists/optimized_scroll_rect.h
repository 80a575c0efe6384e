#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <functional>
#include <optional>
#include <utility>

#include "engine/canvas/layout.h"
#include "engine/motion/tween.h"
#include "ui/lists/nested_scroll_rect.h"
#include "ui/lists/recycled_rows.h"

namespace UI {

/// Where in the view an entry comes to lie; or, for the pinned row, where the view lies seen from its entry.
enum class TargetPosition { Center, Bottom, Top };
BOOST_DESCRIBE_ENUM(TargetPosition, Center, Bottom, Top)

/// A list of any length that needs only as many rows as can be seen. It scrolls one way, and may run from its far
/// edge. The first entries can be frozen: they stand before the others and never scroll. One entry can be pinned:
/// while it is out of view, a copy of its row stays at the edge beyond which it lies, and a tap on that goes there.
///
/// `kit/long_list` is its template. Only the rows' own template must be named: a class of the feature, derived from
/// `OptimizedScrollViewItem`, whose size along the list counts.
///   list->UpdateData(standings, false, playersPlace);
///   list->SetItemPositionFromItemIndex(playersPlace, TargetPosition::Center);
class OptimizedScrollRect : public NestedScrollRect {
 public:
  using RowAction = std::function<void(OptimizedScrollViewItem& row)>;

  /// `isReversed`: from the lower or right edge on. The pinned entry: -1 for none.
  void UpdateData(ScrollViewEntries entries, bool isReversed = false, int constantItemIndex = -1);
  /// Draws all rows anew.
  void ForceUpdateView();
  void SetConstantItemIndex(int index);
  void SetScrollViewMargins(const Engine::Edges& to);
  void SetConstantItemMargins(const Engine::Edges& to);
  /// Of the list's own rectangle.
  void UpdateScrollHeight(float height);

  // Going to an entry, as near as the ends allow
  void SetItemPositionFromItemIndex(int index, TargetPosition target);
  /// `onUpdate` gets the pinned entry's row at every step.
  void SetItemPositionFromItemIndex(int index, float seconds, Engine::Ease ease, TargetPosition target,
                                    RowAction onUpdate = nullptr, std::function<void()> onComplete = nullptr);
  void GoToConstantItem(float seconds, std::function<void()> onComplete = nullptr);
  void StopScroll();

  /// Goes to where an entry will be, then lets it glide there while those between make room. Ranks go along, but
  /// the moved entry's own is the caller's. Meanwhile the list can't be dragged. Whoever scrolls it by code, or
  /// gives it other entries, ends the move at once; `onComplete` comes in any case.
  void MoveIndexOfScrollViewItemWithAnimation(int from, int to, TargetPosition target, float scrollSeconds,
                                              float moveSeconds, RowAction onMoving = nullptr,
                                              std::function<void()> onComplete = nullptr);

  // Questions
  int EntryCount() const { return static_cast<int>(entries.size()); }
  OptimizedScrollViewItemData* GetViewItemDataFromIndex(int index) const;
  /// What shows it now: a row, or the pinned copy. None when it is out of view.
  OptimizedScrollViewItem* GetScrollViewItemFromIndex(int index) const;
  /// All that are in view, the pinned copy last.
  std::vector<OptimizedScrollViewItem*> VisibleItems() const;
  const std::vector<Engine::Ref<OptimizedScrollViewItem>>& ScrollViewItems() const { return rows.All(); }
  /// From the list's start, with everything scrolled back; -1 for an entry that doesn't exist.
  float GetItemStartPositionFromItemIndex(int index) const;
  TargetPosition GetConstantItemTargetPosition() const;

  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnScroll(const Engine::PointerEvent& event) override;
  void SetContentPosition(Engine::Vec2 anchored) override;

 protected:
  void OnCreate() override { Setup(); }
  void OnRectChanged() override;
  Engine::Vec2 Sensitivity() const override { return {horizontalScrollSensitivity, verticalScrollSensitivity}; }

 private:
  // Lengths count along the list, from the edge where it begins.
  Engine::Axis Direction() const { return horizontal ? Engine::Axis::X : Engine::Axis::Y; }
  float NearEdge() const { return horizontal == isReversed ? 1.f : 0.f; }
  /// Whether coordinates grow or fall along the list.
  float Sign() const { return NearEdge() == 0 ? 1.f : -1.f; }
  float Start(const Engine::Edges& edges) const { return edges.Start(Direction()); }
  float End(const Engine::Edges& edges) const { return edges.Total(Direction()) - Start(edges); }
  float LengthOf(const Engine::Object& object) const { return Along(object.Size(), Direction()); }
  float FrozenLength() const;
  float FrozenStart(int index) const;
  /// Inside the content.
  float RowStart(int index) const;
  float Scrolled() const;
  float MostScrolled() const;
  float ScrolledFor(int index, TargetPosition target) const;
  void Place(Engine::Object& row, float start) const;
  void SetScrolled(float distance);

  bool Setup();
  bool Has(int index) const;
  bool IsFrozen(int index) const { return index < freezeItemCount; }
  OptimizedScrollViewItem& MakeRow(const Engine::Template& look, Engine::Object& parent);
  void FillFrozenRows();
  void FitRows();
  void UpdateView();
  void ShowConstantItem();
  bool IsCovered(const OptimizedScrollViewItem& row, TargetPosition pinned) const;
  void MoveEntry(int from, int to);
  Engine::Tween Glide(int from, int to, float seconds, RowAction onMoving);
  /// `hasNewEntries`: they stand as they were given.
  void EndMove(bool hasNewEntries = false);

  Engine::Template scrollViewItemTemplate, freezeItemTemplate;
  Engine::Edges margins, freezeAreaMargins, constantItemMargins;
  float padding = 10, freezeItemPadding = 10;
  int freezeItemCount = 0;
  /// Seen only with frozen rows.
  Engine::Ref<Engine::Object> freezeAreaSeparator;
  bool hasConstantItemsAtBottomAndTop = false;
  /// For rows that one can see through or past.
  bool maskScrollItemsWhenConstantItemActive = false;
  float horizontalScrollSensitivity = 1, verticalScrollSensitivity = 1;

  ScrollViewEntries entries;
  RecycledRows rows;
  std::vector<Engine::Ref<OptimizedScrollViewItem>> freezeItems;
  /// The pinned copy, and what carries an entry on its way to another place.
  Engine::Ref<OptimizedScrollViewItem> constantItem, carrier;
  int constantItemIndex = -1;
  float itemSize = 0, freezeItemSize = 0;
  bool isReversed = false, isSetUp = false;
  Engine::Tween scroll;
  /// The entry that was gone to, until the list is moved on: a window of another size shows it, too.
  std::optional<std::pair<int, TargetPosition>> resting;
  /// An entry on its way to another place, or about to leave.
  struct Move {
    int from, to;
    std::function<void()> onComplete;
  };
  std::optional<Move> move;
  BOOST_DESCRIBE_CLASS(OptimizedScrollRect, (NestedScrollRect), (), (),
                       (scrollViewItemTemplate, freezeItemTemplate, margins, freezeAreaMargins, constantItemMargins,
                        padding, freezeItemPadding, freezeItemCount, freezeAreaSeparator,
                        hasConstantItemsAtBottomAndTop, maskScrollItemsWhenConstantItemActive,
                        horizontalScrollSensitivity, verticalScrollSensitivity))
};

}  // namespace UI
