/*
 * Writes numbers as text for people, with the signs for thousands and decimals taken from
 * Language().
 */
#include "engine/data/number_format.h"

#include <cmath>
#include <cstdio>

#include "engine/data/localisation.h"

namespace Engine {

std::string WithThousands(std::int64_t value) {
  std::string digits = std::to_string(value);
  const std::size_t first = value < 0 ? 1 : 0;
  // Works from the right, so an insertion never shifts a place still to come: 1234567 gets signs
  // at 4 and 1, -123456 only at 4 and none behind the minus.
  for (std::size_t at = digits.size(); at > first + 3;) digits.insert(at -= 3, Language().thousands);
  return digits;
}

std::string ShortAmount(std::int64_t value) {
  struct Unit {
    std::int64_t size;
    const char* letter;
  };
  for (const Unit& unit : {Unit{1'000'000'000, "B"}, Unit{1'000'000, "M"}, Unit{1'000, "K"}}) {
    if (value < unit.size && value > -unit.size) continue;
    // Both divisions cut towards zero: 12,590 gives 12 and 5, so "12.5K". Without abs, -1,500
    // would get a second minus in its tenth.
    const std::int64_t whole = value / unit.size, tenth = std::abs(value / (unit.size / 10) % 10);
    const bool shown = tenth != 0 && std::abs(whole) < 100;
    return std::to_string(whole) + (shown ? Language().decimal + std::to_string(tenth) : "") + unit.letter;
  }
  return std::to_string(value);
}

std::string WithDecimals(double value, int decimals) {
  char buffer[400];
  const int length = std::snprintf(buffer, sizeof buffer, "%.*f", decimals, value);
  std::string text(buffer, static_cast<std::size_t>(length));
  if (const std::size_t point = text.find('.'); point != std::string::npos)
    text.replace(point, 1, Language().decimal);
  return text;
}

}  // namespace Engine
