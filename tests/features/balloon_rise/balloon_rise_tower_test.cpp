/*
 * Sets up one storey of the tower for several stages in turn and checks that its chest shows above
 * the ground but not on it.
 */
#include "features/balloon_rise/balloon_rise_tower.h"

#include <gtest/gtest.h>

#include "engine/core/world.h"
#include "engine/data/template.h"
#include "features/balloon_rise/balloon_rise_event_data.h"

namespace UI {
namespace {

using Save = Game::BalloonRiseEventSaveData;

TEST(BalloonRiseTower, HasNothingToTouchOnTheGround) {
  Engine::World world;
  Save::currentRemoteData = {{.target = 2}, {.target = 5}};
  auto& storey = *Engine::Template::Load("balloon_rise/stage").Build<BalloonRisePopupStageItem>(nullptr);
  Engine::Object& layer = Engine::Object::Make("Layer");
  // Back to 0 at the end, because a reused storey must also hide a chest it has shown.
  for (const int stage : {0, 1, 0}) {
    storey.Initialize(stage, layer);
    EXPECT_EQ(storey.Self().Find("Chest")->IsActive(), stage > 0) << stage;
  }
  Save::currentRemoteData.clear();
}

}  // namespace
}  // namespace UI
