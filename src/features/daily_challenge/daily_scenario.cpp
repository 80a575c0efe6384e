#include <cstdlib>

#include "app/app_manager.h"
#include "engine/shell/scenario.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "level/core/gameplay_controller.h"
#include "features/daily_challenge/daily_challenge_level.h"

namespace Game {
namespace {

DailyChallengeLevel* FindLevel() {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  return gameplay ? dynamic_cast<DailyChallengeLevel*>(gameplay->GetMultipleLevelManager()->CurrentLevel())
                  : nullptr;
}

const Engine::ScenarioWord timeLeft("time_left", "time_left SECONDS", [](const Engine::ScenarioLine& line) {
  DailyChallengeLevel* level = FindLevel();
  if (!level) throw Engine::ScenarioFailure("no day is played");
  level->SetRemainingTime_SR(std::atoi(line[1].c_str()));
});

/// `expect time_left <90`, `expect day:2026-03-02 Completed`
const Engine::ScenarioValue values([](std::string_view name) -> std::optional<std::string> {
  if (name == "time_left") return FindLevel() ? std::to_string(FindLevel()->GetRemainingTime()) : "none";
  if (!name.starts_with("day:")) return {};
  const auto day = Engine::DateTime::Parse(name.substr(4), "yyyy-MM-dd");
  if (!day) return {};
  return std::string(Engine::NameOf(DailyChallengeSaveData::GetDailyChallengeLevelState(*day)));
});

}  // namespace
}  // namespace Game
