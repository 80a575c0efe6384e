#include "level/core/gameplay_start_config.h"

#include "economy/multiplier_booster_manager.h"
#include "features/series/episode_based_level.h"
#include "features/series/multiple_series_save_data.h"
#include "level/modes/staged_level.h"
#include "level/league/seat_league_manager.h"

namespace Game {

GameplayStartConfig::GameplayStartConfig(const Options& options)
    : isRetry(options.isRetry),
      useHealth(options.useHealth),
      isGameStartedWithBonusLifeBooster(options.withBonusLifeBooster),
      withAutoSeat(options.withAutoSeatBooster) {
  SetStartedFrom(options.startedFrom);
}

void GameplayStartConfig::SetStartedFrom(std::string to) {
  startedFrom = std::move(to);
  startedFromSave = startedFrom == StartFromCrash || startedFrom == StartFromWithoutCrash;
}

bool GameplayStartConfig::IsMultiplierActiveNow() {
  return MultiplierBoosterManager::IsMultiplierBoosterActive() &&
         MultiplierBoosterRemoteConfig::IsMultiplierAvailable;
}

void GameplayStartConfig::SetMultiplierBoosterAgain() {
  withMultiplier = startedFromSave ? GetMultiplierFromSave() : IsMultiplierActiveNow();
  SetSavedMultiplierBoosterState(withMultiplier);
}

bool StagedBasedGameplayStartConfig::IsGameStartedWithAutoSeatBooster() const {
  const auto stage = stageLevelProperties.lock();
  return isRetry || !stage ? withAutoSeat : stage->isStageStartWithAutoSeat;
}

bool StoryGameplayStartConfig::GetMultiplierFromSave() const {
  return StoryBasedLevelSaveData::_isStartedWithMultipleBooster;
}

void StoryGameplayStartConfig::SetSavedMultiplierBoosterState(bool to) {
  StagedLevelSave::Of<StoryBasedLevelSaveData>().SetStartedWithMultiplier(to);
}

void SeriesBasedGameplayStartConfig::SetEpisode(std::string id) {
  episodeId = std::move(id);
  ForgetBoosters();
  useHealth = MultipleSeriesSaveHelper::GetEpisodeUnlockStatus(serieId, episodeId) != UnlockableStatus::Completed;
}

bool SeriesBasedGameplayStartConfig::GetMultiplierFromSave() const {
  return EpisodeBasedLevelSaveData::_isStartedWithMultipleBooster;
}

void SeriesBasedGameplayStartConfig::SetSavedMultiplierBoosterState(bool to) {
  EpisodeLevelSave::Get().SetStartedWithMultiplier(to);
}

bool SeatLeagueGameplayStartConfig::GetMultiplierFromSave() const {
  return SeatLeagueSaveData::_isStartedWithMultipleBooster;
}

void SeatLeagueGameplayStartConfig::SetSavedMultiplierBoosterState(bool to) {
  StagedLevelSave::Of<SeatLeagueSaveData>().SetStartedWithMultiplier(to);
}

}  // namespace Game
