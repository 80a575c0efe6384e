/*
 * Builds small trees of objects under a list of 400 x 600, lets a frame pass and compares where
 * the layouts have put the children. Row makes the children, Frame lets the world settle what has
 * changed, and Corner turns the result into distances from the parent's upper left corner, which
 * are easier to add up than positions from a pivot. Changes made after a frame show in the next
 * one, unless RebuildLayout is called.
 */
#include "engine/canvas/layout.h"

#include <gtest/gtest.h>

#include "engine/canvas/canvas.h"
#include "engine/core/world.h"

namespace Engine {
namespace {

/// How far an object's upper left corner lies from its parent's.
Vec2 Corner(const Object& object) {
  // Both rects are measured from their own pivot with y going up. Adding the height gives the top
  // edge, and the last subtraction turns the distance downwards. Scale and rotation are not
  // counted.
  const Rect around = object.Parent()->LocalRect(), own = object.LocalRect();
  const Vec2 at = Vec2(object.LocalPosition()) + Vec2{own.x, own.y + own.height};
  return {at.x - around.x, around.y + around.height - at.y};
}

struct LayoutTest : testing::Test {
  LayoutTest() { list.SetSize({400, 600}); }
  Object& Row(float width, float height, Object* parent = nullptr) {
    Object& row = Object::Make("row", parent ? parent : &list);
    // The pivot lies off the middle and off the corners, so a layout that forgot it would put the
    // row in a visibly wrong place.
    row.SetPivot({0.3f, 0.8f});
    row.SetSize({width, height});
    return row;
  }
  void Frame() { world.RunFrame(0.01f); }

  // The world is declared first because the objects below are made while it exists, and list needs
  // root as its parent.
  World world;
  Object& root = Object::Make("root");
  Object& list = Object::Make("list", &root);
};

TEST_F(LayoutTest, StacksActiveChildrenAndFitsItself) {
  auto& layout = list.Add<VerticalLayout>();
  list.Add<ContentFitter>().Set(ContentFitter::Fit::None, ContentFitter::Fit::Preferred);
  layout.SetPadding({10, 20, 10, 30});
  layout.SetSpacing(10);
  Object &a = Row(100, 100), &off = Row(100, 70), &b = Row(100, 50);
  off.SetActive(false);
  Frame();
  // 20 + 100 + 10 + 50 + 30 = 210. The inactive row takes neither height nor spacing, so b begins
  // at 20 + 100 + 10 = 130.
  EXPECT_EQ(list.Size(), Vec2(400, 210));
  EXPECT_EQ(Corner(a), Vec2(10, 20));
  EXPECT_EQ(Corner(b), Vec2(10, 130));

  // What a tween moved stays until something changes that the layout sees.
  a.SetAnchoredPosition({7, 7});
  b.SetLocalScale({2, 2, 1});
  Frame();
  EXPECT_EQ(a.AnchoredPosition(), Vec2(7, 7));
  // A new order is a change the layout sees: b comes to 20, a to 20 + 50 + 10 = 80, and the place
  // set by hand is overwritten.
  b.SetSiblingIndex(0);
  Frame();
  EXPECT_EQ(Corner(b), Vec2(10, 20));
  EXPECT_EQ(Corner(a), Vec2(10, 80));
  off.SetActive(true);
  a.Destroy();
  Frame();
  Frame();
  EXPECT_EQ(Corner(off), Vec2(10, 80));
  EXPECT_EQ(list.Size().y, 20 + 50 + 10 + 70 + 30);

  // At once, where positions are read in the same call.
  b.SetSize({100, 60});
  RebuildLayout(list);
  EXPECT_EQ(Corner(off).y, 90);
}

TEST_F(LayoutTest, SharesWhatIsLeftOver) {
  auto& layout = list.Add<HorizontalLayout>();
  layout.SetControl(true, true);
  layout.SetAlignment(Align::MiddleCenter);
  Object &a = Row(1, 1), &b = Row(1, 1), &spacer = Row(33, 1), &free = Row(70, 70);
  a.Add<LayoutElement>().SetPreferredSize({100, 40});
  auto& growing = b.Add<LayoutElement>();
  growing.SetPreferredSize({60, 40});
  free.Add<LayoutElement>().SetIgnoresLayout(true);
  Frame();
  // The widths are 100 + 60 + 33 = 193, since the spacer without a LayoutElement counts with its
  // own size and the ignored child not at all. The height leaves (600 - 40) / 2 = 280 above.
  EXPECT_EQ(Corner(a), Vec2((400 - 193) / 2.f, 280));
  EXPECT_EQ(spacer.Size().x, 33);
  EXPECT_EQ(free.Size(), Vec2(70, 70));
  growing.SetFlexible({1, 1});
  Frame();
  // Only b is flexible, so it gets what 100 + 33 leave of the width, and the full height.
  EXPECT_EQ(b.Size(), Vec2(400 - 133, 600));
  // Without the spacer 400 - 160 = 240 are left. Expanding gives a the same share as b, 120,
  // though a never asked to be flexible.
  layout.SetExpand(true, false);
  spacer.SetActive(false);
  Frame();
  EXPECT_EQ(a.Size().x, 100 + 120);
  // Growing and shrinking again leaves no trace.
  list.SetSize({800, 600});
  Frame();
  list.SetSize({400, 600});
  Frame();
  EXPECT_EQ(a.Size().x, 100 + 120);
}

/// A text in small: as high as its width asks for.
struct Paragraph : CanvasPart {
  Paragraph() : CanvasPart(AsksRoom) {}
  // The height depends on the width already set: 400 wide asks for 250, 500 wide for 200. The
  // lower bound of 1 keeps the division away from zero.
  Room AskRoom(Axis axis) const override {
    return axis == Axis::X ? Room{0, 10000, -1} : Room{0, 10000 / std::max(1.f, Self().Size().x) * 10, -1};
  }
};

TEST_F(LayoutTest, SettlesNestedListsInOneFrame) {
  auto& outer = list.Add<VerticalLayout>();
  outer.SetControl(true, false);
  Object& section = Row(1, 1);
  section.Add<VerticalLayout>().SetControl(true, true);
  section.Add<ContentFitter>().Set(ContentFitter::Fit::None, ContentFitter::Fit::Preferred);
  Object& text = Row(1, 1, &section);
  text.Add<Paragraph>();
  Object& after = Row(1, 50);
  // One frame must carry the width down from list to section to text, and then the text's height
  // of 250 back up through the section's fitter to the place of the row after it.
  Frame();
  EXPECT_EQ(section.Size(), Vec2(400, 250));
  EXPECT_EQ(Corner(after).y, 250);
  list.SetSize({500, 600});
  Frame();
  EXPECT_EQ(text.Size(), Vec2(500, 200));
  EXPECT_EQ(Corner(after).y, 200);
}

TEST_F(LayoutTest, FillsGrids) {
  struct Case {
    int columns;
    Align align;
    int child;
    Vec2 corner;
  };
  auto& grid = list.Add<GridLayout>();
  grid.SetSpacing({10, 10});
  for (int i = 0; i < 7; ++i) Row(1, 1);
  // Cells are 100 x 100 with gaps of 10, so three take 320. LowerRight therefore moves the first
  // by 400 - 320 = 80 and 600 - 320 = 280. With 0 columns as many are used as fit: a fourth would
  // need 430.
  for (const Case& c : {Case{3, Align::UpperLeft, 6, {0, 220}}, Case{3, Align::LowerRight, 0, {80, 280}},
                        Case{0, Align::UpperLeft, 6, {0, 220}}, Case{0, Align::UpperCenter, 1, {150, 0}}}) {
    grid.SetColumns(c.columns);
    grid.SetAlignment(c.align);
    Frame();
    EXPECT_EQ(Corner(*list.Children()[c.child]), c.corner) << c.columns;
  }
  // Two cells and a gap fill 210 exactly, so the seventh child stands in the fourth row, at 3 *
  // 110.
  list.SetSize({210, 600});
  Frame();
  EXPECT_EQ(Corner(*list.Children()[6]).y, 330);

  // Seven cells in three columns or rows, from every corner.
  using Corners = GridLayout::Corner;
  using Way = GridLayout::Way;
  list.SetSize({400, 400});
  grid.SetAlignment(Align::UpperLeft);
  const struct {
    int columns, rows;
    Corners corner;
    Way way;
    int child;
    Vec2 place;
  } starts[] = {{3, 0, Corners::LowerRight, Way::Horizontal, 0, {220, 220}},
                {3, 0, Corners::UpperRight, Way::Horizontal, 6, {220, 220}},
                {0, 3, Corners::UpperLeft, Way::Vertical, 3, {110, 0}},
                {0, 3, Corners::LowerLeft, Way::Vertical, 6, {220, 220}},
                {0, 3, Corners::UpperLeft, Way::Horizontal, 3, {0, 110}}};
  // Seven cells make a block of 3 x 3 either way. Filled by columns from the lower left, child 6
  // opens the third column at the bottom, which is 220, 220.
  for (const auto& c : starts) {
    grid.SetColumns(c.columns);
    grid.SetRows(c.rows);
    grid.SetStart(c.corner, c.way);
    Frame();
    EXPECT_EQ(Corner(*list.Children()[c.child]), c.place) << c.columns << " " << c.child;
  }
}

TEST_F(LayoutTest, KeepsProportions) {
  Object& picture = Row(100, 100);
  auto& keeper = picture.Add<AspectKeeper>(AspectKeeper::Mode::FitInParent, 2.f);
  Frame();
  // At a ratio of 2 the width of 400 is the limit and gives a height of 200. Later the parent's
  // height of 100 is the limit and gives a width of 200.
  EXPECT_EQ(picture.Size(), Vec2(400, 200));
  list.SetSize({400, 100});
  Frame();
  EXPECT_EQ(picture.Size(), Vec2(200, 100));
  keeper.SetRatio(1);
  Frame();
  EXPECT_EQ(picture.Size(), Vec2(100, 100));
}

struct Listener : Component {
  int told = 0;
  void OnRectChanged() override { ++told; }
};

TEST_F(LayoutTest, TellsWhatHangsOnAChangedSize) {
  Object &spanning = Row(10, 10), &fixed = Row(10, 10);
  spanning.SetAnchors({0, 0}, {1, 0});
  auto &a = spanning.Add<Listener>(), &b = fixed.Add<Listener>();
  Frame();
  // Setting up has already told the listeners something, so counting starts here.
  a.told = b.told = 0;
  list.SetSize({500, 700});
  Frame();
  // Told once though width and height of the list both changed. The fixed row keeps its size and
  // hears nothing, and a mere move below is no change of its rect.
  EXPECT_EQ(a.told, 1);
  EXPECT_EQ(b.told, 0);
  fixed.SetAnchoredPosition({3, 3});
  Frame();
  EXPECT_EQ(b.told, 0);
}

}  // namespace
}  // namespace Engine
