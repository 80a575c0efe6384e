/*
 * Writes a partly filled texture to a file and reads it back pixel for pixel, then shows that a
 * texture of another size gets nothing from that same file and is left all zero.
 */
#include "engine/graphics/picture_cache.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <span>

#include "engine/graphics/texture.h"
#include "support/own_folder.h"

namespace Engine {
namespace {

std::span<std::uint32_t> PixelsOf(Texture& texture) {
  return {texture.ColorRow(0), texture.Bytes() / sizeof(std::uint32_t)};
}

TEST(PictureCacheTest, GivesBackWhatItKeptOrNothing) {
  const OwnFolder folder;
  const std::string path = folder.path + "/kept";
  Texture drawn(50, 40), read(50, 40), larger(50, 41), smaller(50, 39);
  const auto pixels = PixelsOf(drawn);
  // Of the 2000 pixels, 800 are alike and the next 600 all differ, since an odd factor maps
  // different numbers to different products modulo 2^32.
  std::fill(pixels.begin() + 100, pixels.begin() + 900, 0xFF336699u);      // flat …
  for (std::uint32_t i = 900; i < 1500; ++i) pixels[i] = i * 2654435761u;  // … and never twice the same
  PictureCache::Write(path, drawn);

  ASSERT_TRUE(PictureCache::Read(path, read));
  EXPECT_TRUE(std::ranges::equal(PixelsOf(read), pixels));
  // One row more or less is enough to be turned down.
  for (Texture* other : {&larger, &smaller}) {
    EXPECT_FALSE(PictureCache::Read(path, *other));
    EXPECT_TRUE(std::ranges::all_of(PixelsOf(*other), [](std::uint32_t pixel) { return pixel == 0; }));
  }
}

}  // namespace
}  // namespace Engine
