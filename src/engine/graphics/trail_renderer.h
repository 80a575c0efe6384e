#pragma once

#include <vector>

#include "engine/graphics/world_renderer.h"

namespace Engine {

/// What a moving object leaves behind; it stays in the world when the object gets another parent.
class TrailRenderer : public WorldRenderer {
 public:
  /// Seconds until a piece of the trail is gone.
  float time = 0.5f;
  /// At the object; the tail runs out.
  float width = 0.2f;
  Color startColor, endColor{1, 1, 1, 0};
  bool emitting = true;

  void Clear();
  void Draw(Painter& painter) override;
  Rect LocalBounds() const override;

 protected:
  void OnDisable() override;

 private:
  void OnLateUpdate() override;

  struct Piece {
    Vec2 place;
    double since;
  };
  std::vector<Piece> pieces;
  BOOST_DESCRIBE_CLASS(TrailRenderer, (WorldRenderer), (time, width, startColor, endColor, emitting), (), ())
};

}  // namespace Engine
