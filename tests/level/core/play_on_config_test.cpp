/*
 * Checks what a lost level offers for going on, by the number of fails, and how repeated fails are
 * counted. A bare level and the static fail counter feed the provider, and its offers are compared
 * in cost, hearts and boosters. Attempts without a continue are counted apart from that, under the
 * id of the last game. Counters and locks are static, so the fixture sets or clears them around
 * each test.
 */
#include "level/core/play_on_config.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "economy/booster_config.h"
#include "engine/core/object.h"
#include "engine/core/world.h"
#include "level/core/level_base.h"
#include "level/modes/story_level_save_data.h"
#include "support/own_folder.h"

namespace Game {
namespace {

// A level with nothing to play; extra sets the additional hearts it reports.
struct LostLevel : LevelBase {
  int extra = 0;
  bool claimed = false;
  std::string LevelId() const override { return "lost"; }
  int AdditionalPlayOnLifeAmount() const override { return extra; }
  bool PremiumPlayOnClaimed() const override { return claimed; }
  void OnLevelPrepared() override {}
  void OnLevelResumed(const Context&) override {}
  void OnLevelFinished(bool, bool) override {}
};

struct PlayOnConfigTest : testing::Test {
  PlayOnConfigTest() {
    GlobalSaveData::LastGameId = "lost";
    GlobalSaveData::LastGameBaseType = GameBaseType::StoryBased;
    GlobalSaveData::LevelAttemptCountsWithoutPlayOn.Clear();
    for (const auto type : {BoosterType::Hint, BoosterType::Eraser})
      BoosterSystemSaveData::SetBoosterLockStatus(type, false);
  }
  ~PlayOnConfigTest() {
    StoryBasedLevelSaveData::FailCount = 0;
    GlobalSaveData::LevelAttemptCountsWithoutPlayOn.Clear();
  }
  std::unique_ptr<IPlayOnConfigProvider> AfterFails(int fails) {
    StoryBasedLevelSaveData::FailCount = fails;
    return MakeDefaultPlayOnConfigProvider(level, &StoryBasedLevelSaveData::FailCount);
  }
  const Engine::OwnFolder folder;
  Engine::World world;
  // Members are built in this order, so the world is there before the object is made.
  LostLevel& level = Engine::Object::Make("level").Add<LostLevel>();
};

TEST_F(PlayOnConfigTest, AsksMoreAndGivesMoreWithEveryFail) {
  const struct {
    int fails, cost;
    BoosterType booster;
  } offers[] = {{0, 250, BoosterType::None}, {1, 250, BoosterType::None},    {2, 500, BoosterType::Hint},
                {3, 800, BoosterType::Hint}, {4, 1100, BoosterType::Eraser}, {9, 1400, BoosterType::Eraser}};
  for (const auto& [fails, cost, booster] : offers) {
    SCOPED_TRACE(fails);
    const PlayOnOfferDisplayData offer = AfterFails(fails)->GetDefaultOffer();
    EXPECT_EQ(offer.Cost, cost);
    EXPECT_EQ(offer.HeartAmount, 2);
    EXPECT_EQ(offer.PrimaryBoosterType(), booster);
    EXPECT_FALSE(offer.IsGoldenHeart);
  }
  EXPECT_EQ(AfterFails(1)->GetPremiumOffer().Cost, 400);
  EXPECT_EQ(AfterFails(1)->GetPremiumOffer().HeartAmount, 4);

  // What can't be used isn't sold.
  BoosterSystemSaveData::SetBoosterLockStatus(BoosterType::Hint, true);
  BoosterSystemRemoteConfig::IsEraserBoosterEnabled = false;
  // Two fails would bring the hint and four the eraser; one is locked and the other switched off,
  // and both ways leave the offer without boosters.
  for (const int fails : {2, 4}) EXPECT_TRUE(AfterFails(fails)->GetDefaultOffer().Boosters.empty());
  BoosterSystemRemoteConfig::IsEraserBoosterEnabled = true;
}

TEST_F(PlayOnConfigTest, GivesGoldenHeartsToThoseWhoFailAgainAndAgain) {
  level.extra = 4;
  EXPECT_FALSE(AfterFails(1)->IsFirstPremiumFail());
  EXPECT_TRUE(AfterFails(1)->GetDefaultOffer().IsGoldenHeart);
  // 2 + 4 = 6. The premium offer starts from 4 and still ends at 6, and the one from GetRvOffer
  // gets nothing on top.
  EXPECT_EQ(AfterFails(1)->GetDefaultOffer().HeartAmount, 6);
  EXPECT_EQ(AfterFails(1)->GetPremiumOffer().HeartAmount, 6);  // never more
  EXPECT_EQ(AfterFails(1)->GetRvOffer().HeartAmount, 2);

  // In any order, the first of equal ones, and no number is too large.
  PlayOnRemoteConfig::PlayOnBoostRepeatFailConfigJson =
      R"([{"failCount":2000000000,"additionalLife":6},{"failCount":6,"additionalLife":4},)"
      R"({"failCount":5,"additionalLife":3},{"failCount":4,"additionalLife":2},{"failCount":4,"additionalLife":6}])";
  // Kept as a list of its own, so the setting can go back to its default before the checks.
  const auto rules = PlayOnRemoteConfig::PlayOnBoostRepeatFailConfigs();
  PlayOnRemoteConfig::PlayOnBoostRepeatFailConfigJson = PlayOnRemoteConfig::DefaultRepeatFailJson;
  const auto hearts = [&](int fails, int accepted, int brought) {
    GlobalSaveData::LevelAttemptCountsWithoutPlayOn.Set("lost", fails);
    return PlayOnConfigHelper::CalculateAdditionalPlayOnLifeAmount(accepted, brought, rules);
  };
  EXPECT_EQ(hearts(3, 0, 0), 0);
  // Two rules start at 4 fails and the first, with 2 hearts, wins. Nine fails take the rule for 6,
  // as the one for 2000000000 is out of reach.
  EXPECT_EQ(hearts(4, 0, 0), 2);
  EXPECT_EQ(hearts(9, 0, 0), 4);
  // The rule gives 4, but two were brought along, so 2 are left to give.
  EXPECT_EQ(hearts(6, 3, 2), 2);  // with what was brought along no more than fits
  // The rule gives 2; the 3 accepted before are more and count.
  EXPECT_EQ(hearts(4, 3, 0), 3);
  EXPECT_EQ(hearts(0, 3, 0), 3);  // paid for once, they stay
}

TEST_F(PlayOnConfigTest, ForgetsFailsAfterAPaidContinueOnly) {
  for (int i = 0; i < 3; ++i) PlayOnAttemptTracker::OnLevelFailed();
  // A continue for an advertisement leaves the three fails; the one for coins below clears them.
  PlayOnAttemptTracker::OnPlayOnAccepted(PlayOnResumeContext{LevelProgress::continue_with_ad, {}});
  EXPECT_EQ(PlayOnAttemptTracker::GetAttemptCount(), 3);
  PlayOnAttemptTracker::OnPlayOnAccepted(PlayOnResumeContext{LevelProgress::continue_with_coin, {}});
  EXPECT_EQ(PlayOnAttemptTracker::GetAttemptCount(), 0);
}

}  // namespace
}  // namespace Game
