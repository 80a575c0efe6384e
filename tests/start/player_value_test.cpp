/*
 * Runs the player-value milestones and the crash reports inside a running game and compares the
 * outcome with exact text. Playing sets up the game, the SDK and a started Firebase test service.
 * What the milestones send lands in a shared list that Told empties on each call, so a check sees
 * just the names since the one before. The crash test reads the report file back instead.
 */
#include "start/player_value_controller.h"

#include <gtest/gtest.h>

#include "app/level_result.h"
#include "app/running_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/store_signals.h"
#include "engine/core/guard.h"
#include "engine/storage/files.h"
#include "sdk/analytics/file_crash_monitoring_platform.h"
#include "sdk/core/iap_save_data.h"
#include "sdk/core/manager_base.h"
#include "sdk/core/marketing_sdk.h"
#include "start/crash_monitoring_helper.h"
#include "support/told_services.h"
#include "ui/frame/ui_frame.h"

namespace Game {
namespace {

/// The game's scene beside the SDK's.
struct Playing {
  RunningGame game;

  Playing() {
    Engine::Object::Make("SDK").Add<SDK::MarketingSDK>();
    // Start below goes through current, which is null until the SDK has built the service.
    game.world.Run(1);
    SDK::FirstService::current->Start();
    // Whatever starting up has told is dropped, so that the first check begins with an empty list.
    SDK::TakeTold();
  }
};

/// What Firebase was told; the attribution has to have heard the same before.
std::string Told() {
  std::string names;
  std::string before;
  for (const std::string& line : SDK::TakeTold()) {
    if (line.starts_with("Firebase ")) {
      // "Firebase level_10" without its first 9 characters is level_10, and the line directly
      // before it must then be "Attribution level_10".
      EXPECT_EQ("Attribution " + line.substr(9), before);
      names += line.substr(9) + " ";
    }
    before = line;
  }
  return names;
}

TEST(PlayerValue, EachMilestoneIsToldWhenItIsReached) {
  const Playing playing;
  using Controller = PlayerValueController;
  // The cases run in this order in one game, so a payment made by one still counts in the next.
  // The flag matters too: a started count of 57 tells nothing with false, but game_start_55 with
  // true.
  const struct {
    std::function<void()> happens;
    const char* told;
  } cases[] = {
      {[] { Controller::UpdateLevelCount(10); }, "level_10 level_up "},
      {[] { Controller::UpdateLevelCount(12); }, "level_up "},
      {[] { Controller::UpdateLevelCount(210); }, "level_up "},
      {[] { Controller::UpdateLevelCount(250); }, "level_250 level_up "},
      {[] { Controller::UpdateLevelCount(50); }, "level_50 level_up "},
      {[] {
         // The count is 50 as in the case before; only the payment on record adds first_50_payer.
         SDK::IAPManagerSave::soldItems["x"].TotalPayment = 1;
         Controller::UpdateLevelCount(50);
       },
       "level_50 first_50_payer level_up "},
      {[] { Controller::UpdateStartedLevelCount(55, false); }, "game_start_55 "},
      {[] { Controller::UpdateStartedLevelCount(57, false); }, ""},
      {[] { Controller::UpdateStartedLevelCount(57, true); }, "game_start_55 "},
      {[] { Controller::UpdateStartedLevelCount(80, true); }, "game_start_80 "},
      {[] { Controller::UpdateStartedLevelCount(81, true); }, ""},
      {[] { Controller::UpdateStartedLevelCount(49, true); }, ""},
  };
  int number = 0;
  for (const auto& c : cases) {
    c.happens();
    EXPECT_EQ(Told(), c.told) << number;
    ++number;
  }
}

TEST(PlayerValue, TheFirstLevelCountsToo) {
  const Playing playing;
  Engine::Object::Make("Value").Add<PlayerValueController>().Initialize();
  // Both wins are dispatched, yet just one pair of names may come out, so one of the two game
  // types has to tell nothing.
  for (const auto type : {GameBaseType::StoryBasedTutorial, GameBaseType::DailyChallenge})
    Engine::Dispatch<Common::GameplayFinishedCompletely>(
        LevelResultDataContainer{.gameBaseType = type, .isSuccess = true});
  EXPECT_EQ(Told(), "level_1 level_up ");
}

TEST(PlayerValue, ThePlayerIsStillThereAfterAWeekOnce) {
  Playing playing;
  auto& controller = Engine::Object::Make("Value").Add<PlayerValueController>();
  const Engine::DateTime start = Engine::Clock::UtcNow();
  std::string told;
  for (const double days : {6.0, 7.1, 7.5, 8.0}) {
    // Each visit is reckoned from the same start, not from the visit before. The names of all four
    // are joined, so a second telling would show up as a repeated name.
    Engine::Clock::Set(start.AddDays(days));
    controller.Initialize();
    told += Told();
  }
  EXPECT_EQ(told, "d7_retained_player ");
}

TEST(PlayerValue, OnlyTheChosenProductsCount) {
  const Playing playing;
  Engine::Object::Make("Value").Add<PlayerValueController>().Initialize();
  Engine::Dispatch<PurchaseIAPProductSucceededWithParams>({.productId = "rwk_pack_1"});
  EXPECT_EQ(Told(), "");
  // The name told is the product id behind "iap_"; the pack above leaves the list empty.
  Engine::Dispatch<PurchaseIAPProductSucceededWithParams>({.productId = "rwk_noads"});
  EXPECT_EQ(Told(), "iap_rwk_noads ");
}

TEST(CrashReports, KnowTheLevelAndTheScreen) {
  Playing playing;
  Engine::Object::Make("Reports").Add<CrashMonitoringHelper>().Initialize();
  Engine::Guarded("here", [] { throw std::runtime_error("lost a seat"); });
  playing.game.world.Run(0.1);
  // The screen changes between the two failures, so the file must hold both ScreenId values, None
  // from the first and StorePanel from the second.
  UI::UIFrame::Instance()->SetCurrentlyOpenedPanel(UI::ScreenId::StorePanel);
  Engine::Guarded("there", [] { throw std::runtime_error("lost a price"); });
  playing.game.world.Run(0.1);
  // A missing file reads as empty text, and the checks below then fail instead of the read.
  const std::string report = Engine::Files::Read(SDK::FileCrashMonitoringPlatform::FileName).value_or("");
  for (const char* part : {"lost a seat", "\"Level\":\"1\"", "\"SeatLeagueLevel\":\"\"", "\"ScreenId\":\"None\"",
                           "\"ScreenId\":\"StorePanel\""})
    EXPECT_NE(report.find(part), std::string::npos) << part << " in " << report;
}

}  // namespace
}  // namespace Game
