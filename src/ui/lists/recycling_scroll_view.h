#pragma once

#include <boost/describe/class.hpp>
#include <functional>

#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/motion/tween.h"
#include "ui/lists/recycled_rows.h"

namespace UI {

class ScrollJumpButtons;

/// A list of any length, from the top down or from the bottom up, whose first and last rows can look different: a
/// road with a beginning and an end. It glides to entries, and can have buttons that lead back to the selected one.
/// `OptimizedScrollRect` is the list for standings.
class RecyclingScrollView : public Engine::ScrollRect {
 public:
  Engine::Event<int> OnItemClicked;

  void UpdateData(ScrollViewEntries entries);
  /// For the jump buttons; it gives a negative number while nothing is selected.
  void SetSelectedIndexProvider(std::function<int()> provider);

  // Going to an entry: into the middle of the view, as far as the ends allow. Speeds are units a second; 0 jumps.
  void SetItemPositionFromItemIndex(int itemIndex);
  void ScrollToItemSmooth(int itemIndex, float pixelsPerSecond);
  void ScrollToNormalizedSmooth(float targetNormalized, float pixelsPerSecond);
  void ScrollToVisualTopSmooth(float pixelsPerSecond) { ScrollToItemSmooth(VisualTopDataIndex(), pixelsPerSecond); }
  void ScrollToVisualBottomSmooth(float pixelsPerSecond) {
    ScrollToItemSmooth(VisualBottomDataIndex(), pixelsPerSecond);
  }

  // Questions
  /// How far above the middle of the view the entry's own middle lies; below 0 when it lies below.
  float CompareItemToViewportCenter(int itemIndex) const;
  bool IsItemAboveViewportCenter(int itemIndex) const { return CompareItemToViewportCenter(itemIndex) > 0; }
  bool IsItemBelowViewportCenter(int itemIndex) const { return CompareItemToViewportCenter(itemIndex) < 0; }
  bool IsScrollable() const;
  bool IsAtVisualTop() const;
  bool IsAtVisualBottom() const;
  int VisualTopDataIndex() const { return isReversed ? LastIndex() : 0; }
  int VisualBottomDataIndex() const { return isReversed ? 0 : LastIndex(); }
  const std::vector<Engine::Ref<OptimizedScrollViewItem>>& ScrollViewItems() const { return rows.All(); }
  OptimizedScrollViewItem* HeadItem() const { return head.Get(); }
  OptimizedScrollViewItem* TailItem() const { return tail.Get(); }

  void OnPotentialDrag(const Engine::PointerEvent& event) override;
  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnScroll(const Engine::PointerEvent& event) override;
  void SetContentPosition(Engine::Vec2 anchored) override;

 protected:
  void OnRectChanged() override;
  void OnLateUpdate() override;
  bool Flies() const override { return scroll.IsRunning() || ScrollRect::Flies(); }

 private:
  int Count() const { return static_cast<int>(entries.size()); }
  int LastIndex() const { return std::max(Count() - 1, 0); }
  // The entries between the first and the last, where these have rows of their own.
  int FirstMiddleIndex() const { return head ? 1 : 0; }
  int MiddleEnd() const { return Count() - (tail && Count() > FirstMiddleIndex() ? 1 : 0); }

  // Lengths count from where the list begins.
  float Offset(int index) const;
  float Height(int index) const;
  float Scrolled() const;
  float MostScrolled() const;
  float NormalizedFor(int index) const;

  bool MakeRows();
  OptimizedScrollViewItem& MakeRow(const Engine::Template& look);
  void ShowEnd(OptimizedScrollViewItem* row, int index, bool used);
  void Place(OptimizedScrollViewItem& row, int index) const;
  void RefreshContent();
  void RefreshVisibleItems();
  /// By the player's hand.
  void StartMoving();
  void Settle();

  Engine::Template scrollViewItemTemplate, headItemTemplate, tailItemTemplate;
  float itemSpacing = 10;
  Engine::Edges padding;
  bool isReversed = false;
  Engine::Ref<ScrollJumpButtons> jumpButtons;

  ScrollViewEntries entries;
  RecycledRows rows;
  Engine::Ref<OptimizedScrollViewItem> head, tail;
  float itemHeight = 0, headHeight = 0, tailHeight = 0;
  Engine::Tween scroll;
  /// It still moves after a finger or a glide.
  bool isSettling = false;
  BOOST_DESCRIBE_CLASS(RecyclingScrollView, (Engine::ScrollRect), (), (),
                       (scrollViewItemTemplate, headItemTemplate, tailItemTemplate, itemSpacing, padding,
                        isReversed, jumpButtons))
};

}  // namespace UI
