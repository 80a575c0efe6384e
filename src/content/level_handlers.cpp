/*
 * Picks the story levels whose content is wanted ahead, and asks for another download whenever a
 * story level comes in as earned progress. How many ids it wants depends on the player's level and
 * on remote limits.
 */
#include "content/level_handlers.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/reward_data.h"
#include "app/signals.h"
#include "content/level_download_service.h"
#include "level/core/gameplay_controller.h"
#include "level/modes/story_based_level_manager.h"

namespace Game {

std::vector<std::string> StoryBasedLevelHandler::GetLevelIds() const {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  if (!gameplay || !gameplay->GetStoryBasedLevelManager()) return {};
  using Remote = LevelAddressableRemoteData;
  const int level = static_cast<int>(GlobalSaveData::Level.Amount()), start = Remote::AddressableStartCachingLevel;
  // Up to the start level the count reaches through that level itself: at level 3 with a start of
  // 10 it is 10 - 3 + 1 = 8. Beyond the start the fixed maximum holds.
  const int count = level <= start ? start - level + 1 : Remote::AddressableMaxCachedStoryBasedLevelCount;
  return gameplay->GetStoryBasedLevelManager()->GetNextLevelIdsForAddressable(count);
}

void StoryBasedLevelHandler::SubscribeToGameEvents() {
  Listen<Common::ProgressEarned>(&StoryBasedLevelHandler::OnProgressEarned);
}

void StoryBasedLevelHandler::OnProgressEarned(const ProgressSignalMeta& progress) {
  if (progress.progressItemType == ProgressItemType::StoryLevel) LevelDownloadRequested();
}

}  // namespace Game
