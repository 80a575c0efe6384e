/*
 * Checks the popup that shows a list of rewards and announces them once collected. Rewards of the
 * same kind and count type are merged into one icon and one announcement, followed by a single
 * request to run the presentations. The test opens the same properties twice, first closing the
 * window through the frame and then with the Collect button, and ends with an empty list.
 */
#include "economy/rewards/reward_popup.h"
#include "app/item_types.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

using Game::ConsumableItemType;
using Game::ConsumableRewardData;

TEST(RewardPopup, ShowsEachKindOnceAndAnnouncesItWhenItCloses) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  UIFrame& frame = *UIFrame::Instance();
  // Both openings share these properties, so anything the popup changed in them would show the
  // second time.
  const auto properties = std::make_shared<RewardPopupProperties>(
      "Common/WelcomeBack",
      Game::RewardSignalMetas{
          {ConsumableRewardData(ConsumableItemType::Gold, 50), true},
          {ConsumableRewardData(ConsumableItemType::Health, 1), true},
          {ConsumableRewardData(ConsumableItemType::Health, 30, Game::CountType::Infinite), true},
          {ConsumableRewardData(ConsumableItemType::Gold, 100), true}},
      Game::DiffInfo());
  std::string told;
  int runs = 0;
  Engine::Owner ears;
  ears.Listen<Common::ConsumableEarnedGiven>([&](const Game::RewardSignalMeta& meta) {
    // Amounts are written along, so the string shows both the merging and the order.
    told += std::string(Engine::NameOf(meta.rewardData.ConsumableType())) + std::to_string(meta.rewardData.amount) +
            " ";
  });
  ears.Listen<Common::EnqueueRunRewards>([&] { ++runs; });
  const auto icons = [&] {
    return frame.GetScreen(ScreenId::GenericRewardPopup)
        ->Self()
        .Find("Rewards")
        ->AllInChildren<RewardItemWidget>(false)
        .size();
  };
  frame.OpenWindow(ScreenId::GenericRewardPopup, properties);
  // Four rewards make three icons: 50 and 100 gold become one, while a single life and 30 minutes
  // of unlimited lives stay apart.
  EXPECT_EQ(icons(), 3u);
  // Taken away by the frame and opened again: not twice as many.
  frame.CloseWindow(ScreenId::GenericRewardPopup, false);
  // Closing through the frame is not collecting, so nothing is announced.
  EXPECT_EQ(told, "");
  frame.OpenWindow(ScreenId::GenericRewardPopup, properties);
  EXPECT_EQ(icons(), 3u);
  // Lets the opening play out before the button is pressed.
  game.world.Run(1);

  const auto close = [&] {
    frame.GetScreen(ScreenId::GenericRewardPopup)->Self().Find("Collect")->Get<CustomButton>()->Clicked();
    game.world.Run(1);
  };
  close();
  EXPECT_EQ(told, "Gold150 Health1 Health30 ");
  EXPECT_EQ(runs, 1);
  // The sum of 150 was made in a copy; the caller's list still holds its 50.
  EXPECT_EQ(properties->consumableMetas[0].rewardData.amount, 50);

  frame.OpenWindow(ScreenId::GenericRewardPopup, std::make_shared<RewardPopupProperties>());
  close();
  // With nothing to give, the popup still closes on Collect but asks for no further run.
  EXPECT_EQ(runs, 1);
  EXPECT_FALSE(frame.IsScreenOpened(ScreenId::GenericRewardPopup));
}

}  // namespace
}  // namespace UI
