/*
 * Makes readable texts of sizes, paths and instance names, without any state of its own.
 */
#include "content/addressable_utils.h"

#include <array>
#include <cstdio>

#include "engine/core/log.h"
#include "engine/core/random.h"

namespace Game::AddressableUtils {

std::string FormatBytes(std::int64_t bytes) {
  if (bytes < 1024) return std::to_string(bytes) + " B";
  double value = static_cast<double>(bytes);
  const char* unit = "";
  // 1536 is divided once and gives "1.5 KB"; after GB there is no further unit, so larger values
  // just grow.
  for (const char* next : {"KB", "MB", "GB"}) {
    if (value < 1024) break;
    value /= 1024;
    unit = next;
  }
  std::array<char, 32> text;
  std::snprintf(text.data(), text.size(), "%.1f %s", value, unit);
  return text.data();
}

std::string ExtractAssetName(std::string_view path) {
  const std::size_t separator = path.find_last_of("/\\");
  if (separator == path.npos || separator + 1 == path.size()) return std::string(path);
  const std::string_view name = path.substr(separator + 1);
  // Only the last ending goes: "a/b.tar.gz" gives "b.tar", while "a/.json" keeps its name because
  // the dot comes first.
  const std::size_t dot = name.rfind('.');
  return std::string(dot == 0 ? name : name.substr(0, dot));
}

std::string GenerateInstanceName(std::string_view name, int id) {
  return Engine::Format("{0}_Instance_{1}", name, id < 0 ? Engine::Random::Shared().Range(1000, 9999) : id);
}

}  // namespace Game::AddressableUtils
