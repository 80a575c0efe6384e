#pragma once

#include <cstdint>

namespace Game {

/// The layers on which the scenes of mini-games put their objects.
struct MiniGameLayers {
  static constexpr int DefaultLayer = 0;
  /// What can be tapped.
  static constexpr int MiniGameItemLayer = 7;
  /// Lifted above the veil of an explanation, and can be tapped there.
  static constexpr int MiniGameTutorialLayer = 8;
  static constexpr int MiniGameUI = 21;

  static constexpr std::uint32_t Mask(int layer) { return 1u << layer; }
};

}  // namespace Game
