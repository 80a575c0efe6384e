/*
 * Tests menu buttons that play earning animations, first one button alone and then several
 * competing for places. The fixture builds a real button over a minimal data provider, and
 * advancing its world by hand moves the animations on. Each earning carries a completion callback
 * that raises a shared counter, so a lost or doubled answer shows up as a wrong count. The
 * controller tests start a whole game in the menu and check which buttons are active, on which
 * side, and in what order they animate.
 */
#include <gtest/gtest.h>

#include "app/played_game.h"
#include "engine/core/object.h"
#include "features/daily_chain/daily_chain_reward_manager.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "menu/floating/floating_animation_controller.h"
#include "menu/floating/floating_button_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

using FloatingAnimation::FloatingAnimationController;
using State = FloatingButtonDisplayState;
using Type = FloatingButtonType;

// Stand-ins

struct RaceProvider : IFloatingButtonDataProvider {
  FloatingButtonType ButtonType() const override { return Type::Race; }
  bool CheckCanShow() const override { return true; }
  FloatingButtonData EvaluateFloatingData() const override { return {true}; }
  int GetUnlockLevel() const override { return 0; }
  // Runs the click at once, so nothing stands between a press and its action.
  void OnButtonClicked(const std::function<void()>& click) override { click(); }
};
using RaceButton = EarnableFloatingButton<RaceProvider>;

/// A button with all its parts, in a scene of its own.
struct FloatingButtonTest : testing::Test {
  // The button is made visible because a hidden one answers an earning at once instead of playing
  // it.
  RaceButton& MakeButton() {
    Engine::Object& object = Engine::Template::Load("floating/button").Build(nullptr);
    auto& button = object.Add<RaceButton>();
    button.SetVisible(true);
    return button;
  }
  std::shared_ptr<const FloatingProgressAnimData> Earn(int amount) {
    const auto data = std::make_shared<FloatingProgressAnimData>();
    data->ProgressAmount = data->ProgressParticleAmount = amount;
    // Captures the fixture, so the count covers all earnings made since it was last set to zero.
    data->OnComplete = [this] { ++answers; };
    return data;
  }

  Engine::World world;
  int answers = 0;
};

TEST_F(FloatingButtonTest, AnswersEveryEarningOnceHoweverItEnds) {
  RaceButton& button = MakeButton();
  button.PlayEarnSequence(Earn(2));
  button.PlayEarnSequence(Earn(1));
  // The first earning is already playing, so just the second is waiting.
  EXPECT_EQ(button.AnimationController()->QueueCount(), 1);
  world.Run(1);
  EXPECT_EQ(answers, 0);
  world.Run(7);
  EXPECT_EQ(answers, 2);

  // Ways to cut earnings short. Destruction must stay last, because each pass begins by using the
  // button again.
  const std::function<void()> ways[] = {
      [&] { button.SetVisible(false); },
      [&] { button.SetVisible(true), button.ActivateForeshadow(40); },
      [&] { button.ResetForeshadow(), button.SetVisible(true), button.AnimationController()->StopAll(); },
      [&] { button.Self().DestroyNow(); },
  };
  for (const auto& leave : ways) {
    // Undoes the foreshadowing left by an earlier pass. Resetting leaves the button inactive, so
    // it has to come before SetVisible.
    button.ResetForeshadow();
    button.SetVisible(true);
    answers = 0;
    button.PlayEarnSequence(Earn(3));
    button.PlayEarnSequence(Earn(1));
    world.Run(2);
    leave();
    // Checked before time moves on: leaving must itself answer whatever is still pending. The
    // second check, five seconds later, catches a late duplicate. The pointer difference prints
    // the index of the failing way.
    EXPECT_EQ(answers, 2) << &leave - ways;
    world.Run(5);
    EXPECT_EQ(answers, 2) << &leave - ways;
  }
}

TEST_F(FloatingButtonTest, AnswersAtOnceWhereNobodySeesIt) {
  RaceButton& button = MakeButton();
  button.SetVisible(false);
  button.PlayEarnSequence(Earn(1));
  EXPECT_EQ(answers, 1);
  button.SetVisible(true);
  button.ActivateForeshadow(20);
  button.PlayEarnSequence(Earn(1));
  EXPECT_EQ(answers, 2);
  button.ResetForeshadow();  // unlocked, but another event runs
  EXPECT_FALSE(button.Self().IsActive());
}

TEST_F(FloatingButtonTest, PlaysWhatIsMoreImportantFirst) {
  FloatingAnimationController& player = *MakeButton().AnimationController();
  std::string story;
  // Declared after the string, so it is destroyed first, while the text its callbacks write to
  // still exists.
  Engine::Owner listener;
  listener.Listen(player.OnAnimStarted, [&](const std::string& type) { story += "+" + type; });
  listener.Listen(player.OnAnimFinished, [&](const std::string& type) { story += "-" + type; });
  listener.Listen(player.OnQueueEmpty, [&] { story += "."; });

  EXPECT_TRUE(player.PlayInstant("Idle"));
  EXPECT_FALSE(player.PlayInstant("Idle"));
  // Progress outranks the running Idle and cuts it off, and Idle still reports its finish, giving
  // "+Idle-Idle+Progress". An Idle asked for after that is refused.
  EXPECT_TRUE(player.PlayInstant("Progress", Earn(1)));
  EXPECT_FALSE(player.PlayInstant("Idle"));
  EXPECT_FALSE(player.PlayInstant("Unknown"));
  // Idle is queued first yet plays last, since the queue goes by importance. The empty signal
  // comes once, after both.
  player.PlayQueued("Idle", nullptr);
  player.PlayQueued("Progress", Earn(1));
  world.Run(10);
  EXPECT_EQ(story, "+Idle-Idle+Progress-Progress+Progress-Progress+Idle-Idle.");
}

TEST_F(FloatingButtonTest, KeepsTheFirstOfTwoOfAType) {
  FloatingButtonRegistry registry;
  RaceButton &first = MakeButton(), &second = MakeButton();
  EXPECT_TRUE(registry.Register(first));
  EXPECT_FALSE(registry.Register(second));
  EXPECT_EQ(second.DisplayState(), State::Hidden);
  // A refused button must not remove the entry of the one that holds the type.
  EXPECT_FALSE(registry.Unregister(second));
  ASSERT_TRUE(registry.Find(Type::Race));
  EXPECT_TRUE(registry.Find(Type::Race)->button == &first);
  EXPECT_TRUE(registry.Unregister(first));
  EXPECT_FALSE(registry.Find(Type::Race));
}

// On the menu

TEST(FloatingButtonController, GivesThePlacesToTheMostImportant) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  Game::AppManager::Instance()->ChangeToMenuState({});
  game.world.Run(0.1f);
  Engine::Object& menu = UIFrame::Instance()->Self();
  Engine::Object &gift = *menu.Find("DailyRewards"), &league = *menu.Find("LeagueButton");
  const auto side = [](const Engine::Object& button) { return button.Parent()->Name(); };
  const auto refresh = [] { Engine::Dispatch<Common::GetReadyBeforeReturnToMenu>(); };
  auto* gifts = Game::AppManager::GetManager<Game::DailyChainRewardManager>();
  gifts->Unlock();
  Game::SeatLeagueSaveData::Status = Game::LeagueStatus::Started;
  refresh();
  EXPECT_TRUE(gift.IsActive() && league.IsActive());
  EXPECT_EQ(side(gift), "LeftEvents");
  EXPECT_EQ(side(league), "RightEvents");

  using Remote = FloatingButtonsRemoteConfig;
  // Copies of static settings, put back at the end so that later tests don't inherit them.
  const auto before = std::pair(Remote::FloatingButtonPriorityOverrides, Remote::RightMaxVisible);
  // With one place on the right, the gift moves over from the left and takes it, and the league
  // button goes inactive. The unknown name in the middle must not upset the order.
  Remote::FloatingButtonPriorityOverrides = R"({"Right":["dailyreward","Nonsense","SeatLeague"]})";
  Remote::RightMaxVisible = 1;
  Engine::Dispatch<Common::RemoteConfigFetched>();
  refresh();
  EXPECT_EQ(side(gift), "RightEvents");
  EXPECT_TRUE(gift.IsActive());
  EXPECT_FALSE(league.IsActive());
  // Locking frees the single place, and the league button gets it without another refresh.
  // Unlocking takes it back.
  gifts->Lock();
  EXPECT_FALSE(gift.IsActive());
  EXPECT_TRUE(league.IsActive());
  gifts->Unlock();
  EXPECT_TRUE(gift.IsActive());
  EXPECT_FALSE(league.IsActive());
  gift.DestroyNow();
  EXPECT_TRUE(league.IsActive());
  std::tie(Remote::FloatingButtonPriorityOverrides, Remote::RightMaxVisible) = before;
}

TEST(FloatingButtonController, MovesTheOthersWhenOneIsHiddenMeanwhile) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  auto* gifts = Game::AppManager::GetManager<Game::DailyChainRewardManager>();
  // Both buttons are made available before the menu opens, so this test needs no refresh.
  gifts->Unlock();
  Game::SeatLeagueSaveData::Status = Game::LeagueStatus::Started;
  Game::AppManager::Instance()->ChangeToMenuState({});
  Engine::Object& menu = UIFrame::Instance()->Self();
  std::string story;
  Engine::Owner listener;
  // The name is captured by value because the loop variable changes with each pass.
  for (const char* name : {"DailyRewards", "LeagueButton"})
    listener.Listen(menu.Find(name)->GetInChildren<FloatingAnimationController>()->OnAnimStarted,
                    [&story, name, gifts] {
                      story += name[0];
                      // Locks the gift while its own start is being announced, so it disappears in
                      // the middle of its turn. The league animation must still follow, which
                      // makes the story "DL" and not just "D".
                      if (story == "D") gifts->Lock();
                    });
  game.world.Run(7);
  EXPECT_EQ(story, "DL");
}

}  // namespace
}  // namespace UI
