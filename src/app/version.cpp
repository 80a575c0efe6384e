/*
 * Compares this build's version with a wanted one, number by number after both are parsed.
 */
#include "app/version.h"

#include <charconv>
#include <string>
#include <vector>

#include "engine/core/log.h"

namespace Game {
namespace {

/// Two to four numbers; nothing for any other text.
std::vector<int> ReadVersion(std::string_view text) {
  std::vector<int> parts;
  while (true) {
    int part = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), part);
    if (error != std::errc()) return {};
    parts.push_back(part);
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    if (text.empty()) {
      if (parts.size() < 2 || parts.size() > 4) return {};
      parts.resize(4);  // "1.0" is "1.0.0"
      return parts;
    }
    // "1.0-beta" stops here at the '-', and "1." fails at the next number, so both give nothing.
    if (text[0] != '.') return {};
    text.remove_prefix(1);
  }
}

}  // namespace

bool IsBuildOlderThan(std::string_view wanted) {
  if (wanted.empty()) return false;
  const std::vector<int> least = ReadVersion(wanted), own = ReadVersion(AppVersion);
  // Vectors compare from the left: a build {1,0,0,0} is older than "1.2", read as {1,2,0,0}, since
  // 0 < 2 decides.
  if (!least.empty() && !own.empty()) return own < least;
  Engine::Log::Error("no version: " + std::string(wanted));
  return false;
}

}  // namespace Game
