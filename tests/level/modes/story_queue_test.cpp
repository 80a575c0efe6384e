/*
 * Checks which level the story queue gives for a player's level, cycle and stage, and how hard the
 * coming levels are marked. Load wraps queue entries in JSON and lets the manager read them, and
 * Next sets the player's position before it asks. Level 2 belongs to the first entry of the queue.
 */
#include <gtest/gtest.h>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/running_game.h"
#include "level/core/gameplay_controller.h"
#include "level/modes/story_based_level_manager.h"
#include "level/modes/story_level_save_data.h"

namespace Game {
namespace {

using Config = StoryBasedRemoteConfig;
using Save = StoryBasedLevelSaveData;

struct StoryQueueTest : testing::Test {
  // The config texts are static, so they are emptied for whichever test comes next.
  ~StoryQueueTest() {
    Config::StoryBasedLevelQueueJson = Config::StoryBasedABLevelOverridesJson = Config::HardTagLevels =
        Config::VeryHardTagLevels = "";
  }
  void Load(std::string_view queue) {
    Config::StoryBasedLevelQueueJson = R"({"id":"season1","queue":[)" + std::string(queue) + "]}";
    Story().OnRemoteConfigLoaded();
  }
  StoryBasedLevelManager& Story() const {
    return *AppManager::GetManager<GameplayController>()->GetStoryBasedLevelManager();
  }
  std::string Next(int level, int cycle = 0, int stage = 0) const {
    GlobalSaveData::Level.SetAmount(level);
    Save::LevelCycleCount = cycle;
    Save::CurrentStageIndex = stage;
    return Story().GetNextLevelId();
  }
  RunningGame game;
};

TEST_F(StoryQueueTest, GivesVariantsAndBoardsInTurn) {
  Load(R"~("a_b_c","S(x, y ,z)","T()")~");
  EXPECT_EQ(Next(2), "a");
  // Underscores separate variants, chosen by the cycle: 4 modulo 3 is 1, the second one.
  EXPECT_EQ(Next(2, 4), "b");
  // Level 3 has the second entry, whose boards are chosen by the stage: 4 modulo 3 gives "y",
  // without the spaces around it.
  EXPECT_EQ(Next(3, 0, 4), "y");
  EXPECT_EQ(Next(4), "T()");  // without boards it is a level's name
  EXPECT_EQ(Next(5), "a");    // round again
  EXPECT_TRUE(Story().IsCompleted());
  GlobalSaveData::Level.SetAmount(2);
  EXPECT_EQ(Story().GetNextLevelIdsForAddressable(2), (std::vector<std::string>{"a", "b", "c", "x", "y", "z"}));
}

TEST_F(StoryQueueTest, IgnoresWhatMakesNoSense) {
  Load("");
  EXPECT_EQ(Story().TotalLevelCount(), 300);  // those that came with the game
  // The keys are level numbers. Three entries cover the levels 2 to 4, so 0, 1 and 5 match nothing
  // and only level 2 is replaced.
  Config::StoryBasedABLevelOverridesJson = R"({"0":"no","1":"no","2":"x","5":"no"})";
  Load(R"("a","b","c")");
  EXPECT_EQ(Next(2), "x");
  EXPECT_EQ(Next(3), "b");
  GlobalSaveData::Level.SetAmount(5);
  Load(R"("a")");  // a shorter queue is finished, and takes no level away
  EXPECT_TRUE(Story().IsCompleted());
  EXPECT_EQ(GlobalSaveData::Level.Amount(), 5);
}

TEST_F(StoryQueueTest, GoesOnWithTheLastStepOfHardLevels) {
  const auto hard = [&](const char* tags, const char* veryHard = "99") {
    Config::HardTagLevels = tags;
    Config::VeryHardTagLevels = veryHard;
    Load(R"("1","2","3","4","5","6","7","8","9","10")");
    GlobalSaveData::Level.SetAmount(2);
    std::string marks;
    // The mark at index i stands for level i + 2, since the player is at level 2.
    for (const LevelDifficulty level : Story().GetNextLevelsDifficulties(11))
      marks += level == LevelDifficulty::Normal ? '.' : level == LevelDifficulty::Hard ? 'h' : 'V';
    return marks;
  };
  // The last two tags are 2 apart, so 7, 9 and 11 follow 3 and 5.
  EXPECT_EQ(hard("3,5"), ".h.h.h.h.h.");
  EXPECT_EQ(hard("4"), "..h........");
  EXPECT_EQ(hard("10,10"), "........h..");  // no step to go on with
  // "x" is dropped and the space ignored. The step from 5 to 8 then leads on to 11.
  EXPECT_EQ(hard("x,5, 8"), "...h..h..h.");
  EXPECT_EQ(hard("4,8", "8"), "..h...h....");  // who is hard stays so
}

}  // namespace
}  // namespace Game
