#include "engine/graphics/picture_effects.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/pictures.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/workers.h"

namespace Engine {
namespace {

constexpr std::uint32_t Opaque = 0xFF000000;
/// Steps of each channel in the table of colours; the last one is beyond 255, so that white has a place.
constexpr int Levels = 65, LevelWidth = 4;
constexpr int VignetteSteps = 4096;

int Red(std::uint32_t pixel) { return pixel >> 16 & 255; }
int Green(std::uint32_t pixel) { return pixel >> 8 & 255; }
int Blue(std::uint32_t pixel) { return pixel & 255; }
std::uint32_t Byte(float share) { return static_cast<std::uint32_t>(std::clamp(share, 0.f, 1.f) * 255 + 0.5f); }
std::uint32_t Packed(float r, float g, float b) { return Opaque | Byte(r) << 16 | Byte(g) << 8 | Byte(b); }

/// `part` of 256 of the second. Works on two channels at once.
std::uint32_t Mix(std::uint32_t a, std::uint32_t b, std::uint32_t part) {
  const std::uint32_t rest = 256 - part, even = 0x00FF00FF;
  return ((((a & even) * rest + (b & even) * part) >> 8) & even) |
         (((a >> 8 & even) * rest + (b >> 8 & even) * part) & ~even);
}

/// Channels that run over stay full.
std::uint32_t Sum(std::uint32_t a, std::uint32_t b) {
  const auto pair = [](std::uint32_t x, std::uint32_t y) {
    const std::uint32_t sum = x + y, over = sum & 0x01000100;
    return (sum | (over - (over >> 8))) & 0x00FF00FF;
  };
  return pair(a & 0x00FF00FF, b & 0x00FF00FF) | pair(a >> 8 & 0x00FF00FF, b >> 8 & 0x00FF00FF) << 8;
}

float SmoothStep(float from, float to, float at) {
  const float t = std::clamp((at - from) / std::max(to - from, 1e-4f), 0.f, 1.f);
  return t * t * (3 - 2 * t);
}

float Luma(float r, float g, float b) { return 0.299f * r + 0.587f * g + 0.114f * b; }

/// What lies beyond the edges looks like them.
std::uint32_t At(const Texture& t, int x, int y) {
  return t.ColorRow(std::clamp(y, 0, t.Height() - 1))[std::clamp(x, 0, t.Width() - 1)];
}
std::uint32_t At(const Texture& t, Vec2 point) {
  const float x = point.x - 0.5f, y = point.y - 0.5f, left = std::floor(x), top = std::floor(y);
  const int column = static_cast<int>(left), row = static_cast<int>(top);
  const auto right = static_cast<std::uint32_t>((x - left) * 256),
             down = static_cast<std::uint32_t>((y - top) * 256);
  return Mix(Mix(At(t, column, row), At(t, column + 1, row), right),
             Mix(At(t, column, row + 1), At(t, column + 1, row + 1), right), down);
}

/// The pixels of a sprite at that size, without the edge around them.
std::shared_ptr<const Texture> PixelsOf(const Sprite& sprite, Vec2 size) {
  const Raster* raster = Pictures::Draw(sprite, size);
  if (!raster || !raster->texture) return nullptr;
  const auto pixels = std::make_shared<Texture>(raster->width, raster->height);
  for (int y = 0; y < raster->height; ++y)
    std::copy_n(raster->texture->ColorRow(y + raster->margin) + raster->margin, raster->width, pixels->ColorRow(y));
  return pixels;
}

/// A table of colours as it was drawn, looked up between its entries.
struct DrawnColors {
  std::shared_ptr<const Texture> squares;

  std::uint32_t Find(float r, float g, float b) const {
    const int side = squares->Height();
    const float blue = b * static_cast<float>(side - 1), last = static_cast<float>(side - 1);
    const int square = std::min(static_cast<int>(blue), std::max(side - 2, 0));
    const auto in = [&](int which) {
      return At(*squares, Vec2{static_cast<float>(which * side) + r * last + 0.5f, g * last + 0.5f});
    };
    return Mix(in(square), in(std::min(square + 1, side - 1)),
               static_cast<std::uint32_t>((blue - static_cast<float>(square)) * 256));
  }
};

}  // namespace

PictureEffects::PictureEffects(const PostProcessSettings& s, int width, int height)
    : settings(s),
      width(width),
      height(height),
      glitches(s.GlitchAmount != 0 && s.GlitchAmplitudeMultiplier != 0),
      bends(glitches || s.FishEyeDistortion != 0 || (s.Distortion && s.LensDistortion != 0)),
      shines(s.Bloom && s.BloomAmount > 0),
      parting(s.ChromaticAberration ? s.Offset : 0),
      sharpness(s.ImageFiltering ? s.Sharpness : 0) {
  if (s.ImageFiltering || (s.LUT && s.LutAmount > 0 && s.SourceLut)) MakeColors();
  if (s.Vignette && s.VignetteAmount > 0) MakeVignette();
  if (s.Blur && s.BlurMask) MakeMask();
  if (bends) straight = std::make_unique<Texture>(width, height);
  if (NeedsHaze()) small = Haze(width, height);
}

int PictureEffects::BlurReach() const { return static_cast<int>(std::ceil(settings.BlurAmount)); }
int PictureEffects::BloomReach() const { return static_cast<int>(std::lround(3 * settings.BloomDiffuse)); }

int PictureEffects::Reach() const {
  if (bends) return width + height;
  const int parted =
      static_cast<int>(std::ceil(std::abs(parting) * static_cast<float>(std::max(width, height)) / 2));
  const int haze = std::max(settings.Blur ? BlurReach() : 0, shines ? BloomReach() : 0);
  return std::max({parted, sharpness > 0 ? 1 : 0, NeedsHaze() ? (2 * haze + 2) * Coarse : 0});
}

// Tables

void PictureEffects::MakeColors() {
  const PostProcessSettings& s = settings;
  DrawnColors drawn;
  if (s.LUT && s.LutAmount > 0 && s.SourceLut) drawn.squares = PixelsOf(*s.SourceLut, s.SourceLut->Size());
  const float light = std::exp2(s.Exposure), tones = std::exp2(-s.Gamma);
  const auto filtered = [&](float r, float g, float b) {
    const float grey = Luma(r, g, b);
    const auto one = [&](float c, float tint) {
      c = grey + (c - grey) * (1 + s.Saturation);
      c = (c * light - 0.5f) * (1 + s.Contrast) + 0.5f + s.Brightness;
      return std::pow(std::clamp(c, 0.f, 1.f), tones) * tint;
    };
    const Color made{one(r, s.Color.r), one(g, s.Color.g), one(b, s.Color.b)};
    return Color{r + (made.r - r) * s.Color.a, g + (made.g - g) * s.Color.a, b + (made.b - b) * s.Color.a};
  };
  colors.resize(Levels * Levels * Levels);
  DoInParallel(Levels, [&](int red) {
    const auto share = [](int level) { return std::min(static_cast<float>(level * LevelWidth) / 255, 1.f); };
    for (int i = 0; i < Levels * Levels; ++i) {
      Color c{share(red), share(i / Levels), share(i % Levels)};
      if (drawn.squares) {
        const std::uint32_t found = drawn.Find(c.r, c.g, c.b);
        const auto mix = [&](float from, int to) {
          return from + (static_cast<float>(to) / 255 - from) * s.LutAmount;
        };
        c = {mix(c.r, Red(found)), mix(c.g, Green(found)), mix(c.b, Blue(found))};
      }
      if (s.ImageFiltering) c = filtered(c.r, c.g, c.b);
      colors[red * Levels * Levels + i] = Packed(c.r, c.g, c.b);
    }
  });
}

void PictureEffects::MakeVignette() {
  const PostProcessSettings& s = settings;
  const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
  vignetteMiddle = size * Vec2{0.5f + s.VignetteHorizontalShift, 0.5f - s.VignetteVerticalShift};
  const Vec2 scale = s.VignetteAspectCorrection ? Vec2{1, 1} : Vec2{1, size.x / size.y};
  const Vec2 farthest = Vec2{std::max(vignetteMiddle.x, size.x - vignetteMiddle.x),
                             std::max(vignetteMiddle.y, size.y - vignetteMiddle.y)} *
                        scale;
  vignetteScale = scale / farthest.Length();
  const float from = 1 - s.VignetteAmount;
  for (int i = 0; i <= VignetteSteps; ++i) {
    const float distance = std::sqrt(static_cast<float>(i) / VignetteSteps);
    const float share = SmoothStep(from, from + s.VignetteSoftness, distance) * s.VignetteColor.a;
    vignette.push_back(static_cast<std::uint16_t>(std::clamp(share, 0.f, 1.f) * 256));
  }
}

void PictureEffects::MakeMask() {
  mask = Haze(width, height);
  const auto drawn =
      PixelsOf(*settings.BlurMask, {static_cast<float>(mask.width), static_cast<float>(mask.height)});
  if (!drawn) return;
  for (int y = 0; y < mask.height; ++y)
    for (int x = 0; x < mask.width; ++x)
      mask.pixels[y * mask.width + x] =
          At(*drawn, x * drawn->Width() / mask.width, y * drawn->Height() / mask.height);
}

// Haze

PictureEffects::Haze::Haze(int pictureWidth, int pictureHeight)
    : width((pictureWidth + Coarse - 1) / Coarse),
      height((pictureHeight + Coarse - 1) / Coarse),
      pixels(static_cast<std::size_t>(width) * height) {}

/// Each pixel becomes the middle of those around it; twice, which is nearly as soft as light.
void PictureEffects::Haze::Spread(int reach) {
  if (reach < 1) return;
  const auto blur = [&](int lines, int length, int line, int step) {
    DoInParallel(lines, [&](int i) {
      std::vector<std::uint32_t> before(length);
      std::uint32_t* first = pixels.data() + i * line;
      for (int k = 0; k < length; ++k) before[k] = first[k * step];
      const auto count = static_cast<std::uint32_t>(2 * reach + 1);
      std::uint32_t r = 0, g = 0, b = 0;
      const auto take = [&](int k, std::uint32_t sign) {
        const std::uint32_t pixel = before[std::clamp(k, 0, length - 1)];
        r += sign * Red(pixel), g += sign * Green(pixel), b += sign * Blue(pixel);
      };
      for (int k = -reach; k <= reach; ++k) take(k, 1);
      for (int k = 0; k < length; ++k) {
        first[k * step] = Opaque | r / count << 16 | g / count << 8 | b / count;
        take(k + reach + 1, 1);
        take(k - reach, ~0u);
      }
    });
  };
  for (int i = 0; i < 2; ++i) {
    blur(height, width, width, 1);
    blur(width, height, 1, width);
  }
}

template <class Use>
void PictureEffects::Haze::Along(int y, int left, int count, Use&& use) const {
  // Between the middles of the coarse pixels, first down, then along the row.
  const auto place = [](int pixel) { return (2 * pixel + 1 - Coarse) * 256 / (2 * Coarse); };
  const int down = std::max(place(y), 0), upper = std::min(down >> 8, height - 1);
  const std::uint32_t* above = pixels.data() + upper * width;
  const std::uint32_t* below = pixels.data() + std::min(upper + 1, height - 1) * width;
  int column = -1;
  std::uint32_t here = 0, next = 0;
  for (int i = 0; i < count; ++i) {
    const int right = std::max(place(left + i), 0);
    if (right >> 8 != column) {
      column = right >> 8;
      const int a = std::min(column, width - 1), b = std::min(column + 1, width - 1);
      here = Mix(above[a], below[a], down & 255);
      next = Mix(above[b], below[b], down & 255);
    }
    use(i, Mix(here, next, right & 255));
  }
}

void PictureEffects::Shrink(const Texture& plain, int row, std::span<const PixelBox> changed) {
  const int top = row * Coarse, bottom = std::min(top + Coarse, height);
  for (const PixelBox& part : changed) {
    if (part.top >= bottom || part.bottom <= top) continue;
    for (int column = part.left / Coarse; column * Coarse < part.right; ++column) {
      const int left = column * Coarse, right = std::min(left + Coarse, width);
      // Sums of 64 bytes fit between the channels.
      std::uint32_t even = 0, odd = 0;
      for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) {
          const std::uint32_t pixel = plain.ColorRow(y)[x];
          even += pixel & 0x00FF00FF;
          odd += pixel >> 8 & 0x00FF00FF;
        }
      const auto count = static_cast<std::uint32_t>((bottom - top) * (right - left));
      small.pixels[row * small.width + column] =
          Opaque | (even >> 16) / count << 16 | (odd & 0xFFFF) / count << 8 | (even & 0xFFFF) / count;
    }
  }
}

void PictureEffects::LookForBright() {
  const PostProcessSettings& s = settings;
  bright = small;
  for (std::uint32_t& pixel : bright.pixels) {
    const float r = Red(pixel) / 255.f, g = Green(pixel) / 255.f, b = Blue(pixel) / 255.f;
    const float from = s.BloomThreshold - s.BloomSoftness / 2;
    const float share = SmoothStep(from, from + s.BloomSoftness, Luma(r, g, b)) * s.BloomAmount * s.BloomColor.a;
    pixel = Packed(r * share * s.BloomColor.r, g * share * s.BloomColor.g, b * share * s.BloomColor.b);
  }
  bright.Spread(BloomReach());
}

void PictureEffects::Look(const Texture& plain, std::span<const PixelBox> changed, double now) {
  time = now;
  if (bends)
    DoInParallel(height, [&](int y) {
      Sample(plain, y, 0, {straight->ColorRow(y), static_cast<std::size_t>(width)});
    });
  if (!NeedsHaze()) return;
  DoInParallel(small.height, [&](int row) { Shrink(plain, row, changed); });
  if (shines) LookForBright();
  if (!settings.Blur) return;
  blurred = small;
  blurred.Spread(BlurReach());
}

// Rows

void PictureEffects::Row(const Texture& plain, int y, int left, std::span<std::uint32_t> into) const {
  bends ? Bend(y, left, into) : Sample(plain, y, left, into);
  AddHaze(y, left, into);
  if (!colors.empty()) ChangeColors(y, into);
  if (!vignette.empty()) Darken(y, left, into);
}

void PictureEffects::Sample(const Texture& plain, int y, int left, std::span<std::uint32_t> into) const {
  const std::uint32_t* row = plain.ColorRow(y);
  const int count = static_cast<int>(into.size()), last = width - 1;
  std::copy_n(row + left, count, into.begin());
  if (parting != 0) {
    const float down = (static_cast<float>(y) + 0.5f - static_cast<float>(height) / 2) * parting;
    const auto rowAt = [&](float away) {
      return plain.ColorRow(std::clamp(y + static_cast<int>(std::lround(away)), 0, height - 1));
    };
    const std::uint32_t *reds = rowAt(down), *blues = rowAt(-down);
    for (int i = 0; i < count; ++i) {
      const int x = left + i;
      const int away = static_cast<int>(static_cast<float>(2 * x - last) * parting / 2);
      into[i] = (into[i] & 0xFF00FF00) | (reds[std::clamp(x + away, 0, last)] & 0x00FF0000) |
                (blues[std::clamp(x - away, 0, last)] & 0x000000FF);
    }
  }
  if (sharpness <= 0) return;
  const std::uint32_t *above = plain.ColorRow(std::max(y - 1, 0)),
                      *below = plain.ColorRow(std::min(y + 1, height - 1));
  const int strength = static_cast<int>(sharpness * 64);
  for (int i = 0; i < count; ++i) {
    const int x = left + i;
    const std::uint32_t before = row[std::max(x - 1, 0)], after = row[std::min(x + 1, last)];
    const auto raised = [&](int shift) {
      const auto part = [shift](std::uint32_t pixel) { return static_cast<int>(pixel >> shift & 255); };
      const int edge = 4 * part(row[x]) - part(before) - part(after) - part(above[x]) - part(below[x]);
      return static_cast<std::uint32_t>(std::clamp(part(into[i]) + edge * strength / 256, 0, 255)) << shift;
    };
    into[i] = Opaque | raised(16) | raised(8) | raised(0);
  }
}

void PictureEffects::Bend(int y, int left, std::span<std::uint32_t> into) const {
  const PostProcessSettings& s = settings;
  const Vec2 middle{static_cast<float>(width) / 2, static_cast<float>(height) / 2};
  const float corner = 1 / (middle.x * middle.x + middle.y * middle.y);
  const float lens = s.Distortion ? s.LensDistortion : 0, fit = 1 / (1 + std::max(lens, 0.f));
  float slip = 0;
  if (glitches) {
    const auto now = static_cast<float>(std::fmod(time, 1000.)),
               at = static_cast<float>(y) / static_cast<float>(height);
    const auto wave = [&](float multiplier) { return std::sin(s.GlitchBaseFrequency * (now + multiplier * at)); };
    slip = s.GlitchAmount * s.GlitchAmplitudeMultiplier * static_cast<float>(width) *
           wave(s.GlitchFrequencyMultiplier1) * wave(s.GlitchFrequencyMultiplier2) *
           wave(s.GlitchFrequencyMultiplier3);
  }
  for (std::size_t i = 0; i < into.size(); ++i) {
    const Vec2 out =
        Vec2{static_cast<float>(left) + static_cast<float>(i), static_cast<float>(y)} + Vec2{0.5f, 0.5f} - middle;
    const float square = (out.x * out.x + out.y * out.y) * corner;
    const float share = (1 + lens * square) * fit * (1 - s.FishEyeDistortion * (1 - square));
    into[i] = At(*straight, middle + out * share + Vec2{slip, 0});
  }
}

void PictureEffects::AddHaze(int y, int left, std::span<std::uint32_t> into) const {
  const int count = static_cast<int>(into.size());
  if (settings.Blur) {
    const auto amount = static_cast<std::uint32_t>(std::clamp(settings.BlurAmount, 0.f, 1.f) * 256);
    const std::uint32_t* covers =
        mask.pixels.empty() ? nullptr : mask.pixels.data() + std::min(y / Coarse, mask.height - 1) * mask.width;
    blurred.Along(y, left, count, [&](int i, std::uint32_t haze) {
      into[i] = Mix(into[i], haze, covers ? amount * (covers[(left + i) / Coarse] >> 24) / 255 : amount);
    });
  }
  if (shines) bright.Along(y, left, count, [&](int i, std::uint32_t haze) { into[i] = Sum(into[i], haze); });
}

void PictureEffects::ChangeColors(int y, std::span<std::uint32_t> into) const {
  // Between two levels neighbours take turns, so that a sky keeps its shades.
  constexpr int Turns[2][2] = {{0, 2}, {3, 1}};
  for (std::size_t i = 0; i < into.size(); ++i) {
    const std::uint32_t pixel = into[i];
    const int turn = Turns[y & 1][i & 1];
    into[i] = colors[((Red(pixel) + turn) / LevelWidth * Levels + (Green(pixel) + turn) / LevelWidth) * Levels +
                     (Blue(pixel) + turn) / LevelWidth];
  }
}

void PictureEffects::Darken(int y, int left, std::span<std::uint32_t> into) const {
  const std::uint32_t color = Packed(settings.VignetteColor.r, settings.VignetteColor.g, settings.VignetteColor.b);
  const float down = (static_cast<float>(y) + 0.5f - vignetteMiddle.y) * vignetteScale.y;
  for (std::size_t i = 0; i < into.size(); ++i) {
    const float out =
        (static_cast<float>(left) + static_cast<float>(i) + 0.5f - vignetteMiddle.x) * vignetteScale.x;
    const int step = std::min(static_cast<int>((out * out + down * down) * VignetteSteps), VignetteSteps);
    if (vignette[step]) into[i] = Mix(into[i], color, vignette[step]);
  }
}

}  // namespace Engine
