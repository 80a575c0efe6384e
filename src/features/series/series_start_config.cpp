#include "features/series/series_start_config.h"

#include "features/series/episode_based_level.h"
#include "features/series/multiple_series_save_data.h"

namespace Game {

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

}  // namespace Game
