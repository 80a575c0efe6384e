#include "engine/graphics/picture_cache.h"

#include <lz4.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/picture_file.h"
#include "engine/graphics/texture.h"
#include "engine/storage/files.h"

namespace Engine::PictureCache {
namespace {

namespace fs = std::filesystem;

/// Another one when drawings come out differently or are kept in another way.
constexpr const char* Edition = "3";
constexpr int FewPixels = 64 * 64;
constexpr std::uintmax_t Budget = 64 << 20;

/// What older editions kept is of no use to anybody.
void ForgetOthers(const fs::path& folder) {
  std::error_code ignored;
  for (const auto& entry : fs::directory_iterator(folder.parent_path(), ignored))
    if (entry.path() != folder && entry.path().filename().string().starts_with("pictures"))
      fs::remove_all(entry.path(), ignored);
}

std::string FindFolder() {
  const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
  if (!(cache && *cache == '/') && !(home && *home == '/')) return {};
  const std::string folder =
      (cache && *cache == '/' ? std::string(cache) : std::string(home) + "/.cache") + "/seats/pictures" + Edition;
  std::error_code failed;
  if (fs::create_directories(folder, failed)) ForgetOthers(folder);
  return failed ? std::string() : folder;
}

/// What nobody has looked at for longest goes.
void Trim(const fs::path& folder) {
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
  static const std::string folder = FindFolder();
  return folder;
}

// Drawings are mostly flat. Their pixels are kept as stretches: how many, and then either all of them or, where
// `Repeats` stands beside the number, the one that they all are. That unpacks several times as fast as LZ4 does
// alone, which only makes the stretches smaller.

constexpr std::uint32_t Repeats = 1u << 31;
constexpr std::ptrdiff_t ShortestRun = 4;

std::vector<std::uint32_t> ToStretches(std::span<const std::uint32_t> pixels) {
  std::vector<std::uint32_t> stretches;
  auto differing = pixels.begin();  // from here on, not written yet
  const auto writeUntil = [&](auto end) {
    if (differing == end) return;
    stretches.push_back(static_cast<std::uint32_t>(end - differing));
    stretches.insert(stretches.end(), differing, end);
  };
  for (auto at = pixels.begin(); at != pixels.end();) {
    const auto end = std::find_if(at, pixels.end(), [&](std::uint32_t pixel) { return pixel != *at; });
    if (end - at >= ShortestRun) {
      writeUntil(at);
      stretches.insert(stretches.end(), {static_cast<std::uint32_t>(end - at) | Repeats, *at});
      differing = end;
    }
    at = end;
  }
  writeUntil(pixels.end());
  return stretches;
}

/// False when they don't fill the pixels exactly.
bool FromStretches(std::span<const std::uint32_t> stretches, std::span<std::uint32_t> pixels) {
  while (!stretches.empty()) {
    const bool repeats = stretches[0] & Repeats;
    const std::size_t count = stretches[0] & ~Repeats, kept = repeats ? 1 : count;
    if (count > pixels.size() || kept >= stretches.size()) return false;
    if (repeats)
      std::fill_n(pixels.begin(), count, stretches[1]);
    else
      std::copy_n(stretches.begin() + 1, count, pixels.begin());
    stretches = stretches.subspan(1 + kept);
    pixels = pixels.subspan(count);
  }
  return pixels.empty();
}

/// Stretches never take more than the pixels and one number.
std::size_t MostStretches(const Texture& texture) { return texture.Bytes() / sizeof(std::uint32_t) + 1; }

}  // namespace

std::string PathOf(std::string_view drawing, const PicturePart& part) {
  const PixelBox& box = part.box;
  if (box.Width() * box.Height() < FewPixels || Folder().empty()) return {};
  std::string path = Folder() + "/" + std::to_string(std::hash<std::string_view>()(drawing)) + "-" +
                     std::to_string(part.width) + "x" + std::to_string(part.height);
  if (!part.IsWhole())
    for (const int edge : {box.left, box.top, box.right, box.bottom}) path += "-" + std::to_string(edge);
  return path;
}

bool Read(const std::string& path, Texture& into) {
  const auto packed = path.empty() ? std::nullopt : Files::ReadOutside(path);
  if (!packed) return false;
  const std::size_t most = MostStretches(into);
  const auto stretches = std::make_unique_for_overwrite<std::uint32_t[]>(most);
  const int bytes =
      LZ4_decompress_safe(packed->data(), reinterpret_cast<char*>(stretches.get()),
                          static_cast<int>(packed->size()), static_cast<int>(most * sizeof(std::uint32_t)));
  const std::span pixels(into.ColorRow(0), into.Bytes() / sizeof(std::uint32_t));
  if (bytes > 0 && FromStretches({stretches.get(), bytes / sizeof(std::uint32_t)}, pixels)) {
    std::error_code ignored;
    fs::last_write_time(path, fs::file_time_type::clock::now(), ignored);  // see `Trim`
    return true;
  }
  std::fill(pixels.begin(), pixels.end(), 0);
  return false;
}

void Write(const std::string& path, const Texture& from) {
  if (path.empty()) return;
  // Thousands of files are asked for their age: not in a run that adds nothing.
  [[maybe_unused]] static const bool isTrimmed = (Trim(fs::path(path).parent_path()), true);
  const auto stretches = ToStretches({from.ColorRow(0), from.Bytes() / sizeof(std::uint32_t)});
  const int bytes = static_cast<int>(stretches.size() * sizeof(std::uint32_t));
  std::string packed(LZ4_compressBound(bytes), 0);
  packed.resize(LZ4_compress_default(reinterpret_cast<const char*>(stretches.data()), packed.data(), bytes,
                                     static_cast<int>(packed.size())));
  const std::string part = path + "." + std::to_string(getpid());
  const bool isWhole = static_cast<bool>(std::ofstream(part, std::ios::binary) << packed << std::flush);
  std::error_code ignored;
  isWhole ? fs::rename(part, path, ignored) : static_cast<void>(fs::remove(part, ignored));
}

}  // namespace Engine::PictureCache
