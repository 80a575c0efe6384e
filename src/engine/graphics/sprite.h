#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace Engine {

class Texture;

/// A picture of `assets/pictures`, known by its name. It lives as long as the game; its pixels come when it is
/// drawn and go when it isn't. Lengths are drawing units: 1080 are the width of the screen.
class Sprite {
 public:
  /// From the picture's edges to the part that stretches.
  struct Border {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Border&) const = default;
  };

  /// How many of its units make one unit of the world.
  static constexpr float UnitsPerWorld = 100;

  const std::string& Name() const { return name; }
  Vec2 Size() const { return size; }
  const Border& Slices() const { return border; }
  bool IsSliced() const { return border != Border(); }
  /// The point that stands at an object's place in the world, as fractions from the lower left.
  Vec2 Pivot() const { return {0.5f, 0.5f}; }
  Vec2 WorldSize() const { return size / UnitsPerWorld; }
  /// There is no such picture, or it is damaged; a mark is shown in its place.
  bool IsMissing() const { return missing; }

  /// How opaque it is at a point, given as fractions from the lower left. Works without a window.
  float AlphaAt(Vec2 point) const;

 protected:
  explicit Sprite(std::string_view name) : name(name) {}
  ~Sprite() = default;
  Sprite(const Sprite&) = delete;

  std::string name;
  Vec2 size{100, 100};
  Border border;
  bool missing = false;
};

/// None is no picture at all.
using SpriteRef = const Sprite*;

/// `FindSprite("icon_coin")`, without a file's ending. None only for an empty name: a picture that is missing is
/// logged once and is a sprite that says so.
SpriteRef FindSprite(std::string_view name);
/// A person in a mood: `FindSprite("char_mira", "sad")`, or in data "char_mira:sad". The plain one where that mood
/// was never drawn.
SpriteRef FindSprite(std::string_view name, std::string_view mood);

/// A sprite that shows what somebody drew, as a camera does; asked for again by the same name, it shows the new
/// texture. Without a texture it is empty.
SpriteRef ShowAsSprite(std::string_view name, std::shared_ptr<const Texture> texture);

/// Whether `FindSprite` would find it; for checking data.
bool HasSprite(std::string_view name);
std::vector<std::string> SpriteNames();

/// A drawing (SVG) or an image (PNG) that came from elsewhere, as its bytes. Its pixels go with the last who holds
/// it. None when the bytes are no picture.
std::shared_ptr<const Sprite> MakeSprite(std::string picture);

/// Draws these in the background, so that the screen that shows them stands at once. `scale` is how large they
/// will be seen, 1 being one canvas unit for each unit of the drawing.
void PreloadSprites(const std::vector<SpriteRef>& sprites, float scale = 1);
/// Nothing that was begun for it is still to be drawn.
bool IsPreloaded(SpriteRef sprite);

}  // namespace Engine
