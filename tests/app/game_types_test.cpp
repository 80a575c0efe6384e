/*
 * Pins down the names and numbers of the game's enums and the JSON form of rewards, as both are
 * used as plain text and numbers outside the types.
 */
#include "app/game_types.h"
#include "app/chest_type.h"

#include <gtest/gtest.h>

#include "app/diff_info.h"
#include "app/diff_reason.h"
#include "app/item_types.h"
#include "app/reward_data.h"
#include "app/screen_id.h"
#include "app/sounds.h"
#include "engine/data/record.h"

namespace Game {
namespace {

TEST(GameTypes, NamesAndNumbersOfLongLists) {
  EXPECT_EQ(Engine::NameOf(UI::ScreenId::JourneyEpisodeUnlockedPopup), "JourneyEpisodeUnlockedPopup");
  EXPECT_EQ(Engine::NameOf(AudioEnum::JourneyLockIconChangeAddition), "JourneyLockIconChangeAddition");
  EXPECT_EQ(Engine::NameOf(DiffReasonAction::caudron_event_completed), "caudron_event_completed");
  // A number without a name gives an empty text, not an error.
  EXPECT_EQ(Engine::NameOf(static_cast<AppState>(9)), "");
  // Two names for one number: the first is told
  EXPECT_EQ(Engine::NameOf(MenuOperationType::CarnivalCatchTicket), "BrickBreakerTicket");
}

TEST(GameTypes, EveryKindOfRewardKeepsItsForm) {
  const std::vector<RewardData> rewards{ConsumableRewardData(ConsumableItemType::Health, 30, CountType::Infinite),
                                        ChestRewardData(ChestType::CC_Small, 1),
                                        NonConsumableRewardData(NonConsumableItemType::Frame, "301")};
  // The rewardType tells the three forms apart: 0 consumable, 1 chest, 2 non-consumable. The text
  // is compared whole, so the order of the keys counts as well. The frame was given no amount and
  // is written with 1.
  const std::string text = R"([{"itemType":1,"rewardType":0,"amount":30,"countType":1},)"
                           R"({"chestType":6000,"rewardType":1,"amount":1,"countType":0},)"
                           R"({"itemType":0,"itemID":"301","rewardType":2,"amount":1,"countType":0}])";
  EXPECT_EQ(Engine::ToJsonText(rewards), text);
  std::vector<RewardData> read;
  ASSERT_TRUE(Engine::FromJsonText(text, read));
  EXPECT_EQ(read, rewards);
  // Is() has to look at the kind of reward as well as the number.
  EXPECT_TRUE(read[0].Is(ConsumableItemType::Health));
  // A frame is no gold, though both have the number 0
  EXPECT_FALSE(read[2].Is(ConsumableItemType::Gold));
  EXPECT_TRUE(read[2].Is(NonConsumableItemType::Frame));
}

}  // namespace
}  // namespace Game
