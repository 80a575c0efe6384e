/*
 * Plays through the popups that follow a won level and checks where they lead, what they pay and
 * which parts they show. WonLevel opens the story popup with fixed amounts, catches the
 * advertisement's completion and records the signals for leaving. A test clicks buttons, may
 * finish the advertisement itself, and then compares the Outcome string. Series and config flags
 * are static, so tests set them before opening the popup.
 */
#include "level/won/level_success_story.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/button.h"
#include "engine/canvas/text.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "level/level_signals.h"
#include "level/win_reward.h"
#include "level/won/level_success_remote_config.h"
#include "sdk/ads/ad_manager.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

using Game::GlobalSaveData;
using Game::WinRewardSaveData;

/// The popup over the menu, as if a level with 10 coins had just been won.
struct WonLevel : Engine::Owner {
  Game::PlayedGame game;
  // What the popup wants to be told when the advertisement ends. Tests call it with true for one
  // that was watched and false for one that wasn't.
  Engine::Completion<bool> ad;
  // The ways out taken since the last Open, each with a space behind it. Leaving twice would show
  // as "home home ".
  std::string left;

  // The placeholder panel shows nothing and only keeps the completion, so the advertisement lasts
  // until the test ends it.
  WonLevel() {
    SDK::AdManager::PlaceholderPanel = [this](SDK::AdType, const Engine::Completion<bool>& watched) {
      ad = watched;
    };
    Listen<Common::ReturnToMenu>([this] { left += "home "; });
    Listen<Game::GameSuccessNextLevel>([this] { left += "next "; });
  }
  // The panel is static and its lambda holds `this`, so it must not outlive this object.
  ~WonLevel() { SDK::AdManager::PlaceholderPanel = nullptr; }

  // Sets the gold back to 100 and forgets earlier exits, so outcomes within a test don't add up.
  // With the default time the popup's opening has run before anything is clicked.
  void Open(int level, float seconds = 2) {
    GlobalSaveData::Level.SetAmount(level);
    GlobalSaveData::Gold.SetAmount(100);
    WinRewardSaveData::gold = 10;
    left.clear();
    const auto won = std::make_shared<LevelSuccessStoryProperties>();
    won->rewardedGoldMultiplier = 2;
    UIFrame::Instance()->OpenWindow(ScreenId::LevelSuccessStory, won);
    game.world.Run(seconds);
  }
  Engine::Button& Find(const char* button) const {
    return *UIFrame::Instance()->GetScreen(ScreenId::LevelSuccessStory)->Self().Find(button)->Get<Engine::Button>();
  }
  void Click(const char* button) const { Find(button).Clicked(); }
  // Lets a second pass first, so that what a click has set off is finished. "home 110" means that
  // the menu was asked for once and the 10 coins were paid.
  std::string Outcome() {
    game.world.Run(1);
    return left + std::to_string(GlobalSaveData::Gold.Amount());
  }
};

TEST(LevelSuccessStory, OnlyTheFirstChoiceCounts) {
  const Engine::OwnFolder folder;
  WonLevel won;

  won.Open(20);
  won.Click("ContinueButton");
  won.Click("ContinueButton");
  won.Click("RewardedButton");
  EXPECT_EQ(won.Outcome(), "home 110");
  // A completion that comes after the choice must neither pay again nor leave a second time.
  won.ad(true);
  EXPECT_EQ(won.Outcome(), "home 110");

  won.Open(20);
  won.Click("RewardedButton");
  EXPECT_FALSE(won.Find("ContinueButton").IsInteractable());
  // An advertisement that wasn't watched pays nothing and leaves the popup open, with its buttons
  // usable again.
  won.ad(false);
  EXPECT_EQ(won.Outcome(), "100");
  EXPECT_TRUE(won.Find("ContinueButton").IsInteractable());
  won.Click("RewardedButton");
  // The multiplier of 2 turns the 10 coins into 20, hence 120.
  won.ad(true);
  EXPECT_EQ(won.Outcome(), "home 120");

  // A ziri-za in the place of the advertisement.
  won.Open(20);
  // With one of these in stock the reward is doubled without `ad` being called, and the stock goes
  // from 2 to 1.
  GlobalSaveData::SkipIt.SetAmount(2);
  won.Click("RewardedButton");
  EXPECT_FALSE(won.Find("RewardedButton").IsInteractable());
  EXPECT_EQ(won.Outcome(), "home 120");
  EXPECT_EQ(GlobalSaveData::SkipIt.Amount(), 1);
}

TEST(LevelSuccessStory, ShowsNoOfferWhereItsButtonStandsWithoutOne) {
  const Engine::OwnFolder folder;
  WonLevel won;
  const auto open = [&](int skipIts) {
    GlobalSaveData::SkipIt.SetAmount(skipIts);
    won.Open(20);
    const Engine::Button& button = won.Find("ContinueButton");
    // Read before the click, while the popup is still open. Both runs must give the same height,
    // so an offer may not push the button away.
    const float place = button.Self().Position().y;
    const bool hasOffer =
        UIFrame::Instance()->GetScreen(ScreenId::LevelSuccessStory)->Self().Find("Offers")->IsActive();
    won.Click("ContinueButton");
    won.game.world.Run(1);
    return std::pair(hasOffer, place);
  };
  const auto [hasOffer, place] = open(0);
  const auto [hasAnother, usualPlace] = open(50);
  EXPECT_TRUE(hasOffer);
  EXPECT_FALSE(hasAnother);
  EXPECT_FLOAT_EQ(place, usualPlace);
}

TEST(LevelSuccessStory, CountsItsCoinsUp) {
  const Engine::OwnFolder folder;
  WonLevel won;
  // No time passes in Open, so the loop sees the counting from its first frame.
  won.Open(20, 0);
  const Engine::Object& coins = *UIFrame::Instance()->GetScreen(ScreenId::LevelSuccessStory)->Self().Find("Coins");
  int seen = 0;
  for (int frame = 0; frame < 120; ++frame) {
    won.game.world.RunFrame(1 / 60.f);
    // The text counts only once the coins have begun to grow into view.
    if (coins.LocalScale().x <= 0) continue;
    const int now = std::stoi(std::string(coins.Get<Engine::Text>()->Shown()));
    EXPECT_GE(now, seen) << frame;
    seen = now;
  }
  EXPECT_EQ(seen, 10);
}

TEST(LevelSuccessStory, LeadsOnOrHome) {
  const Engine::OwnFolder folder;
  WonLevel won;
  const auto isShown = [&](const char* button) { return won.Find(button).Self().IsActive(); };

  // Level 10 is the last one here without the rewarded button, and 11 the first with it.
  won.Open(10);
  EXPECT_FALSE(isShown("RewardedButton"));
  won.Open(11);
  EXPECT_TRUE(isShown("RewardedButton"));
  EXPECT_FALSE(isShown("HomeButton"));

  LevelSuccessRemoteConfig::SeamlessLevelActive = true;
  won.Open(8);
  EXPECT_TRUE(isShown("HomeButton"));
  won.Click("HomeButton");
  EXPECT_EQ(won.Outcome(), "home 110");
  won.Open(8);
  won.Click("ContinueButton");
  EXPECT_EQ(won.Outcome(), "next 110");
  // Even with seamless levels on, going on from level 9 leads to the menu, while level 8 leads to
  // the next level.
  won.Open(9);
  won.Click("ContinueButton");
  EXPECT_EQ(won.Outcome(), "home 110");
  LevelSuccessRemoteConfig::SeamlessLevelActive = false;
}

TEST(LevelSuccessStory, ShowsTheWayToTheSeriesAndCelebratesItsEnd) {
  const Engine::OwnFolder folder;
  WonLevel won;
  using Remote = Game::MultipleSeriesRemoteConfig;
  using Save = Game::MultipleSeriesSaveData;
  const auto find = [](const char* name) {
    return UIFrame::Instance()->GetScreen(ScreenId::LevelSuccessStory)->Self().Find(name);
  };
  Remote::MultipleSeriesActive = false;
  won.Open(7);
  EXPECT_FALSE(find("UnlockBar")->IsActive());

  Remote::MultipleSeriesActive = true;
  Remote::MultipleSeriesUnlockReward = 30;
  won.Open(7);
  // The player stands at level 7 and has therefore won six.
  EXPECT_EQ(find("UnlockCount")->Get<Engine::Text>()->Shown(), "6/11");
  EXPECT_TRUE(find("Buttons")->IsActive());

  Save::IsUnlocked = true;
  won.Open(11);
  // The buttons are held back while the unlocking is celebrated, and come two seconds later.
  EXPECT_FALSE(find("Buttons")->IsActive());
  EXPECT_FALSE(find("UnlockTitle")->IsActive());
  won.game.world.Run(2);
  EXPECT_TRUE(find("Buttons")->IsActive());
  // 100 + 30 for reaching the series. The 10 coins of the level are missing because no button has
  // been clicked yet.
  EXPECT_EQ(won.Outcome(), "130");
  // The reward belongs to reaching them, not to every win until the player looks.
  won.Open(12);
  won.game.world.Run(2);
  EXPECT_EQ(won.Outcome(), "100");

  Save::IsUnlockedPopupShowed = true;
  won.Open(12);
  EXPECT_FALSE(find("UnlockBar")->IsActive());
  Remote::MultipleSeriesUnlockReward = 0;
}

TEST(LevelSuccessSerieEnd, ShowsTheCoinsThatAnAdvertisementHasDoubled) {
  const Engine::OwnFolder folder;
  WonLevel won;
  // Set by hand, because Open would show the other popup.
  GlobalSaveData::Level.SetAmount(20);
  WinRewardSaveData::gold = 10;
  const auto end = std::make_shared<LevelSuccessSerieProperties>();
  end->serieId = "sea";
  end->episodeId = "sea-3";
  UIFrame::Instance()->OpenWindow(ScreenId::LevelSuccessSerieEnd, end);
  won.game.world.Run(2);
  const Engine::Object& popup = UIFrame::Instance()->GetScreen(ScreenId::LevelSuccessSerieEnd)->Self();
  popup.Find("RewardedButton")->Get<Engine::Button>()->Clicked();
  won.ad(true);
  EXPECT_EQ(popup.Find("Coins")->Get<Engine::Text>()->Shown(), "20");
}

}  // namespace
}  // namespace UI
