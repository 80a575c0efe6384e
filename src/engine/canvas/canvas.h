#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/canvas_part.h"

namespace Engine {

class Camera;

/// Draws the graphics below it and lets them be touched, in the order of the tree. Canvases nest.
///
/// A canvas that is off (`SetEnabled(false)`) draws nothing and is never hit, while its objects stay active and
/// go on listening.
class Canvas : public CanvasPart {
 public:
  /// Off: nothing below is hit. What lies behind it still is.
  bool touchable = true;
  /// With `ownOrder` this canvas leaves its place in the tree and is drawn, and touched, by its `order` among
  /// all others (those without one count as 0). Masks and groups above it then don't hold its touches back.
  bool ownOrder = false;
  int order = 0;
  /// For canvases out in the world: the camera through which they are touched. By default that of the screen.
  Ref<Camera> camera;

  Canvas() : CanvasPart(Holds) {}

  /// The nearest canvas from this object upwards that is on.
  static Canvas* Of(const Object& object);
  /// The outermost canvas around this one, or itself.
  Canvas& Root() const;
  /// The camera that shows it.
  Camera* ShownBy() const;

  BOOST_DESCRIBE_CLASS(Canvas, (), (touchable, ownOrder, order), (), ())
};

/// The canvas that fills the window: 1080 units wide, as high as the window asks for. It stands in the world at
/// 50, 5 and is 10 world units high.
class ScreenCanvas : public Canvas {
 public:
  static constexpr float Width = 1080;
  static constexpr Vec2 Place{50, 5};
  static constexpr float WorldHeight = 10;

  /// The one that is in use; made with its object and camera when there is none.
  static ScreenCanvas& Get();

  float Height() const;

  // A view point goes from 0, 0 at the lower left to 1, 1; canvas points count from there in canvas units.
  Vec2 ViewToCanvas(Vec2 view) const;
  Vec2 ViewToWorld(Vec2 view) const;
  Vec2 WorldToView(Vec2 world) const;
  Vec2 WorldToCanvas(Vec2 world) const;
  Vec2 WorldToScreen(Vec2 world) const;
  Vec2 ScreenToWorld(Vec2 pixels) const;

 protected:
  void OnCreate() override;

 private:
  void Fit();
  BOOST_DESCRIBE_CLASS(ScreenCanvas, (Canvas), (), (), ())
};

}  // namespace Engine
