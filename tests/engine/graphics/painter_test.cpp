/*
 * Draws small scenes with the Painter in software and compares single pixels, counts of red pixels
 * or whole pictures. Most of the tests use a Sheet, which joins 100 × 100 pixels with a painter
 * whose y runs up, and HalfRed, a picture that is red on the left and clear on the right. The last
 * three draw frame after frame with a Painter::Memory and compare the result with the same frame
 * drawn afresh without one. Pixels are read after Finish.
 */
#include "engine/graphics/painter.h"

#include <gtest/gtest.h>

#include "engine/core/random.h"
#include "engine/graphics/card.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

constexpr Color Red{1, 0, 0, 1}, Blue{0, 0, 1, 1};

/// 100 × 100 pixels, one for each unit.
struct Sheet {
  // Declared before painter, which is constructed with it.
  Texture pixels{100, 100};
  Painter painter;

  explicit Sheet(Painter::Memory* memory = nullptr) : painter(pixels, {0, 0, 0, 1}, memory) {
    painter.SetView({1, 0, 0, -1, 0, 100}, {0, 0, 100, 100});
  }
  /// As hex; y up, like everything that is drawn.
  std::string At(int x, int y) {
    char text[9];
    // Drops the alpha, which leaves six digits, and 99 - y turns the upward y into a row.
    std::snprintf(text, sizeof text, "%06x", pixels.ColorRow(99 - y)[x] & 0xFFFFFF);
    return text;
  }
  /// How many pixels are more red than not.
  int Reds() {
    int count = 0;
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 100; ++x) count += (pixels.ColorRow(y)[x] >> 16 & 255) > 127;
    return count;
  }
};

/// Left half red, right half clear.
SpriteRef HalfRed() {
  static const SpriteRef sprite = [] {
    const auto texture = std::make_shared<Texture>(40, 20);
    for (int y = 0; y < 20; ++y) std::fill_n(texture->ColorRow(y), 20, 0xFFFF0000u);
    return ShowAsSprite("test_half_red", texture);
  }();
  return sprite;
}

TEST(Painter, KeepsItsStateInOrder) {
  Sheet sheet;
  Painter& p = sheet.painter;
  {
    // Puts the painter's state back at the end of its block, so the blue square below is neither
    // moved, faded nor clipped.
    const Painter::Kept kept(p);
    p.Move({1, 0, 0, 1, 50, 50});
    p.Fade(0.5f);
    // Clips in moved coordinates: 40 to 60 on the sheet in both directions.
    p.Clip({-10, -10, 20, 20});
    p.FillRect({-30, -30, 60, 60}, Red);
  }
  p.FillRect({0, 0, 10, 10}, Blue);
  p.Finish();
  // Half of 255 is rounded up to 128, hex 80.
  EXPECT_EQ(sheet.At(50, 50), "800000");
  EXPECT_EQ(sheet.At(61, 50), "000000");
  EXPECT_EQ(sheet.At(9, 9), "0000ff");
  // Of the 60 × 60 square the clip leaves 20 × 20, and each of these pixels, at 128, passes the
  // limit of Reds.
  EXPECT_EQ(sheet.Reds(), 20 * 20);
}

TEST(Painter, MasksAndHolesCutWhatFollows) {
  Sheet sheet;
  Painter& p = sheet.painter;
  {
    const Painter::Kept kept(p);
    // A side of 20 with a radius of 10 is a circle around (30, 30). The last argument makes it a
    // hole: red goes everywhere but there.
    p.MaskWithBox({20, 20, 20, 20}, 10, true);
    // The picture's form is the hole, not its rectangle: the red half, x 50 to 70, keeps the fill
    // out, and the clear half, 70 to 90, lets it through.
    p.MaskWith(HalfRed(), {50, 50, 40, 20}, {}, true);
    p.FillRect({0, 0, 100, 100}, Red);
  }
  {
    const Painter::Kept kept(p);
    p.MaskWithBox({20, 20, 20, 20}, 10);
    p.FillRect({0, 0, 100, 100}, Blue);
  }
  p.Finish();
  EXPECT_EQ(sheet.At(30, 30), "0000ff");
  // In the corner of the box, but about 12 from the circle's middle, so outside its radius of 10.
  EXPECT_EQ(sheet.At(21, 21), "ff0000");
  EXPECT_EQ(sheet.At(60, 60), "000000");
  EXPECT_EQ(sheet.At(80, 60), "ff0000");
  EXPECT_EQ(sheet.At(5, 5), "ff0000");
  // A round edge is smooth: hole and mask fill each other up, with nothing between.
  const std::uint32_t edge = sheet.pixels.ColorRow(99 - 37)[37];
  // With blue covering a part c of the pixel, red keeps (1 - c)² and blue adds c. The sum is least
  // at c = 0.5, three quarters of 255 or 191, so 180 leaves room for rounding. Sharp gaps would
  // fall below it.
  EXPECT_GT((edge >> 16 & 255) + (edge & 255), 180u);
}

TEST(Painter, ShowsPartsOfAPicture) {
  using Fill = Fitting::Fill;
  const auto texture = std::make_shared<Texture>(80, 80);
  for (int y = 0; y < 80; ++y) std::fill_n(texture->ColorRow(y), 80, 0xFFFF0000u);
  const SpriteRef square = ShowAsSprite("test_square", texture);
  struct Case {
    Fill fill;
    float amount;
    bool reversed;
    // One point that has to be filled and one that has to stay black. They tell apart fills of the
    // same area that start at different sides.
    Vec2 inside, outside;
    // Where a radial fill starts: the middle of the upper edge unless the case gives another
    // point. (0, 0) is the lower left corner.
    Vec2 origin{0.5f, 1};
  };
  const Case cases[] = {
      {Fill::Horizontal, 0.25f, false, {12, 50}, {35, 50}},
      {Fill::Horizontal, 0.25f, true, {85, 50}, {60, 50}},
      {Fill::Vertical, 0.25f, false, {50, 12}, {50, 35}},
      {Fill::Vertical, 0.25f, true, {50, 85}, {50, 60}},
      {Fill::Radial, 0.25f, false, {70, 70}, {30, 70}},
      {Fill::Radial, 0.25f, true, {30, 70}, {70, 70}},
      {Fill::Radial, 0.75f, false, {30, 30}, {30, 70}},
      {Fill::Radial, 0.75f, true, {70, 30}, {70, 70}},
      {Fill::Radial, 0.25f, false, {30, 30}, {70, 30}, {0.5f, 0}},
      {Fill::Radial180, 0.5f, false, {30, 70}, {70, 70}, {0.5f, 0}},
      {Fill::Radial180, 0.5f, true, {30, 30}, {30, 70}, {0, 0.5f}},
      {Fill::Radial90, 0.5f, false, {30, 70}, {70, 30}, {0, 0}},
      {Fill::Radial90, 0.5f, false, {70, 30}, {30, 70}, {1, 1}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(testing::Message() << static_cast<int>(c.fill) << " " << c.amount << " " << c.reversed);
    Sheet sheet;
    Fitting fitting;
    fitting.fill = c.fill;
    fitting.amount = c.amount;
    fitting.reversed = c.reversed;
    fitting.origin = c.origin;
    sheet.painter.DrawSprite(square, {10, 10, 80, 80}, {}, fitting);
    sheet.painter.Finish();
    // The picture covers 80 × 80 = 6400 pixels, so an amount of 0.25 should give 1600. The 60
    // allow for slanting edges.
    EXPECT_NEAR(sheet.Reds(), 6400 * c.amount, 60);
    EXPECT_EQ(sheet.At(static_cast<int>(c.inside.x), static_cast<int>(c.inside.y)), "ff0000");
    EXPECT_EQ(sheet.At(static_cast<int>(c.outside.x), static_cast<int>(c.outside.y)), "000000");
  }
}

TEST(Painter, MirrorsAndGradients) {
  Sheet sheet;
  Painter& p = sheet.painter;
  Fitting mirrored;
  // Puts the picture and its mirror image side by side into the rectangle, 40 pixels each: red 0
  // to 20, clear 20 to 60, red 60 to 80. flipX, in a later test, turns the picture itself round
  // instead.
  mirrored.mirrorX = true;
  p.DrawSprite(HalfRed(), {0, 0, 80, 20}, {}, mirrored);
  Look colours;
  colours.firstColor = Red;
  colours.secondColor = Blue;
  colours.gradient = Look::Gradient::Vertical;
  p.FillRect({0, 20, 20, 80}, {}, colours);
  colours.gradient = Look::Gradient::DiagonalRightToLeft;
  p.FillRect({20, 20, 80, 80}, {}, colours);
  p.Finish();
  EXPECT_EQ(sheet.At(10, 5) + sheet.At(30, 5) + sheet.At(50, 5) + sheet.At(70, 5), "ff0000000000000000ff0000");
  const auto isNear = [&](int x, int y, float blue) {
    const std::uint32_t pixel = sheet.pixels.ColorRow(99 - y)[x];
    // Blue is the share of the second colour, and red has to be the rest. Less than 10 of 255 is
    // allowed, since a pixel near an edge isn't quite at the end: at y 98 blue is already about 5.
    return std::abs(static_cast<float>(pixel & 255) - 255 * blue) < 10 &&
           std::abs(static_cast<float>(pixel >> 16 & 255) - 255 * (1 - blue)) < 10;
  };
  // The first colour is at the top, the second at the bottom.
  EXPECT_TRUE(isNear(10, 98, 0) && isNear(10, 60, 0.5f) && isNear(10, 21, 1));
  // From upper right to lower left; the two other corners lie halfway.
  EXPECT_TRUE(isNear(98, 98, 0) && isNear(22, 98, 0.5f) && isNear(98, 22, 0.5f) && isNear(22, 22, 1));
}

TEST(Painter, ABarKeepsItsEnds) {
  Fitting bar;
  bar.mode = Fitting::Mode::Sliced;
  bar.fill = Fitting::Fill::Horizontal;
  bar.keepsEnds = true;
  const auto draw = [&](float width, float amount) {
    // On the heap, so that the pixels keep the address with which their painter was made.
    auto sheet = std::make_unique<Sheet>();
    bar.amount = amount;
    sheet->painter.DrawSprite(FindSprite("bar_red"), {0, 30, width, 36}, {}, bar);
    sheet->painter.Finish();
    return sheet;
  };
  // A bar of 100 filled by half has to look exactly like a full bar of 50: the fill shortens the
  // bar between its ends instead of cutting the right end off.
  const auto half = draw(100, 0.5f), whole = draw(50, 1);
  for (int y = 0; y < 100; ++y)
    EXPECT_TRUE(std::equal(half->pixels.ColorRow(y), half->pixels.ColorRow(y) + 100, whole->pixels.ColorRow(y)))
        << y;
}

TEST(Painter, TilesFlipsAndLooks) {
  Sheet sheet;
  Painter& p = sheet.painter;
  Fitting tiled;
  tiled.mode = Fitting::Mode::Tiled;
  Look scrolled;
  // Counted in pictures, not pixels: 0.5 moves the tiles by 20 of their 40 pixels, so red and
  // clear change places.
  scrolled.scroll = {0.5f, 0};
  p.DrawSprite(HalfRed(), {0, 0, 80, 10}, {}, tiled);
  p.DrawSprite(HalfRed(), {0, 10, 80, 10}, {}, tiled, scrolled);
  Fitting flipped;
  flipped.flipX = true;
  p.DrawSprite(HalfRed(), {0, 20, 40, 20}, {}, flipped);
  // A silhouette takes the given colour and only the form of the picture, so the clear half stays
  // black.
  p.DrawSprite(HalfRed(), {0, 40, 40, 20}, Blue, {}, {.tone = Look::Tone::Silhouette});
  p.DrawSprite(HalfRed(), {0, 60, 40, 20}, {}, {}, {.tone = Look::Tone::Grey});
  p.FillRect({60, 60, 20, 20}, Blue);
  p.DrawSprite(HalfRed(), {60, 60, 40, 20}, {}, {}, {.adds = true});
  p.Finish();
  EXPECT_EQ(sheet.At(10, 5) + sheet.At(30, 5) + sheet.At(50, 5), "ff0000000000ff0000");
  EXPECT_EQ(sheet.At(10, 15) + sheet.At(30, 15) + sheet.At(50, 15), "000000ff0000000000");
  EXPECT_EQ(sheet.At(10, 30) + sheet.At(30, 30), "000000ff0000");
  EXPECT_EQ(sheet.At(10, 50) + sheet.At(30, 50), "0000ff000000");
  // Red counts 0.3 towards grey: 0.3 × 255 = 76.5, rounded to 77, hex 4d.
  EXPECT_EQ(sheet.At(10, 70), "4d4d4d");
  // The red is added to the blue below it instead of covering it.
  EXPECT_EQ(sheet.At(70, 70), "ff00ff");
}

TEST(Painter, SlicedCornersKeepTheirForm) {
  const auto draw = [](float width) {
    auto sheet = std::make_unique<Sheet>();
    Fitting sliced;
    sliced.mode = Fitting::Mode::Sliced;
    sliced.scale = 0.4f;
    sheet->painter.DrawSprite(FindSprite("panel_pill"), {2, 30, width, 32}, {}, sliced);
    sheet->painter.Finish();
    return sheet;
  };
  const auto narrow = draw(50), wide = draw(94);
  for (int y = 30; y < 62; ++y)
    for (int x = 0; x < 16; ++x) {
      ASSERT_EQ(narrow->At(x, y), wide->At(x, y)) << x << " " << y;
      // The pictures start at x 2 and end at 52 and 96, so 51 - x and 95 - x count inwards from
      // the right end of each.
      ASSERT_EQ(narrow->At(51 - x, y), wide->At(95 - x, y)) << x << " " << y;
    }
}

TEST(Painter, EndsOfSlicesMeet) {
  // Small sizes, odd and even, for which the two ends of the pill have little or no room between
  // them.
  for (int size = 9; size < 30; ++size) {
    Sheet sheet;
    Fitting sliced;
    sliced.mode = Fitting::Mode::Sliced;
    const float side = static_cast<float>(size);
    sheet.painter.DrawSprite(FindSprite("panel_pill"), {10, 10, side, side}, {1, 1, 1, 0.5f}, sliced);
    sheet.painter.Finish();
    // White at half strength over black gives 80; where two slices overlapped it would be about
    // c0. Texts of six lower case hex digits compare in the order of their numbers.
    for (int y = 10; y < 10 + size; ++y) EXPECT_LE(sheet.At(10 + size / 2, y), "808080") << size << " " << y;
  }
}

TEST(Painter, TurnedThingsKeepTheirSize) {
  for (const float degrees : {0.f, 30.f, 45.f, 90.f, 200.f}) {
    Sheet sheet;
    sheet.painter.Move(Transform2D::Make({50, 50}, degrees, {1, 1}));
    sheet.painter.DrawSprite(HalfRed(), {-20, -10, 40, 20});
    sheet.painter.FillBox({-20, 20, 40, 10}, 0, Red);
    sheet.painter.Finish();
    // 400 pixels of the picture's red half and 400 of the box. The farthest corner is about 36
    // from the turning point, so nothing leaves the sheet at any angle.
    EXPECT_NEAR(sheet.Reds(), 20 * 20 + 40 * 10, 25) << degrees;
  }
}

TEST(Painter, LettersAreCopiedPixelForPixel) {
  Texture letters(64, 64, Texture::Format::Cover);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) letters.CoverRow(y)[x] = static_cast<std::uint8_t>(x * 37 + y * 91);
  // The same rectangle as two triangles, split along either diagonal and with the corners in
  // different orders. The result mustn't depend on it.
  const std::uint16_t halves[][6] = {{0, 1, 2, 2, 1, 3}, {0, 1, 3, 0, 3, 2}, {1, 3, 2, 0, 2, 1}};
  for (const auto& indices : halves) {
    Sheet sheet;
    const auto vertex = [](float x, float y) {
      return Painter::Vertex{{20 + x, 50 - y}, {8 + x, 16 + y}, {1, 1, 1, 1}};
    };
    const Painter::Vertex vertices[] = {vertex(0, 0), vertex(30, 0), vertex(0, 20), vertex(30, 20)};
    sheet.painter.DrawTriangles(&letters, vertices, indices);
    sheet.painter.Finish();
    for (int y = 0; y < 20; ++y)
      for (int x = 0; x < 30; ++x)
        ASSERT_EQ(sheet.pixels.ColorRow(50 + y)[20 + x] & 255, letters.CoverRow(16 + y)[8 + x]) << x << " " << y;
    // The row right above the letters and, below, the column right beside them: nothing may spill
    // over.
    EXPECT_EQ(sheet.pixels.ColorRow(49)[25] & 255, 0u);
    EXPECT_EQ(sheet.pixels.ColorRow(60)[50] & 255, 0u);
  }
}

TEST(Painter, ATargetWithAMemoryLooksLikeANewOne) {
  Painter::Memory memory;
  Texture pixels(300, 300);
  // A fixed seed, so that each run moves the same things to the same places.
  Random random(7);
  std::vector<Vec2> places(12);
  const auto draw = [&](Texture& into, Painter::Memory* with) {
    Painter p(into, {0, 0, 0, 1}, with);
    p.SetView({1, 0, 0, -1, 0, 300}, {0, 0, 300, 300});
    for (std::size_t i = 0; i < places.size(); ++i) {
      const Painter::Kept kept(p);
      p.Move({1, 0, 0, 1, places[i].x, places[i].y});
      // Four of the twelve things get a mask: 0 and 6 a box, 3 and 9 a hole.
      if (i % 3 == 0) p.MaskWithBox({0, 0, 30, 15}, 7, i % 2);
      p.DrawSprite(HalfRed(), {0, 0, 40, 20}, {1, 1, 1, 0.7f});
      p.FillBox({10, 10, 30, 30}, 5, Blue);
    }
    p.Finish();
  };
  for (int frame = 0; frame < 60; ++frame) {
    // One thing moves in each third frame; its index has to stay below 12.
    if (frame % 3 == 0) places[random.Range(0, 12)] = {random.Range(0.f, 260.f), random.Range(0.f, 260.f)};
    draw(pixels, &memory);
    if (frame % 3 == 0) continue;  // what has just moved isn't yet sharp
    Texture fresh(300, 300);
    draw(fresh, nullptr);
    for (int y = 0; y < 300; ++y)
      ASSERT_TRUE(std::equal(fresh.ColorRow(y), fresh.ColorRow(y) + 300, pixels.ColorRow(y))) << frame << " " << y;
    // Frames go in threes: something moves, then it comes to rest and is drawn once more to be
    // sharp, then nothing is left to change.
    EXPECT_EQ(memory.changed.empty(), frame % 3 == 2);
  }
}

TEST(Painter, DecorationMovesCalmlyOverAKeptGround) {
  Painter::Memory memory;
  Texture pixels(300, 300);
  const auto drawInto = [&](Texture& into, Painter::Memory* with, float flake, float button) {
    Painter p(into, {0, 0, 0, 1}, with);
    p.SetView({1, 0, 0, -1, 0, 300}, {0, 0, 300, 300});
    p.FillRect({0, 0, 200, 200}, {1, 0, 0, 0.5f}, {0, 1, 0, 0.5f});
    p.FillRect({button, 60, 40, 40}, Blue);
    {
      const Painter::Kept kept(p);
      // Marks what follows in this block as decoration, which may move without the frame counting
      // as disturbed.
      p.Decorate();
      p.FillBox({flake, 50, 30, 30}, 8, {1, 1, 1, 0.5f});
    }
    // Half clear and across the flake's path, so the flake has to be put between the kept things
    // below and this one above, not simply on top.
    p.FillRect({20, 70, 40, 40}, {0, 1, 0, 0.5f});
    p.Finish();
  };
  // In the second frame everything rests, and becomes sharp.
  const struct {
    float flake, button;
    int calmFrames;
  } frames[] = {{0, 0, 0}, {10, 0, 0}, {20, 0, 1}, {20, 30, 0}, {30, 30, 1}, {40, 30, 2}, {0, 90, 0}, {10, 90, 1}};
  for (const auto& frame : frames) {
    drawInto(pixels, &memory, frame.flake, frame.button);
    EXPECT_EQ(memory.calmFrames, frame.calmFrames);
    Texture fresh(300, 300);
    drawInto(fresh, nullptr, frame.flake, frame.button);
    EXPECT_EQ(CountDifferent(fresh, pixels, 0), 0) << frame.flake << " " << frame.button;
  }
}

TEST(Painter, FadesOverAKeptPicture) {
  Painter::Memory memory;
  Texture pixels(300, 300);
  const auto drawInto = [&](Texture& into, Painter::Memory* with, float button, float alpha) {
    Painter p(into, {0, 0, 0, 1}, with);
    p.SetView({1, 0, 0, -1, 0, 300}, {0, 0, 300, 300});
    p.FillRect({0, 0, 200, 200}, {1, 0, 0, 0.5f}, {0, 1, 0, 0.5f});
    p.FillRect({button, 60, 40, 40}, Blue);
    // Called after the things below are drawn and before the fade, so that these can be kept as
    // one picture while the cover above changes its strength.
    if (alpha < 1) p.KeepBelow();
    p.Fade(alpha);
    p.FillRect({0, 0, 300, 300}, {0, 1, 0, 1});
    p.FillBox({30, 50, 130, 130}, 8, {1, 1, 1, 0.5f});
    p.Finish();
  };
  const struct {
    float button, alpha;
  } frames[] = {{0, 1}, {0, 1}, {0, 0.9f}, {0, 0.7f}, {50, 0.5f}, {50, 0.3f}, {50, 0.1f}, {50, 0}};
  for (const auto& frame : frames) {
    drawInto(pixels, &memory, frame.button, frame.alpha);
    Texture fresh(300, 300);
    drawInto(fresh, nullptr, frame.button, frame.alpha);
    EXPECT_EQ(CountDifferent(fresh, pixels, 0), 0) << frame.button << " " << frame.alpha;
    // A ground is held only while the cover is partly clear: not at 1, where KeepBelow isn't
    // called, and not at 0.
    EXPECT_EQ(memory.ground.picture != nullptr, frame.alpha > 0 && frame.alpha < 1);
  }
}

}  // namespace
}  // namespace Engine
