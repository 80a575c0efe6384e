/*
 * Draws numbers from one 64-bit state, so a restored state repeats the same sequence. Integers,
 * fractions and weighted picks go through Next, which moves the state on by one step. The system's
 * random device supplies the shared generator's seed and, without touching any state, the
 * identifiers.
 */
#include "engine/core/random.h"

#include <cmath>
#include <random>

namespace Engine {

void Random::Seed(std::uint64_t seed) { state = seed; }

std::uint64_t Random::Next() {
  std::uint64_t z = (state += 0x9E3779B97F4A7C15ull);
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
  return z ^ (z >> 31);
}

double Random::Unit() { return static_cast<double>(Next() >> 11) * 0x1.0p-53; }

int Random::Range(int min, int max) {
  if (max <= min) return min;
  // Widened first, since max - min can exceed an int. The high half of the product scales the
  // draw: from 5 to 8 the width is 3, and a draw of 2^63 gives 1, so the result is 6.
  const auto width = static_cast<std::uint64_t>(static_cast<std::int64_t>(max) - min);
  return static_cast<int>(min + static_cast<std::int64_t>((static_cast<unsigned __int128>(Next()) * width) >> 64));
}

float Random::Range(float min, float max) {
  return min + (max - min) * (static_cast<float>(Next() >> 40) / 16777215.f);
}

int Random::Weighted(const std::vector<float>& weights) {
  double total = 0;
  for (const float w : weights) total += w > 0 ? w : 0;
  if (total <= 0) return -1;
  double drawn = Unit() * total;
  int last = -1;
  for (std::size_t i = 0; i < weights.size(); ++i) {
    if (weights[i] <= 0) continue;
    // Rounding can leave drawn at 0 or above after the final weight; the last positive index is
    // then the answer.
    last = static_cast<int>(i);
    if ((drawn -= weights[i]) < 0) break;
  }
  return last;
}

Random& Random::Shared() {
  static Random shared(std::random_device{}() | static_cast<std::uint64_t>(std::random_device{}()) << 32);
  return shared;
}

int RoundToInt(double value) { return static_cast<int>(std::nearbyint(value)); }

std::string NewGuid() {
  std::random_device device;
  unsigned char bytes[16];
  for (int i = 0; i < 16; i += 4) {
    const std::uint32_t drawn = device();
    for (int k = 0; k < 4; ++k) bytes[i + k] = static_cast<unsigned char>(drawn >> (8 * k));
  }
  bytes[6] = (bytes[6] & 0x0F) | 0x40;
  bytes[8] = (bytes[8] & 0x3F) | 0x80;
  std::string text;
  for (int i = 0; i < 16; ++i) {
    if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
    text += "0123456789abcdef"[bytes[i] >> 4];
    text += "0123456789abcdef"[bytes[i] & 15];
  }
  return text;
}

}  // namespace Engine
