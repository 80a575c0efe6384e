/*
 * Runs the album's manager inside a whole game and checks how it follows the things a player gains
 * and loses. Start replaces the manager while the static save data stays, so calling it again
 * plays a restart of the game. Rewards given or removed by signal change the progress and the list
 * of rewards still to be shown, which Waiting turns into text. Remote values for a test have to be
 * set before Start, which loads them.
 */
#include "features/collection/collection_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "economy/offers/seasonal_pack_offer_data.h"
#include "engine/data/template.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "features/series/multiple_series_save_data.h"

namespace Game {
namespace {

using Save = CollectionSaveData;
using Type = CollectionElementUnlockType;

struct Album : testing::Test {
  RunningGame game;
  CollectionManager* album = nullptr;

  void Start() {
    // The old manager goes first, so that it isn't among the managers told of the config and
    // doesn't listen beside the new one.
    if (auto* before = AppManager::GetManager<CollectionManager>()) before->Self().DestroyNow();
    for (auto* manager : AppManager::GetManagers<IManager>()) manager->OnRemoteConfigLoaded();
    album = Engine::Template::Load("managers/collection").Build<CollectionManager>(&AppManager::Instance()->Self());
    album->OnRemoteConfigLoaded();
    album->Initialize();
    game.world.Run(0.1f);
  }
  static std::string Waiting() {
    std::string ids;
    // Ids follow the order of the dictionary, each with a space after it, so "229 120 " checks the
    // order as well.
    for (const auto& [type, rewards] : Save::WaitingToNotifyEarnedRewardDict)
      for (const auto& reward : rewards) ids += reward.rewardId + " ";
    return ids;
  }
};

TEST_F(Album, NotesWhatWasReachedBeforeItListenedOnce) {
  // The series is completed before an album exists, so no signal tells of it. The manager has to
  // find it while starting.
  MultipleSeriesSaveData::UnlockedSeries["sea"].LockStatus = UnlockableStatus::Completed;
  Start();
  EXPECT_EQ(Waiting(), "229 120 ");
  Start();  // killed before the player saw it
  EXPECT_EQ(Waiting(), "229 120 ");
  // Clearing stands for the player having seen the rewards. The earned ones stay recorded, so the
  // next start doesn't bring them back.
  CollectionManager::ClearWaitingEarnedRewards();
  Start();
  EXPECT_EQ(Waiting(), "");
}

TEST_F(Album, GivesBackWhatThePlayerNoLongerHas) {
  game.Begin<SeatPassManager>("seat_pass");
  SeatPassRemoteConfig::SeatPassEventAvailable = true;
  Start();
  const CollectionElementRewardConfig golden{{1, {}, "301"}, NonConsumableItemType::Frame, "301"};
  const NonConsumableRewardData frame(NonConsumableItemType::Frame, "301");
  GiveReward(frame, DiffInfo());
  EXPECT_EQ(album->GetProgress(Type::SeatPass, golden).amount, 1);
  // Losing the frame takes back the progress, the unlocked state and the notice that was still
  // waiting.
  Engine::Dispatch<Common::NonConsumableRemoved>(frame);
  EXPECT_EQ(album->GetProgress(Type::SeatPass, golden).amount, 0);
  EXPECT_FALSE(Save::IsRewardUnlocked(golden));
  EXPECT_EQ(Waiting(), "");

  // The pass is switched off when its season ends.
  GiveReward(frame, DiffInfo());
  SeatPassRemoteConfig::SeatPassEventAvailable = false;
  Start();
  // The frame is removed while the pass is off. The album must still have dropped it when the pass
  // returns, and not show a stale 1.
  Engine::Dispatch<Common::NonConsumableRemoved>(frame);
  SeatPassRemoteConfig::SeatPassEventAvailable = true;
  Start();
  EXPECT_EQ(album->GetProgress(Type::SeatPass, golden).amount, 0);
  EXPECT_FALSE(Save::IsRewardUnlocked(golden));
}

TEST_F(Album, ShowsTheNextPackOfASeasonOnceItIsSold) {
  Start();
  const CollectionElementRewardConfig first{{1, {}, "Christmas"}, NonConsumableItemType::Avatar, "240"};
  const CollectionElementRewardConfig second{{2, {}, "Christmas"}, NonConsumableItemType::Avatar, "241"};
  const auto isShown = [this](const auto& reward) { return album->IsGoalShown(Type::SeasonalPack, reward); };
  EXPECT_TRUE(isShown(first));
  // The second goal has the amount 2 for the same season, so it stays hidden until the first
  // picture is owned and a pack is on record.
  EXPECT_FALSE(isShown(second));
  GiveReward(NonConsumableRewardData(NonConsumableItemType::Avatar, "240"), DiffInfo());
  SeasonalPackOfferSaveData::AddPackPurchasedAtYear(SeasonType::Christmas, 2025);
  EXPECT_TRUE(isShown(first));
  EXPECT_TRUE(isShown(second));
  SeasonalPackOfferSaveData::AddPackPurchasedAtYear(SeasonType::Christmas, 2026);
  // Picture 241 was not given, but packs of two years are recorded now, and the goal disappears
  // again.
  EXPECT_FALSE(isShown(second));
}

TEST_F(Album, FollowsOneFromAfarThatNamesItsGoals) {
  CollectionRemoteConfig::CollectionConfigJSON =
      R"([{"uT": 25, "rCs": [{"tP": {"a": 1, "id": "grand"}, "rT": 1, "rId": "266"}]},
          {"uT": 23, "rCs": [{"tP": {"a": 1, "id": "Spring"}, "rT": 1, "rId": "240"},
                             {"tP": {"a": 9, "id": "Halloween"}, "rT": 1, "rId": "246"},
                             {"tP": {"a": 1, "id": "Christmas"}, "rT": 1, "rId": "241"}]}])";
  Start();
  GiveReward(NonConsumableRewardData(NonConsumableItemType::Avatar, "266"), DiffInfo());
  EXPECT_EQ(Waiting(), "266 ");
  // Entry 1 holds three seasonal goals. KnownGoals leaves out "Spring" and the Halloween goal with
  // the amount 9, and keeps Christmas.
  const auto seasons = CollectionManager::KnownGoals(album->UnlockConfigs()[1]);
  ASSERT_EQ(seasons.size(), 1);
  EXPECT_EQ(seasons[0].rewardId, "241");
  CollectionRemoteConfig::CollectionConfigJSON.clear();
}

}  // namespace
}  // namespace Game
