/*
 * Writes an amount as text in the style a counter asks for, from plain digits to rounded units,
 * using whole-number arithmetic for the rounding.
 */
#include "economy/hud/display_option.h"

#include "engine/data/number_format.h"

namespace UI {
namespace {

std::string WithDots(std::int64_t amount) {
  std::string text = std::to_string(amount);
  // A minus sign is not a digit to group: -123456 becomes "-123.456", and -123 gets no dot after
  // its sign.
  const std::size_t first = amount < 0;
  for (std::size_t i = text.size(); i > first + 3;) text.insert(i -= 3, 1, '.');
  return text;
}

/// At most so many decimals, rounded, none of them a 0 at the end.
std::string InUnits(std::int64_t amount, std::int64_t unit, int decimals, char sign) {
  std::int64_t scale = 1;
  for (int i = 0; i < decimals; ++i) scale *= 10;
  // Remainder and whole units are scaled apart, which keeps the products small. For 1234567 in
  // millions with 2 decimals this is 23 + 100 = 123, so "1.23M".
  const std::int64_t parts = (amount % unit * scale + unit / 2) / unit + amount / unit * scale;
  std::string text = std::to_string(parts / scale);
  // Adding the scale keeps leading zeros: 1050 in thousands gives 105 parts, the rest 5 becomes
  // "105", then "05", so "1.05K".
  if (std::string rest = std::to_string(parts % scale + scale).substr(1); parts % scale != 0) {
    rest.erase(rest.find_last_not_of('0') + 1);
    text += '.' + rest;
  }
  return text + sign;
}

}  // namespace

std::string ToDifferentDisplayOption(std::int64_t amount, DisplayOption option) {
  switch (option) {
    case DisplayOption::Dot:
      return WithDots(amount);
    case DisplayOption::Comma:
      return Engine::WithThousands(amount);
    case DisplayOption::Abbreviation:
      if (amount < 1'000) break;
      if (amount < 1'000'000) return InUnits(amount, 1'000, 2, 'K');
      if (amount < 1'000'000'000) return InUnits(amount, 1'000'000, 2, 'M');
      return InUnits(amount, 1'000'000'000, 3, 'B');
    default:
      break;
  }
  return std::to_string(amount);
}

}  // namespace UI
