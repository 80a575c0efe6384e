/*
 * Checks how a camera turns points between world, screen and view, what it draws on top of what,
 * and that a captured picture stays usable after its camera is gone. The fixture gives each test a
 * new World, one camera at z -10 and a window of 200 × 400. The drawing tests put coloured squares
 * at the origin and read single pixels of a capture.
 */
#include "engine/graphics/camera.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace Engine {
namespace {

struct CameraTest : testing::Test {
  // Declared before camera, because MakeCamera already makes an object while the members are being
  // set up.
  World world;
  Camera& camera = MakeCamera();

  CameraTest() { Window::SetSize(200, 400); }
  // The window's size outlives the fixture, so it is put back for the tests that follow.
  ~CameraTest() override { Window::SetSize(Window::DefaultWidth, Window::DefaultHeight); }

  static Camera& MakeCamera() {
    Object& eye = Object::Make("camera");
    eye.SetPosition({0, 0, -10});
    return eye.Add<Camera>();
  }
  /// A square of one world unit at the middle.
  static SpriteRenderer& MakeSquare(std::uint32_t color, Object* parent = nullptr) {
    const auto texture = std::make_shared<Texture>(100, 100);
    for (int y = 0; y < 100; ++y) std::fill_n(texture->ColorRow(y), 100, color);
    auto& square = Object::Make("square", parent).Add<SpriteRenderer>();
    square.sprite = ShowAsSprite("test_" + std::to_string(color), texture);
    return square;
  }
  // Draws anew at each call, so it shows what was changed just before.
  std::uint32_t Middle() const { return camera.Capture(20, 40)->ColorRow(20)[10]; }
};

constexpr std::uint32_t Red = 0xFFFF0000, Blue = 0xFF0000FF;

TEST_F(CameraTest, TurnsPointsIntoOneAnother) {
  camera.Self().SetPosition({3, 1, -10});
  camera.size = 10;
  // size is half the height: 10 gives 20 units, and the window's 200:400 makes that 10 wide.
  // Around (3, 1) the rectangle starts at (3 - 5, 1 - 10) = (-2, -9).
  EXPECT_EQ(camera.WorldRect(), (Rect{-2, -9, 10, 20}));
  EXPECT_EQ(Vec2(camera.ScreenToWorld({0, 0})), Vec2(-2, -9));
  EXPECT_EQ(Vec2(camera.ScreenToWorld({200, 400})), Vec2(8, 11));
  EXPECT_EQ(camera.WorldToScreen({3, 1}), Vec2(100, 200));
  EXPECT_EQ(camera.WorldToView({8, 1}), Vec2(1, 0.5f));
  camera.viewport = {0.5f, 0, 0.5f, 0.5f};
  // The viewport now covers x 100 to 200 and y 0 to 200 of the window, whose middle is (150, 100).
  EXPECT_EQ(camera.WorldToScreen({3, 1}), Vec2(150, 100));
  EXPECT_EQ(Vec2(camera.ScreenToWorld({150, 100})), Vec2(3, 1));
}

TEST_F(CameraTest, DrawsWhatItSeesInOrder) {
  SpriteRenderer& red = MakeSquare(Red);
  SpriteRenderer& blue = MakeSquare(Blue);
  camera.size = 1;
  EXPECT_EQ(Middle(), Blue);  // by the tree
  red.Self().SetPosition({0, 0, -1});
  EXPECT_EQ(Middle(), Red);  // nearer
  blue.order = 1;
  EXPECT_EQ(Middle(), Blue);
  red.SetSortingLayer("Characters");
  EXPECT_EQ(Middle(), Red);
  red.Self().SetPosition({0, 0, 2000});
  EXPECT_EQ(Middle(), Blue);  // red is beyond its sight
  blue.Self().SetLayer(3);
  camera.layers = ~(1u << 3);
  EXPECT_EQ(Middle(), 0u);
}

TEST_F(CameraTest, APictureThatACameraDrewOutlivesIt) {
  MakeSquare(Red);
  camera.size = 0.5f;
  const auto picture = camera.Capture(8, 8);
  // From here on the fixture's camera refers to a destroyed component, so neither it nor Middle
  // may be used.
  camera.Self().DestroyNow();
  Camera& other = MakeCamera();
  other.size = 0.5f;
  auto& shown = MakeSquare(Blue);
  shown.sprite = ShowAsSprite("test_capture", picture);
  shown.size = Vec2{1, 1};
  EXPECT_EQ(other.Capture(20, 20)->ColorRow(10)[10], Red);
}

}  // namespace
}  // namespace Engine
