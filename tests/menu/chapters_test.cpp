/*
 * Checks who gets the chapters, when a chapter pays its reward and what is saved with it. Config
 * overrides are set before the game is constructed, so that it starts with them. Levels aren't
 * played: Win sends the progress signal that the chapter manager reacts to. Gold, chapter progress
 * and the saved state are then compared.
 */
#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "level/modes/chapter_system_manager.h"
#include "sdk/core/remote_config_source.h"
#include "sdk/core/save_manager.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace Game {
namespace {

using Save = ChapterSystemSaveData;

// Sends one signal per level, so a chapter can end between two of them.
void Win(int levels) {
  for (int i = 0; i < levels; ++i)
    Engine::Dispatch<ProgressEarned>(ProgressSignalMeta{ProgressItemType::StoryLevel, 1}, DiffInfo());
}

TEST(Chapters, BelongToThosePlayersWhoBeganWithThem) {
  const Engine::OwnFolder folder;
  SDK::RemoteConfigSource::Override("ChapterSystemAvailable", "false");
  PlayedGame game;
  auto& chapters = *AppManager::GetManager<ChapterSystemManager>();
  // Acts as a later config fetch for a player at the given level, and tells whether the chapters
  // are active afterwards.
  const auto arrive = [&](int level, bool available) {
    GlobalSaveData::Level.SetLevel(level);
    ChapterSystemRemoteConfigs::ChapterSystemAvailable = available;
    chapters.OnRemoteRefetchedAfterInitialize(RemoteFetchReason::Refetch);
    return chapters.ChapterSystemActive();
  };
  EXPECT_FALSE(arrive(5, true)) << "too late";
  EXPECT_TRUE(arrive(4, true));
  EXPECT_FALSE(arrive(6, false)) << "switched off";
  // Level 6 would be too late for a newcomer, but this player joined at level 4, and switching the
  // chapters off didn't undo that.
  EXPECT_TRUE(arrive(6, true)) << "and on again";
}

TEST(Chapters, AreRewardedOnceWhenTheirLastLevelIsWon) {
  const Engine::OwnFolder folder;
  SDK::RemoteConfigSource::Override("ChapterSystemAvailable", "true");
  // The first chapter takes two levels and pays 50 gold, the second takes three and pays nothing.
  SDK::RemoteConfigSource::Override(
      "ChapterSystemRewardsJson",
      R"([{"level":2,"rewards":[{"rewardType":"Consumable","itemType":0,"amount":50}]},{"level":3,"rewards":[]}])");
  PlayedGame game;
  const auto& chapters = *AppManager::GetManager<ChapterSystemManager>();
  const auto gold = GlobalSaveData::Gold.Amount();

  Win(1);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold);
  Win(1);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 50);
  EXPECT_EQ(chapters.CurrentChapter(), 2);
  // Reads the saved state back over the one in memory. Had only one of the two been saved, the
  // reward could be lost or paid twice.
  SDK::SaveManager::Load();
  EXPECT_EQ(Save::ChapterProgress, 0) << "the reward and its mark are saved together";
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 50);

  AppManager::Instance()->ChangeToMenuState({ReturnToMenuState::Win, {}});
  game.world.Run(2);
  EXPECT_EQ(UI::UIFrame::Instance()->GetCurrentWindowId(), UI::ScreenId::ChapterRewardPopup);

  Win(3);
  EXPECT_EQ(chapters.CurrentChapter(), 2) << "a chapter without a reward begins anew";
  EXPECT_EQ(Save::ChapterProgress, 0);

  Win(2);
  // Index 1 is the second chapter. Two of its three levels are won when it shrinks to one, so the
  // next win passes its end instead of meeting it exactly.
  Save::ChapterLevels[1] = 1;
  Win(1);
  EXPECT_EQ(Save::ChapterProgress, 0) << "it was shortened in the middle";
}

TEST(Chapters, BringALightBulbForAnEraserThatIsSwitchedOff) {
  const Engine::OwnFolder folder;
  SDK::RemoteConfigSource::Override("ChapterSystemAvailable", "true");
  SDK::RemoteConfigSource::Override("IsEraserBoosterEnabled", "false");
  // Item type 3 is the eraser that the line above switches off, so the reward has to arrive as a
  // hint booster.
  SDK::RemoteConfigSource::Override(
      "ChapterSystemRewardsJson",
      R"([{"level":1,"rewards":[{"rewardType":"Consumable","itemType":3,"amount":1}]}])");
  const PlayedGame game;
  const auto bulbs = GlobalSaveData::HintBooster.Amount();
  Win(1);
  EXPECT_EQ(GlobalSaveData::HintBooster.Amount(), bulbs + 1);
}

}  // namespace
}  // namespace Game
