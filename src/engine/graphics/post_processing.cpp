#include "engine/graphics/post_processing.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/picture_effects.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/workers.h"

namespace Engine {

RECORD(PostProcessSettings)
COMPONENT(PostProcessing)

/// What it keeps from frame to frame, for one size and one choice of settings.
struct PostProcessing::Work {
  PostProcessSettings settings;
  PictureEffects effects;
  Texture plain;
  Painter::Memory memory;
  /// The changed picture, in the parts in which the plain one is drawn.
  std::vector<std::unique_ptr<Texture>> tiles;

  Work(const PostProcessSettings& settings, int width, int height)
      : settings(settings), effects(settings, width, height), plain(width, height) {
    for (int i = 0; i < TileCount(plain); ++i) {
      const PixelBox box = TileBox(plain, i);
      tiles.push_back(std::make_unique<Texture>(box.Width(), box.Height()));
    }
  }
  bool Fits(const PostProcessSettings& to, int width, int height) const {
    return plain.Width() == width && plain.Height() == height && settings == to;
  }

  void Draw(const Camera& camera) {
    const std::vector<std::uint64_t> before = memory.tiles;
    const Vec2 size{static_cast<float>(plain.Width()), static_cast<float>(plain.Height())};
    Painter painter(plain, {0, 0, 0, 1}, &memory);
    painter.SetView(camera.WorldToArea(size), {0, 0, size.x, size.y});
    camera.Draw(painter);
    painter.Finish();
    Change(before);
  }

  void Change(const std::vector<std::uint64_t>& before) {
    std::vector<PixelBox> changed;
    for (int i = 0; i < static_cast<int>(tiles.size()); ++i)
      if (IsTileChanged(plain, i, before, memory.tiles)) changed.push_back(TileBox(plain, i));
    std::vector<int> due;
    const int reach = effects.Reach();
    const auto isNear = [reach](const PixelBox& a, const PixelBox& b) {
      return !PixelBox{a.left - reach, a.top - reach, a.right + reach, a.bottom + reach}.And(b).IsEmpty();
    };
    for (int i = 0; i < static_cast<int>(tiles.size()); ++i) {
      const PixelBox box = TileBox(plain, i);
      if (effects.Moves() ||
          std::any_of(changed.begin(), changed.end(), [&](const auto& c) { return isNear(c, box); }))
        due.push_back(i);
    }
    if (due.empty()) return;
    effects.Look(plain, changed, Time::Now());
    DoInParallel(static_cast<int>(due.size()), [&](int i) {
      const PixelBox box = TileBox(plain, due[i]);
      Texture& tile = *tiles[due[i]];
      for (int y = 0; y < box.Height(); ++y)
        effects.Row(plain, box.top + y, box.left, {tile.ColorRow(y), static_cast<std::size_t>(box.Width())});
    });
    for (const int i : due) tiles[i]->Changed();
  }

  void Show(Painter& painter) const {
    constexpr std::uint16_t Square[] = {0, 1, 2, 0, 2, 3};
    for (std::size_t i = 0; i < tiles.size(); ++i) {
      const PixelBox box = TileBox(plain, static_cast<int>(i));
      const auto corner = [&](int x, int y) {
        return Painter::Vertex{{static_cast<float>(x), static_cast<float>(y)},
                               {static_cast<float>(x - box.left), static_cast<float>(y - box.top)},
                               {}};
      };
      const Painter::Vertex corners[] = {corner(box.left, box.top), corner(box.right, box.top),
                                         corner(box.right, box.bottom), corner(box.left, box.bottom)};
      painter.DrawTriangles(tiles[i].get(), corners, Square);
    }
  }
};

PostProcessing::PostProcessing() = default;
PostProcessing::~PostProcessing() = default;

void PostProcessing::Draw(Painter& painter, const Camera& camera, const Rect& part) {
  const float left = std::round(part.x), top = std::round(part.y);
  const int width = static_cast<int>(std::round(part.x + part.width) - left);
  const int height = static_cast<int>(std::round(part.y + part.height) - top);
  if (width < 1 || height < 1) return;
  if (!work || !work->Fits(settings, width, height)) work = std::make_unique<Work>(settings, width, height);
  work->Draw(camera);
  painter.SetView({1, 0, 0, 1, left, top}, part);
  work->Show(painter);
}

}  // namespace Engine
