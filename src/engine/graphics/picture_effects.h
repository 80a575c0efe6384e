#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/post_process_settings.h"

namespace Engine {

class Texture;

/// The arithmetic of `PostProcessSettings`: makes the changed picture out of a plain one, row by row and on any
/// thread. All that can be worked out beforehand stands in tables, so that most settings cost nothing of their own.
class PictureEffects {
 public:
  PictureEffects(const PostProcessSettings& settings, int width, int height);

  /// How many pixels away a pixel may look different because this one does.
  int Reach() const;
  /// The picture changes by itself.
  bool Moves() const { return glitches; }

  /// To be called before rows are asked for, with those parts of the plain picture that changed since the last
  /// time.
  void Look(const Texture& plain, std::span<const PixelBox> changed, double time);
  void Row(const Texture& plain, int y, int left, std::span<std::uint32_t> into) const;

 private:
  /// A small picture, a pixel of which covers `Coarse` × `Coarse`.
  struct Haze {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;

    Haze() = default;
    /// For a picture of that size.
    Haze(int pictureWidth, int pictureHeight);
    void Spread(int reach);
    /// Calls `use` with the place in the row and the haze there.
    template <class Use>
    void Along(int y, int left, int count, Use&& use) const;
  };
  static constexpr int Coarse = 8;

  void MakeColors();
  void MakeVignette();
  void MakeMask();

  void Shrink(const Texture& plain, int row, std::span<const PixelBox> changed);
  void LookForBright();

  bool NeedsHaze() const { return settings.Blur || shines; }
  int BlurReach() const;
  int BloomReach() const;

  // A row goes through these, one after the other.
  void Sample(const Texture& plain, int y, int left, std::span<std::uint32_t> into) const;
  void Bend(int y, int left, std::span<std::uint32_t> into) const;
  void AddHaze(int y, int left, std::span<std::uint32_t> into) const;
  void ChangeColors(int y, std::span<std::uint32_t> into) const;
  void Darken(int y, int left, std::span<std::uint32_t> into) const;

  PostProcessSettings settings;
  int width, height;
  bool glitches, bends, shines;
  /// How far the colours part, as a share of the way to the middle; and how much edges are raised.
  float parting, sharpness;
  double time = 0;
  /// What becomes of each colour.
  std::vector<std::uint32_t> colors;
  /// How much of the vignette there is, by the square of the distance from its middle.
  std::vector<std::uint16_t> vignette;
  Vec2 vignetteMiddle, vignetteScale;
  /// The whole picture, as it is taken apart by what bends it.
  std::unique_ptr<Texture> straight;
  /// The plain picture, and what is made of it. Of `mask` only the alpha counts.
  Haze small, blurred, bright, mask;
};

}  // namespace Engine
