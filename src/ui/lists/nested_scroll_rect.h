#pragma once

#include "engine/canvas/scroll_rect.h"

namespace UI {

/// A list inside other areas that can be dragged. A drag whose first movement goes where the list doesn't scroll
/// belongs to all areas above it until the finger is lifted; one in both directions alike stays with the list.
class NestedScrollRect : public Engine::ScrollRect {
 public:
  /// The way of each step, whoever the drag belongs to.
  Engine::Event<Engine::Vec2> onDragValueChanged;

  bool RouteToParent() const { return routeToParent; }
  /// In the middle of a drag: who gets the rest of it.
  void SetRouteToParent(bool to) { routeToParent = to; }

  void OnPotentialDrag(const Engine::PointerEvent& event) override;
  void OnBeginDrag(const Engine::PointerEvent& event) override;
  void OnDrag(const Engine::PointerEvent& event) override;
  void OnEndDrag(const Engine::PointerEvent& event) override;

 protected:
  /// How much a movement to the side, and one up or down, counts in that question.
  virtual Engine::Vec2 Sensitivity() const { return {1, 1}; }

 private:
  bool routeToParent = false;
  BOOST_DESCRIBE_CLASS(NestedScrollRect, (Engine::ScrollRect), (), (), ())
};

}  // namespace UI
