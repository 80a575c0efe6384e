#pragma once

#include <bitset>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/painter.h"

namespace Engine {

class Card;

/// What a painter knows of the frame before.
struct Painter::Memory {
  /// What each part of the target looks like.
  std::vector<std::uint64_t> tiles;
  /// What was drawn anew in the last frame.
  std::vector<PixelBox> changed;
  Ground ground;
  /// For how many frames nothing but decoration has moved.
  int calmFrames = 0;
  /// Draws instead of the painter, as long as it can; the target then stays as it is.
  Card* card = nullptr;

  void BeginFrame() {
    before = now;
    now.reset();
  }
  /// Was there something at exactly this place in the last frame? Then it rests there. Now and then a moving thing
  /// is taken for a resting one, which nobody sees.
  bool WasThere(const Transform2D& place) {
    std::uint64_t hash = 0;
    for (const float part : {place.a, place.b, place.c, place.d, place.tx, place.ty})
      hash = (hash ^ std::bit_cast<std::uint32_t>(part)) * 0x9E3779B97F4A7C15ull;
    const std::size_t bit = hash >> (64 - Bits);
    now.set(bit);
    return before.test(bit);
  }

  void EndFrame(std::uint64_t looksWithoutDecoration) {
    calmFrames = std::exchange(mainLooks, looksWithoutDecoration) == looksWithoutDecoration ? calmFrames + 1 : 0;
  }

 private:
  static constexpr int Bits = 17;
  std::bitset<1 << Bits> before, now;
  std::uint64_t mainLooks = 0;
};

}  // namespace Engine
