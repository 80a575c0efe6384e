/*
 * Starts and leaves the whole game several times in one folder to see what is kept between
 * sessions, and checks that ad requests get their answer with or without an ad.
 */
#include "app/session.h"

#include <gtest/gtest.h>

#include "app/ads/ad_requests.h"
#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"

namespace Game {
namespace {

using Save = GlobalSaveData;

TEST(Session, CountsStartsAndRemembersHowItWasLeft) {
  const Engine::OwnFolder folder;
  // Fixes where a day ends, so the counts don't depend on the machine's own zone.
  Engine::Clock::SetZone("UTC");
  // One session from start to quit. It is left during play, through loss of focus, pause and quit,
  // in that order.
  const auto start = [](int day, int hour) {
    Engine::Clock::Set(Engine::DateTime(2026, 3, day, hour, 0, 0, Engine::DateTime::Kind::Utc));
    PlayedGame game;
    game.world.Run(10);
    AppManager::Instance()->ChangeCurrentAppState(AppState::Gameplay);
    Engine::Dispatch<Engine::ApplicationFocus>(false);
    Engine::Dispatch<Engine::ApplicationPause>(true);
    game.world.RunFrame(0);
    Engine::Dispatch<Engine::ApplicationQuit>();
  };
  start(2, 9);
  EXPECT_EQ(Save::NthSessionOfTheDay, 0);
  start(2, 20);
  // Counted from 0 within the day: 9:00 gives 0, 20:00 gives 1, and the next day begins at 0
  // again.
  EXPECT_EQ(Save::NthSessionOfTheDay, 1);
  start(3, 1);
  EXPECT_EQ(Save::NthSessionOfTheDay, 0);
  EXPECT_EQ(Save::AppSessionCount, 3);

  // Spoils the values in memory, so that the checks below can pass only with what Load() reads
  // back.
  Save::GamePausedTime = {};
  Save::IsGamePausedIntentionally = false;
  SDK::SaveManager::Load();
  EXPECT_TRUE(Save::IsGamePausedIntentionally);
  EXPECT_EQ(Save::GamePausedTime.Date(), Engine::DateTime(2026, 3, 3));
  EXPECT_EQ(Save::PreviousPlayedDate, Engine::DateTime(2026, 3, 3));
  // Three sessions of 11 seconds: the 10 that run above, and one for the start in PlayedGame.
  EXPECT_EQ(Save::TotalPlayTime, 3 * 11);
  Engine::Clock::UseDeviceTime();
}

TEST(Ads, EveryRequestIsAnsweredOnce) {
  const Engine::OwnFolder folder;
  PlayedGame game;
  std::string heard;
  const auto interstitial = [&] { heard += "closed "; };
  const auto rewarded = [&](bool earned) { heard += earned ? "earned " : "nothing "; };
  Engine::Dispatch<RequestPotentialInterstitialAd>(
      InterstitialAdRequest{InterstitialAdOrigin::start_level, UI::ScreenId::HomePanel, interstitial});
  SDK::AdManager::PlaceholderPanel = [](SDK::AdType, const Engine::Completion<bool>& watched) { watched(true); };
  Engine::Dispatch<RequestRewardedAd>(RewardedAdRequest{RewardedAdOrigin::store, "StorePopup", rewarded});
  // The player closes it too soon, or the panel is gone with its screen.
  SDK::AdManager::PlaceholderPanel = [](SDK::AdType, const Engine::Completion<bool>&) {};
  Engine::Dispatch<RequestRewardedAd>(RewardedAdRequest{RewardedAdOrigin::store, "StorePopup", rewarded});
  SDK::AdManager::PlaceholderPanel = nullptr;
  game.world.Run(1);
  // One word for each of the three requests shows that none was left open or answered twice. A
  // panel that never calls back counts as an ad without reward.
  EXPECT_EQ(heard, "closed earned nothing ");
}

}  // namespace
}  // namespace Game
