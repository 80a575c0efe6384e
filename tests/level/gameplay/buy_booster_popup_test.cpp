/*
 * Holds back the answer to a rewarded advertisement until its popup has been closed and opened
 * again for another booster. The reward has to follow the request and not what the popup shows by
 * then.
 */
#include "level/gameplay/buy_booster_popup.h"

#include <gtest/gtest.h>

#include "app/ads/ad_requests.h"
#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

TEST(BuyBoosterPopup, ALateAdvertisementBringsWhatItWasWatchedFor) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  Engine::Completion<bool> watched;
  Engine::Owner ads;
  // Keeps the callback without calling it, so the test decides when the advertisement ends.
  ads.Listen<Common::RequestRewardedAd>(
      [&](const Game::RewardedAdRequest& request) { watched = request.Callback; });
  const auto open = [&](Game::BoosterType type) -> Engine::Object& {
    Game::BoosterSpecs specs;
    specs.BoosterType = type;
    specs.RewardAmountByRewardedAd = 1;
    specs.RvDailyLimit = 3;
    UIFrame::Instance()->OpenWindow(ScreenId::BuyBoosterPopup, std::make_shared<BuyBoosterPopupProperties>(
                                                                   Game::GameBaseType::StoryBased, specs));
    game.world.Run(1);
    return UIFrame::Instance()->GetScreen(ScreenId::BuyBoosterPopup)->Self();
  };
  // Both start from 0, so the final 1 and 0 tell which booster was paid.
  Game::GlobalSaveData::HintBooster.SetAmount(0);
  Game::GlobalSaveData::EraserBooster.SetAmount(0);
  Engine::Object& popup = open(Game::BoosterType::Hint);
  popup.Find("BuyForAd")->Get<CustomButton>()->Clicked();
  popup.Find("CloseButton")->Get<CustomButton>()->Clicked();
  game.world.Run(1);
  open(Game::BoosterType::Eraser);
  // The popup now stands open for the eraser, yet the callback came from the hint's request.
  watched(true);
  EXPECT_EQ(Game::GlobalSaveData::HintBooster.Amount(), 1);
  EXPECT_EQ(Game::GlobalSaveData::EraserBooster.Amount(), 0);
}

}  // namespace
}  // namespace UI
