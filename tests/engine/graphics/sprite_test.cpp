/*
 * Checks how sprites are found by name, drawn and kept, using small SVG and PNG files written into
 * a folder that stands in for the game's assets. SpriteTest points the asset root there and counts
 * logged errors. Drawing goes through a Painter, and tests over several frames share one
 * Painter::Memory and close each frame with Pictures::EndFrame. Some of them measure
 * Pictures::Bytes to prove that no more was drawn than needed. The last test stands outside the
 * fixture and reads the game's real pictures.
 */
#include "engine/graphics/sprite.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <thread>
#include <vector>

#include "engine/core/log.h"
#include "engine/data/assets.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/patient_pictures.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/texture.h"
#include "support/own_folder.h"

namespace Engine {
namespace {

/// Pictures of its own in place of the game's.
struct SpriteTest : testing::Test {
  OwnFolder folder;
  // Read before the constructor's body changes the root, so the destructor can put it back for the
  // tests that follow.
  std::string before = AssetRoot();
  int errors = 0;

  SpriteTest() {
    FindSprite("icon_coin");  // the game's slices are read with the first picture
    std::filesystem::create_directories(folder.path + "/pictures/moods");
    SetAssetRoot(folder.path);
    // The reader holds this fixture's address, so the destructor has to take it away again.
    Log::SetReader([this](const Log::Line& line) { errors += line.level == LogLevel::Error; });
  }
  ~SpriteTest() override {
    SetAssetRoot(before);
    Log::SetReader(nullptr);
  }
  void Write(const std::string& name, const std::string& text) {
    // The stream is a temporary that closes at the end of the line, so the file is complete before
    // anyone looks for it. Zero bytes in the text are written too.
    std::ofstream(folder.path + "/pictures/" + name) << text;
  }
  // Draws the sprite over a whole 20 x 20 texture and gives the pixel in its middle.
  static std::uint32_t Middle(SpriteRef sprite) {
    Texture pixels(20, 20);
    Painter painter(pixels);
    // The view has y pointing up while rows count downwards: y becomes 20 - y.
    painter.SetView({1, 0, 0, -1, 0, 20}, {0, 0, 20, 20});
    painter.DrawSprite(sprite, {0, 0, 20, 20});
    painter.Finish();
    return pixels.ColorRow(10)[10];
  }
};

// The view box starts at 10, 10 and not at 0, so drawings that ignore its origin come out shifted.
// The sprite is 60 x 40.
std::string Svg(const std::string& inside) {
  return R"(<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40" viewBox="10 10 60 40">)" + inside +
         "</svg>";
}

TEST_F(SpriteTest, AMoodTakesThePlaceOfItsGroups) {
  Write("char_ann.svg", Svg(R"(<g id="body"><rect x="0" y="0" width="100" height="100" fill="#00ff00"/></g>
      <g id="face"><g><rect x="0" y="0" width="100" height="100" fill="#0000ff"/></g></g>)"));
  // The file name leaves out the "char_" of the sprite. Its group "face" replaces the one with the
  // same id, nested group included, so blue turns red.
  Write("moods/ann_sad.svg",
        Svg(R"(<g id="face"><rect x="0" y="0" width="100" height="100" fill="#ff0000"/></g>)"));
  EXPECT_EQ(FindSprite("char_ann")->Size(), Vec2(60, 40));
  EXPECT_EQ(Middle(FindSprite("char_ann")), 0xFF0000FFu);
  EXPECT_EQ(Middle(FindSprite("char_ann", "sad")), 0xFFFF0000u);
  EXPECT_EQ(FindSprite("char_ann:sad"), FindSprite("char_ann", "sad"));
  // A mood without a file gives the very same sprite as no mood, and that isn't an error.
  EXPECT_EQ(FindSprite("char_ann", "sick"), FindSprite("char_ann"));
  EXPECT_EQ(errors, 0);
}

TEST_F(SpriteTest, WhatIsMissingOrDamagedIsSaidOnceAndSeen) {
  Write("broken_png.png", "\x89PNG is what it says");
  // The length is passed because the text holds zero bytes, at which a plain literal would end.
  // After the signature and a size of 16 x 16 the file just stops.
  std::string header("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\x10\0\0\0\x10", 24);
  Write("cut_off.png", header);
  Write("no_svg.svg", "<html></html>");
  for (const char* name : {"nobody", "broken_png", "no_svg", "cut_off"}) {
    SCOPED_TRACE(name);
    errors = 0;
    // Something visible has to be drawn in place of the picture. The name is looked up four times
    // in all, yet only one error may be logged.
    for (int i = 0; i < 3; ++i) EXPECT_NE(Middle(FindSprite(name)) >> 24, 0u);
    EXPECT_TRUE(FindSprite(name)->IsMissing());
    EXPECT_EQ(errors, 1);
  }
  EXPECT_EQ(FindSprite(""), nullptr);
  EXPECT_FALSE(HasSprite("nobody"));
}

TEST_F(SpriteTest, PatientFramesGoOnWithoutTheirPictures) {
  Write("slow.svg", Svg(R"(<rect x="0" y="0" width="100" height="100" fill="#ff0000"/>)"));
  const SpriteRef sprite = FindSprite("slow");
  Painter::Memory memory;
  Texture pixels(1080, 80);
  // While this lives, a frame leaves out a picture that isn't ready instead of waiting for it. It
  // says nothing is there yet, as no frame has asked for anything.
  const PatientPictures patient;
  EXPECT_FALSE(patient.AreThere());
  int frames = 0;
  for (; frames < 2000 && !patient.AreThere(); ++frames) {
    const float grows = 1.6f + 0.0001f * static_cast<float>(frames);  // never at rest, nor at the likely size
    Painter painter(pixels, {0, 0, 0, 1}, &memory);
    painter.SetView({grows, 0, 0, -grows, 0, 80}, {0, 0, 1080, 80});
    painter.DrawSprite(sprite, {0, 0, 60, 40});
    painter.Finish();
    Pictures::EndFrame();
    // The first frame shows only the black background where the sprite belongs. Once the loop
    // ends, the same pixel has to be red.
    if (frames == 0) {
      EXPECT_EQ(pixels.ColorRow(40)[30], 0xFF000000u);
    }
    // Gives the drawing in the background time to finish; the limit of 2000 frames keeps a failure
    // from hanging the test.
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_LT(frames, 2000);
  EXPECT_EQ(pixels.ColorRow(40)[30], 0xFFFF0000u);
}

TEST_F(SpriteTest, WhoPopsUpIsDrawnOnceAndNeverShownFlat) {
  Write("ann.svg", Svg(R"(<rect x="0" y="0" width="100" height="30" fill="#ff0000"/>
      <rect x="0" y="30" width="100" height="100" fill="#0000ff"/>)"));
  Painter::Memory memory;
  // A wide window, in which the canvas has half a pixel for each unit.
  Texture pixels(1440, 720);
  const std::size_t before = Pictures::Bytes();
  // The sprite grows from nearly flat to its full height, as things do that pop up.
  for (const float height : {0.04f, 0.3f, 0.7f, 1.f}) {
    Painter painter(pixels, {0, 0, 0, 1}, &memory);
    painter.SetView({0.5f, 0, 0, -0.5f * height, 0, 720}, {0, 0, 1440, 720});
    painter.DrawSprite(FindSprite("ann"), {0, 0, 600, 400});
    painter.Finish();
    Pictures::EndFrame();
  }
  // At full height the sprite covers 300 x 200 pixels, and red meets blue halfway up, 100 pixels
  // above the bottom. Two pixels to either side the colours must be pure, which a stretched flat
  // picture would blur.
  EXPECT_EQ(pixels.ColorRow(720 - 102)[150], 0xFFFF0000u);
  EXPECT_EQ(pixels.ColorRow(720 - 98)[150], 0xFF0000FFu);
  // One picture of 300 x 200 takes 240,000 bytes, so there is no room for a second full one.
  EXPECT_LT(Pictures::Bytes() - before, 2u * 300 * 200 * 4);
}

TEST_F(SpriteTest, OfAWideSceneOnlyThePartInTheWindowIsDrawn) {
  Write("scene.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="2400" height="400" viewBox="0 0 2400 400">
      <path d="M0 0L2400 0L2400 400L0 400Z" fill="#80c0f0"/>
      <path d="M0 0L2400 390L2400 400Z" fill="#ff0000"/><path d="M1100 0L1300 0L1213 400Z" fill="#208040"/></svg>)");
  const SpriteRef sprite = FindSprite("scene");
  const std::size_t before = Pictures::Bytes();
  Painter::Memory memory;
  Texture pixels(400, 400);
  // A first place, a short step to the side, then both ends of the scene: 2000 + 400 is its right
  // edge.
  const int places[] = {1000, 1020, 0, 2000};
  std::vector<std::uint32_t> rows;
  for (const int left : places) {
    for (int frame = 0; frame < 3; ++frame) {  // until it rests
      Painter painter(pixels, {0, 0, 0, 1}, &memory);
      painter.SetView({1, 0, 0, -1, 0, 400}, {0, 0, 400, 400});
      painter.DrawSprite(sprite, {static_cast<float>(-left), 0, 2400, 400});
      painter.Finish();
      Pictures::EndFrame();
    }
    if (rows.empty()) {
      // The limit is 960,000 bytes, a quarter of the whole scene; the window alone needs 640,000.
      // It is checked at the first place only, before others add to the sum.
      EXPECT_LT(Pictures::Bytes() - before, 2400u * 400 * 4 / 4);
    }
    for (const int y : {5, 200, 395}) rows.insert(rows.end(), pixels.ColorRow(y), pixels.ColorRow(y) + 400);
  }
  // Drawn only now, so that the whole scene can't serve the frames above. The slanted edges make a
  // shift by one pixel show.
  const Raster* whole = Pictures::Draw(*sprite, sprite->Size());
  auto shown = rows.begin();
  for (const int left : places)
    for (const int y : {5, 200, 395}) {
      // The margin surrounds the picture on the texture, so it is skipped both downwards and
      // sideways.
      const std::uint32_t* expected = whole->texture->ColorRow(y + whole->margin) + whole->margin + left;
      EXPECT_TRUE(std::equal(expected, expected + 400, shown)) << left << " " << y;
      shown += 400;
    }
}

TEST_F(SpriteTest, KnowsWhereItIsOpaque) {
  Write("corner.svg", Svg(R"(<rect x="10" y="10" width="30" height="20" fill="#123456"/>)"));
  const SpriteRef corner = FindSprite("corner");
  // The rectangle fills the upper left quarter or more of the view box. Places are fractions of
  // the size with y upwards, so 0.25, 0.75 is inside it; 1.5 lies beside the sprite and counts as
  // clear.
  EXPECT_EQ(corner->AlphaAt({0.25f, 0.75f}), 1);
  EXPECT_EQ(corner->AlphaAt({0.25f, 0.25f}), 0);
  EXPECT_EQ(corner->AlphaAt({0.75f, 0.75f}), 0);
  EXPECT_EQ(corner->AlphaAt({1.5f, 0.75f}), 0);
}

TEST(Sprites, TheGamesPicturesAreAllThere) {
  const auto names = SpriteNames();
  EXPECT_GT(names.size(), 100u);
  for (const auto& name : names) EXPECT_FALSE(FindSprite(name)->IsMissing()) << name;
  EXPECT_TRUE(FindSprite("button_green")->IsSliced());
}

}  // namespace
}  // namespace Engine
