/*
 * Lets scenarios and the debug panel read and change the daily challenge without playing it.
 * Scenario words and values work on the level being played, found by FindLevel, or on the saved
 * state of a date. The panel's numbers live in a few variables that its actions read when pressed,
 * so a number is set first and its action run afterwards. WinDays changes the save and then
 * signals the calendar to catch up.
 */
#include <algorithm>
#include <cstdlib>

#include "app/app_manager.h"
#include "app/time_manager.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "features/daily_challenge/daily_challenge_level.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "level/core/gameplay_controller.h"
#include "sdk/core/save_manager.h"

namespace Game {
namespace {

// Null without a gameplay controller, and also when the current level is of another kind; callers
// have to check.
DailyChallengeLevel* FindLevel() {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  return gameplay ? dynamic_cast<DailyChallengeLevel*>(gameplay->GetMultipleLevelManager()->CurrentLevel())
                  : nullptr;
}

SCENARIO_WORD(time_left, "SECONDS", "Changes what is left of the day's challenge that is played.") {
  // Fails the scenario instead of passing silently, while the panel's SetRemainingTime does
  // nothing in the same case.
  DailyChallengeLevel* level = FindLevel();
  if (!level) throw Engine::ScenarioFailure("no day is played");
  level->SetRemainingTime_SR(std::atoi(line[1].c_str()));
}

// On the debug panel

using Engine::DebugAction;
using Engine::DebugValue;
using Config = DailyChallengeConfigHelper;
using Save = DailyChallengeSaveData;
constexpr const char* Category = "Daily Challenge";

// Plain constants initialise these, so they are ready before the panel entries below are
// constructed.
int fromDay = 1, toDay = 1, queueIndex = 0, secondsLeft = 1;

// Both ends are included, and days after today are won as well. With fromDay above the last day no
// day changes, but the calendar is still told to update.
void WinDays() {
  const Engine::DateTime today = TimeManager::GetSystemTime().Date();
  // The panel allows 31 in any month; with 30 days the loop ends at 30 and doesn't spill into the
  // next month.
  const int last = std::min(toDay, TimeManagerHelper::DaysInMonth(0));
  SDK::SaveManager::SaveTogether([&] {
    for (int day = fromDay; day <= last; ++day) {
      // Counts from today: on the 10th, day 3 is 3 - 10 = -7 days away and day 12 is 2 ahead.
      const Engine::DateTime date = today.AddDays(day - today.Day());
      // Skipping won days keeps LandingPlayedDays from counting them again when the action is
      // repeated.
      if (Save::GetDailyChallengeLevelState(date) == DailyChallengeLevelState::Completed) continue;
      Save::SetDailyChallengeLevelState(date, DailyChallengeLevelState::Completed);
      ++Save::LandingPlayedDays;
      // Sent after each day, so rewards are checked at every step of the count and not just at the
      // final one.
      Engine::Dispatch<CheckRewardsAfterLevelsUpdatedFromSR>();
    }
    SDK::SaveManager::SaveField(&Save::LandingPlayedDays);
  });
  Engine::Dispatch<UpdateCalenderFromSR>();
}

std::string MonthsLevels() {
  std::string ids;
  for (const DailyLevelInfo& level : Config::LevelOrderList()) ids += (ids.empty() ? "" : ",") + level.levelId;
  return ids;
}

const DebugValue first(Category, "SetLevelCompletionFromDay", fromDay, {.min = 1, .max = 31});
const DebugValue last(Category, "SetLevelCompletionToDay", toDay, {.min = 1, .max = 31});
const DebugAction winDays(Category, "SetDailyChallengeLevelsAsCompleted", WinDays);
const DebugValue queue(Category, "ChangeLevelOrderListIndex", queueIndex, {.min = 0});
const DebugAction changeQueue(Category, "ChangeLevelOrderList", [] { Config::ChangeLevelQueueFromSR(queueIndex); });
const DebugValue order(Category, "CurrentLevelOrder", MonthsLevels);
const DebugAction finishLanding(Category, "FinishLandingLevels", [] {
  Save::LandingPlayedDays = static_cast<int>(Config::LandingLevelOrderList().size());
});
const DebugValue landing(Category, "IsLandingLevelsCompleted", [] {
  const auto count = static_cast<int>(Config::LandingLevelOrderList().size());
  // An empty list counts as not completed, though 0 >= 0 would hold.
  return count > 0 && Save::LandingPlayedDays >= count;
});
const DebugValue seconds(Category, "RemainingTimeInSeconds", secondsLeft, {.min = 1, .max = 60});
const DebugAction setSeconds(Category, "SetRemainingTime", [] {
  if (auto* level = FindLevel()) level->SetRemainingTime_SR(secondsLeft);
});

SCENARIO_VALUE("time_left", "Seconds that are left of the day's challenge that is played, or none.") {
  return FindLevel() ? std::to_string(FindLevel()->GetRemainingTime()) : "none";
}
SCENARIO_VALUE("day:DATE", "How that day of the calendar stands: `expect day:2026-03-02 Completed`.") {
  const auto day = Engine::DateTime::Parse(name, "yyyy-MM-dd");
  // A name that isn't a date in this form yields an empty result.
  if (!day) return {};
  return std::string(Engine::NameOf(DailyChallengeSaveData::GetDailyChallengeLevelState(*day)));
}

}  // namespace
}  // namespace Game
