#include "level/win_reward.h"

#include <algorithm>
#include <limits>

#include "app/app_manager.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "level/core/gameplay_controller.h"
#include "level/core/level_result.h"
#include "level/modes/daily_challenge_level_properties.h"
#include "level/modes/story_based_level.h"
#include "sdk/core/save_manager.h"

namespace Game {

SAVED_CLASS(WinRewardSaveData)
COMPONENT(WinReward)

using Save = WinRewardSaveData;
using SDK::SaveManager;

namespace {

int GoldOf(const LevelBase* level) {
  const auto* played = dynamic_cast<const QuestionBasedLevel*>(level);
  if (!played) return 0;
  if (const auto* daily = dynamic_cast<const DailyChallengeLevelProperties*>(&played->Properties()))
    return daily->coinRewardAmount;
  const auto* story = dynamic_cast<const StoryBasedLevelProperties*>(&played->Properties());
  // Lessons pay nothing.
  return story && story->gameBaseType != GameBaseType::StoryBasedTutorial ? story->rewardAmount : 0;
}

}  // namespace

void WinReward::OnCreate() {
  // It is told inside the write that counts the level as won.
  Listen<Common::GameplayFinishedCompletely>([](const LevelResultDataContainer& result) {
    if (result.isSuccess) Keep(result);
  });
  Listen<Common::GetReadyBeforeReturnToMenu>([] { TakeAsItIs(); });
}

void WinReward::Keep(const LevelResultDataContainer& result) {
  const int gold = GoldOf(AppManager::GetManager<GameplayController>()->GetMultipleLevelManager()->CurrentLevel());
  SaveManager::SaveTogether([&] {
    TakeAsItIs();
    Save::gold = std::max(0, gold);
    Save::levelId = result.levelId;
    Save::levelIndex = result.levelIndex;
    SaveManager::SaveClass<Save>();
  });
}

bool WinReward::Take(int times, DiffReasonAction how) {
  if (Save::gold <= 0) return false;
  SaveManager::SaveTogether([&] {
    const std::int64_t amount = static_cast<std::int64_t>(std::exchange(Save::gold, 0)) * std::max(1, times);
    SaveManager::SaveField(&Save::gold);
    const int given = static_cast<int>(std::min<std::int64_t>(amount, std::numeric_limits<int>::max()));
    GiveReward(ConsumableRewardData(ConsumableItemType::Gold, given),
               DiffInfo{DiffReason::level_end, how, Save::levelId, Save::levelIndex});
  });
  return true;
}

}  // namespace Game
