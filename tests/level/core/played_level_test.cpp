/*
 * Plays real levels without the screens before them: signals start them and drop characters, the
 * world runs for a while, and then the level, the save data and the state of play are asked. The
 * fixture saves a starting level before the game is made, and Play begins the one a test wants.
 * Its helpers look up the current level on each call, so one has to be running. Remote settings
 * that a test changes are put back at its end, as they outlast the fixture.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "content/addressable_manager.h"
#include "economy/booster_config.h"
#include "engine/canvas/button.h"
#include "engine/input/input.h"
#include "engine/motion/particles.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/board_parts.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/question_based_level.h"
#include "level/core/vfx_data.h"
#include "level/level_signals.h"
#include "level/modes/story_level_save_data.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace Game {
namespace {

/// Anybody's level of the story, begun without the screens before it.
struct PlayedLevelTest : testing::Test {
  // As a member between the folder and the game, it writes the save after the one exists and
  // before the other starts.
  struct Before {
    Before() {
      SDK::SaveManager::Load();
      GlobalSaveData::Level.SetAmount(2);
      SDK::SaveManager::SaveAllClasses();
    }
  };

  // The half second gives the level time to be set up, so Level can be asked right after, unless
  // it was refused.
  void Play(int number, bool withAutoSeat = false) {
    GlobalSaveData::Level.SetAmount(number);
    Engine::Dispatch<Game::StartGameplay>(MakeStartConfig<StoryGameplayStartConfig>(
        GameplayStartConfig::Options{.startedFrom = "test", .withAutoSeatBooster = withAutoSeat}));
    game.world.Run(0.5f);
  }
  GameplayController& Gameplay() const { return *AppManager::GetManager<GameplayController>(); }
  QuestionBasedLevel& Level() const {
    return dynamic_cast<QuestionBasedLevel&>(*Gameplay().GetMultipleLevelManager()->CurrentLevel());
  }
  /// As the finger lets go over it.
  void Drop(const std::string& character, LevelSeat* seat) {
    // Skips the drag itself and sends its end; a null seat means that the character was let go
    // beside every seat.
    Engine::Dispatch<DragFinished>(
        {.character = Level().GetCharacterFromId(character), .seat = seat, .listScale = {1, 1, 1}});
  }
  // The one at the front, so the answer changes as soon as that character sits.
  std::string Waiting() const { return std::to_string(Level().GetWaitingCharacters().at(0)); }
  // A seat that belongs to nobody, so any character is wrong there; null if the board has none.
  LevelSeat* EmptySeat() const {
    for (const auto& seat : Level().Seats().Seats())
      if (seat->RelatedCharacterId().empty()) return seat.Get();
    return nullptr;
  }

  const Engine::OwnFolder folder;
  const Before before;
  PlayedGame game;
};

TEST_F(PlayedLevelTest, JudgesByWhoBelongsWhere) {
  Play(89);
  const std::string who = Waiting();
  // Let go beside the seats, this costs no heart.
  Drop(who, nullptr);
  EXPECT_EQ(Level().GetRemainingHealth(), 2);
  // A wrong seat takes one heart of two, and the loss is in the save data at once.
  Drop(who, EmptySeat());
  EXPECT_EQ(Level().GetRemainingHealth(), 1);
  EXPECT_EQ(StoryBasedLevelSaveData::_remainingHealth, 1);
  Drop(who, Level().GetSeatForCharacter(who));
  EXPECT_EQ(StoryBasedLevelSaveData::_seatedCharacterList, std::vector{who});
  EXPECT_EQ(GlobalSaveData::LastPlacedCharacterCount, 1);

  const std::string next = Waiting();
  Drop(next, EmptySeat());
  EXPECT_EQ(Gameplay().CurrentGameplayState(), GameplayState::Fail);
  EXPECT_EQ(Level().LevelEndCondition(), LevelEndingCondition::Life);
  EXPECT_EQ(StoryBasedLevelSaveData::FailCount, 1);
  // Somebody who was still in the air when the last heart went.
  Drop(next, Level().GetSeatForCharacter(next));
  EXPECT_FALSE(Level().GetCharacterFromId(next)->IsPinned());
}

TEST_F(PlayedLevelTest, SpendsAHintOnceAlsoOnAnEmptySeat) {
  BoosterSystemSaveData::SetBoosterLockStatus(BoosterType::Hint, false);
  Play(89);
  BoosterPreparationParameters hint;
  hint.BoosterType = BoosterType::Hint;
  // A booster is prepared first and then carried out on a seat, so both signals are needed in this
  // order.
  const auto use = [&](LevelSeat& seat) {
    Engine::Dispatch<PrepareBooster>(hint);
    Engine::Dispatch<ExecuteBooster>(BoosterExecuteParams::ForHint(seat));
  };
  GlobalSaveData::HintBooster.SetAmount(2);
  const std::string who = Waiting();
  use(*Level().GetSeatForCharacter(who));
  EXPECT_TRUE(Level().GetCharacterFromId(who)->IsPinned());
  EXPECT_EQ(Level().GetSeatingInfos().back().reason, "hint");
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), 1);

  // An empty seat uses up the second hint as well and is saved as found.
  LevelSeat& empty = *EmptySeat();
  use(empty);
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), 0);
  EXPECT_EQ(StoryBasedLevelSaveData::_foundEmptySeats, std::vector{empty.SeatId()});

  const std::string next = Waiting();
  use(*Level().GetSeatForCharacter(next));  // none is left
  EXPECT_FALSE(Level().GetCharacterFromId(next)->IsPinned());
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), 0);
}

TEST_F(PlayedLevelTest, SeatsWhoeverIsStillOnTheWayBackFromAWrongSeat) {
  Play(89);
  const std::string who = Waiting();
  Drop(who, EmptySeat());
  // Too short for the way back, so the seat is filled by a character that is still moving.
  game.world.Run(0.3f);
  Engine::Dispatch<FillTheSeat>("Hint", Engine::Ref(Level().GetSeatForCharacter(who)));
  game.world.Run(2);
  const LevelCharacter& seated = *Level().GetCharacterFromId(who);
  EXPECT_TRUE(seated.Self().IsActive());
  // A way back that went on would pull the object off the place where the character sits. Depth is
  // left out.
  EXPECT_EQ(Engine::Vec2(seated.Self().Position()), Engine::Vec2(seated.Position()));
}

TEST_F(PlayedLevelTest, AHintCantBeAimedAtSomebodyWhoSatDownMeanwhile) {
  BoosterSystemSaveData::SetBoosterLockStatus(BoosterType::Hint, false);
  Play(89);
  GlobalSaveData::HintBooster.SetAmount(2);
  Engine::Dispatch<PrepareBooster>(BoosterPreparationParameters{BoosterType::Hint});
  const std::string who = Waiting();
  // Seated by something else while the hint is being aimed, so the seat's cursor must go out.
  Engine::Dispatch<PlaceCharacter>("AutoSeat", Engine::Ref(Level().GetCharacterFromId(who)));
  const LevelSeat& seat = *Level().GetSeatForCharacter(who);
  EXPECT_FALSE(seat.Self().GetInChildren<HintBoosterSeatCursor>()->Self().IsActive());
}

TEST_F(PlayedLevelTest, StartBoosterLeavesWhomTheFirstClueGivesAway) {
  BoosterSystemSaveData::SetBoosterLockStatus(BoosterType::AutoSeat, false);
  GlobalSaveData::AutoSeatBooster.SetAmount(100);
  int given = 0, seated = 0;
  for (int number = 20; number < 50; ++number) {
    Play(number, true);
    game.world.Run(2);
    const std::vector<int>& first = Level().Data().questions.front().correctCharacterIds;
    seated += !Level().GetSeatingInfos().empty();
    // A first clue with one answer gives that character away, so the booster must leave them to
    // the player.
    if (first.size() == 1) {
      ++given;
      EXPECT_FALSE(Level().GetCharacterFromId(std::to_string(first[0]))->IsPinned()) << "level " << number;
    }
    Gameplay().GetMultipleLevelManager()->ClearActiveLevel();
  }
  // Without these the loop could pass having tested nothing: enough levels must have such a clue,
  // and more than 20 of the 30 must have seated somebody.
  EXPECT_GT(given, 5);
  EXPECT_GT(seated, 20);
}

TEST_F(PlayedLevelTest, StartBoosterCountsForTheFirstBoardAlsoInASecondAttempt) {
  // Set up by hand because Play can't mark a retry.
  GlobalSaveData::Level.SetAmount(19);
  Engine::Dispatch<Game::StartGameplay>(MakeStartConfig<StoryGameplayStartConfig>(
      GameplayStartConfig::Options{.startedFrom = "test", .isRetry = true, .withAutoSeatBooster = true}));
  game.world.Run(4);
  EXPECT_EQ(Level().GetSeatingInfos().size(), 1u);
  while (!Level().GetWaitingCharacters().empty()) {
    const std::string who = Waiting();
    Drop(who, Level().GetSeatForCharacter(who));
  }
  // Time for the second board to come; the booster seated one on the first and must seat nobody
  // here.
  game.world.Run(6);
  EXPECT_EQ(Level().LevelId(), "s1-019-2");
  EXPECT_EQ(Level().AutoSeatedCharacterId(), "");
}

TEST_F(PlayedLevelTest, BeginsTheLevelThatATesterChoseWhereTheNextOneHasSeveralBoards) {
  // The choice is kept until the next start, where it goes before the number 19.
  Engine::Dispatch<OpenChosenLevelByID>("s1-031");
  Play(19);
  EXPECT_EQ(Level().LevelId(), "s1-031");
}

TEST_F(PlayedLevelTest, NobodyPaysCoinsWhileAnAdvertisementRuns) {
  Engine::Completion<bool> ad;
  // Keeps the answer instead of giving it, so the advertisement runs until the test calls ad.
  SDK::AdManager::PlaceholderPanel = [&](SDK::AdType, const Engine::Completion<bool>& watched) { ad = watched; };
  RemoteConfig::CoinEcoPlayOnDailyRvLimit = 3;
  Play(89);
  while (Gameplay().CurrentGameplayState() != GameplayState::Fail) Drop(Waiting(), EmptySeat());
  game.world.Run(4);
  const auto& popup = UI::UIFrame::Instance()->GetScreen(UI::ScreenId::CommonFinishFailPopup)->Self();
  const auto& coins = *popup.Find("ForCoins")->Get<Engine::Button>();
  EXPECT_TRUE(coins.IsInteractable());
  popup.Find("ForAd")->Get<Engine::Button>()->Clicked();
  // Locked while the answer is out, so one continue can't be paid for twice.
  EXPECT_FALSE(coins.IsInteractable());
  ad(true);
  EXPECT_EQ(Gameplay().CurrentGameplayState(), GameplayState::UserControl);
  RemoteConfig::CoinEcoPlayOnDailyRvLimit = 0;
  // The panel holds a reference to the local ad and must go before it does.
  SDK::AdManager::PlaceholderPanel = nullptr;
}

TEST_F(PlayedLevelTest, NobodyCanGoOnWithALevelThatWasntLost) {
  EXPECT_FALSE(UI::UIFrame::Instance()->ShowScreen(UI::ScreenId::CommonFinishFailPopup));
}

TEST_F(PlayedLevelTest, BeginsAnEffectWhenThoseWhoTriggerItSit) {
  Play(6);
  const auto& effects = Level().Data().levelExport.vfxes;
  const auto popcorn = std::find_if(effects.begin(), effects.end(),
                                    [](const VfxExport& e) { return !e.triggeringCharacterId.empty(); });
  ASSERT_NE(popcorn, effects.end());
  const auto playing = [&] {
    int count = 0;
    for (const auto* effect : Level().Self().AllInChildren<LevelVfx>())
      count += effect->Self().GetInChildren<Engine::ParticleEmitter>()->IsPlaying();
    return count;
  };
  // All but the one that waits for its character.
  EXPECT_EQ(playing(), static_cast<int>(effects.size()) - 1);
  // The text is used as one id, which holds for this level; the next test has a list of two.
  Drop(popcorn->triggeringCharacterId, Level().GetSeatForCharacter(popcorn->triggeringCharacterId));
  EXPECT_EQ(playing(), static_cast<int>(effects.size()));
}

TEST_F(PlayedLevelTest, ShowsAnEffectThatRanBeforeAKillAtItsEnd) {
  // The effect gets its data by pointer, so fading and glow have to live until it is released.
  Engine::TweenAnimationParams fading;
  fading.useFadeTween = true;
  fading.startAlpha = 1;
  fading.endAlpha = 0.2f;
  VfxDataSO glow;
  glow.vfxType = VfxSprite | VfxTween;
  glow.vfxSprite = Engine::FindSprite("particle_glow");
  glow.tweenAnimationParams = &fading;
  VfxExport item;
  item.triggeringCharacterId = "3,5";

  auto& pool = *Gameplay().Self().GetInChildren<LevelItemPoolManager>();
  LevelVfx& effect = *pool.Get<LevelVfx>();
  // Looked up on each call, as null is how a hidden picture shows.
  const auto picture = [&] { return effect.Self().GetInChildren<Engine::SpriteRenderer>(false); };
  effect.Initialize(item, &glow, Gameplay().Self(), {});
  EXPECT_EQ(effect.Triggering(), (std::vector<std::string>{"3", "5"}));
  EXPECT_EQ(picture(), nullptr);  // it waits
  effect.Play();
  game.world.Run(0.5f);
  ASSERT_TRUE(picture());
  // Half of the way from 1 to 0.2 is 1 - 0.5 * 0.8 = 0.6.
  EXPECT_NEAR(picture()->color.a, 0.6f, 0.05f);
  effect.StopAllVfx(true);
  EXPECT_EQ(picture(), nullptr);
  effect.PlayFromSave();
  // At the end value at once, without running the world.
  EXPECT_NEAR(picture()->color.a, 0.2f, 0.01f);
  pool.Release(effect);
}

TEST_F(PlayedLevelTest, ComesNearerByTwoFingersAndMovesByOne) {
  using Engine::Input;
  ZoomPinchRemoteConfig::IsPinchActive = true;
  Play(3);
  game.world.Run(2);
  const Engine::Camera& camera = *Level().LevelCamera();
  const auto view = [&] { return camera.WorldRect(); };
  const auto frame = [&] { game.world.RunFrame(1 / 60.f); };
  const Engine::Rect whole = view();
  const Engine::Vec2 middle = camera.WorldToScreen({0, 1});
  // A frame after each step lets the press, the move and the release be seen one by one.
  const auto pan = [&] {
    Input::Press(0, middle);
    frame();
    Input::Move(0, middle + Engine::Vec2{80, 0});
    frame();
    Input::Release(0);
    frame();
  };
  pan();  // there is nothing more to see
  EXPECT_EQ(view().x, whole.x);

  Input::Press(0, middle - Engine::Vec2{40, 0});
  Input::Press(1, middle + Engine::Vec2{40, 0});
  frame();
  // The fingers go from 80 to 340 apart, which brings the board nearer.
  Input::Move(1, middle + Engine::Vec2{300, 0});
  frame();
  const Engine::Rect near = view();
  EXPECT_LT(near.width, whole.width);
  // The zoom amount is the share of the whole width in view, so smaller means nearer.
  EXPECT_NEAR(near.width, whole.width * Level().Zoom()->CurrentZoomAmount(), 0.01f);
  Input::Release(0);
  Input::Release(1);
  frame();

  pan();
  // The finger moves right, so the view moves left, but not more than 2 past the edge of the whole
  // view.
  EXPECT_LT(view().x, near.x);
  EXPECT_GE(view().x, whole.x - 2);
  ZoomPinchRemoteConfig::IsPinchActive = false;
}

TEST_F(PlayedLevelTest, WhatLiesInTheMiddleStaysThereWhileTheBoardComesNearer) {
  Play(12);
  game.world.Run(2);
  const Engine::Camera& camera = *Level().LevelCamera();
  const auto zoom = [&](float to) { Engine::Dispatch<ZoomSliderUpdated>(to, true); };
  const auto& seats = Level().Seats().Seats();
  const auto [low, high] = std::ranges::minmax(seats, {}, [](const auto& seat) { return seat->Position().y; });
  const Engine::Vec2 middle = (Engine::Vec2(low->Position()) + Engine::Vec2(high->Position())) / 2;
  const float before = camera.WorldToScreen(middle).y, height = Engine::Camera::GameSize().y;
  zoom(1);
  // Near, it may drift by a tenth of the screen's height; back at 0, by one at most.
  EXPECT_NEAR(camera.WorldToScreen(middle).y, before, height * 0.1f);
  zoom(0);
  EXPECT_NEAR(camera.WorldToScreen(middle).y, before, 1);

  // The wheel keeps what the mouse is on.
  const Engine::Vec2 mouse = camera.WorldToScreen(middle) + Engine::Vec2{height * 0.05f, 0};
  const Engine::Vec2 meant = Engine::Vec2(camera.ScreenToWorld(mouse));
  Engine::Input::MoveMouse(mouse);
  game.world.RunFrame(1 / 60.f);
  Engine::Input::Scroll({0, 4});
  game.world.RunFrame(1 / 60.f);
  // Shows that the wheel did something, or the check below would pass by itself.
  EXPECT_LT(Level().Zoom()->CurrentZoomAmount(), 0.8f);
  EXPECT_NEAR((camera.WorldToScreen(meant) - mouse).Length(), 0, 1);
}

TEST_F(PlayedLevelTest, RefusesADamagedLevelAndStartsTheNext) {
  Play(3);
  const auto data = LevelAddressableManager::Instance()->GetLoadedLevelAsset("s1-003");
  ASSERT_TRUE(data);
  // Ended before the data is spoiled, so this level isn't played with it.
  Level().FinishLevel(false, LevelEndingCondition::Life, true);
  // Spoils the loaded copy, the one that the next start is meant to find.
  const_cast<QuestionBasedLevelData&>(*data).questions.clear();
  Play(3);
  EXPECT_EQ(Gameplay().GetMultipleLevelManager()->CurrentLevel(), nullptr);
  Play(4);
  EXPECT_EQ(Level().LevelId(), "s1-004");
  EXPECT_EQ(AppManager::CurrentAppState(), AppState::Gameplay);
}

TEST_F(PlayedLevelTest, GoesOnWhenADeveloperReleasesAllContent) {
  Play(3);
  // The running level has to keep hold of its own data.
  AddressableManager::Instance()->Cache().ReleaseAllAssets();
  Drop(Waiting(), EmptySeat());
  EXPECT_EQ(Level().LevelId(), "s1-003");
  EXPECT_FALSE(Level().Data().questions.empty());
}

TEST_F(PlayedLevelTest, KeepsItsObjectsFromLevelToLevel) {
  const auto count = [this] {
    Play(8);
    const auto objects = Gameplay().Self().AllInChildren<LevelItemBase>().size();
    // Ended each time, so that the next round can use its objects again.
    Level().FinishLevel(false, LevelEndingCondition::Life, true);
    return objects;
  };
  const auto first = count();
  for (int i = 0; i < 5; ++i) count();
  // The seventh round has as many as the first, so nothing piles up.
  EXPECT_EQ(count(), first);
}

}  // namespace
}  // namespace Game
