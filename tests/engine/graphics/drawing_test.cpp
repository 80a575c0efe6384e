/*
 * Checks that a drawing may leave out forms that lie outside the part being drawn, without a
 * change in the picture. Forms holds curves, thick strokes, nested transforms and a gradient, and
 * Svg wraps them into a whole document. One test compares the pixels with those of a drawing from
 * which nothing is left out, the other looks into the text that Cut returns.
 */
#include "engine/graphics/drawing.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <span>

#include "engine/graphics/picture_file.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

/// Forms that reach beyond their own points, across the rows at which a drawing is cut.
const std::string Forms = R"svg(
<defs><linearGradient id="sky" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="480"><stop offset="0" stop-color="#A9DCE6"/><stop offset="1" stop-color="#FDEBCB"/></linearGradient></defs>
<rect x="0" y="0" width="100" height="480" fill="url(#sky)"/>
<path d="M50 150C20 150 20 175 50 175Z" fill="#C02040"/>
<path d="M5 140L12 156L19 140" fill="none" stroke="#203040" stroke-width="6"/>
<path d="M60 156L90 156" fill="none" stroke="#208040" stroke-width="12" stroke-linecap="round"/>
<g transform="translate(10 300)" opacity="0.5">
<path d="M0 0L60 0L60 30Z" fill="#4060C0"/>
<g transform="translate(0 -20)"><path d="M20 0L80 0L80 60Z" fill="#C0A020"/></g>
</g>
<g transform="scale(2)"><path d="M10 100L40 100L40 230L10 230Z" fill="none" stroke="#800080" stroke-width="2"/></g>
<g stroke="#000000" stroke-width="20"><path d="M70 170L90 170" fill="none"/></g>
<path d="m10 400l30 0l0 -250z" fill="#20C0C0" opacity="0.3"/>
)svg";

std::string Svg(std::string inside) {
  return R"(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="480" viewBox="0 0 100 480">)" + inside +
         "</svg>";
}

std::shared_ptr<Texture> Draw(const std::string& svg) {
  // 100 × 480 with one pixel more on each side, so pixel [158][13] is point (12, 157) of the
  // drawing.
  auto texture = std::make_shared<Texture>(102, 482);
  EXPECT_TRUE(PictureFile::Of(svg).Draw(texture, 1, {100, 480, {0, 0, 100, 480}}));
  return texture;
}

TEST(DrawingTest, WhatIsLeftOutIsNeverSeen) {
  // What has a class is never left out.
  std::string all = Forms;
  // "<path " has 6 characters, so the class lands right before the attributes. ++at steps past the
  // path just changed, or it would be found again forever.
  for (std::size_t at = 0; (at = all.find("<path ", at)) != all.npos; ++at) all.insert(at + 6, "class=\"kept\" ");
  const auto drawn = Draw(Svg(Forms)), whole = Draw(Svg(all));
  const std::span pixels(drawn->ColorRow(0), 102 * 482), expected(whole->ColorRow(0), 102 * 482);
  EXPECT_TRUE(std::ranges::equal(pixels, expected));
  // The path ends at y 156, but its mitred corner reaches 3 / 0.4, about 7.5, further down.
  EXPECT_NE(drawn->ColorRow(158)[13], drawn->ColorRow(158)[30]);  // the sharp corner, below its lowest point
}

TEST(DrawingTest, LeavesOutWhatLiesElsewhere) {
  const Drawing drawing(Svg(Forms));
  const std::string below = drawing.Cut(100, 480, {0, 440, 100, 480});
  for (const char* gone : {"#C02040", "#203040", "#208040", "#4060C0", "#C0A020"})
    EXPECT_EQ(below.find(gone), below.npos) << gone;
  // The purple frame reaches row 460 through its scale of 2. "#20C0C0" ends at row 400 and is kept
  // all the same: it is the one path with relative commands, and keeping too much doesn't alter
  // the picture.
  for (const char* kept : {"url(#sky)", "#800080", "#20C0C0"}) EXPECT_NE(below.find(kept), below.npos) << kept;
}

}  // namespace
}  // namespace Engine
