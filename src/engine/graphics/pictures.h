#pragma once

#include <algorithm>
#include <atomic>
#include <functional>
#include <memory>
#include <vector>

#include "engine/graphics/picture_file.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace Engine {

/// A sprite's pixels at one size: all, or those that the window can show. They begin `margin` pixels from the
/// texture's edges.
struct Raster : PicturePart {
  std::shared_ptr<const Texture> texture;
  std::shared_ptr<Texture> unfinished;
  int margin = 0;
  std::uint64_t lastUsed = 0;
  enum State { Waiting, Running, Ready };
  std::atomic<State> state = Ready;
};

/// What a window shows of a picture, as shares of it from its upper left corner.
struct Sight {
  Rect seen{0, 0, 1, 1};
  /// Whatever may come into view before all that is seen now has left it.
  Rect near{0, 0, 1, 1};
};

/// So many units of drawings and canvases fit on every screen.
constexpr Vec2 ScreenUnits{1080, 1440};
inline float PixelsOfUnit(Vec2 screen) { return std::min(screen.x / ScreenUnits.x, screen.y / ScreenUnits.y); }

/// The pixels behind the sprites: drawn at the size at which they are seen, given up when nobody looks.
class Pictures {
 public:
  enum class Need {
    Moving,  // the size may change with every frame: what comes close will do
    Resting,
    Exact,  // now, whatever it takes
  };

  /// `size` is what is wanted, in pixels; `likely` the size at which it will probably come to rest. What has to be
  /// drawn first goes to `pending`. None when the sprite is empty or too small to be seen.
  static const Raster* Find(const Sprite& sprite, Vec2 size, Vec2 likely, Need need,
                            std::vector<std::function<void()>>& pending, const Sight& sight = {});
  /// The same at exactly this size, with its pixels drawn: for who reads them.
  static const Raster* Draw(const Sprite& sprite, Vec2 size);
  /// Draws it in the background; `size` in canvas units.
  static void Preload(const Sprite& sprite, Vec2 size);
  /// Frees what is no longer needed. Nothing that was found before may be used after this.
  static void EndFrame();
  static std::size_t Bytes();
  /// Whether the last frame did without some that are being drawn; see PatientPictures.
  static bool AreLacking();
};

}  // namespace Engine
