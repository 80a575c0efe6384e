#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/canvas/canvas_part.h"

namespace Engine {

class Camera;

/// Draws the graphics below it and lets them be touched, in the order of the tree. Canvases nest.
///
/// A canvas that is off (`SetEnabled(false)`) draws nothing and is never hit, while its objects stay active and
/// go on listening.
class Canvas : public CanvasPart {
 public:
  /// Off: nothing in it is hit, and touches reach what lies behind.
  bool touchable = true;
  /// With `ownOrder` a canvas leaves its place in the tree: it is drawn, and touched, by its `order` among all
  /// others. Those without one count as 0. Masks and groups above it then neither cut it nor hold touches back.
  bool ownOrder = false;
  int order = 0;
  /// For canvases out in the world: the camera through whose picture they are touched, also while it is off. By
  /// default the first that shows the object's layer.
  Ref<Camera> camera;

  Canvas() : CanvasPart(Holds) {}

  /// The nearest canvas from this object upwards.
  static Canvas* Of(const Object& object);
  /// The outermost canvases that are on, in the order in which they came.
  static std::vector<Canvas*> Roots();
  Camera* TouchCamera() const;
  /// Whether it stands between the nearest and the farthest that the camera sees.
  bool IsInReach(const Camera& of) const;

  BOOST_DESCRIBE_CLASS(Canvas, (), (touchable, ownOrder, order, camera), (), ())

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

/// The canvas that fills the game's part of the window: 1080 units wide, as high as the window asks for; in wide
/// windows it gets wider instead of lower. It stands far beside what levels show, and is 10 world units high, with
/// a camera of its own.
class ScreenCanvas : public Canvas {
 public:
  static constexpr Vec2 Place{100, 5};
  static constexpr float WorldHeight = 10;

  /// The one that is in use; made when there is none.
  static ScreenCanvas& Get();
  /// Lays such a canvas over all that a camera shows.
  static void Fill(Object& canvas, const Camera& camera);
  /// Keeps so many units free below everything that the game shows.
  static void SetRoomBelow(float units);
  /// How large a unit is in the window.
  static float PixelsOfUnit();

  Vec2 Size() const { return Self().Size(); }
  Camera& ScreenCamera() const;

  // Points of the view are fractions of the screen, canvas points canvas units, both from the lower left.
  Vec2 ViewToWorld(Vec2 view) const;
  Vec2 WorldToView(Vec2 world) const;
  Vec2 WorldToCanvas(Vec2 world) const { return WorldToView(world) * Size(); }
  /// Where the middle of something lies, counted from the canvas's own.
  Vec2 MiddleOf(const Object& object) const;

  BOOST_DESCRIBE_CLASS(ScreenCanvas, (Canvas), (), (), ())

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Fit();

  static inline float roomBelow = 0;
};

}  // namespace Engine
