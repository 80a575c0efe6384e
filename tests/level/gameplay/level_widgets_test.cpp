/*
 * Puts gameplay widgets into a given state through their public calls and compares what they show
 * with short strings or numbers. The heart row, the zoom slider and the stage display are built
 * from templates under the screen canvas, after the test has made its World. Animations advance
 * when the test runs that World. The clock text comes from a static function and needs neither.
 */
#include <gtest/gtest.h>

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/slider.h"
#include "engine/core/world.h"
#include "engine/data/template.h"
#include "level/core/ending_conditions.h"
#include "level/gameplay/life_ending_condition_controller.h"
#include "level/gameplay/stage_progress_ui_animation_container.h"
#include "level/gameplay/time_condition_controller.h"
#include "level/gameplay/zoom_slide.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

using namespace Engine;
using Game::LevelEndingCondition;

template <class T>
T& Build(const char* name) {
  return *Template::Load(name).Build<T>(&ScreenCanvas::Get().Self());
}

TEST(LifeRow, FollowsItsCounter) {
  World world;
  auto& row = Build<LifeEndingConditionController>("gameplay/lives");
  // Gives one character per active heart, '+' when its "Full" child is active and '-' otherwise.
  // Inactive hearts are skipped, so the length is the number of hearts on show.
  const auto seen = [&] {
    std::string hearts;
    for (const auto* heart : row.Self().AllInChildren<LifeWidget>())
      if (heart->Self().IsActive()) hearts += heart->Self().Find("Full")->IsActive() ? '+' : '-';
    return hearts;
  };
  Game::LevelEndConditionChecker lives(
      Game::LevelEndingConditionData{.conditionId = LevelEndingCondition::Life, .value = 3});
  row.SetProperties(lives, false, false);
  EXPECT_EQ(seen(), "+++");
  lives.UpdateCurrent(2);
  world.Run(0.5f);
  EXPECT_EQ(seen(), "+--");
  lives.SetCurrent(5, true);
  EXPECT_EQ(seen(), "+++++");
  // More than the row has.
  lives.SetCurrent(20, true);
  // UpdateCurrent subtracts: 20 - 1 leaves 19, still more than the eight hearts there are, so all
  // eight stay full.
  lives.UpdateCurrent(1);
  EXPECT_EQ(seen(), "++++++++");
}

TEST(TimeCondition, WritesClocks) {
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds. The hour appears only in that case, and a
  // negative time reads as zero.
  const std::pair<int, const char*> cases[] = {{-3, "00:00"}, {75, "01:15"}, {3600 + 125, "01:02:05"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(TimeConditionController::GetTimeText(seconds), text);
}

TEST(ZoomSlide, GoesByHalves) {
  World world;
  auto& zoom = Build<ZoomSlide>("gameplay/zoom_slide");
  zoom.EnableSlider(0);
  auto& slider = *zoom.Self().GetInChildren<Slider>();
  const auto tap = [&](const char* button) {
    zoom.Self().Find(button)->Get<CustomButton>()->Clicked();
    return slider.Value();
  };
  EXPECT_EQ(tap("ZoomIn"), 0.5f);
  EXPECT_EQ(tap("ZoomIn"), 1);
  EXPECT_EQ(tap("ZoomIn"), 1);
  // From between two halves the button goes to the next half below, 0.5, and not down by a whole
  // step to 0.2.
  slider.SetValue(0.7f);
  EXPECT_EQ(tap("ZoomOut"), 0.5f);
  EXPECT_EQ(tap("ZoomOut"), 0);
}

TEST(StageProgress, FillsTheNextStage) {
  World world;
  auto& stages = Build<StageProgressUIAnimationContainer>("gameplay/stage_progress");
  stages.Self().SetActive(true);
  stages.Initialize(Game::LevelDifficulty::Hard, 0, 3);
  const auto disc = [&](const char* stage) { return stages.Self().Find(stage)->Find("Disc")->LocalScale().x; };
  bool done = false;
  // Three stages have the indexes 0 to 2. A target of 3 must fill nothing and never call back,
  // even after two seconds.
  stages.AnimateStageProgress(0, 3, [&] { done = true; });
  world.Run(2);
  EXPECT_FALSE(done);
  EXPECT_EQ(disc("Stage2"), 0);
  stages.AnimateStageProgress(0, 1, [&] { done = true; });
  world.Run(0.5f);
  EXPECT_FALSE(done);
  world.Run(0.2f);
  EXPECT_TRUE(done);
  EXPECT_EQ(disc("Stage2"), 1);
  EXPECT_EQ(disc("Stage3"), 0);
  stages.AnimateStageReversedProgress(1, 0);
  world.Run(2);
  EXPECT_EQ(disc("Stage1"), 0);
}

}  // namespace
}  // namespace UI
