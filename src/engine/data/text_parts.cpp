/*
 * Small helpers that cut and compare text, and print and parse time spans. Trimmed and Split
 * return views into the caller's text, which must outlive them.
 */
#include "engine/data/text_parts.h"

#include <algorithm>
#include <cstdlib>

#include "engine/core/date_time.h"
#include "engine/core/log.h"

namespace Engine {

std::string_view Trimmed(std::string_view text) {
  const std::size_t first = text.find_first_not_of(" \t\r\n");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// Only the letters A to Z are folded; other characters must match exactly. Texts of different
// length are never equal.
bool SameIgnoringCase(std::string_view a, std::string_view b) {
  const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
  return std::equal(a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return lower(x) == lower(y); });
}

// Empty parts are kept: "a//b" gives "a", "" and "b". There is always at least one part, which
// FindAround relies on.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (std::size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1))
    parts.push_back(text.substr(0, end));
  parts.push_back(text);
  return parts;
}

// The sign is written once in front, so each part is printed without its own. A day, 2 hours, 3
// minutes and 4 seconds give "1.02:03:04".
std::string PrintTimeSpan(const TimeSpan& span) {
  std::string text = span.ticks < 0 ? "-" : "";
  if (const int days = std::abs(span.WholeDays())) text += Format("{0}.", days);
  text += Format("{0:D2}:{1:D2}:{2:D2}", std::abs(span.HoursPart()), std::abs(span.MinutesPart()),
                 std::abs(span.SecondsPart()));
  if (const std::int64_t rest = span.ticks % TimeSpan::PerSecond) text += Format(".{0:D7}", std::abs(rest));
  return text;
}

std::optional<TimeSpan> ParseTimeSpan(std::string_view text) {
  const bool negative = text.starts_with('-');
  if (negative) text.remove_prefix(1);
  std::int64_t ticks = 0;
  // A number of at most `digits` digits, then what ends it.
  const auto take = [&](std::size_t digits, char end, std::int64_t unit) {
    const std::size_t count = std::min(text.find_first_not_of("0123456789"), text.size());
    if (count == 0 || count > digits || (end && (count == text.size() || text[count] != end))) return false;
    ticks += std::atoll(std::string(text.substr(0, count)).c_str()) * unit;
    text.remove_prefix(count + (end ? 1 : 0));
    return true;
  };
  constexpr std::int64_t second = TimeSpan::PerSecond;
  // A dot before the first colon ends the days; a later one starts the fraction.
  if (text.find('.') < text.find(':') && !take(7, '.', second * 86400)) return {};
  if (!take(2, ':', second * 3600) || !take(2, ':', second * 60) || !take(2, 0, second)) return {};
  if (text.starts_with('.')) {
    text.remove_prefix(1);
    std::int64_t unit = second;
    // The unit shrinks tenfold per digit, so ".25" counts 25 hundredths of a second. With more
    // than 7 digits `take` refuses.
    for (std::size_t i = 0; i < text.size() && i < 7; ++i) unit /= 10;
    if (!take(7, 0, unit)) return {};
  }
  if (!text.empty()) return {};
  return TimeSpan{negative ? -ticks : ticks};
}

}  // namespace Engine
