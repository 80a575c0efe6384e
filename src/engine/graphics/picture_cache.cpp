#include "engine/graphics/picture_cache.h"

#include <lz4.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <vector>

#include "engine/graphics/texture.h"

namespace Engine::PictureCache {
namespace {

namespace fs = std::filesystem;

/// Another one when drawings come out differently.
constexpr const char* Edition = "1";
constexpr int FewPixels = 64 * 64;
constexpr std::uintmax_t Budget = 64 << 20;

std::string FindFolder() {
  const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
  if (!(cache && *cache == '/') && !(home && *home == '/')) return {};
  const std::string folder =
      (cache && *cache == '/' ? std::string(cache) : std::string(home) + "/.cache") + "/seats/pictures" + Edition;
  std::error_code failed;
  fs::create_directories(folder, failed);
  return failed ? std::string() : folder;
}

/// What nobody has looked at for longest goes.
void Trim(const std::string& folder) {
  std::vector<std::pair<fs::file_time_type, fs::path>> oldest;
  std::uintmax_t bytes = 0;
  std::error_code ignored;
  for (const auto& entry : fs::directory_iterator(folder, ignored)) {
    oldest.push_back({entry.last_write_time(ignored), entry.path()});
    bytes += entry.file_size(ignored);
  }
  std::sort(oldest.begin(), oldest.end());
  for (const auto& [time, path] : oldest) {
    if (bytes <= Budget) break;
    bytes -= fs::file_size(path, ignored);
    fs::remove(path, ignored);
  }
}

const std::string& Folder() {
  static const std::string folder = [] {
    const std::string found = FindFolder();
    if (!found.empty()) Trim(found);
    return found;
  }();
  return folder;
}

}  // namespace

std::string PathOf(std::string_view drawing, int width, int height) {
  if (width * height < FewPixels || Folder().empty()) return {};
  return Folder() + "/" + std::to_string(std::hash<std::string_view>()(drawing)) + "-" + std::to_string(width) +
         "x" + std::to_string(height);
}

bool Read(const std::string& path, Texture& into) {
  std::ifstream file(path, std::ios::binary);
  if (path.empty() || !file) return false;
  const std::string packed(std::istreambuf_iterator<char>(file), {});
  auto* pixels = reinterpret_cast<char*>(into.ColorRow(0));
  const int bytes = static_cast<int>(into.Bytes());
  if (LZ4_decompress_safe(packed.data(), pixels, static_cast<int>(packed.size()), bytes) == bytes) {
    std::error_code ignored;
    fs::last_write_time(path, fs::file_time_type::clock::now(), ignored);  // see `Trim`
    return true;
  }
  std::fill_n(pixels, bytes, 0);
  return false;
}

void Write(const std::string& path, const Texture& from) {
  if (path.empty()) return;
  const int bytes = static_cast<int>(from.Bytes());
  std::string packed(LZ4_compressBound(bytes), 0);
  packed.resize(LZ4_compress_default(reinterpret_cast<const char*>(from.ColorRow(0)), packed.data(), bytes,
                                     static_cast<int>(packed.size())));
  const std::string part = path + "." + std::to_string(getpid());
  const bool isWhole = static_cast<bool>(std::ofstream(part, std::ios::binary) << packed << std::flush);
  std::error_code ignored;
  isWhole ? fs::rename(part, path, ignored) : static_cast<void>(fs::remove(part, ignored));
}

}  // namespace Engine::PictureCache
