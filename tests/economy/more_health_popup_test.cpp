/*
 * Checks what the popup for missing lives does with coins, lives and the answer it owes its
 * caller. Each test signals PlayerNoHealth with a callback, presses buttons by name and lets the
 * world run before it compares the results. The tests stand in for the shop and the advertisement:
 * they catch the request, keep its callback and call it at the moment the case needs.
 */
#include "economy/more_health_popup.h"

#include <gtest/gtest.h>

#include "app/ads/ad_requests.h"
#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/player_health_manager.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

using Save = Game::GlobalSaveData;

/// A player in the menu who has 2 of 5 lives and 600 coins.
struct MoreHealthPopupTest : testing::Test {
  // Declared before the game, so it is there when the game is built and goes only after it.
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  std::string answers;

  MoreHealthPopupTest() {
    Save::Health.SetMaxAmount(5);
    Save::Health.SetAmount(2);
    Save::Gold.SetAmount(600);
  }
  void Ask() {
    // Answers are appended, so a second answer to the same question would show up as well.
    Engine::Dispatch<Common::PlayerNoHealth>("test", [this](bool mayPlay) { answers += mayPlay ? "yes " : "no "; });
    game.world.Run(1);
  }
  static bool IsOpen() { return UIFrame::Instance()->IsScreenOpened(ScreenId::MoreHealthPopup); }
  static CustomButton& Button(std::string_view name) {
    return *UIFrame::Instance()->GetScreen(ScreenId::MoreHealthPopup)->Self().Find(name)->Get<CustomButton>();
  }
};

TEST_F(MoreHealthPopupTest, TakesThePriceOnceFromHastyFingers) {
  Ask();
  Button("Refill").Clicked();
  // No frame has run since the first click. One refill costs 250 and leaves 350; a second would
  // leave 100.
  Button("Refill").Clicked();
  game.world.Run(1);
  EXPECT_EQ(Save::Gold.Amount(), 350);
  EXPECT_EQ(Save::Health.Amount(), 5);
  EXPECT_FALSE(IsOpen());
  // Nobody who has them all is asked to buy any.
  Ask();
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(answers, "yes yes ");
}

TEST_F(MoreHealthPopupTest, SpendsNothingWhenTheShopBroughtLives) {
  // Less than the 250 of a refill, so the click asks for the shop.
  Save::Gold.SetAmount(100);
  std::function<void()> bought;
  Engine::Owner shop;
  shop.Listen<RequestOpenStorePopup>([&](const RequestOpenStorePopup& request) { bought = request.onPurchase; });
  Ask();
  Button("Refill").Clicked();
  ASSERT_TRUE(bought);
  // Enough for a refill now, yet the unlimited hour makes it needless: 850 here would mean it was
  // bought anyway.
  Save::Gold.SetAmount(1100);
  Save::Health.AddInfiniteMinutes(60, {});
  bought();
  game.world.Run(1);
  EXPECT_EQ(Save::Gold.Amount(), 1100);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(answers, "yes ");
}

TEST_F(MoreHealthPopupTest, ALateAdvertisementStillPays) {
  Save::Health.SetAmount(0);
  Engine::Completion<bool> watched;
  Engine::Owner ads;
  ads.Listen<Common::RequestRewardedAd>(
      [&](const Game::RewardedAdRequest& request) { watched = request.Callback; });
  Ask();
  Button("RefillForAd").Clicked();
  EXPECT_FALSE(Button("Refill").IsInteractable());
  Button("CloseButton").Clicked();
  game.world.Run(1);
  EXPECT_EQ(answers, "no ");
  // The popup has closed and answered no by now, but the life still arrives.
  watched(true);
  game.world.Run(1);
  EXPECT_EQ(Save::Health.Amount(), 1);
}

}  // namespace
}  // namespace UI
