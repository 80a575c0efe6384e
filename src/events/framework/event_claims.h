#pragma once

#include <functional>
#include <vector>

namespace Game {

/// Rewards that are given once. The mark and whatever `grant` gives go into one write: a kill leaves both or
/// neither.
struct EventClaims {
  /// `claimed` is a saved member. False when it was claimed before; then nothing happens.
  static bool Claim(bool& claimed, const std::function<void()>& grant);
  /// One of a list of `count`, by its index. Flags of a list that had another length fit themselves.
  static bool Claim(std::vector<bool>& claimed, int index, int count, const std::function<void()>& grant);
  static bool IsClaimed(const std::vector<bool>& claimed, int index);
};

}  // namespace Game
