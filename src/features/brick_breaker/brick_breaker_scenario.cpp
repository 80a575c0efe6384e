/*
 * Lets scenarios and the debug panel play the brick breaker. The word `shoot` picks an angle by
 * trying throws on copies of the field, then taps the screen as a player would, so the shot takes
 * the usual way through input, ticket and save. The values read the saved stage and work without a
 * level. The debug entries change the save or the field directly and bring the shown level in line
 * where needed.
 */
#include <cstdlib>

#include "app/app_manager.h"
#include "engine/graphics/camera.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "features/brick_breaker/brick_breaker_level.h"
#include "features/brick_breaker/brick_breaker_signals.h"
#include "features/mini_games/mini_game_scene.h"
#include "sdk/core/save_manager.h"

namespace Game {
namespace {

namespace Scenario = Engine::Scenario;
using Save = BrickBreakerEventSaveData;

// Null unless the event is being played right now, so callers have to check.
BrickBreakerLevel* FindLevel() {
  const auto* manager = AppManager::GetManager<BrickBreakerEventManager>();
  return manager && manager->IsGameplayActive() ? manager->Self().GetInChildren<BrickBreakerLevel>() : nullptr;
}

// For scenarios

/// As a good player aims: the shot that does most.
float BestAngle(const BrickBreakerField& field) {
  // A standing brick costs its health plus 10, so that breaking one counts for more than the hits
  // alone, and a ball in the cannon earns 50. Bricks with 5 and 3 left and 4 balls give -(15 + 13)
  // + 200 = 172.
  const auto worth = [&](float angle) {
    BrickBreakerField thrown = field;
    thrown.Throw(angle);
    const BrickBreakerField settled = thrown.Settled();
    int left = 0;
    for (const BrickBreakerEnemyItemData& enemy : settled.Stage().enemies) left += enemy.remainingHealth + 10;
    return -left + 50 * settled.CannonThrowAmount();
  };
  float best = 0;
  int most = worth(best);
  // Tries 23 angles, 4 degrees apart.
  for (float angle = -44; angle <= 44; angle += 4) {
    const int value = worth(angle);
    // A tie changes nothing, so angle 0, which was rated first, wins against equals.
    if (value <= most) continue;
    best = angle;
    most = value;
  }
  return best;
}

/// Presses where the cannon shall point to, and lets go.
void Shoot(const BrickBreakerLevel& level, float angle) {
  const Engine::Vec2 cannon = BrickBreakerField::Muzzle(angle);
  // The tap lands 6 units from the muzzle along the direction of the shot, turned into a place on
  // the screen by the level's own camera.
  Scenario::TapAt(level.Scene().LevelCamera().WorldToScreen(cannon + BrickBreakerBall::Direction(angle) * 6));
}

SCENARIO_WORD(shoot, "[DEGREES|until_won]",
              "Fires the cannon as a good player aims, or at that angle; `until_won`: throw after throw.") {
  const auto* manager = AppManager::GetManager<BrickBreakerEventManager>();
  const auto* level = FindLevel();
  if (!level) throw Engine::ScenarioFailure("the cannon isn't played");
  const std::string how = line.size() > 1 ? line[1] : "";
  const int stage = manager->CurrentStageIndex();
  // The index moves when the win is recorded, before chest and wave are shown, so the word can end
  // without waiting for them.
  const auto isWon = [&] { return manager->CurrentStageIndex() > stage; };
  // One throw always gets its turn; more follow only with `until_won`.
  for (int throws = 0; throws == 0 || how == "until_won"; ++throws) {
    if (throws > 300) throw Engine::ScenarioFailure("no throw wins this stage");
    // A won stage has to end this wait too, as the cannon stays closed while the chest and the
    // next wave come. The check after it keeps a shot from going into the next stage.
    Scenario::Until([&] { return isWon() || level->CanAim(); }, "the cannon", 60);
    if (isWon()) return;
    // By atof, a word that isn't a number becomes 0 and fires at that angle.
    Shoot(*level, how.empty() || how == "until_won" ? BestAngle(level->Field())
                                                    : static_cast<float>(std::atof(how.c_str())));
    // A win may take the map away before the balls are seen at rest, so each of the three ends the
    // wait.
    Scenario::Until(
        [&] { return isWon() || !level->Stage().IsMapGenerated() || !level->Field().IsAnyBallInMotion(); },
        "the balls", 120);
  }
}

SCENARIO_VALUE("bricks_balls", "How many balls a throw has.") { return std::to_string(Save::CannonThrowAmount); }
SCENARIO_VALUE("bricks_left", "How many bricks stand.") {
  return std::to_string(Save::CurrentStageData ? Save::CurrentStageData->enemies.size() : 0);
}
SCENARIO_VALUE("bricks_health", "How many hits they all take together.") {
  const auto& stage = Save::CurrentStageData;
  int health = 0;
  // A brick without remaining health above 0 counts with its full health: 3 left of 5 and 0 left
  // of 4 make 7. Without a saved stage the sum is 0.
  for (const auto& enemy : stage ? stage->enemies : std::vector<BrickBreakerEnemyItemData>())
    health += enemy.remainingHealth > 0 ? enemy.remainingHealth : enemy.maxHealth;
  return std::to_string(health);
}

// For the debug panel

constexpr std::string_view Category = "Brick Breaker";

const Engine::DebugValue balls(
    Category, "BallCount", [] { return Save::CannonThrowAmount; },
    [](int to) {
      // The signal renews the counter on the screen. The stage is built again only while the
      // cannon waits, so balls in flight aren't cut off.
      Save::CannonThrowAmount = to;
      Engine::Dispatch<BrickBreakerThrowAmountUpdated>(to);
      const auto* level = FindLevel();
      if (level && level->CanAim()) level->Stage().GenerateMap(*level->Manager().MakeField(), false);
    },
    {.min = 1, .max = 50});
/// The boards of the next event.
const Engine::DebugAction nextSet(Category, "IncreaseSetId", [] {
  // Changes only the saved count; a stage that is being shown stays as it is.
  ++Save::BrickBreakerPlayedCount;
  SDK::SaveManager::SaveField(&Save::BrickBreakerPlayedCount);
});
const Engine::DebugAction killAll(Category, "KillAllEnemies", [] {
  const auto* level = FindLevel();
  if (!level || !level->Stage().IsMapGenerated()) return;
  level->Stage().KillAll();
  // Comes after KillAll, so that the save gets the field without its bricks.
  level->Manager().SaveField(level->Field());
});

}  // namespace
}  // namespace Game
