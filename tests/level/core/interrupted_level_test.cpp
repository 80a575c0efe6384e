/*
 * Checks how a level goes on after the game was killed in the middle of it. The fixture fills the
 * static save data as such a game leaves it, a test changes what its case needs, and Resume saves
 * it all and starts a game that finds it. The level, the save data and the state of play are
 * looked at afterwards. Anything set after Resume comes too late for that start.
 */
#include <gtest/gtest.h>

#include <optional>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "economy/booster_config.h"
#include "engine/data/assets.h"
#include "level/core/gameplay_controller.h"
#include "level/core/level_seat.h"
#include "level/core/question_based_level.h"
#include "level/gameplay/character_list_view.h"
#include "level/modes/story_level_save_data.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace Game {
namespace {

using Data = StoryBasedLevelSaveData;

/// What a killed game leaves behind in the middle of the eighth level, and the next start.
struct InterruptedLevelTest : testing::Test {
  InterruptedLevelTest() {
    SDK::SaveManager::Load();
    GlobalSaveData::Level.SetAmount(8);
    GlobalSaveData::IsGameplayFinished = false;
    GlobalSaveData::LastGameBaseType = GameBaseType::StoryBased;
    Data::IsTutorialCompleted = true;
    // The two ids agree, so the level can be resumed; the last test makes them differ to have it
    // dropped.
    Data::_lastPlayedLevelId = Data::_virtualLevelId = "s1-008";
    Data::_remainingHealth = Data::_totalHealth = 2;
    const auto level = ReadLevelData(*Engine::ReadAsset("levels/s1-008.json"));
    for (const CharacterExport& character : level->levelExport.characters)
      if (!character.isPinnedLocation) waiting.push_back(character.characterId);
  }

  // Saving has to come before the game starts. The level belongs to that game, so the reference is
  // good until the game is reset or Resume runs again.
  QuestionBasedLevel& Resume() {
    SDK::SaveManager::SaveAllClasses();
    game.emplace();
    return dynamic_cast<QuestionBasedLevel&>(*Gameplay().GetMultipleLevelManager()->CurrentLevel());
  }
  GameplayController& Gameplay() const { return *AppManager::GetManager<GameplayController>(); }

  const Engine::OwnFolder folder;
  std::vector<std::string> waiting;
  // Empty at first, so that it starts once the save data is ready; declared last, so that it ends
  // before the folder goes.
  std::optional<PlayedGame> game;
};

TEST_F(InterruptedLevelTest, BringsBackWhoSatAndForgetsStrangers) {
  Data::_remainingHealth = 1;
  Data::_seatedCharacterList = {waiting[0], "999"};
  Data::_seatingInfos = {{waiting[0], "drop", 7}, {"999", "drop", 9}};
  Data::_autoSeatedCharacterId = waiting[1];                     // still on its way to the seat
  Data::_foundEmptySeats = {"1", "2", "3", "4", "5", "6", "7"};  // before an update
  Data::LevelTime = Data::StageTime = 12;
  const QuestionBasedLevel& level = Resume();
  // One sits by the saved list and one by the unfinished auto seat; the stranger 999 doesn't
  // count.
  EXPECT_EQ(level.GetWaitingCharacters().size(), waiting.size() - 2);
  // Saved empty seats must not close a seat that somebody who waits belongs to.
  EXPECT_TRUE(level.GetSeatForCharacter(waiting[2])->CanCharacterSnap());
  EXPECT_EQ(level.GetRemainingHealth(), 1);
  EXPECT_EQ(level.GetStartingHealth(), 2);
  EXPECT_GE(level.GetLevelTime(), 12);
  EXPECT_EQ(Data::_seatedCharacterList, (std::vector<std::string>{waiting[0], waiting[1]}));
  ASSERT_EQ(level.GetSeatingInfos().size(), 2u);
  EXPECT_EQ(level.GetSeatingInfos()[0], (SeatingInfo{waiting[0], "drop", 7}));
  EXPECT_EQ(level.GetSeatingInfos()[1].reason, "auto_seat");
  EXPECT_EQ(Gameplay().CurrentGameplayState(), GameplayState::UserControl);
}

TEST_F(InterruptedLevelTest, ThoseWhoWaitStandAsTheyStood) {
  const auto order = [] {
    std::vector<std::string> ids;
    const auto& window = UI::UIFrame::Instance()->GetScreen(UI::ScreenId::GameplayWindow)->Self();
    for (const auto* item : window.AllInChildren<UI::CharacterListItem>(false))
      ids.push_back(std::to_string(item->CharacterId()));
    return ids;
  };
  Resume();
  // The order on the screen is the measure here, not that of the file; taking one out must leave
  // the rest as they were.
  std::vector<std::string> expected = order();
  ASSERT_EQ(expected.size(), waiting.size());
  game.reset();
  Data::_seatedCharacterList = {waiting[1]};
  std::erase(expected, waiting[1]);
  Resume();
  EXPECT_EQ(order(), expected);
}

TEST_F(InterruptedLevelTest, EndsAgainWhereItHadEnded) {
  Data::_remainingHealth = 0;
  Data::FailCount = 1;
  EXPECT_TRUE(Resume().IsFinished());
  EXPECT_EQ(Gameplay().CurrentGameplayState(), GameplayState::Fail);
  // Still one: resuming a lost level doesn't count the fail again.
  EXPECT_EQ(Data::FailCount, 1);
}

TEST_F(InterruptedLevelTest, IsWonOnceWhenEverybodySat) {
  Data::_seatedCharacterList = waiting;
  EXPECT_TRUE(Resume().IsFinishedSuccessfully());
  EXPECT_EQ(GlobalSaveData::Level.Amount(), 9);
  EXPECT_TRUE(GlobalSaveData::IsGameplayFinished);
}

TEST_F(InterruptedLevelTest, GivesTheContinueThatWasPaidFor) {
  Data::_remainingHealth = 0;
  Data::FailCount = 2;
  // Paid for but not yet handed out; the flag is cleared with the giving, so the next start can't
  // give it again. After two fails the offer holds a hint, which has to be unlocked to come along.
  Data::_waitingForPlayOnGiven = true;
  BoosterSystemSaveData::SetBoosterLockStatus(BoosterType::Hint, false);
  EXPECT_EQ(Resume().GetRemainingHealth(), 2);
  EXPECT_EQ(Data::_remainingHealth, 2);
  EXPECT_FALSE(Data::_waitingForPlayOnGiven);
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), 1);
  EXPECT_EQ(Gameplay().CurrentGameplayState(), GameplayState::UserControl);
}

TEST_F(InterruptedLevelTest, IsForgottenWhenAnotherLevelStandsThereNow) {
  Data::_virtualLevelId = "s1-007";
  Data::_seatedCharacterList = waiting;
  SDK::SaveManager::SaveAllClasses();
  // Started without Resume, which needs a current level, while this game ends up in the menu.
  game.emplace();
  EXPECT_EQ(AppManager::CurrentAppState(), AppState::Menu);
  EXPECT_TRUE(Data::_seatedCharacterList.empty());
  EXPECT_TRUE(GlobalSaveData::IsGameplayFinished);
}

}  // namespace
}  // namespace Game
