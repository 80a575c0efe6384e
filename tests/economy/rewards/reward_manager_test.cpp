/*
 * Checks the queue that shows rewards in the menu. Presenters file themselves with EnqueueReward,
 * a run signal starts the queue, and the manager shows one priority group after another, moving on
 * when each shown presentation has reported its end. Input is blocked meanwhile, and
 * RunRewardsFinished comes when the queue is through. Each presenter writes its name into a shared
 * story as it is shown, so the story gives the order.
 */
#include "economy/rewards/reward_manager.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "app/app_manager.h"
#include "app/played_game.h"
#include "app/signals.h"
#include "economy/rewards/menu_rewards_controller_base.h"
#include "economy/rewards/reward_signals.h"
#include "engine/core/object.h"
#include "support/own_folder.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

using Engine::Dispatch;
using Game::DiffReason;

/// Writes down when its turn comes, and ends when the test says so.
class Presenter : public MenuRewardsControllerBase {
 public:
  Presenter(std::string name, std::optional<int> priority, std::string& story)
      : name(std::move(name)), priority(priority), story(story) {}

  bool IsBlockingUI() const override { return true; }
  std::optional<int> Priority(const RewardPriorities&, DiffReason) const override { return priority; }
  void File() {
    // The manager gets a reference to the presenter and a callback that shows it; nothing is shown
    // by filing.
    Dispatch<EnqueueReward>(Engine::Ref<MenuRewardsControllerBase>(*this), Game::DiffInfo(),
                            [this] { Show(Game::MenuData()); });
  }
  void End() { AnimationCompleted(); }

 protected:
  void Animate(const Game::MenuData&) override {
    story += name;
    // The name is written before the throw, so the story proves that its turn came.
    if (name == "!") throw std::runtime_error("this presentation fails");
  }
  void InstantAnimate(const Game::MenuData& data) override {
    // Ends at once, as an instant presentation has nothing to wait for.
    Animate(data);
    End();
  }

 private:
  std::string name;
  std::optional<int> priority;
  std::string& story;
};

class RewardManagerTest : public testing::Test {
 protected:
  RewardManagerTest() {
    input.Listen<BlockUserInputStatusChanged>([this](bool now) { blocked = now; });
    input.Listen<Game::RunRewardsFinished>([this] { ++finished; });
  }
  Presenter& Add(const std::string& name, std::optional<int> priority) {
    return Engine::Object::Make(name).Add<Presenter>(name, priority, story);
  }

  Engine::OwnFolder folder;
  Game::PlayedGame game;
  Engine::Owner input;
  std::string story;
  bool blocked = false;
  int finished = 0;
};

// Lower numbers go first, equal ones go together in the order they were filed, and a presenter
// without a priority comes last. One with -1 is dropped, one whose object is inactive is passed
// over.
TEST_F(RewardManagerTest, ShowsGroupAfterGroup) {
  Presenter &late = Add("c", 7), &first = Add("a", 4), &second = Add("b", 4), &unknown = Add("z", {});
  Presenter &dropped = Add("x", -1), &failing = Add("!", 9), &hidden = Add("h", 8);
  hidden.Self().SetActive(false);
  for (Presenter* one : {&unknown, &late, &first, &dropped, &second, &first, &failing, &hidden}) one->File();
  Dispatch<Common::InstantRunRewards>();
  EXPECT_EQ(story, "aba");
  EXPECT_TRUE(blocked);
  first.End();
  second.End();
  // Group 4 holds "a" twice and so waits for three ends. An end from another group must not count
  // as the missing one.
  late.End();  // not its turn
  EXPECT_EQ(story, "aba");
  first.End();
  EXPECT_EQ(story, "abac");
  late.File();  // while its like is shown: once more, afterwards
  late.End();
  EXPECT_EQ(story, "abacc");
  late.End();
  // The hidden "h" at 8 is skipped. "!" at 9 throws, which ends its turn without a call to End,
  // and "z" follows directly.
  EXPECT_EQ(story, "abacch!z");
  EXPECT_EQ(finished, 0);
  unknown.End();
  EXPECT_EQ(finished, 1);
  EXPECT_FALSE(blocked);
}

TEST_F(RewardManagerTest, ShowsTheRestTogetherWhenThePlayerIsInAHurry) {
  Presenter &coins = Add("a", 1), &lives = Add("b", 2), &keys = Add("c", 3);
  for (Presenter* one : {&keys, &lives, &coins}) one->File();
  // Hurrying neither starts the queue nor is remembered for later.
  Dispatch<Game::RewardsHurried>();  // nothing is shown yet
  EXPECT_EQ(story, "");
  Dispatch<Common::InstantRunRewards>();
  EXPECT_TRUE(blocked);
  Dispatch<Game::RewardsHurried>();
  // "a" was already shown; "b" and "c" join it in order of priority, though they were filed the
  // other way round.
  EXPECT_EQ(story, "abc");
  EXPECT_FALSE(blocked);
  // They may end in any order, and the run is finished only with the last of them.
  for (Presenter* one : {&keys, &coins, &lives}) {
    EXPECT_EQ(finished, 0);
    one->End();
  }
  EXPECT_EQ(finished, 1);
}

TEST_F(RewardManagerTest, LetsGoOfEverythingInALevel) {
  Game::AppManager::Instance()->ChangeCurrentAppState(Game::AppState::Menu);
  Presenter &shown = Add("a", 1), &waiting = Add("b", 2);
  shown.File();
  waiting.File();
  Dispatch<Common::EnqueueRunRewards>();
  // A second request during a run does not show anything twice.
  Dispatch<Common::EnqueueRunRewards>();
  EXPECT_EQ(story, "a");
  EXPECT_TRUE(blocked);
  Game::AppManager::Instance()->ChangeCurrentAppState(Game::AppState::Gameplay);
  EXPECT_FALSE(blocked);
  // The level has emptied the queue, so this late end must not bring up "b".
  shown.End();
  EXPECT_EQ(story, "a");

  Game::AppManager::Instance()->ChangeCurrentAppState(Game::AppState::Menu);
  shown.File();
  Dispatch<Common::EnqueueRunRewards>();
  EXPECT_EQ(story, "aa");
  shown.End();
  // "b" was forgotten for good: after "a" nothing is left that could block.
  EXPECT_FALSE(blocked);
}

TEST_F(RewardManagerTest, FallsBackToItsOwnPriorities) {
  for (const char* text : {"", "null", "{broken"}) {
    RewardPrioritiesRemoteConfig::RewardPrioritiesConfigJson = text;
    // Text that yields no priorities gives the built-in set as a whole, where this value is 11.
    EXPECT_EQ(RewardPrioritiesRemoteConfig::Get().OtherSourceSkipIt, 11) << text;
  }
  RewardPrioritiesRemoteConfig::RewardPrioritiesConfigJson = R"({"LevelEndGold":3})";
  EXPECT_EQ(RewardPrioritiesRemoteConfig::Get().LevelEndGold, 3);
  // Readable text replaces the whole set: what it does not name is 0, not the built-in 11.
  EXPECT_EQ(RewardPrioritiesRemoteConfig::Get().OtherSourceSkipIt, 0);
  RewardPrioritiesRemoteConfig::RewardPrioritiesConfigJson = RewardPrioritiesRemoteConfig::Default;
}

}  // namespace
}  // namespace UI
