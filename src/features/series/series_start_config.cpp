/*
 * Holds what a game of an episode starts with, and decides by the saved status whether it costs
 * health.
 */
#include "features/series/series_start_config.h"

#include "features/series/episode_based_level.h"
#include "features/series/multiple_series_save_data.h"

namespace Game {

SeriesBasedGameplayStartConfig::SeriesBasedGameplayStartConfig(const Options& options, std::string serieId,
                                                               std::string episodeId)
    : GameplayStartConfig(options), serieId(std::move(serieId)), episodeId(std::move(episodeId)) {
  // Comes after both ids are set, because IsWon reads them.
  useHealth = !IsWon();
}

bool SeriesBasedGameplayStartConfig::IsWon() const {
  // Asks the save each time, so the answer changes once the episode is won.
  return MultipleSeriesSaveHelper::GetEpisodeUnlockStatus(serieId, episodeId) == UnlockableStatus::Completed;
}

void SeriesBasedGameplayStartConfig::SetEpisode(std::string id) {
  episodeId = std::move(id);
  ForgetBoosters();
  // Decided again for the new id: going from a completed episode to an unfinished one turns health
  // back on.
  useHealth = !IsWon();
}

bool SeriesBasedGameplayStartConfig::GetMultiplierFromSave() const {
  return EpisodeBasedLevelSaveData::_isStartedWithMultipleBooster;
}

void SeriesBasedGameplayStartConfig::SetSavedMultiplierBoosterState(bool to) {
  EpisodeLevelSave::Get().SetStartedWithMultiplier(to);
}

}  // namespace Game
