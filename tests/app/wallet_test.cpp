/*
 * Gives, pays and saves items in a running game and checks both the balances and what was
 * announced about them. The balances are static members of GlobalSaveData, so every test creates a
 * game before it touches them. Rewards go through GiveReward, which may leave them to an
 * IRewardGiver, and payments through Pay; Witness hears the signals that follow. Lives have rules
 * of their own, for a maximum and for a time in which they are unlimited.
 */
#include "app/wallet.h"

#include <gtest/gtest.h>

#include "app/analytics/diff_event_payload.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/i_manager.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "engine/core/log.h"

namespace Game {
namespace {

using Save = GlobalSaveData;
const DiffInfo Why{DiffReason::race, DiffReasonAction::race_claimed};

/// What was announced: "+gold 5 (0)" for amounts, "given", "paid", "progress".
struct Witness : Engine::Owner {
  std::string heard;
  Witness() {
    Listen<ItemDiff>([this](const DiffEventPayload& diff) {
      // LastValue is the balance before the change: paying 30 of 50 gives "gold -30 (50) ".
      heard += Engine::Format("{0} {1} ({2}) ", Engine::NameOf(diff.DiffItemId), diff.ItemAmount, diff.LastValue);
    });
    Listen<ConsumableEarnedGiven>([this] { heard += "given "; });
    Listen<ConsumableConsumedGiven>([this] { heard += "paid "; });
    Listen<ProgressEarnedGiven>([this] { heard += "progress "; });
  }
  // Empties the text as it returns it, so each check sees just what came since the one before.
  std::string Heard() { return std::exchange(heard, {}); }
};

TEST(Wallet, GivesAndSpendsWhatThePlayerHas) {
  const RunningGame game;
  Witness witness;
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::Gold, 50)}, Why));
  EXPECT_EQ(witness.Heard(), "gold 50 (0) given ");
  EXPECT_TRUE(Pay(ConsumableItemType::Gold, 30, Why));
  EXPECT_EQ(witness.Heard(), "gold -30 (50) paid ");
  // 20 are left, so 21 is too much, and a negative price would be a gift. Both are refused without
  // a signal.
  EXPECT_FALSE(Pay(ConsumableItemType::Gold, 21, Why));
  EXPECT_FALSE(Pay(ConsumableItemType::Gold, -5, Why));
  EXPECT_EQ(witness.Heard(), "");
  EXPECT_EQ(Save::Gold.Amount(), 20);

  // A story level raises the level from 1 to 2. The serie level after it announces progress but no
  // amount.
  Engine::Dispatch<ProgressEarned>(ProgressSignalMeta{ProgressItemType::StoryLevel, 1}, Why);
  Engine::Dispatch<ProgressEarned>(ProgressSignalMeta{ProgressItemType::SerieLevel, 1}, Why);
  EXPECT_EQ(witness.Heard(), "level 1 (1) progress progress ");
  EXPECT_EQ(Save::Level.Amount(), 2);
  // The multiplier is never given by pieces; a picture is given by whoever keeps them.
  EXPECT_FALSE(GiveReward({ConsumableRewardData(ConsumableItemType::MultiplierBooster, 1)}, Why));
  EXPECT_TRUE(GiveReward({NonConsumableRewardData(NonConsumableItemType::Avatar, "3")}, Why));
}

TEST(Wallet, LivesKnowTheirMaximumAndTheirFreeTime) {
  const RunningGame game;
  Save::Health.SetMaxHealthAndRefill(5, Why);
  EXPECT_EQ(Save::Health.Amount(), 5);
  // Five of five: a life that finds no room makes the reward fail.
  EXPECT_FALSE(GiveReward({ConsumableRewardData(ConsumableItemType::Health, 1)}, Why));
  // The maximum rises to 8 and three lives come on top of five, so they are full again.
  Save::Health.SetMaxHealthAndAddHealth(8, 3, Why);

  // Premium ends while lives are unlimited: what is too much goes all the same.
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::Health, 30, CountType::Infinite)}, Why));
  // While lives are unlimited there is nothing to use, and the answer is false.
  EXPECT_FALSE(Save::Health.Use(1, Why));
  Save::Health.SetMaxHealthAndClamp(5, Why);
  EXPECT_EQ(Save::Health.Amount(), 5);
  // More than the maximum counts as full, and a grant takes nothing away.
  Save::Health.SetAmount(7);
  EXPECT_TRUE(Save::Health.IsMax());
  // Add returns what was really added. With 7 of 5 that is nothing, and the surplus stays.
  EXPECT_EQ(Save::Health.Add(1, Why), 0);
  EXPECT_EQ(Save::Health.Amount(), 7);

  GiveReward({ConsumableRewardData(ConsumableItemType::Health, 15, CountType::Infinite)}, Why);
  // The clock hasn't moved since the first grant, so 30 and 15 minutes add up.
  EXPECT_EQ(Save::Health.InfiniteSecondsLeft(), 45 * 60);
  // Exactly at the end the free time is over, and a life is used again.
  Engine::Clock::Advance(45 * 60);
  EXPECT_TRUE(Save::Health.Use(1, Why));

  // An hour lasts an hour, also in the night when the clocks go forward.
  Engine::Clock::SetZone("Europe/Berlin");
  // This is 01:30 in Berlin, half an hour before 02:00 becomes 03:00.
  Engine::Clock::Set(Engine::DateTime(2026, 3, 29, 0, 30, 0, Engine::DateTime::Kind::Utc));
  Save::Health.AddInfiniteMinutes(60, Why);
  // It is now 03:01 by the local clock. Counted by that clock the hour from 01:30 would be over,
  // but 29 minutes are left.
  Engine::Clock::Advance(31 * 60);
  EXPECT_EQ(Save::Health.InfiniteSecondsLeft(), 29 * 60);
  // The zone is shared by the whole process, so it is put back for the tests that follow.
  Engine::Clock::SetZone("UTC");
}

/// Takes avatars, as the profile will.
struct AvatarShelf : Engine::Component, IRewardGiver {
  // Empty means that the reward is somebody else's concern; true or false is the answer GiveReward
  // passes on.
  std::optional<bool> TryGive(const RewardData& reward, const DiffInfo&) override {
    if (!reward.Is(NonConsumableItemType::Avatar)) return {};
    return *reward.itemID != "0";
  }
};

TEST(Wallet, LeavesSomeRewardsToTheirManagers) {
  const RunningGame game;
  AppManager::Instance()->Self().Add<AvatarShelf>();
  EXPECT_TRUE(GiveReward({NonConsumableRewardData(NonConsumableItemType::Avatar, "3")}, Why));
  EXPECT_FALSE(GiveReward({NonConsumableRewardData(NonConsumableItemType::Avatar, "0")}, Why));
  // The shelf doesn't take this one, so it is given in the usual way.
  EXPECT_TRUE(GiveReward({ConsumableRewardData(ConsumableItemType::SkipIt, 1)}, Why));
}

TEST(Wallet, ItemsAreSavedWithTheirClass) {
  RunningGame game;
  Save::Gold.Add(70, Why);
  Save::Badge.Add(3, Why);
  // Minutes for a booster that isn't unlocked yet: they are kept and begin to run with
  // TryAddInfiniteMinutesOnUnlock below.
  Save::BonusLifeBooster.KeepInfiniteMinutes(20);
  // One frame is enough for the changes to be saved.
  game.world.RunFrame(0);
  // Spoils the amount in memory, so that the 70 can come from nowhere but the save. No frame may
  // run before Load.
  Save::Gold.SetAmount(0);
  SDK::SaveManager::Load();
  EXPECT_EQ(Save::Gold.Amount(), 70);
  EXPECT_EQ(Save::Gold.ItemType(), ConsumableItemType::Gold);
  EXPECT_EQ(Save::Badge.Amount(), 3);
  Save::TryAddInfiniteMinutesOnUnlock(BoosterType::BonusLife);
  EXPECT_EQ(Save::BonusLifeBooster.InfiniteSecondsLeft(), 20 * 60);
}

}  // namespace
}  // namespace Game
