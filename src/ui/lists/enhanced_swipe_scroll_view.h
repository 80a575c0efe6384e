#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <vector>

#include "engine/canvas/scroll_rect.h"
#include "engine/core/task.h"

namespace UI {

/// A page of a swipe view.
class IScrollItem {
 public:
  /// Its place among all children, also those that are no pages now.
  virtual void OnIndexChanged(int newIndex, int totalCount) = 0;
  /// From 0 at the view's edges to 1 in its middle; below 0 on the side where the view begins.
  virtual void OnScrollValueChanged(float progress) = 0;
  virtual void OnSelectedChanged(bool isSelected) = 0;

 protected:
  ~IScrollItem() = default;
};

/// Shows one page after another. The content doesn't follow the finger: a swipe that is long enough turns the page,
/// and so does a tap on a neighbour, or the wheel.
/// Every active child of the content must be an `IScrollItem`.
class EnhancedSwipeScrollView : public Engine::ScrollRect, public Engine::IPointerClick {
 public:
  enum class ScrollDirection { Horizontal, Vertical };
  BOOST_DESCRIBE_NESTED_ENUM(ScrollDirection, Horizontal, Vertical)

  /// With the page's place among all pages.
  Engine::Event<int> onIndexChanged, onSnapCompleted;

  /// For the children that the content has now; begins at the first.
  void Initialize();
  void SnapToIndex(int index);
  int PageCount() const { return static_cast<int>(pages.size()); }

  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnDrag(const Engine::PointerEvent& event) override;
  void OnEndDrag(const Engine::PointerEvent& event) override;
  void OnScroll(const Engine::PointerEvent& event) override;
  void OnPointerClick(const Engine::PointerEvent& event) override;

 protected:
  void OnAttach() override;
  void OnEnable() override;

 private:
  struct Page {
    Engine::Ref<Engine::Object> object;
    Engine::Ref<IScrollItem> item;
  };

  Engine::Axis Direction() const {
    return scrollDirection == ScrollDirection::Horizontal ? Engine::Axis::X : Engine::Axis::Y;
  }
  float PositionOf(int index) const;
  Engine::Task<> Glide();
  void MoveTo(float position);
  void TellPages();

  ScrollDirection scrollDirection = ScrollDirection::Horizontal;
  /// Lengths of the whole content a second.
  float snapSpeed = 10;
  /// From here on it jumps to its place, as a share of the content.
  float snapThreshold = 0.05f;
  /// In pixels of the screen.
  float swipeThreshold = 50;

  std::vector<Page> pages;
  int currentSnapIndex = -1;
  Engine::Routine gliding;
  BOOST_DESCRIBE_CLASS(EnhancedSwipeScrollView, (Engine::ScrollRect), (), (),
                       (scrollDirection, snapSpeed, snapThreshold, swipeThreshold))
};

}  // namespace UI
