#include "engine/graphics/pictures.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/data/ordered_map.h"
#include "engine/data/record.h"
#include "engine/graphics/patient_pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/window.h"
#include "engine/graphics/workers.h"
#include "engine/storage/cipher.h"

namespace Engine {

struct StoredSprite : Sprite {
  explicit StoredSprite(std::string_view name) : Sprite(name) {}
  using Sprite::border, Sprite::missing, Sprite::size;

  PictureFile file;
  std::vector<std::shared_ptr<Raster>> rasters;
  /// Sizes that were asked for lately; one that comes again is at rest.
  struct Wish {
    Vec2 size;
    std::uint64_t first, last;
  };
  std::vector<Wish> wishes;
  std::atomic<bool> broken = false;
  bool isDrawn = false;  // by somebody else, see ShowAsSprite
  int holders = 0;       // see MakeSprite
};

namespace {

constexpr int Margin = 1, MostPixels = 4096;
constexpr std::size_t Budget = 96 << 20;

/// Never taken down: other threads may still draw when the game ends.
struct Gallery {
  OrderedMap<std::string, std::unique_ptr<StoredSprite>> pictures;
  /// From pictures/slices.json: left, top, right, bottom.
  OrderedMap<std::string, std::vector<float>> slices;
  /// No longer shown, but perhaps drawn in this frame.
  std::vector<std::shared_ptr<Raster>> leaving;
  std::size_t bytes = 0;
  std::uint64_t frame = 1;
  /// The last frame that lacked a picture; see PatientPictures.
  std::uint64_t lacking = 0;
  int patient = 0;

  Gallery() {
    std::string error;
    if (!FromJsonText(ReadAsset("pictures/slices.json").value_or("{}"), slices, &error) && !error.empty())
      Log::Error(Format("pictures/slices.json: {0}", error));
  }
};
Gallery& TheGallery() {
  static auto& gallery = *new Gallery;
  return gallery;
}

/// Every sprite is one.
StoredSprite& AsStored(const Sprite& sprite) { return static_cast<StoredSprite&>(const_cast<Sprite&>(sprite)); }

int Whole(float pixels) { return std::clamp(static_cast<int>(std::lround(pixels)), 1, MostPixels); }

/// In the place of a picture that can't be drawn.
void DrawMark(Texture& into) {
  const int width = into.Width(), height = into.Height();
  for (int y = Margin; y < height - Margin; ++y)
    for (int x = Margin; x < width - Margin; ++x) {
      const float u = static_cast<float>(x) / width, v = static_cast<float>(y) / height;
      const bool isLine =
          std::abs(u - v) < 0.05f || std::abs(u + v - 1) < 0.05f || std::min({u, v, 1 - u, 1 - v}) < 0.06f;
      into.ColorRow(y)[x] = isLine ? 0xFF98283Au : 0xFFF48C93u;
    }
}

/// Only one thread draws; the others wait for it.
void Fill(StoredSprite& picture, Raster& raster, bool isMissing) {
  auto waiting = Raster::Waiting;
  if (!raster.state.compare_exchange_strong(waiting, Raster::Running)) {
    raster.state.wait(Raster::Running);
    return;
  }
  if (isMissing || !picture.file.Draw(raster.unfinished, Margin, raster)) {
    picture.broken = true;
    DrawMark(*raster.unfinished);
  }
  raster.unfinished->FindOpaque();
  raster.state = Raster::Ready;
  raster.state.notify_all();
}

std::function<void()> FillingOf(StoredSprite& picture, const std::shared_ptr<Raster>& raster) {
  return [&picture, raster, isMissing = picture.missing] { Fill(picture, *raster, isMissing); };
}

PixelBox PixelsIn(const Rect& share, int width, int height, int slack) {
  const float w = static_cast<float>(width), h = static_cast<float>(height);
  return PixelBox{static_cast<int>(std::floor(share.x * w)) - slack,
                  static_cast<int>(std::floor(share.y * h)) - slack,
                  static_cast<int>(std::ceil((share.x + share.width) * w)) + slack,
                  static_cast<int>(std::ceil((share.y + share.height) * h)) + slack}
      .And({0, 0, width, height});
}

bool Shows(const PicturePart& part, const Rect& seen) {
  const PixelBox needed = PixelsIn(seen, part.width, part.height, 1);
  return part.box.And(needed) == needed;
}

/// Scenes are much wider than a phone.
PicturePart PartOf(const StoredSprite& picture, Vec2 size, const Rect& near) {
  constexpr int Many = 1 << 19, Slack = 16;
  PicturePart part{Whole(size.x), Whole(size.y), {}};
  part.box = {0, 0, part.width, part.height};
  if (part.width * part.height < Many || !picture.file.IsSvg()) return part;
  PixelBox box = PixelsIn(near, part.width, part.height, Slack);
  // Where a pixel ends on a whole unit of the drawing, its forms come out exactly as they do in all of it.
  const int step = part.width / std::gcd(part.width, Whole(picture.Size().x));
  box.right = std::min((box.right + step - 1) / step * step, part.width);
  if (box.Width() * box.Height() < part.width * part.height / 5 * 4) part.box = box;
  return part;
}

/// Without pixels yet.
std::shared_ptr<Raster> Begin(StoredSprite& picture, const PicturePart& part) {
  auto raster = std::make_shared<Raster>();
  static_cast<PicturePart&>(*raster) = part;
  raster->unfinished = std::make_shared<Texture>(part.box.Width() + 2 * Margin, part.box.Height() + 2 * Margin);
  raster->texture = raster->unfinished;
  raster->margin = Margin;
  raster->lastUsed = TheGallery().frame;
  raster->state = Raster::Waiting;
  picture.rasters.push_back(raster);
  TheGallery().bytes += raster->texture->Bytes();
  return raster;
}

/// The same size as in the frame before?
bool IsAtRest(StoredSprite& picture, Vec2 size) {
  const std::uint64_t now = TheGallery().frame;
  std::erase_if(picture.wishes, [&](const auto& wish) { return wish.last + 1 < now; });
  for (auto& wish : picture.wishes) {
    if (wish.size != size) continue;
    wish.last = now;
    return wish.first < now;
  }
  picture.wishes.push_back({size, now, now});
  return false;
}

/// The one that looks best when it is stretched to this size; none when all look bad. Who looks around in a large
/// scene needn't wait: there a worse one will do until a better one is drawn.
Raster* Nearest(const StoredSprite& picture, Vec2 size, const Rect& seen) {
  Raster* best = nullptr;
  bool looksAround = false;
  const auto along = [](int has, float wanted) { return has < wanted ? 3 * (wanted / has - 1) : has / wanted - 1; };
  const auto cost = [&](const Raster& r) { return std::max(along(r.width, size.x), along(r.height, size.y)); };
  for (const auto& raster : picture.rasters) {
    if (raster->state != Raster::Ready) continue;
    if (!Shows(*raster, seen))
      looksAround = true;
    else if (!best || cost(*raster) < cost(*best))
      best = raster.get();
  }
  return best && cost(*best) < (looksAround ? 4.f : 1.2f) ? best : nullptr;
}

StoredSprite& MakeStored(std::string_view name, std::string_view plainName, std::string_view mood) {
  auto& made = TheGallery().pictures.Set(name, std::make_unique<StoredSprite>(name));
  made->file = PictureFile(plainName, mood);
  return *made;
}

StoredSprite* FindKnown(std::string_view name) {
  const auto* found = TheGallery().pictures.Find(name);
  return found ? found->get() : nullptr;
}

}  // namespace

const Raster* Pictures::Find(const Sprite& sprite, Vec2 size, Vec2 likely, Need need,
                             std::vector<std::function<void()>>& pending, const Sight& sight) {
  auto& picture = AsStored(sprite);
  auto& gallery = TheGallery();
  const auto use = [&](Raster* raster) {
    raster->lastUsed = gallery.frame;
    return raster;
  };
  if (picture.isDrawn) return picture.rasters.empty() ? nullptr : picture.rasters.front().get();
  if (picture.broken && !picture.missing) {
    picture.missing = true;
    Log::Error(Format("The picture \"{0}\" is damaged", picture.Name()));
  }
  if (!(size.x >= 0.25f && size.y >= 0.25f)) return nullptr;

  const auto exact = [&](Vec2 wanted) -> std::shared_ptr<Raster> {
    for (const auto& raster : picture.rasters)
      if (raster->width == Whole(wanted.x) && raster->height == Whole(wanted.y) && Shows(*raster, sight.seen))
        return raster;
    return nullptr;
  };
  const auto begin = [&](Vec2 wanted) { return Begin(picture, PartOf(picture, wanted, sight.near)); };
  const auto now = [&](Vec2 wanted) {
    auto raster = exact(wanted);
    if (!raster) raster = begin(wanted);
    if (raster->state != Raster::Ready) pending.push_back(FillingOf(picture, raster));
    return use(raster.get());
  };
  // Nothing until it is ready, at whatever size it was begun: somebody who breathes has another one in each frame.
  const auto later = [&](Vec2 wanted) -> const Raster* {
    if (const auto known = exact(wanted); known && known->state == Raster::Ready) return use(known.get());
    gallery.lacking = gallery.frame;
    if (IsPreloaded(&sprite)) DoLater(FillingOf(picture, begin(wanted)));
    return nullptr;
  };

  if (need == Need::Exact) return now(size);
  const bool rests = IsAtRest(picture, size) && need == Need::Resting;
  const auto fitting = exact(size);
  if (fitting && fitting->state == Raster::Ready) return use(fitting.get());
  Raster* nearest = Nearest(picture, size, sight.seen);
  if (!nearest) {
    // What is larger than the window doesn't grow into its place.
    const float grows = sight.near == Sight().near ? likely.x / size.x : 0;
    const Vec2 wanted = !rests && grows > 0.6f && grows < 1.7f ? likely : size;
    return gallery.patient > 0 ? later(wanted) : now(wanted);
  }
  if (rests && !fitting) DoLater(FillingOf(picture, begin(size)));
  return use(nearest);
}

const Raster* Pictures::Draw(const Sprite& sprite, Vec2 size) {
  std::vector<std::function<void()>> pending;
  const Raster* raster = Find(sprite, size, size, Need::Exact, pending);
  for (const auto& work : pending) work();
  return raster;
}

void Pictures::EndFrame() {
  auto& gallery = TheGallery();
  ++gallery.frame;
  gallery.leaving.clear();
  if (gallery.bytes <= Budget) return;
  std::vector<std::pair<std::uint64_t, StoredSprite*>> oldest;
  for (const auto& [name, picture] : gallery.pictures)
    for (const auto& raster : picture->rasters)
      if (!picture->isDrawn && raster->lastUsed + 2 < gallery.frame)
        oldest.push_back({raster->lastUsed, picture.get()});
  std::sort(oldest.begin(), oldest.end());
  for (const auto& [frame, picture] : oldest) {
    if (gallery.bytes <= Budget * 3 / 4) break;
    std::erase_if(picture->rasters, [&, frame = frame](const auto& raster) {
      if (raster->lastUsed != frame || raster->state != Raster::Ready) return false;
      gallery.bytes -= raster->texture->Bytes();
      return true;
    });
  }
}

std::size_t Pictures::Bytes() { return TheGallery().bytes; }
bool Pictures::AreLacking() {
  const auto& gallery = TheGallery();
  return gallery.lacking > 0 && gallery.frame <= gallery.lacking + 1;
}

// Sprites

float Sprite::AlphaAt(Vec2 point) const {
  if (!Rect{0, 0, 1, 1}.Contains(point)) return 0;
  constexpr float Fine = 96;  // pixels along the longer side are enough for a finger
  const Raster* raster = Pictures::Draw(*this, size * std::min(1.f, Fine / std::max(size.x, size.y)));
  if (!raster) return 0;
  const int x = std::min(static_cast<int>(point.x * raster->width), raster->width - 1);
  const int y = std::min(static_cast<int>((1 - point.y) * raster->height), raster->height - 1);
  return (raster->texture->ColorRow(y + raster->margin)[x + raster->margin] >> 24) / 255.f;
}

SpriteRef FindSprite(std::string_view name) {
  if (name.empty()) return nullptr;
  if (StoredSprite* known = FindKnown(name)) return known;
  const std::size_t colon = name.find(':');
  if (colon != name.npos) return FindSprite(name.substr(0, colon), name.substr(colon + 1));

  StoredSprite& picture = MakeStored(name, name, {});
  const auto size = picture.file.Size();
  picture.missing = !size;
  picture.size = size.value_or(Vec2{100, 100});
  if (!size) Log::Error(Format("There is no picture \"{0}\", or it is damaged", name));
  const auto* slices = TheGallery().slices.Find(name);
  if (slices && slices->size() == 4) picture.border = {(*slices)[0], (*slices)[1], (*slices)[2], (*slices)[3]};
  return &picture;
}

SpriteRef FindSprite(std::string_view name, std::string_view mood) {
  const SpriteRef plain = FindSprite(name);
  if (mood.empty() || !plain || plain->IsMissing()) return plain;
  const std::string full = std::string(name) + ":" + std::string(mood);
  if (StoredSprite* known = FindKnown(full)) return known;
  const std::string groups = "moods/" + std::string(name.substr(name.find('_') + 1)) + "_" + std::string(mood);
  if (!HasAsset("pictures/" + groups + ".svg")) return plain;
  StoredSprite& picture = MakeStored(full, name, groups);
  picture.size = plain->Size();
  return &picture;
}

SpriteRef ShowAsSprite(std::string_view name, std::shared_ptr<const Texture> texture) {
  StoredSprite* picture = FindKnown(name);
  if (!picture) picture = &MakeStored(name, {}, {});
  picture->isDrawn = true;
  picture->missing = false;
  for (auto& raster : std::exchange(picture->rasters, {})) TheGallery().leaving.push_back(std::move(raster));
  if (!texture) return picture;
  const auto raster = std::make_shared<Raster>();
  raster->width = texture->Width();
  raster->height = texture->Height();
  raster->box = {0, 0, raster->width, raster->height};
  picture->size = {static_cast<float>(raster->width), static_cast<float>(raster->height)};
  raster->texture = std::move(texture);
  picture->rasters.push_back(raster);
  return picture;
}

namespace {

/// The sprite stays, for somebody may still point to it; what is being drawn now goes when room is needed.
void LetGo(StoredSprite& picture) {
  if (--picture.holders > 0) return;
  auto& gallery = TheGallery();
  std::erase_if(picture.rasters, [&](const auto& raster) {
    if (raster->state != Raster::Ready) return false;
    gallery.bytes -= raster->texture->Bytes();
    gallery.leaving.push_back(raster);
    return true;
  });
}

}  // namespace

std::shared_ptr<const Sprite> MakeSprite(std::string bytes) {
  const std::string name = "made:" + Sha256(bytes);
  StoredSprite* picture = FindKnown(name);
  if (!picture) {
    auto file = PictureFile::Of(std::move(bytes));
    const auto size = file.Size();
    if (!size) return nullptr;
    picture = &MakeStored(name, {}, {});
    picture->file = std::move(file);
    picture->size = *size;
  }
  ++picture->holders;
  return {picture, [](const Sprite* made) { LetGo(AsStored(*made)); }};
}

void PreloadSprites(const std::vector<SpriteRef>& sprites, float scale) {
  for (const SpriteRef sprite : sprites)
    if (sprite) Pictures::Preload(*sprite, sprite->Size() * scale);
}

void Pictures::Preload(const Sprite& sprite, Vec2 units) {
  if (!IsScreenShown() || sprite.IsMissing()) return;
  auto& picture = AsStored(sprite);
  // Scenes stand in the middle.
  const Vec2 size = units * PixelsOfUnit(Window::Size());
  const float shown = std::min(Window::Size().x / size.x, 1.f);
  const PicturePart part = PartOf(picture, size, {(1 - shown) / 2, 0, shown, 1});
  const auto isKnown = [&](const auto& raster) {
    return raster->width == part.width && raster->height == part.height;
  };
  if (picture.isDrawn || std::any_of(picture.rasters.begin(), picture.rasters.end(), isKnown)) return;
  DoLater(FillingOf(picture, Begin(picture, part)));
}

bool IsPreloaded(SpriteRef sprite) {
  if (!sprite) return true;
  const auto& rasters = AsStored(*sprite).rasters;
  return std::all_of(rasters.begin(), rasters.end(),
                     [](const auto& raster) { return raster->state == Raster::Ready; });
}

PatientPictures::PatientPictures() : since(TheGallery().frame) { ++TheGallery().patient; }
PatientPictures::~PatientPictures() { --TheGallery().patient; }
bool PatientPictures::AreThere() const { return TheGallery().frame > since && !Pictures::AreLacking(); }

bool HasSprite(std::string_view name) {
  if (const StoredSprite* known = FindKnown(name)) return !known->missing;
  return PictureFile(name.substr(0, name.find(':'))).Size().has_value();
}

std::vector<std::string> SpriteNames() {
  auto names = AssetNames("pictures", ".svg");
  for (const auto& name : AssetNames("pictures", ".png")) names.push_back(name);
  for (auto& name : names) name.erase(0, std::string_view("pictures/").size());
  std::erase_if(names, [](const std::string& name) { return name.starts_with("moods/"); });
  std::sort(names.begin(), names.end());
  return names;
}

}  // namespace Engine
