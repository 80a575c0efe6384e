/*
 * Follows a monthly pass through joining, earning keys, buying, collecting and closing, and checks
 * above all that what was earned or paid for is neither lost nor given twice. Keys open stages
 * and, past the last stage, fill a bonus bank; a purchase adds premium rewards. Starting the
 * manager again at another time stands for a new launch on the same static save data. Once a
 * season has run out, EndEvent has to pay and close it before JoinEvent opens the next.
 */
#include "features/seat_pass/seat_pass_manager.h"

#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/running_game.h"
#include "app/signals.h"
#include "economy/store_signals.h"
#include "events/framework/event_queue_manager.h"
#include "features/seat_pass/seat_pass_iap_offer_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "level/core/gameplay_signals.h"

namespace Game {
namespace {

using Engine::DateTime;
using Engine::Dispatch;
using Data = SeatPassSaveData;
using Status = SeatPassEventStatus;

DateTime March(int day, int hour, int minute = 0) {
  return DateTime(2025, 3, day, hour, minute, 0, DateTime::Kind::Utc);
}
const DateTime NextSeason(2025, 4, 2, 9, 0, 0, DateTime::Kind::Utc);

struct SeatPass : testing::Test {
  RunningGame game;
  SeatPassManager* pass = nullptr;

  void Start(DateTime when) {
    pass = game.Begin<SeatPassManager>("seat_pass", when);
    auto& queue = *AppManager::GetManager<EventQueueManager>();
    queue.OnRemoteConfigLoaded();
    queue.Initialize();
  }
  void Join(DateTime when) {
    Start(when);
    GlobalSaveData::Level.SetAmount(40);
    Dispatch<Common::Midnight>();
    pass->JoinEvent();
    Data::IsTutorialShown = true;
  }
};

TEST_F(SeatPass, LastsUntilTheFirstOfTheMonth) {
  // Seasons turn on the 1st at 08:00. Joined half an hour earlier, the old one lasts only until
  // 07:59:59; at 08:00 it is finished, and the next runs until 1 April.
  Join(March(1, 7, 30));
  EXPECT_EQ(Data::endDate, March(1, 8).AddSeconds(-1));
  Start(March(1, 8));
  ASSERT_EQ(Data::CurrentStatus, Status::Finished);
  pass->EndEvent();
  pass->JoinEvent();
  EXPECT_EQ(Data::endDate, DateTime(2025, 4, 1, 7, 59, 59, DateTime::Kind::Utc));
}

TEST_F(SeatPass, KeysOpenStagesAndThenFillTheBank) {
  Join(March(3, 9));
  const auto& ladder = pass->Ladder();
  Dispatch<Common::GameplayFinishedCompletely>(LevelResultDataContainer{GameBaseType::StoryBased, true});
  Dispatch<Common::GameplayFinishedCompletely>(LevelResultDataContainer{GameBaseType::DailyChallenge, true});
  Dispatch<Common::GameplayFinishedCompletely>(LevelResultDataContainer{GameBaseType::SeatLeague, false});
  EXPECT_EQ(Data::currentAvailableKeyAmount, 1);
  // Starts at -1 because the story win has already given one key. The 25 keys beyond the last
  // stage then fill two bank steps.
  int all = -1;
  for (const int keys : ladder.keySteps) all += keys;
  pass->AddKeys(all + 25);
  EXPECT_TRUE(Data::allStepsCompleted);
  EXPECT_EQ(Data::CurrentStatus, Status::Completed);
  EXPECT_EQ(Data::currentStepIndex, pass->LastStage() + 2);
  // Without the pass the filled bank steps can't be claimed. The purchase below frees both and
  // sets the completed season going again.
  EXPECT_EQ(pass->ClaimableBankSteps(), 0);

  Dispatch<Common::IAPProductHandedOut>("seat_pass_ultimate");
  EXPECT_EQ(pass->CoinsWithPass(), SeatPassRemoteConfig::UltimateSeatPassGoldAmount);
  EXPECT_EQ(Data::CurrentStatus, Status::OnGoing);
  EXPECT_EQ(pass->ClaimableBankSteps(), 2);
  const auto gold = GlobalSaveData::Gold.Amount();
  // Four requests meet two claimable steps, so only 2 * 30 = 60 gold comes in.
  for (int i = 0; i < 4; ++i) Dispatch<SeatPassBonusBankCollected>();
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 60);
  pass->AddKeys(1000);
  EXPECT_TRUE(Data::allBonusBankStepsCompleted);
  EXPECT_EQ(Data::currentStepIndex, pass->GetMaxStepAmount());
}

TEST_F(SeatPass, EachRewardComesOnceAndAllThatWaitsAtTheEnd) {
  Join(March(3, 9));
  const auto gold = GlobalSaveData::Gold.Amount();
  Dispatch<SeatPassPremiumRewardCollected>(1);  // not bought
  Dispatch<SeatPassFreeRewardCollected>(3);     // not reached
  Dispatch<SeatPassFreeRewardCollected>(0);
  Dispatch<SeatPassFreeRewardCollected>(0);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 30);
  pass->AddKeys(11);  // stages 1 to 3
  Dispatch<Common::IAPProductHandedOut>("seat_pass_golden");
  // Three free rewards, as that of stage 0 is already taken, and three premium ones that the
  // purchase opened.
  EXPECT_EQ(pass->GetUnclaimedRewardCount(), 6);

  Start(NextSeason);
  const auto before = GlobalSaveData::Gold.Amount();
  // Closing the season pays what still waits and takes the pass away; a second call finds nothing
  // to pay.
  pass->EndEvent();
  const auto after = GlobalSaveData::Gold.Amount();
  EXPECT_GT(after, before);
  EXPECT_FALSE(Data::IsPremium);
  pass->EndEvent();
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), after);
}

TEST_F(SeatPass, GivesNobodyAPortraitTwice) {
  Join(March(3, 9));
  pass->AddKeys(55);
  const auto isPortrait = [this] {
    return pass->Ladder().ItemOf(10, true).reward[0].Is(NonConsumableItemType::Avatar);
  };
  Dispatch<Common::IAPProductHandedOut>("seat_pass_golden");
  pass->ClaimAll();
  Start(March(4, 9));
  // The portrait is owned by now, yet the ladder stays as it is while the season runs. Only the
  // next season puts another reward in its place.
  EXPECT_TRUE(isPortrait());
  Start(NextSeason);
  pass->EndEvent();
  EXPECT_FALSE(isPortrait());
}

TEST_F(SeatPass, AGiftOfTheSupportLastsForASeason) {
  Join(March(20, 9));
  Start(NextSeason);
  ASSERT_EQ(Data::CurrentStatus, Status::Finished);
  // The season is over but not closed, so the gift isn't spent on it: it outlasts EndEvent and
  // covers the season that follows.
  AppManager::GetManager<SeatPassIAPOfferManager>()->OnSeatPassPromoReceived("seat_pass_golden");
  EXPECT_TRUE(Data::IsPremium);
  pass->EndEvent();
  pass->JoinEvent();
  EXPECT_TRUE(Data::IsPremium);
}

TEST_F(SeatPass, PaidForAsItsSeasonEndsItCountsForTheNext) {
  Join(March(20, 9));
  Start(NextSeason);
  Dispatch<Common::IAPProductHandedOut>("seat_pass_golden");
  pass->EndEvent();
  pass->JoinEvent();
  EXPECT_TRUE(Data::IsPremium);
}

TEST_F(SeatPass, BoughtInTheLastHoursItCountsForTheNextSeason) {
  Join(March(1, 3));
  // Five hours remain and no premium reward is reached before the end, so the pass moves on to the
  // next season.
  Dispatch<Common::IAPProductHandedOut>("seat_pass_golden");
  Start(March(1, 8));
  pass->EndEvent();
  pass->JoinEvent();
  EXPECT_TRUE(Data::IsPremium);
}

TEST_F(SeatPass, OpeningGiftsInTheLastHoursItDoesNotCountTwice) {
  Join(March(1, 3));
  Dispatch<Common::IAPProductHandedOut>("seat_pass_golden");
  // These keys reach stage 1, whose premium reward is paid as the season closes. The pass has then
  // been of use and isn't carried over.
  pass->AddKeys(pass->Ladder().keySteps[1]);
  Start(March(1, 8));
  pass->EndEvent();
  pass->JoinEvent();
  EXPECT_FALSE(Data::IsPremium);
}

TEST_F(SeatPass, StaysGoldenInItsSeasonWhateverTheClockSays) {
  for (const double daysAhead : {1.0, 2.0, 365.0}) {
    Join(March(31, 9));
    Dispatch<Common::IAPProductHandedOut>("seat_pass_golden");
    // The clock jumps past the season's end and later comes back. The pass must still hold in the
    // season it was bought in, which ends on 1 April, but must not cover the following one as
    // well.
    Start(March(31, 10).AddDays(daysAhead));
    pass->EndEvent();
    pass->JoinEvent();
    Start(March(31, 11));
    EXPECT_TRUE(Data::IsPremium) << daysAhead;
    EXPECT_EQ(Data::endDate, DateTime(2025, 4, 1, 7, 59, 59, DateTime::Kind::Utc)) << daysAhead;
    Start(NextSeason);
    pass->EndEvent();
    pass->JoinEvent();
    EXPECT_FALSE(Data::IsPremium) << daysAhead;
    Start(DateTime(2025, 5, 2, 9, 0, 0, DateTime::Kind::Utc));
    pass->EndEvent();
  }
}

TEST_F(SeatPass, GivenBeforeItUnlocksItIsThereWhenTheFirstSeasonBegins) {
  Start(March(3, 9));
  // The level for the pass isn't reached yet, so the gift has to be kept until the first season is
  // joined.
  AppManager::GetManager<SeatPassIAPOfferManager>()->OnSeatPassPromoReceived("seat_pass_golden");
  Join(March(4, 9));
  EXPECT_TRUE(Data::IsPremium);
}

TEST_F(SeatPass, KeepsStagesThatAShorterLadderLacks) {
  using Config = SeatPassRemoteConfig;
  Join(March(3, 9));
  pass->AddKeys(11);  // stages 1 to 3
  const std::string one = R"({"reward":[{"rewardType":0,"itemType":0,"amount":1}]})",
                    two = "[" + one + "," + one + "]";
  // This ladder has only two stages, yet the saved index 3 stays, along with the free rewards of
  // stages 0 to 3. Once the texts are cleared the longer ladder is back, and index 3 is no longer
  // its end.
  const std::string shorter = R"({"freeItems":)" + two + R"(,"premiumItems":)" + two + R"(,"keySteps":[0,5]})";
  Config::SeatPassConfigDataJson = Config::SeatPassConfigDataWithMultBoosterJson = shorter;
  Start(March(4, 9));
  EXPECT_EQ(Data::currentStepIndex, 3);
  EXPECT_EQ(pass->GetUnclaimedRewardCount(), 4);
  EXPECT_TRUE(Data::allStepsCompleted);
  Config::SeatPassConfigDataJson.clear();
  Config::SeatPassConfigDataWithMultBoosterJson.clear();
  Start(March(5, 9));
  EXPECT_EQ(Data::currentStepIndex, 3);
  EXPECT_FALSE(Data::allStepsCompleted);
  EXPECT_EQ(pass->GetUnclaimedRewardCount(), 4);
}

TEST_F(SeatPass, WearsItsSeasonUntilNothingOfItWaits) {
  Join(March(3, 9));
  const auto become = [](SeasonType to) {
    GlobalSaveData::SetCurrentSavedSeasonType(to);
    Dispatch<Common::SeasonalEventChanged>(to, nullptr);
  };
  become(SeasonType::Summer);
  EXPECT_EQ(Data::CurrentSeason, SeatPassSeason::Default);
  // The new month alone doesn't change the look, because the free reward of stage 0 still waits.
  // After ClaimAll has taken it, the next change of season is followed.
  Start(NextSeason);
  EXPECT_EQ(Data::CurrentSeason, SeatPassSeason::Default);
  pass->ClaimAll();
  become(SeasonType::Autumn);
  EXPECT_EQ(Data::CurrentSeason, SeatPassSeason::Autumn);
}

}  // namespace
}  // namespace Game
