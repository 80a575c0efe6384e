#pragma once

#include <vector>

#include "engine/canvas/scroll_rect.h"
#include "engine/core/task.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
}

namespace UI {

/// Pages of offers, one as wide as the view. They turn by themselves, there and back, while the player leaves them
/// alone; a finger turns them too. The dots below say which one is seen.
class OfferBannersScrollRect : public Engine::ScrollRect,
                               public Engine::IPointerEnter,
                               public Engine::IPointerExit {
 public:
  /// From now on so many pages; begins at the first.
  void Prepare(int count);
  void GoTo(int page, float seconds);
  /// Until `Prepare`, or until the player has touched them.
  void StopIdling() { idling.Stop(); }

  void OnPointerEnter(const Engine::PointerEvent& event) override;
  void OnPointerExit(const Engine::PointerEvent& event) override;
  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnEndDrag(const Engine::PointerEvent& event) override;

 protected:
  void OnAttach() override;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  /// Who taps while a page turns means the offer that lay there before.
  bool Flies() const override { return scrolling.IsRunning(); }

 private:
  bool HasPages() const { return pageCount > 1; }
  float PositionOf(int page) const { return static_cast<float>(page) / static_cast<float>(pageCount - 1); }
  /// From 0 at the first page to 1 at the last, whatever side they begin on.
  float Position() const;
  void SetPosition(float to);
  int PageAt(float position) const;
  void MarkDot();
  void BeginIdling();
  Engine::Task<> Idle();

  /// Between two pages, and before the first turns by itself.
  float idleScrollInterval = 2, idleNoInputStartDelay = 5;
  std::vector<Engine::Ref<Engine::Image>> paginationImages;

  int pageCount = 0, page = 0, markedDot = 0;
  float dragStart = 0;
  bool isPointedAt = false;
  Engine::Tween scrolling;
  Engine::Routine idling;
  BOOST_DESCRIBE_CLASS(OfferBannersScrollRect, (Engine::ScrollRect), (), (),
                       (idleScrollInterval, idleNoInputStartDelay, paginationImages))
};

}  // namespace UI
