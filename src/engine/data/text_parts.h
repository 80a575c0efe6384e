#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

struct TimeSpan;

/// Without blanks at both ends.
std::string_view Trimmed(std::string_view text);
/// ASCII letters only.
bool SameIgnoringCase(std::string_view a, std::string_view b);
/// The parts between the separators, empty ones too.
std::vector<std::string_view> Split(std::string_view text, char separator);

/// The whole text as a number: nothing for one with blanks, a plus sign or anything else around it.
template <class T = int>
std::optional<T> ParseNumber(std::string_view text) {
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// "1.02:30:00.5": days, hours, minutes, seconds; days and fractions may be missing.
std::string PrintTimeSpan(const TimeSpan& span);
std::optional<TimeSpan> ParseTimeSpan(std::string_view text);

}  // namespace Engine
