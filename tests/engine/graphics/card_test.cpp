/*
 * Draws the same things with the painter's own pixels and with a graphics card, and counts the
 * pixels in which the two pictures differ. The fixture makes an unseen card, lets it read its
 * picture into theirs and hands it to the painter through memory, while ours is the painter's
 * target. Draw runs a scene for two frames, and Different compares the results afterwards. Without
 * a card the tests are skipped.
 */
#include "engine/graphics/card.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/graphics/painter_memory.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"
#include "engine/text/text_drawing.h"

namespace Engine {
namespace {

/// Nobody sees it; mostly a program imitates the card.
struct CardTest : testing::Test {
  static constexpr int Side = 200;
  // Declared before memory, which holds a bare pointer to it, so that memory is destroyed first.
  std::unique_ptr<Card> card = Card::Unseen();
  Texture ours{Side, Side}, theirs{Side, Side};
  Painter::Memory memory;

  void SetUp() override {
    // Unseen gives null where no card can be had. A skip in SetUp keeps the test's body from
    // running, so the bodies use card without asking.
    if (!card) GTEST_SKIP() << "There is no OpenGL here";
    card->readsInto = &theirs;
    memory.card = card.get();
  }

  /// Draws the same both ways, twice, for what rests is drawn otherwise than what moves.
  void Draw(const std::function<void(Painter&)>& what) {
    for (int frame = 0; frame < 2; ++frame) {
      Painter painter(ours, {0.1f, 0.2f, 0.3f, 1}, &memory);
      // Maps (x, y) to (x, 200 - y): scenes have y up, rows of pixels run down.
      painter.SetView({1, 0, 0, -1, 0, Side}, {0, 0, Side, Side});
      what(painter);
      painter.Finish();
    }
  }
  int Different() { return CountDifferent(ours, theirs, 6); }
};

TEST_F(CardTest, DrawsThePaintersPicture) {
  const SpriteRef coin = FindSprite("icon_coin");
  // 0.8 and 0.6 are cosine and sine of one angle (0.64 + 0.36 = 1), so this turns and moves
  // without scaling.
  const Transform2D turned{0.8f, 0.6f, -0.6f, 0.8f, 100, 20};
  const struct {
    const char* name;
    std::function<void(Painter&)> draw;
    // How many pixels may differ. A case that gives no number gets 0; the turned picture is
    // allowed 40.
    int mostAtEdges = 0;
  } cases[] = {
      {"forms",
       [](Painter& p) {
         p.FillRect({10, 10, 80, 80}, {1, 0, 0, 1}, {0, 1, 0, 0.2f});
         p.FillBox({50, 50, 100, 60}, 20, {1, 1, 1, 0.5f});
         p.StrokeBox({20, 120, 100, 60}, 12, 5, {0, 0, 1, 1});
       }},
      {"a picture at rest, grey, as silhouette, as light",
       [&](Painter& p) {
         p.DrawSprite(coin, {10, 10, 64, 64}, {1, 0.5f, 0.5f, 0.9f});
         p.DrawSprite(coin, {90, 10, 64, 64}, {}, {}, {.tone = Look::Tone::Grey});
         p.DrawSprite(coin, {10, 90, 64, 64}, {0, 1, 0, 0.5f}, {}, {.tone = Look::Tone::Silhouette});
         p.DrawSprite(coin, {90, 90, 64, 64}, {}, {}, {.adds = true, .shine = 0.5f});
       }},
      {"a picture turned and stretched, cut by a clip",
       [&](Painter& p) {
         p.Clip({20, 20, 120, 120});
         p.Move(turned);
         p.DrawSprite(coin, {0, 0, 150, 90});
       },
       40},
      {"masks inside of masks, with a hole",
       [&](Painter& p) {
         p.MaskWithBox({20, 20, 160, 160}, 40);
         p.MaskWith(coin, {40, 40, 120, 120});
         p.MaskWithBox({80, 80, 40, 40}, 20, true);
         p.FillRect({0, 0, 200, 200}, {1, 1, 0, 1});
       }},
  };
  for (const auto& one : cases) {
    Draw(one.draw);
    EXPECT_LE(Different(), one.mostAtEdges) << one.name;
    EXPECT_FALSE(card->IsLost()) << one.name;
  }
}

TEST_F(CardTest, ShowsLettersThatAreNewOnTheirPage) {
  // The second text needs letters that the first hasn't brought, such as b, y and w, so they are
  // added after the first was drawn.
  for (const char* text : {"Seat", "by the window"}) {
    const TextLayout layout(ShapedText::Of(text), {.size = 41}, {0, 0, Side, Side});
    TextDrawing drawing;
    Draw([&](Painter& p) { drawing.Draw(p, layout, {}); });
    EXPECT_EQ(Different(), 0) << text;
  }
}

TEST_F(CardTest, IsLostWhenTheDriverRefuses) {
  // Far wider than the largest texture that OpenGL drivers commonly take, so the upload has to
  // fail.
  const Texture wide(100'000, 1);
  Draw([&](Painter& p) {
    const Painter::Vertex corners[] = {{{0, 0}, {}, {}}, {{100, 0}, {9, 0}, {}}, {{0, 100}, {0, 1}, {}}};
    const std::uint16_t indices[] = {0, 1, 2};
    p.DrawTriangles(&wide, corners, indices);
  });
  EXPECT_TRUE(card->IsLost());
}

}  // namespace
}  // namespace Engine
