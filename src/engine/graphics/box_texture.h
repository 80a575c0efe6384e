#pragma once

namespace Engine {

class Texture;

/// The form of a box with round corners: a quarter of the way round it, one pixel that stretches, and the rest,
/// with an empty edge one pixel wide. Lengths are pixels; `line` 0 is a full box, else only its edge is there.
struct BoxTexture {
  const Texture* texture;
  /// How wide a corner is, without the empty edge.
  float corner;
  /// Pixels of the texture for each that was asked for; below 1 for very large ones.
  float scale;

  static BoxTexture Of(float radius, float line);
  /// Forgets those that weren't used for long.
  static void EndFrame();
};

}  // namespace Engine
