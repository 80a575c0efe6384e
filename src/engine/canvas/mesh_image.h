#pragma once

#include <vector>

#include "engine/canvas/image.h"

namespace Engine {

/// A flat polygon or a body, made of triangles. In whatever measure: it is fitted into a rectangle.
struct Mesh {
  std::vector<Vec3> vertices;
  /// Where each vertex lies on the picture, from 0, 0 at the lower left to 1, 1. Without them the picture lies over
  /// the whole form, and is cut by it.
  std::vector<Vec2> texels;
  /// Three vertices each, against the clock as seen from outside. Those in front come last.
  std::vector<int> triangles;
  BOOST_DESCRIBE_CLASS(Mesh, (), (vertices, texels, triangles), (), ())
};

/// A picture, or a plain colour, in a form that is no rectangle.
class MeshImage : public Image {
 public:
  const Mesh* mesh = nullptr;
  /// Turned around each axis, in degrees: first z, then x, then y.
  Vec3 meshAngles;
  /// Whatever is turned away isn't drawn, so that a round body covers its own back.
  bool discardBackFaces = false;

  void Draw(Painter& painter, const Rect& rect) override;
  Rect DrawnRect(const Rect& rect) const override;

 private:
  std::vector<Vec2> PointsIn(const Rect& rect, Vec3 angles) const;
  BOOST_DESCRIBE_CLASS(MeshImage, (Image), (mesh, meshAngles, discardBackFaces), (), ())
};

}  // namespace Engine
