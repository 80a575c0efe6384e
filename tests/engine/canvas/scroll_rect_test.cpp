/*
 * Nests a vertical list in a horizontal row of pages, so that both scroll rects could claim the
 * same finger, and checks who follows, how movement runs out and which position belongs to which
 * row. Drag leaves the finger down, so a test lets go itself and can look at the rows before and
 * after. Positions grow as the content moves up, from 0 at the top of the list.
 */
#include "engine/canvas/scroll_rect.h"

#include <gtest/gtest.h>

#include "engine/canvas/button.h"
#include "engine/canvas/layout.h"
#include "screen.h"

namespace Engine {
namespace {

struct ScrollTest : testing::Test, Screen {
  /// A row of two pages, the first with a list of 20 rows.
  ScrollTest() {
    page.SetAnchoredPosition({-500, 0});
    // Hangs the pages on the left edge of the view, so x = 0 shows the first page and scrolling on
    // makes x negative.
    pages.SetAnchors({0, 0.5f}, {0, 0.5f});
    pages.SetPivot({0, 0.5f});
    pages.SetAnchoredPosition({0, 0});
    across.horizontal = true;
    across.vertical = false;
    across.SetContent(&pages);
    rows.SetAnchors({0, 1}, {1, 1});
    rows.SetPivot({0.5f, 1});
    rows.SetAnchoredPosition({0, 0});
    rows.SetSizeDelta({0, 0});
    rows.Add<VerticalLayout>();
    rows.Add<ContentFitter>(ContentFitter::Fit::None, ContentFitter::Fit::Preferred);
    for (int i = 0; i < 20; ++i) Box("row" + std::to_string(i), rows, {0, 0}, {900, 100});
    list.SetContent(&rows);
    // The fitter gives the rows their height of 2000 only in a frame, and the tests scroll by it.
    Frame();
  }
  // The way is in pixels, and a pixel is two canvas units, so 100 here asks for 200 units of
  // scrolling.
  void Drag(Vec2 by, int steps = 5) {
    const Vec2 from = PixelsOf(page);
    Press(from);
    for (int i = 1; i <= steps; ++i) Move(from + by * (static_cast<float>(i) / steps));
  }

  Object& view = Box("view", canvas, {0, 0}, {1000, 1000});
  // Members are made in this order: each ScrollRect and each child needs the object declared above
  // it.
  ScrollRect& across = view.Add<ScrollRect>();
  Object& pages = Box("pages", view, {0, 0}, {2000, 1000});
  Object& page = Box("page", pages, {0, 0}, {1000, 1000});
  ScrollRect& list = page.Add<ScrollRect>();
  Object& rows = Box("rows", page, {0, 0}, {1000, 100});
};

TEST_F(ScrollTest, GoesWhereTheFirstMovementGoes) {
  int clicks = 0;
  auto& button = rows.Children()[5]->Add<Button>();
  button.Listen(button.Clicked, [&] { ++clicks; });
  Drag({10, 100});
  EXPECT_GT(rows.AnchoredPosition().y, 100);
  EXPECT_EQ(pages.AnchoredPosition().x, 0);
  Release();
  const float listed = rows.AnchoredPosition().y;
  // Without this the rows would glide on and the comparison with listed would fail.
  list.StopMovement();
  Drag({-100, 40});
  EXPECT_LT(pages.AnchoredPosition().x, -100);
  EXPECT_EQ(rows.AnchoredPosition().y, listed);
  Release();
  EXPECT_EQ(clicks, 0);
}

TEST_F(ScrollTest, FollowsASwipeThatOneLongFrameSees) {
  // A single step leaves one frame both to begin the drag and to move the rows by most of its 200
  // units.
  Drag({0, 100}, 1);
  Release();
  EXPECT_GT(rows.AnchoredPosition().y, 150);
  EXPECT_GT(list.velocity.y, 100);
}

TEST_F(ScrollTest, GlidesAndSpringsBack) {
  // Lies outside the range from 0 to 1, so it can't equal a real position by chance.
  Vec2 told{-1, -1};
  list.Listen(list.ValueChanged, [&](Vec2 position) { told = position; });
  Drag({0, 100});
  Release();
  const float released = rows.AnchoredPosition().y;
  EXPECT_GT(list.velocity.y, 100);
  Frame(10);
  EXPECT_GT(rows.AnchoredPosition().y, released + 20);
  EXPECT_EQ(told, list.NormalizedPosition());
  Frame(600);
  EXPECT_EQ(list.velocity, Vec2());

  // Beyond the end it follows less and less, and comes back.
  list.SetNormalizedPosition({0, 1});
  // Asks for 600 units beyond the top; the rows give way by more than 50 but less than 500.
  Drag({0, -300});
  EXPECT_LT(rows.AnchoredPosition().y, -50);
  EXPECT_GT(rows.AnchoredPosition().y, -500);
  Release();
  Frame(120);
  EXPECT_NEAR(rows.AnchoredPosition().y, 0, 0.5);
  list.elastic = false;
  Drag({0, -300});
  EXPECT_NEAR(rows.AnchoredPosition().y, 0, 0.01);
  // The finger is still down here. Switching the page off ends its drag, so the later move must
  // not pull the rows.
  page.SetActive(false);
  page.SetActive(true);
  Frame();
  Move(PixelsOf(page, {0, 900}));
  EXPECT_NEAR(rows.AnchoredPosition().y, 0, 0.01);
}

TEST_F(ScrollTest, AFingerOnFlyingRowsOnlyStopsThem) {
  int clicks = 0;
  // Every row gets a button, since the flight decides which one is under the finger.
  for (const auto& row : rows.Children()) {
    auto& button = row->Add<Button>();
    button.Listen(button.Clicked, [&] { ++clicks; });
  }
  const auto tap = [&] {
    Press(PixelsOf(page));
    Release();
  };
  list.velocity = {0, 2000};
  tap();
  EXPECT_EQ(clicks, 0);
  EXPECT_EQ(list.velocity, Vec2());
  tap();
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, KnowsItsPlaces) {
  EXPECT_EQ(list.NormalizedPosition(), Vec2(0, 1));
  EXPECT_EQ(list.ScrollableSize().y, 1000);
  list.SetNormalizedPosition(Axis::Y, 0.25f);
  // 0.25 counts from the bottom: (1 - 0.25) * 1000 = 750. Row 7 reaches from 700 to 800 and counts
  // as visible though half of it is cut off.
  EXPECT_FLOAT_EQ(rows.AnchoredPosition().y, 750);
  EXPECT_FALSE(list.IsVisible(*rows.Children()[0]));
  EXPECT_TRUE(list.IsVisible(*rows.Children()[7]));
  list.ScrollTo(*rows.Children()[9]);
  // Row 9 has its middle at 950, and half the view is 500, so it is centred at 450.
  EXPECT_FLOAT_EQ(rows.AnchoredPosition().y, 450);
  // Also to a row that came in the same frame.
  list.ScrollTo(Box("last", rows, {0, 0}, {900, 500}));
  // Centring would need 2250 - 500 = 1750, but 2500 units of rows allow only 1500.
  EXPECT_FLOAT_EQ(rows.AnchoredPosition().y, 1500);

  Input::MoveMouse(PixelsOf(page));
  Frame();
  Input::Scroll({0, 2});
  Frame();
  EXPECT_FLOAT_EQ(rows.AnchoredPosition().y, 1500 - 240);
  // Three rows are 300 high and fit into the view, so the list has to return to its top.
  for (const auto& row : rows.Children()) row->SetActive(row->SiblingIndex() < 3);
  Frame(120);
  EXPECT_EQ(list.NormalizedPosition(), Vec2(0, 1));
  EXPECT_NEAR(rows.AnchoredPosition().y, 0, 0.5);
}

}  // namespace
}  // namespace Engine
