#pragma once

#include <bitset>
#include <cstdint>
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
  PixelBox changed;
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

 private:
  static constexpr int Bits = 17;
  std::bitset<1 << Bits> before, now;
};

}  // namespace Engine
