#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Engine {

/// A small generator whose draws are the same on every machine.
class Random {
 public:
  explicit Random(std::uint64_t seed = 0) { Seed(seed); }
  void Seed(std::uint64_t seed);
  std::uint64_t State() const { return state; }
  void Restore(std::uint64_t to) { state = to; }

  std::uint64_t Next();
  /// From `min` up to, but not including, `max`; `min` when there is nothing between.
  int Range(int min, int max);
  /// Both ends included.
  float Range(float min, float max);
  /// From 0 up to, but not including, 1.
  double Unit();
  /// An index, drawn by weight; negative weights count as 0. -1 when all are 0.
  int Weighted(const std::vector<float>& weights);
  template <class T>
  void Shuffle(std::vector<T>& items) {
    for (int i = static_cast<int>(items.size()) - 1; i > 0; --i) std::swap(items[i], items[Range(0, i + 1)]);
  }

  /// The game's own, seeded from the device once at start unless a test seeds it.
  static Random& Shared();

 private:
  std::uint64_t state = 0;
};

/// Half to even, as the game rounds unless a rule says otherwise.
int RoundToInt(double value);

/// A version 4 identifier of 36 characters.
std::string NewGuid();

}  // namespace Engine
