/*
 * Runs effects over small pictures made in code and checks the pixels that come out. The first
 * tests drive PictureEffects directly, nearly all through Changed, which applies one group of
 * settings to the shared picture from Plain. The last one goes through the PostProcessing
 * component, with two cameras drawn into one capture. Few exact colours are asked for: mostly a
 * setting has to make a difference, or a pixel has to land within a range.
 */
#include "engine/graphics/post_processing.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/world.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/picture_effects.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

constexpr int Side = 64;
using Settings = PostProcessSettings;

/// Colours that run into each other, and a white square.
const Texture& Plain() {
  // Made on the first call and then shared by all tests, so it is handed out as const. Each
  // channel stays within a byte: red and green run from 40 to 166, blue from 200 down to 74. The
  // pixel at x 10, y 20 has red 60, green 80 and blue 180. The white square covers x 41 to 55 and
  // y 25 to 39 and gives hard edges and full brightness to effects that need them.
  static const Texture& plain = [&]() -> const Texture& {
    static Texture made(Side, Side);
    for (int y = 0; y < Side; ++y)
      for (int x = 0; x < Side; ++x)
        made.ColorRow(y)[x] = x > 40 && y > 24 && x < 56 && y < 40
                                  ? 0xFFFFFFFFu
                                  : 0xFF000000u | (40u + 2u * x) << 16 | (40u + 2u * y) << 8 | (200u - 2u * x);
    return made;
  }();
  return plain;
}

// Gives the whole picture after the effects, row by row from the top, so pixel x, y is at y * Side
// + x. The effects are built anew for each call, so nothing is carried over from earlier settings.
std::vector<std::uint32_t> Changed(const Settings& settings) {
  PictureEffects effects(settings, Side, Side);
  const PixelBox all[] = {{0, 0, Side, Side}};
  // Look gets the source picture and the box that covers all of it before the first Row is asked
  // for, because effects such as blur need more of the picture than the row being written.
  effects.Look(Plain(), all, 0.4);
  std::vector<std::uint32_t> pixels(Side * Side);
  for (int y = 0; y < Side; ++y) effects.Row(Plain(), y, 0, {pixels.data() + y * Side, Side});
  return pixels;
}

// Fills a texture from a function of the pixel's place and registers it under the name. The colour
// is a plain function pointer, so the lambdas passed here can't capture anything.
SpriteRef Picture(const char* name, int width, int height, std::uint32_t (*color)(int x, int y)) {
  const auto texture = std::make_shared<Texture>(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) texture->ColorRow(y)[x] = color(x, y);
  return ShowAsSprite(name, texture);
}

// Sum of red, green and blue without alpha: 0 for black, 765 for white.
int Light(std::uint32_t pixel) {
  return static_cast<int>((pixel >> 16 & 255) + (pixel >> 8 & 255) + (pixel & 255));
}

TEST(PictureEffects, ChangeNothingUntilTheyAreAskedTo) {
  const auto pixels = Changed({});
  // Default settings must leave every pixel exactly as it was, not just nearly.
  for (int y = 0; y < Side; ++y)
    EXPECT_TRUE(std::equal(Plain().ColorRow(y), Plain().ColorRow(y) + Side, &pixels[y * Side]));
}

TEST(PictureEffects, EverySettingShows) {
  // As a mask its left half is opaque white and its right half fully transparent, so the two
  // halves of the picture can't be treated alike.
  const SpriteRef left = Picture("test_left", 8, 8, [](int x, int) { return x < 4 ? 0xFFFFFFFFu : 0u; });
  const SpriteRef swapped = Picture("test_swapped", 64, 8, [](int x, int y) {
    // Eight tiles of 8 x 8: red rises from tile to tile, green from row to row and blue within a
    // tile, in steps of 36 up to 252. At x 10, y 3 that gives red 36, green 108 and blue 72.
    return 0xFF000000u | static_cast<std::uint32_t>(x / 8 * 36) << 16 | static_cast<std::uint32_t>(y * 36) << 8 |
           static_cast<std::uint32_t>(x % 8 * 36);
  });
  // Each case has two steps. The first, kind, switches on what the setting needs in order to be
  // seen at all; the second, change, alters the setting under test. A new setting needs a row
  // here, with a kind that turns its effect on, or both pictures stay the same and the case fails.
  struct {
    const char* name;
    void (*kind)(Settings&);
    // Unlike kind this is a std::function, because the cases for BlurMask and LUT capture the
    // sprites above.
    std::function<void(Settings&)> change;
  } const cases[] = {
      {"Blur", [](Settings&) {}, [](Settings& s) { s.Blur = true; }},
      {"BlurAmount", [](Settings& s) { s.Blur = true; }, [](Settings& s) { s.BlurAmount = 4; }},
      {"BlurMask", [](Settings& s) { s.Blur = true; }, [&](Settings& s) { s.BlurMask = left; }},
      {"Bloom", [](Settings&) {}, [](Settings& s) { s.Bloom = true; }},
      {"BloomColor", [](Settings& s) { s.Bloom = true; },
       [](Settings& s) {
         s.BloomColor = {1, 0, 0, 1};
       }},
      {"BloomAmount", [](Settings& s) { s.Bloom = true; }, [](Settings& s) { s.BloomAmount = 0.3f; }},
      {"BloomDiffuse", [](Settings& s) { s.Bloom = true; }, [](Settings& s) { s.BloomDiffuse = 0; }},
      {"BloomThreshold", [](Settings& s) { s.Bloom = true; }, [](Settings& s) { s.BloomThreshold = 0.7f; }},
      {"BloomSoftness",
       [](Settings& s) {
         // The threshold belongs to both pictures, so the softness alone makes the difference.
         s.Bloom = true;
         s.BloomThreshold = 0.5f;
       },
       [](Settings& s) { s.BloomSoftness = 0.8f; }},
      {"LUT", [](Settings&) {},
       [&](Settings& s) {
         // Switch, amount and table go on together, compared with the untouched picture. The case
         // therefore proves that the three work as a whole, not that each of them does.
         s.LUT = true;
         s.LutAmount = 1;
         s.SourceLut = swapped;
       }},
      {"Color", [](Settings& s) { s.ImageFiltering = true; },
       [](Settings& s) {
         s.Color = {1, 0.5f, 0.5f, 1};
       }},
      {"Contrast", [](Settings& s) { s.ImageFiltering = true; }, [](Settings& s) { s.Contrast = 0.5f; }},
      {"Brightness", [](Settings& s) { s.ImageFiltering = true; }, [](Settings& s) { s.Brightness = 0.2f; }},
      {"Saturation", [](Settings& s) { s.ImageFiltering = true; }, [](Settings& s) { s.Saturation = -1; }},
      {"Exposure", [](Settings& s) { s.ImageFiltering = true; }, [](Settings& s) { s.Exposure = -1; }},
      {"Gamma", [](Settings& s) { s.ImageFiltering = true; }, [](Settings& s) { s.Gamma = 0.5f; }},
      {"Sharpness", [](Settings& s) { s.ImageFiltering = true; }, [](Settings& s) { s.Sharpness = 1; }},
      {"Offset", [](Settings& s) { s.ChromaticAberration = true; }, [](Settings& s) { s.Offset = 0.05f; }},
      {"FishEyeDistortion", [](Settings&) {}, [](Settings& s) { s.FishEyeDistortion = 0.4f; }},
      {"GlitchAmount", [](Settings&) {}, [](Settings& s) { s.GlitchAmount = 0.2f; }},
      {"GlitchBaseFrequency", [](Settings& s) { s.GlitchAmount = 0.2f; },
       [](Settings& s) { s.GlitchBaseFrequency = 3; }},
      {"GlitchFrequencyMultiplier1", [](Settings& s) { s.GlitchAmount = 0.2f; },
       [](Settings& s) { s.GlitchFrequencyMultiplier1 = 5; }},
      {"GlitchFrequencyMultiplier2", [](Settings& s) { s.GlitchAmount = 0.2f; },
       [](Settings& s) { s.GlitchFrequencyMultiplier2 = 5; }},
      {"GlitchFrequencyMultiplier3", [](Settings& s) { s.GlitchAmount = 0.2f; },
       [](Settings& s) { s.GlitchFrequencyMultiplier3 = 5; }},
      {"GlitchAmplitudeMultiplier", [](Settings& s) { s.GlitchAmount = 0.2f; },
       [](Settings& s) { s.GlitchAmplitudeMultiplier = 2; }},
      {"LensDistortion", [](Settings& s) { s.Distortion = true; }, [](Settings& s) { s.LensDistortion = 0.5f; }},
      {"VignetteAmount", [](Settings& s) { s.Vignette = true; }, [](Settings& s) { s.VignetteAmount = 0.6f; }},
      {"VignetteColor",
       [](Settings& s) {
         // Colour, softness and the two shifts are tried with an amount of 0.6 in both pictures,
         // so that there is a dark rim for them to change.
         s.Vignette = true;
         s.VignetteAmount = 0.6f;
       },
       [](Settings& s) {
         s.VignetteColor = {1, 1, 1, 1};
       }},
      {"VignetteSoftness",
       [](Settings& s) {
         s.Vignette = true;
         s.VignetteAmount = 0.6f;
       },
       [](Settings& s) { s.VignetteSoftness = 0.5f; }},
      {"VignetteVerticalShift",
       [](Settings& s) {
         s.Vignette = true;
         s.VignetteAmount = 0.6f;
       },
       [](Settings& s) { s.VignetteVerticalShift = -0.2f; }},
      {"VignetteHorizontalShift",
       [](Settings& s) {
         s.Vignette = true;
         s.VignetteAmount = 0.6f;
       },
       [](Settings& s) { s.VignetteHorizontalShift = 0.2f; }},
  };
  for (const auto& one : cases) {
    Settings settings;
    one.kind(settings);
    // Has to be drawn before the change, since both steps work on the same settings object.
    const auto before = Changed(settings);
    one.change(settings);
    EXPECT_NE(Changed(settings), before) << one.name;
  }
}

TEST(PictureEffects, ColoursComeOutAsWished) {
  Settings grey;
  grey.ImageFiltering = true;
  grey.Saturation = -1;
  for (const std::uint32_t pixel : Changed(grey)) {
    // Grey means equal channels; one step is left for rounding. Red and blue are 40 and 200 in the
    // first pixel, so they must really have met.
    EXPECT_NEAR(pixel >> 16 & 255, pixel & 255, 1);
    EXPECT_EQ(pixel >> 24, 255u);
  }
  Settings bright;
  bright.ImageFiltering = true;
  bright.Exposure = 1;
  // The first pixel has red 40, and one step of exposure doubles the light: 80, with some room for
  // the curve.
  EXPECT_NEAR(Changed(bright)[0] >> 16 & 255, 80, 8);
  Settings corners;
  corners.Vignette = true;
  corners.VignetteAmount = 0.5f;
  corners.VignetteVerticalShift = 0;
  corners.VignetteSoftness = 0.3f;
  const auto dark = Changed(corners);
  // The corner starts with a light of 40 + 40 + 200 = 280 and has to lose nearly all of it, while
  // the pixel in the middle must not change by a single bit.
  EXPECT_LT(Light(dark[0]), 20);
  EXPECT_EQ(dark[32 * Side + 32], Plain().ColorRow(32)[32]);
}

/// Wide pictures are longer than high: round corners aren't.
TEST(PictureEffects, VignetteIsRoundOrAsLongAsThePicture) {
  Settings settings;
  settings.Vignette = true;
  settings.VignetteAmount = 0.4f;
  settings.VignetteVerticalShift = 0;
  // Twice as high as wide, so the middle of the top edge is twice as far from the centre as the
  // middle of a side. A round vignette reaches it sooner than one stretched with the picture.
  Texture white(100, 200);
  for (int y = 0; y < 200; ++y) std::fill_n(white.ColorRow(y), 100, 0xFFFFFFFFu);
  const auto isDarkOnTop = [&](bool corrected) {
    settings.VignetteAspectCorrection = corrected;
    std::uint32_t row[100];
    // Only the top row is needed, and its pixel 50 lies midway between the corners. The effects
    // are made here and not once outside, so that they take in the settings as they are at each
    // call.
    PictureEffects(settings, 100, 200).Row(white, 0, 0, row);
    return Light(row[50]) < 100;
  };
  EXPECT_TRUE(isDarkOnTop(true));
  EXPECT_TRUE(isDarkOnTop(false));
  // With 0.4 both shapes darken the top. At 0.2 only the round one still does, which tells the two
  // apart.
  settings.VignetteAmount = 0.2f;
  EXPECT_TRUE(isDarkOnTop(true));
  EXPECT_FALSE(isDarkOnTop(false));
}

TEST(PostProcessing, ChangesItsCameraAloneAndFollowsWhatMoves) {
  World world;
  const auto makeCamera = [](std::uint32_t layers) -> Camera& {
    Object& eye = Object::Make("camera");
    eye.SetPosition({0, 0, -10});
    auto& camera = eye.Add<Camera>();
    // A mask with one bit for each layer: 1 shows layer 0 and 2 shows layer 1, so each camera sees
    // just one of the two squares.
    camera.layers = layers;
    return camera;
  };
  Camera &board = makeCamera(1), &people = makeCamera(2);
  const auto makeSquare = [](float x, int layer) -> SpriteRenderer& {
    auto& square = Object::Make("square").Add<SpriteRenderer>();
    square.sprite = Picture("test_red", 100, 100, [](int, int) { return 0xFFFF0000u; });
    square.Self().SetPosition({x, 0});
    square.Self().SetLayer(layer);
    return square;
  };
  SpriteRenderer& square = makeSquare(-2, 0);
  makeSquare(2, 1);
  // The effects sit on the first camera's object alone; the second camera draws into the same
  // capture without them.
  auto& effects = board.Self().Add<PostProcessing>();
  effects.settings.ImageFiltering = true;
  effects.settings.Saturation = -1;

  // Takes a fresh capture at each call, so it sees what has moved since. A unit is 10 pixels wide
  // here and x = 0 lies at pixel 50, which puts the squares at pixels 30 and 70. Alpha is masked
  // away.
  const auto at = [&](int x) { return board.Capture(100, 100, &people)->ColorRow(50)[x] & 0xFFFFFF; };
  // Full red without its saturation becomes a grey of 75, or 0x4B. The other camera's square keeps
  // its red.
  EXPECT_EQ(at(30), 0x4B4B4Bu);
  EXPECT_EQ(at(70), 0xFF0000u);
  square.Self().SetPosition({0, 0});
  // The old place must be black again and the new one grey; a result kept from the last capture
  // would fail here.
  EXPECT_EQ(at(30), 0u);
  EXPECT_EQ(at(50), 0x4B4B4Bu);
  effects.SetEnabled(false);
  EXPECT_EQ(at(50), 0xFF0000u);
}

}  // namespace
}  // namespace Engine
