/*
 * Tests how single achievements count, each kind through its own controller: plain counts, ranks,
 * streaks and rounds. Make builds a controller over static save data, and a second Make in the
 * same test plays a new start of the game with the progress kept. Reached rewards come back
 * through a callback, which notes their ids for TakeReached and, unless a test switches it off,
 * records them as earned.
 */
#include "features/collection/collection_controllers.h"
#include "app/item_types.h"

#include <gtest/gtest.h>

#include "engine/data/record.h"

namespace Game {
namespace {

using Type = CollectionElementUnlockType;
using Save = CollectionSaveData;

/// An achievement whose reached rewards are recorded, as the album's manager does.
class CollectionControllersTest : public testing::Test {
 protected:
  // The save data is static, so it is reset on both sides of a test.
  CollectionControllersTest() { Forget(); }
  ~CollectionControllersTest() override { Forget(); }

  template <class T>
  T& Make(Type type, std::vector<CollectionElementRewardConfig> rewards) {
    // The config is kept in a member beside the controller that is built from it. A further Make
    // replaces both, so a reference from an earlier one must not be used after that.
    config = {type, std::move(rewards)};
    controller = CollectionElementItemController::Make(config, {[](Type, const auto&) {},
                                                                [this](Type of, const auto& reward) {
                                                                  reached.push_back(reward.rewardId);
                                                                  if (records) Save::TryAddEarnedReward(of, reward);
                                                                }});
    // The cast to a reference throws when the factory has chosen another class for this type,
    // which ends the test.
    return dynamic_cast<T&>(*controller);
  }
  // Empties the list, so that an expectation covers just what was reached since the previous call.
  std::vector<std::string> TakeReached() { return std::exchange(reached, {}); }

  using Ids = std::vector<std::string>;
  bool records = true;

 private:
  static void Forget() { Engine::RecordOf<Save>().ResetStatics(); }

  CollectionElementUnlockConfig config;
  std::unique_ptr<CollectionElementItemController> controller;
  std::vector<std::string> reached;
};

CollectionElementRewardConfig Reward(std::string id, CollectionElementProgress target) {
  return {std::move(target), NonConsumableItemType::Avatar, std::move(id)};
}

TEST_F(CollectionControllersTest, CountsReachEveryTargetOnce) {
  // The targets are out of order on purpose: the jump from 5 to 25 must still report "ten" before
  // "twenty".
  const std::vector rewards{Reward("twenty", {20}), Reward("five", {5}), Reward("ten", {10})};
  auto* levels = &Make<CountCollectionController>(Type::Level, rewards);
  levels->CheckAndProgress(4);
  EXPECT_EQ(TakeReached(), Ids());
  // Adds one to the 4 set above, which reaches the target of 5 exactly.
  levels->CountUp();
  EXPECT_EQ(TakeReached(), Ids{"five"});
  levels->CheckAndProgress(25);
  EXPECT_EQ(TakeReached(), (Ids{"ten", "twenty"}));
  EXPECT_EQ(levels->SavedProgress(), 25);

  levels = &Make<CountCollectionController>(Type::Level, rewards);
  levels->CheckAndProgress(25);
  EXPECT_EQ(TakeReached(), Ids());
}

TEST_F(CollectionControllersTest, TargetThatWasNeverRecordedIsReachedAgainAtTheNextStart) {
  records = false;
  // The reward is reported but not recorded. The saved count alone must not pass for an earned
  // reward, so the second controller reports it again.
  Make<CountCollectionController>(Type::Level, {Reward("ten", {10})}).CheckAndProgress(10);
  records = true;
  Make<CountCollectionController>(Type::Level, {Reward("ten", {10})}).CheckAndProgress(10);
  EXPECT_EQ(TakeReached(), (Ids{"ten", "ten"}));
}

TEST_F(CollectionControllersTest, CountGoesOnWhileTheAlbumHasNoGoalForIt) {
  // There is no target here, yet the 1 is saved. The next controller raises it to 2 and reaches
  // its goal.
  Make<CountCollectionController>(Type::BalloonRiseFinish, {}).CountUp();
  Make<CountCollectionController>(Type::BalloonRiseFinish, {Reward("two", {2})}).CountUp();
  EXPECT_EQ(TakeReached(), Ids{"two"});
}

TEST_F(CollectionControllersTest, RanksCountForEveryWorseOne) {
  // A target is an amount and the worst rank that counts. Rank 4 counts for none of them, rank 2
  // begins "podium" and "often", rank 1 adds to all three, and rank 3 is the third finish for
  // "often".
  auto& weeks = Make<RankCollectionController>(
      Type::WeeklyFinish, {Reward("podium", {1, 3, {}}), Reward("best", {1, 1, {}}), Reward("often", {3, 3, {}})});
  weeks.Finish(4);
  EXPECT_EQ(TakeReached(), Ids());
  weeks.Finish(2);
  EXPECT_EQ(TakeReached(), Ids{"podium"});
  weeks.Finish(1);
  EXPECT_EQ(TakeReached(), Ids{"best"});
  weeks.Finish(3);
  EXPECT_EQ(TakeReached(), Ids{"often"});

  // The album gets another goal, below what was reached.
  auto& later = Make<RankCollectionController>(
      Type::WeeklyFinish, {Reward("podium", {1, 3, {}}), Reward("twice", {2, 3, {}}), Reward("often", {3, 3, {}})});
  // No finish follows the change of goals, so the manager has to ask for what is already reached.
  // Three finishes cover the new target of 2, and the recorded two stay silent.
  later.GiveReached();
  EXPECT_EQ(TakeReached(), Ids{"twice"});
}

TEST_F(CollectionControllersTest, BrokenStreakBeginsAnewForWhatIsNotReached) {
  const std::vector rewards{Reward("three", {3, {}, "3"}), Reward("five", {5, {}, "5"})};
  auto& streak = Make<IdCollectionController>(Type::WinStreakCount, rewards);
  // The streak reaches 3, grows to 4, breaks at 0 and starts again at 1. The reached goal keeps
  // its 3, while the open one shows the new 1.
  for (const int wins : {1, 2, 3, 4, 0, 1}) streak.CheckStreak(wins);
  EXPECT_EQ(TakeReached(), Ids{"three"});
  EXPECT_EQ(streak.GetProgress(rewards[0]).amount, 3);
  EXPECT_EQ(streak.GetProgress(rewards[1]).amount, 1);
}

TEST_F(CollectionControllersTest, EachRoundBringsTheNextPictureThatIsMissing) {
  auto& fair = Make<RoundCollectionController>(
      Type::CarnivalCatchFinish,
      {Reward("1", {1, {}, "lights"}), Reward("2", {1, {}, "piggy"}), Reward("3", {1, {}, "eggs"})});
  const auto shown = [&](int round) { return fair.TargetOf(round) ? fair.TargetOf(round)->rewardId : ""; };
  EXPECT_EQ(shown(0), "");
  EXPECT_EQ(shown(1), "1");
  fair.Finish(1);
  // A round that is finished twice gives its picture once.
  fair.Finish(1);
  EXPECT_EQ(TakeReached(), Ids{"1"});
  EXPECT_EQ(shown(2), "2");  // and isn't won
  EXPECT_EQ(shown(3), "3");
  fair.Finish(3);
  // Round 2 was shown but not finished, and "3" is won by now, so round 4 comes back to "2". After
  // that nothing is left for round 5.
  EXPECT_EQ(shown(4), "2");
  fair.Finish(4);
  EXPECT_EQ(TakeReached(), (Ids{"3", "2"}));
  fair.Finish(5);
  EXPECT_EQ(shown(5), "");
  EXPECT_EQ(TakeReached(), Ids());
}

}  // namespace
}  // namespace Game
