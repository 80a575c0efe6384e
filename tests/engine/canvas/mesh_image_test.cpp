#include "engine/canvas/mesh_image.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

/// The colour that is seen of it on 100 × 100 pixels, at a point that is counted from the lower left.
std::uint32_t SeenAt(MeshImage& image, int x, int y) {
  Texture pixels(100, 100);
  Painter painter(pixels, {0, 0, 0, 1});
  painter.SetView({1, 0, 0, -1, 0, 100}, {0, 0, 100, 100});
  image.Draw(painter, {20, 20, 60, 60});
  painter.Finish();
  return pixels.ColorRow(99 - y)[x] & 0xFFFFFF;
}

TEST(MeshImage, CutsAPictureAndTurns) {
  World world;
  constexpr std::uint32_t Red = 0xFF0000, Blue = 0xFF, None = 0;
  // The lower right half of a square, in a measure of its own.
  const Mesh half{.vertices = {{-5, -5}, {5, -5}, {5, 5}}, .triangles = {0, 1, 2}};
  const auto picture = std::make_shared<Texture>(40, 40);
  for (int y = 0; y < 40; ++y)
    for (int x = 0; x < 40; ++x) picture->ColorRow(y)[x] = 0xFF000000 | (x < 20 ? Blue : Red);
  auto& image = Object::Make("Half").Add<MeshImage>();
  image.mesh = &half;
  image.SetSprite(ShowAsSprite("test_blue_and_red", picture));
  EXPECT_EQ(SeenAt(image, 70, 30), Red);
  EXPECT_EQ(SeenAt(image, 35, 25), Blue);
  EXPECT_EQ(SeenAt(image, 30, 70), None);
  // Seen from behind it lies on the left.
  image.meshAngles = {0, 180, 0};
  EXPECT_EQ(SeenAt(image, 30, 30), Red);
  image.discardBackFaces = true;
  EXPECT_EQ(SeenAt(image, 30, 30), None);
  // A quarter turn reaches no further than it says.
  image.meshAngles = {0, 0, 45};
  EXPECT_NEAR(image.DrawnRect({20, 20, 60, 60}).Max().y, 50 + 30 * std::sqrt(2.f), 0.01f);
}

}  // namespace
}  // namespace Engine
