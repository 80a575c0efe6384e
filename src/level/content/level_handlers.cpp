#include "level/content/level_handlers.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/reward_data.h"
#include "app/signals.h"
#include "level/content/level_download_service.h"
#include "features/daily_challenge/daily_challenge_manager.h"
#include "level/core/gameplay_controller.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_manager.h"

namespace Game {

std::vector<std::string> StoryBasedLevelHandler::GetLevelIds() const {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  if (!gameplay || !gameplay->GetStoryBasedLevelManager()) return {};
  using Remote = LevelAddressableRemoteData;
  const int level = static_cast<int>(GlobalSaveData::Level.Amount()), start = Remote::AddressableStartCachingLevel;
  const int count = level <= start ? start - level + 1 : Remote::AddressableMaxCachedStoryBasedLevelCount;
  return gameplay->GetStoryBasedLevelManager()->GetNextLevelIdsForAddressable(count);
}

void StoryBasedLevelHandler::SubscribeToGameEvents() {
  Listen<Common::ProgressEarned>(&StoryBasedLevelHandler::OnProgressEarned);
}

void StoryBasedLevelHandler::OnProgressEarned(const ProgressSignalMeta& progress) {
  if (progress.progressItemType == ProgressItemType::StoryLevel) LevelDownloadRequested();
}

std::vector<std::string> SeatLeagueLevelHandler::GetLevelIds() const {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  if (!gameplay || !gameplay->GetSeatLeagueManager()) return {};
  const auto& story = *gameplay->GetStoryBasedLevelManager();
  int count = LevelAddressableRemoteData::AddressableMaxCachedStoryBasedLevelCount;
  if (SeatLeagueSaveData::Status != LeagueStatus::Started)
    count -= story.TotalLevelCount() - story.CompletedLevelCount();
  return count > 0 ? gameplay->GetSeatLeagueManager()->GetNextLevelIdsForAddressable(count) : std::vector<std::string>();
}

void SeatLeagueLevelHandler::SubscribeToGameEvents() {
  Listen<Common::ProgressEarned>([this](const ProgressSignalMeta& progress) {
    if (progress.progressItemType == ProgressItemType::StoryLevel ||
        progress.progressItemType == ProgressItemType::SeatLeagueLevel)
      LevelDownloadRequested();
  });
}

std::vector<std::string> DailyChallengeHandler::GetLevelIds() const {
  const auto* daily = AppManager::GetManager<DailyChallengeManager>();
  if (!daily || !daily->Available() || daily->Locked()) return {};
  const std::string id = daily->GetNextLevelInfo().levelId;
  return id.empty() ? std::vector<std::string>() : std::vector{id};
}

void DailyChallengeHandler::SubscribeToGameEvents() {
  Listen<Common::LockChanged>([this](IUnlockable* const& changed) {
    const auto* daily = dynamic_cast<const DailyChallengeManager*>(changed);
    if (daily && !daily->Locked()) LevelDownloadRequested();
  });
}

std::vector<std::string> SeriesBasedLevelHandler::GetLevelIds() const {
  std::vector<std::string> ids;
  for (const std::string& id : MultipleSeriesSaveData::LastPlayedSerieOrder) {
    const SerieConfig* serie = MultipleSeriesConfigHelper::FindSerie(id);
    if (!serie || !MultipleSeriesConfigHelper::IsSerieActiveInQueue(id) ||
        MultipleSeriesSaveHelper::GetSerieUnlockStatus(id) != UnlockableStatus::Purchased)
      continue;
    for (const EpisodeConfig& episode : serie->episodes) ids.push_back(episode.id);
  }
  return ids;
}

void SeriesBasedLevelHandler::SubscribeToGameEvents() {
  Listen<Common::SerieUnlockStatusChanged>([this](const std::string&, UnlockableStatus status) {
    if (status == UnlockableStatus::Purchased) LevelDownloadRequested();
  });
}

}  // namespace Game
