/*
 * Checks lists that show many entries with few rows, and a view that turns pages by swipes. The
 * list tests build a real list piece inside a fixed area, fill it with numbered entries, move it
 * and compare the rows with what the arithmetic of row height and gap demands. A row shows its
 * index and the value of its entry, so its text reveals both a wrong place and stale contents. The
 * swipe test needs no assets and builds its objects by hand.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/canvas/canvas_group.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/screen.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "engine/data/asset_folder.h"
#include "engine/data/template.h"
#include "engine/text/font.h"
#include "ui/lists/enhanced_swipe_scroll_view.h"
#include "ui/lists/optimized_scroll_rect.h"
#include "ui/lists/recycling_scroll_view.h"
#include "ui/lists/scroll_jump_buttons.h"
#include "ui/lists/test_scroll_view_item.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

using namespace Engine;

constexpr float RowHeight = 110, Gap = 10, ViewHeight = 1000;

/// A list in an area of 400 × 1000, made of the game's own pieces.
class LongLists : public testing::Test, protected Screen {
 protected:
  // By now AssetRoot gives the test's own folder, while real still holds the path from before. The
  // folder ui must exist before the link ui/kit can be made in it, and the targets are absolute
  // because a relative one would be resolved from where the link lies.
  LongLists() {
    const std::filesystem::path own = AssetRoot();
    std::filesystem::create_directories(own / "ui");
    for (const char* folder : {"ui/kit", "data", "pictures"})
      std::filesystem::create_directory_symlink(std::filesystem::absolute(real / folder), own / folder);
  }

  // The piece decides which component the fields go to, so List must match it: OptimizedScrollRect
  // for long_list, RecyclingScrollView otherwise. Fields start with a comma, as they follow
  // scrollViewItemTemplate.
  template <class List>
  List& Build(const std::string& piece, const std::string& fields) {
    assets.Write("ui/area.json",
                 R"({"name": "Area", "rect": {"size": [400, 1000]}, "children": [
        {"name": "List", "use": "kit/)" +
                     piece + R"(", "components": {")" +
                     std::string(piece == "long_list" ? "OptimizedScrollRect" : "RecyclingScrollView") +
                     R"(": {"scrollViewItemTemplate": "kit/long_list_row")" + fields + "}}}]}");
    // Every call writes the same area.json, so a template remembered from an earlier call must not
    // be used again.
    ForgetTemplates();
    return *Template::Load("area").Build<List>(nullptr);
  }
  static std::string TextOf(const OptimizedScrollViewItem& row) {
    return row.Self().GetInChildren<Text>()->Shown();
  }

  // The order of these three matters: the font and the real path have to be fetched before assets
  // changes the asset root.
  const Font& loadedFirst = Font::Main();
  const std::filesystem::path real = AssetRoot();
  AssetFolder assets;
};

/// Every place in the view has the row of the entry that belongs there, and says so.
template <class List>
void ExpectRight(const List& list, int count, float scrolled, const std::vector<int>& hidden = {}) {
  std::set<int> seen;
  for (const auto& row : list.ScrollViewItems()) {
    if (!row->Self().IsActive()) continue;
    const int entry = row->ItemIndex();
    EXPECT_TRUE(seen.insert(entry).second) << "twice: " << entry;
    EXPECT_NEAR(-row->Self().AnchoredPosition().y, static_cast<float>(entry) * (RowHeight + Gap), 0.1f);
    EXPECT_EQ(row->Self().template GetInChildren<Text>()->Shown(),
              std::to_string(entry) + " - " + std::to_string(entry));
  }
  // The other direction: an entry with more than half a unit in view must have a row. With
  // scrolled at 0, entry 8 has its top at 960 and is needed, while entry 9 at 1080 is not.
  for (int entry = 0; entry < count; ++entry) {
    const float top = static_cast<float>(entry) * (RowHeight + Gap) - scrolled;
    if (top + RowHeight <= 0.5f || top >= ViewHeight - 0.5f || std::ranges::count(hidden, entry)) continue;
    EXPECT_TRUE(seen.contains(entry)) << entry << " at " << top;
  }
}

// Rows stand 120 apart, so a view of 1000 touches at most 10 of them, and 12 rows leave two to
// spare. The seed makes the 300 random moves the same in every run, and the rows are checked after
// each move.
TEST_F(LongLists, ADozenRowsShowAThousandEntries) {
  auto& list = Build<OptimizedScrollRect>("long_list", "");
  auto entries = MakeTestEntries(1000);
  list.UpdateData(entries);
  EXPECT_LE(list.ScrollViewItems().size(), 12u);
  Random chance;
  chance.Seed(7);
  for (int i = 0; i < 300; ++i) {
    const auto& content = *list.Content();
    switch (i % 4) {
      case 0:
        list.SetItemPositionFromItemIndex(chance.Range(0, 999), TargetPosition::Center);
        break;
      case 1:
        list.SetContentPosition(content.AnchoredPosition() + Vec2{0, chance.Range(-900.f, 900.f)});
        break;
      case 2:
        list.velocity = {0, chance.Range(-9000.f, 9000.f)};
        break;
      default:
        list.SetNormalizedPosition(Axis::Y, chance.Range(0.f, 1.f));
    }
    world.Run(0.05f);
    ExpectRight(list, 1000, content.AnchoredPosition().y);
  }
  list.SetItemPositionFromItemIndex(500, TargetPosition::Center);
  // The list shares its entries with the test, so a changed value reaches the visible row through
  // OnUpdated without another UpdateData.
  static_cast<TestScrollViewItemData&>(*entries[500]).Test = -1;
  entries[500]->OnUpdated();
  EXPECT_EQ(TextOf(*list.GetScrollViewItemFromIndex(500)), "500 - -1");
  list.UpdateScrollHeight(RowHeight);  // in a lower window it is still the one that is seen
  EXPECT_FLOAT_EQ(list.Content()->AnchoredPosition().y, 500 * (RowHeight + Gap));
  list.UpdateScrollHeight(ViewHeight);

  list.UpdateData(MakeTestEntries(3));  // short: nothing scrolls, and no row is left over
  ExpectRight(list, 3, 0);
  EXPECT_EQ(std::ranges::count_if(list.ScrollViewItems(), [](auto& row) { return row->Self().IsActive(); }), 3);
  list.UpdateData({});
  EXPECT_TRUE(list.VisibleItems().empty());
}

// Entry 40 is pinned. Top means that the view stands above the entry, so the copy lies at the
// lower edge, at 1000 - 110 = 890; Bottom is the reverse, with the copy at 0. A click scrolls
// until the real row has taken the exact place of the copy.
TEST_F(LongLists, PinnedRowStaysInViewAndLeadsToItsEntry) {
  auto& list = Build<OptimizedScrollRect>("long_list", R"(, "hasConstantItemsAtBottomAndTop": true)");
  list.UpdateData(MakeTestEntries(100), false, 40);
  const auto copy = [&] { return list.GetScrollViewItemFromIndex(40); };
  const struct {
    int jumpTo;
    TargetPosition view;
    float copyAt;
  } cases[] = {{0, TargetPosition::Top, ViewHeight - RowHeight}, {90, TargetPosition::Bottom, 0}};
  for (const auto& c : cases) {
    list.SetItemPositionFromItemIndex(c.jumpTo, TargetPosition::Center);
    EXPECT_EQ(list.GetConstantItemTargetPosition(), c.view);
    ASSERT_TRUE(copy() && copy()->IsConstantItem());
    EXPECT_FLOAT_EQ(-copy()->Self().AnchoredPosition().y, c.copyAt);
    copy()->OnPointerClick({});
    world.Run(0.6f);
    EXPECT_EQ(list.GetConstantItemTargetPosition(), TargetPosition::Center);
    ASSERT_TRUE(copy());
    EXPECT_FALSE(copy()->IsConstantItem());
    // The row stands where its copy was.
    EXPECT_NEAR(40 * (RowHeight + Gap) - list.Content()->AnchoredPosition().y, c.copyAt, 0.1f);
  }
}

// The moved entry keeps its old rank, and the entries it passes get the rank of their new place.
// From 12 to 7, index 7 has rank 13 and shows "7 - 12", while indices 8 to 12 have ranks 9 to 13.
// The pair 5, 5 must complete as well, though nothing changes place.
TEST_F(LongLists, AnEntryGlidesToItsNewPlace) {
  auto& list = Build<OptimizedScrollRect>("long_list", R"(, "hasConstantItemsAtBottomAndTop": true)");
  for (const auto& [from, to] : {std::pair{12, 7}, {7, 12}, {60, 3}, {5, 5}}) {
    const ScrollViewEntries before = MakeTestEntries(100);
    list.UpdateData(before, false, from);
    int completed = 0;
    list.MoveIndexOfScrollViewItemWithAnimation(from, to, TargetPosition::Center, 0.3f, 0.5f, nullptr,
                                                [&] { ++completed; });
    world.Run(0.2f);
    list.OnBeginDrag({.delta = {0, 40}});  // a finger changes nothing meanwhile
    // Together with the 0.2 s before, this is 0.9 s, just past the 0.3 s of scrolling and 0.5 s of
    // moving.
    world.Run(0.7f);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(list.GetViewItemDataFromIndex(to), before[static_cast<std::size_t>(from)].get());
    for (int i = 0; i < 100; ++i) {
      EXPECT_EQ(list.GetViewItemDataFromIndex(i)->Rank(), i == to ? from + 1 : i + 1);
    }
    const auto* row = list.GetScrollViewItemFromIndex(to);
    ASSERT_TRUE(row);
    EXPECT_EQ(TextOf(*row), std::to_string(to) + " - " + std::to_string(from));
  }
}

TEST_F(LongLists, WhateverInterruptsAMoveEndsIt) {
  auto& list = Build<OptimizedScrollRect>("long_list", R"(, "hasConstantItemsAtBottomAndTop": true)");
  const auto show = [&](int entry) { list.SetItemPositionFromItemIndex(entry, TargetPosition::Center); };
  const struct {
    float after;  // the list scrolls for 0.3 s, then the entry moves
    int newEntries;
  } cases[] = {{0.1f, 0}, {0.5f, 0}, {0.1f, 5}, {0.5f, 5}};
  for (const auto& c : cases) {
    list.UpdateData(MakeTestEntries(100), false, 60);
    list.OnBeginDrag({.delta = {0, 40}});  // the finger was there before
    int completed = 0;
    list.MoveIndexOfScrollViewItemWithAnimation(60, 3, TargetPosition::Center, 0.3f, 0.5f, nullptr,
                                                [&] { ++completed; });
    // Starting a move takes the list away from a finger that already holds it.
    EXPECT_FALSE(list.IsDragged());
    world.Run(c.after);
    if (c.newEntries > 0)
      list.UpdateData(MakeTestEntries(c.newEntries), false, 1);
    else
      show(3);
    EXPECT_EQ(completed, 1);
    world.Run(1);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(TextOf(*list.GetScrollViewItemFromIndex(3)), c.newEntries > 0 ? "3 - 3" : "3 - 60");
    EXPECT_EQ(list.GetViewItemDataFromIndex(4)->Rank(), 5);
    list.OnBeginDrag({.delta = {0, 40}});
    EXPECT_TRUE(list.IsDragged());
    list.OnEndDrag({});
  }
}

// The last entry ends at 49 * 120 + 110 = 5990. The frozen rows take 240 of the 1000, which leaves
// 5230 to 5990 for the others, so entry 43, from 5160 to 5270, is the first still seen.
TEST_F(LongLists, FrozenRowsStandBeforeTheOthers) {
  auto& list = Build<OptimizedScrollRect>("long_list",
                                          R"(, "freezeItemCount": 2, "freezeItemTemplate": "kit/long_list_row")");
  list.UpdateData(MakeTestEntries(50));
  EXPECT_FLOAT_EQ(list.GetItemStartPositionFromItemIndex(2), 2 * (RowHeight + Gap));
  list.SetItemPositionFromItemIndex(49, TargetPosition::Bottom);
  world.Run(0.1f);
  std::set<int> seen;
  for (const auto* row : list.VisibleItems()) seen.insert(row->ItemIndex());
  EXPECT_EQ(seen, (std::set<int>{0, 1, 43, 44, 45, 46, 47, 48, 49}));
}

// Position gives the lower edge of a row here: -500 for entry 0 at the bottom. Entry 49 cannot be
// centred, as the list ends there, so it stands at the top, at 500 - 110 = 390.
TEST_F(LongLists, ReversedListBeginsBelow) {
  auto& list = Build<OptimizedScrollRect>("long_list", "");
  list.UpdateData(MakeTestEntries(50), true);
  const auto height = [&](int entry) { return list.GetScrollViewItemFromIndex(entry)->Self().Position().y; };
  EXPECT_LT(height(0), height(1));
  EXPECT_NEAR(height(0), -ViewHeight / 2, 0.1f);
  list.SetItemPositionFromItemIndex(49, TargetPosition::Center);
  EXPECT_NEAR(height(49), ViewHeight / 2 - RowHeight, 0.1f);
}

TEST_F(LongLists, RoadHasABeginningAndAnEnd) {
  auto& road = Build<RecyclingScrollView>(
      "road_list", R"(, "headItemTemplate": "kit/long_list_row", "tailItemTemplate": "kit/long_list_row")");
  for (const int count : {0, 1, 2, 3, 200}) {
    road.UpdateData(MakeTestEntries(count));
    // The first entry goes to the head and the last to the tail, which stays at -1 until there are
    // two entries. The pooled rows share what is left, so 3 entries use one of them.
    EXPECT_EQ(road.HeadItem()->ItemIndex(), count > 0 ? 0 : -1);
    EXPECT_EQ(road.TailItem()->ItemIndex(), count > 1 ? count - 1 : -1);
    int between = 0;
    for (const auto& row : road.ScrollViewItems()) between += row->ItemIndex() > 0;
    EXPECT_EQ(between, std::clamp(count - 2, 0, static_cast<int>(road.ScrollViewItems().size())));
  }
  EXPECT_EQ(road.ScrollViewItems().size(), 11u);
  for (const int entry : {150, 3, 199}) {
    road.ScrollToItemSmooth(entry, 100000);
    world.Run(0.5f);
    // Positive means above the centre. Entry 150 can be centred. Entry 3 would need the list to
    // scroll to 360 - 445 = -85, before its beginning, so it stays 85 too high; the last entry
    // rests at the bottom, 445 too low.
    EXPECT_NEAR(road.CompareItemToViewportCenter(entry), entry == 150 ? 0 : entry == 3 ? 85 : -445, 1);
    int seen = 0;
    for (const auto& row : road.ScrollViewItems())
      if (road.IsVisible(row->Self())) {
        ++seen;
        EXPECT_EQ(TextOf(*row), std::to_string(row->ItemIndex()) + " - " + std::to_string(row->ItemIndex()));
      }
    EXPECT_GE(seen, 7);
  }
}

TEST_F(LongLists, JumpButtonsLeadToTheSelectedEntry) {
  auto& road = Build<RecyclingScrollView>("road_list", "");
  road.UpdateData(MakeTestEntries(200));
  road.SetSelectedIndexProvider([] { return 50; });
  const auto& up = *road.Self().Find("Up")->Get<CanvasGroup>();
  road.SetItemPositionFromItemIndex(100);
  road.OnBeginDrag({.delta = {0, 40}});
  EXPECT_EQ(up.alpha, 1);
  road.OnEndDrag({});
  const auto tap = [&] {
    // Fires the signal directly, so the second tap works although the button has faded out by
    // then.
    up.Self().Get<CustomButton>()->Clicked();
    world.Run(8);
  };
  tap();
  EXPECT_NEAR(road.CompareItemToViewportCenter(50), 0, 1);
  EXPECT_EQ(up.alpha, 0);
  tap();  // it is there already: on to the top
  EXPECT_TRUE(road.IsAtVisualTop());
}

// The first tap lands during the glide and only stops it; the second finds the list at rest and
// chooses. The area is moved under the canvas because these taps go through the screen.
TEST_F(LongLists, AFingerStopsAGlideAndChoosesNothing) {
  auto& road = Build<RecyclingScrollView>("road_list", "");
  road.Self().Parent()->SetParent(&canvas);
  road.UpdateData(MakeTestEntries(200));
  int chosen = 0;
  road.Listen(road.OnItemClicked, [&] { ++chosen; });
  road.ScrollToItemSmooth(150, 2000);
  Frame(30);
  Tap(road.Self());
  const float stopped = road.Content()->AnchoredPosition().y;
  EXPECT_GT(stopped, 100);
  Frame(30);
  EXPECT_EQ(road.Content()->AnchoredPosition().y, stopped);
  EXPECT_EQ(chosen, 0);
  Tap(road.Self());
  EXPECT_EQ(chosen, 1);
}

struct TestPage : Component, IScrollItem {
  void OnIndexChanged(int to, int) override { index = to; }
  void OnScrollValueChanged(float to) override { progress = to; }
  void OnSelectedChanged(bool to) override { isSelected = to; }
  int index = -1;
  float progress = 0;
  bool isSelected = false;
};

// The second page is inactive and takes no room, so three pages of 400 fill the 1200. The signals
// count active pages only, whereas a page is told its place among all children: the page the view
// calls 1 has index 2.
TEST(SwipeView, ASwipeTurnsThePage) {
  World world;
  Object& view = Object::Make("View");
  view.SetSize({400, 300});
  auto& swipes = view.Add<EnhancedSwipeScrollView>();
  Object& content = Object::Make("Content", &view);
  content.SetPivot({0, 0.5f});
  content.SetSize({1200, 300});
  content.SetAnchors({0, 0.5f}, {0, 0.5f});
  content.Add<HorizontalLayout>();
  swipes.SetContent(&content);
  std::vector<TestPage*> pages;
  for (const bool active : {true, false, true, true}) {
    Object& page = Object::Make("Page", &content, active);
    page.SetSize({400, 300});
    pages.push_back(&page.Add<TestPage>());
  }
  std::string told;
  Owner listener;
  listener.Listen(swipes.onIndexChanged, [&](int index) { told += "to " + std::to_string(index) + " "; });
  listener.Listen(swipes.onSnapCompleted, [&](int index) { told += "at " + std::to_string(index) + " "; });
  swipes.Initialize();
  EXPECT_EQ(std::exchange(told, ""), "to 0 at 0 ");
  EXPECT_EQ(pages[2]->index, 2);
  PointerEvent wheel;
  wheel.scroll = {0, -1};
  swipes.OnScroll(wheel);
  world.Run(0.3f);
  wheel.scroll = {0, 1};
  swipes.OnScroll(wheel);
  world.Run(0.3f);
  EXPECT_EQ(std::exchange(told, ""), "to 1 at 1 to 0 at 0 ");

  // The cases build on each other, beginning at page 0. A way of 49 is too short to count, while
  // 50 counts but finds no page before the first and so snaps back to 0. The last one is mostly
  // vertical and is ignored. The field shown is an index into pages, inactive one included.
  const struct {
    Vec2 way;
    std::string told;
    std::size_t shown;
  } cases[] = {{{49, 0}, "", 0},
               {{50, 0}, "at 0 ", 0},
               {{-50, 0}, "to 1 at 1 ", 2},
               {{-200, 30}, "to 2 at 2 ", 3},
               {{-90, 0}, "at 2 ", 3},
               {{60, 0}, "to 1 at 1 ", 2},
               {{20, 300}, "", 2}};
  for (const auto& c : cases) {
    swipes.OnBeginDrag({.position = c.way, .delta = c.way});
    swipes.OnDrag({.position = c.way, .delta = c.way});
    swipes.OnEndDrag({.position = c.way});
    world.Run(0.3f);
    EXPECT_EQ(std::exchange(told, ""), c.told) << c.way.x;
    for (std::size_t i = 0; i < pages.size(); ++i) {
      EXPECT_EQ(pages[i]->isSelected, i == c.shown) << c.way.x;
      EXPECT_NEAR(std::abs(pages[i]->progress), i == c.shown ? 1 : 0, 0.01f) << c.way.x;
    }
  }

  // A single page in the place of several is in the middle at once.
  while (content.Children().size() > 1) content.Children().back()->DestroyNow();
  content.SetSize({400, 300});
  swipes.Initialize();
  // The other pointers in pages are dangling by now, so only the first may be read.
  EXPECT_NEAR(std::abs(pages[0]->progress), 1, 0.01f);
}

}  // namespace
}  // namespace UI
