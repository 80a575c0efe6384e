#include "engine/graphics/picture_file.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <memory>
#include <vector>

#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/graphics/drawing.h"
#include "engine/graphics/picture_cache.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/workers.h"
#include "engine/storage/files.h"

namespace Engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::uint32_t Big(const char* bytes) {
  std::uint32_t number = 0;
  for (int i = 0; i < 4; ++i) number = number << 8 | static_cast<unsigned char>(bytes[i]);
  return number;
}

Surface Decode(const std::string& bytes, SDL_Surface* (*decode)(SDL_RWops*), std::uint32_t format) {
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!source) return {nullptr, SDL_FreeSurface};
  Surface raw(decode(source), SDL_FreeSurface);
  SDL_RWclose(source);
  if (!raw || raw->format->format == format) return raw;
  return Surface(SDL_ConvertSurfaceFormat(raw.get(), format, 0), SDL_FreeSurface);
}

std::uint32_t Premultiplied(std::uint32_t pixel) {
  const std::uint32_t a = pixel >> 24;
  if (a == 255) return pixel;  // nearly all of them
  if (a == 0) return 0;
  const auto part = [&](int shift) { return ((pixel >> shift & 255) * a + 127) / 255 << shift; };
  return a << 24 | part(16) | part(8) | part(0);
}

const std::uint32_t* Row(const Surface& surface, int y) {
  return reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
}

/// What a pixel of the smaller (or larger) image covers of the original, along one side.
struct Share {
  int from, to;
  std::vector<float> weights;
};
std::vector<Share> SharesOf(int original, int wanted) {
  std::vector<Share> shares(wanted);
  const float step = static_cast<float>(original) / wanted;
  for (int i = 0; i < wanted; ++i) {
    // Enlarged images run smoothly from pixel to pixel.
    const float middle = (i + 0.5f) * step, reach = std::max(step, 1.f) / 2;
    const float start = std::max(middle - reach, 0.f), end = std::min(middle + reach, static_cast<float>(original));
    Share& share = shares[i];
    share.from = static_cast<int>(start);
    share.to = std::max(std::min(static_cast<int>(std::ceil(end)), original), share.from + 1);
    for (int k = share.from; k < share.to; ++k)
      share.weights.push_back((std::min<float>(end, k + 1) - std::max<float>(start, k)) / (end - start));
  }
  return shares;
}

void Resample(const Surface& image, Texture& into, int margin) {
  const int width = into.Width() - 2 * margin, height = into.Height() - 2 * margin;
  const auto columns = SharesOf(image->w, width), rows = SharesOf(image->h, height);
  std::vector<float> line(static_cast<std::size_t>(image->w) * 4);
  for (int y = 0; y < height; ++y) {
    std::fill(line.begin(), line.end(), 0.f);
    for (int k = rows[y].from; k < rows[y].to; ++k)
      for (int x = 0; x < image->w; ++x) {
        const std::uint32_t pixel = Premultiplied(Row(image, k)[x]);
        for (int c = 0; c < 4; ++c) line[x * 4 + c] += (pixel >> (c * 8) & 255) * rows[y].weights[k - rows[y].from];
      }
    for (int x = 0; x < width; ++x) {
      std::uint32_t pixel = 0;
      for (int c = 0; c < 4; ++c) {
        float sum = 0.5f;
        for (int k = columns[x].from; k < columns[x].to; ++k)
          sum += line[k * 4 + c] * columns[x].weights[k - columns[x].from];
        pixel |= std::min(static_cast<std::uint32_t>(sum), 255u) << (c * 8);
      }
      into.ColorRow(y + margin)[x + margin] = pixel;
    }
  }
}

/// Fills the rows of the part that lie from `top` to `bottom` of the whole picture. Wherever a part begins, these
/// are the same for it: else the edges of its forms would come out a little differently.
bool DrawRows(const Drawing& drawing, Texture& into, int margin, const PicturePart& part, int top, int bottom) {
  const PixelBox& box = part.box;
  // Red and blue stand the other way round there; turning them here saves a copy of everything.
  const Surface image = Decode(drawing.Cut(part.width, part.height, {box.left, top, box.right, bottom}),
                               IMG_LoadSVG_RW, SDL_PIXELFORMAT_ABGR8888);
  if (!image) return false;
  const auto turned = [](std::uint32_t p) { return (p & 0xFF00FF00) | (p & 255) << 16 | (p >> 16 & 255); };
  for (int y = std::max(top, box.top); y < std::min({top + image->h, bottom, box.bottom}); ++y)
    std::transform(Row(image, y - top) + box.left, Row(image, y - top) + std::min(image->w, box.right),
                   into.ColorRow(y - box.top + margin) + margin,
                   [&](std::uint32_t pixel) { return Premultiplied(turned(pixel)); });
  return true;
}

bool DrawPart(const Drawing& drawing, Texture& into, int margin, const PicturePart& part) {
  if (drawing.IsEmpty()) return false;
  // Whole scenes are drawn by several cores.
  constexpr int Rows = 160;
  const int count = std::max(part.height / Rows, 1);
  std::atomic<bool> isGood = true;
  DoInParallel(count, [&](int i) {
    const int top = part.height * i / count, bottom = part.height * (i + 1) / count;
    if (bottom <= part.box.top || top >= part.box.bottom) return;
    if (!DrawRows(drawing, into, margin, part, top, bottom)) isGood = false;
  });
  return isGood;
}

/// From the group's tag to behind its end; empty when there is none.
std::string_view GroupOf(std::string_view drawing, std::string_view id) {
  const std::size_t from = drawing.find("<g id=\"" + std::string(id) + "\"");
  int depth = 0;
  for (std::size_t at = from; at < drawing.size(); ++at) {
    const std::string_view rest = drawing.substr(at);
    if (rest.starts_with("<g ") || rest.starts_with("<g>")) ++depth;
    if (rest.starts_with("</g>") && --depth == 0) return drawing.substr(from, at + 4 - from);
  }
  return {};
}

}  // namespace

std::string ReplaceGroups(std::string drawing, std::string_view groups) {
  constexpr std::string_view Start = "<g id=\"";
  for (std::size_t at = groups.find(Start); at != groups.npos; at = groups.find(Start, at)) {
    const std::size_t name = at + Start.size();
    const std::string_view id = groups.substr(name, groups.find('"', name) - name);
    const std::string_view with = GroupOf(groups.substr(at), id), old = GroupOf(drawing, id);
    if (with.empty()) break;
    if (!old.empty()) drawing.replace(old.data() - drawing.data(), old.size(), with);
    at += with.size();
  }
  return drawing;
}

PictureFile::PictureFile(std::string_view name, std::string_view mood) {
  file = "pictures/" + std::string(name) + ".svg";
  if (!HasAsset(file)) file.replace(file.size() - 3, 3, "png");
  file = AssetPath(file);
  if (!mood.empty()) this->mood = AssetPath("pictures/" + std::string(mood) + ".svg");
}

PictureFile PictureFile::Of(std::string bytes) {
  PictureFile made;
  made.bytes = std::make_shared<const std::string>(std::move(bytes));
  return made;
}

bool PictureFile::IsSvg() const { return bytes ? !bytes->starts_with("\x89PNG") : file.ends_with(".svg"); }

std::string PictureFile::Read() const {
  if (bytes) return *bytes;
  const auto all = [](const std::string& path) { return Files::ReadOutside(path).value_or(""); };
  return mood.empty() ? all(file) : ReplaceGroups(all(file), all(mood));
}

std::optional<Vec2> PictureFile::Size() const {
  constexpr std::size_t Start = 1024;  // has the size of every picture
  const std::string text = bytes ? bytes->substr(0, Start) : Files::ReadOutside(file, Start).value_or("");
  if (IsSvg()) return Drawing::Size(text);
  if (!text.starts_with("\x89PNG") || text.size() < 24) return {};
  const Vec2 size{static_cast<float>(Big(&text[16])), static_cast<float>(Big(&text[20]))};
  if (size.x < 1 || size.y < 1 || size.x > Drawing::LargestSide || size.y > Drawing::LargestSide) return {};
  return size;
}

bool PictureFile::Draw(const std::shared_ptr<Texture>& into, int margin, const PicturePart& part) const {
  const std::string picture = Read();
  if (IsSvg()) {
    const std::string kept = PictureCache::PathOf(picture, part);
    if (PictureCache::Read(kept, *into)) return true;
    if (!DrawPart(Drawing(picture), *into, margin, part)) return false;
    if (!kept.empty()) DoLater([kept, into] { PictureCache::Write(kept, *into); });  // nobody waits for the disk
    return true;
  }
  const Surface image = Decode(
      picture, [](SDL_RWops* source) { return IMG_Load_RW(source, 0); }, SDL_PIXELFORMAT_ARGB8888);
  if (image) Resample(image, *into, margin);
  return image != nullptr;
}

}  // namespace Engine
