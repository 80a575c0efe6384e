#include "features/series/episode_based_level.h"

#include "app/analytics/player_data.h"
#include "app/audio_manager.h"
#include "engine/data/register.h"
#include "level/core/board_parts.h"

namespace Game {
namespace {

const PlayedLevelSource episode({GameBaseType::SeriesBased},
                                [] { return PlayedLevel{.LevelId = EpisodeBasedLevelSaveData::_savedEpisodeID}; });

}  // namespace

SAVED_CLASS(EpisodeBasedLevelSaveData)
COMPONENT(EpisodeBasedLevel)

void EpisodeLevelSave::Reset(const EpisodeBasedLevelProperties& episode, int health, bool withBonusLife) {
  using Data = EpisodeBasedLevelSaveData;
  ForgetAttempts();
  ForgetSeatings(health, withBonusLife);
  characterNames.Clear();
  Data::_savedSerieID = episode.serieId;
  Data::_savedEpisodeID = episode.levelId;
  Data::_episodeIndex = episode.episodeIndex;
  saveAll();
}

void EpisodeBasedLevel::OnLevelPrepared() {
  const auto& episode = static_cast<const EpisodeBasedLevelProperties&>(Properties());
  PrepareEndConditions();
  if (IsResumed()) {
    RestoreHealth();
  } else {
    AddStartHearts();
    EpisodeLevelSave::Get().Reset(episode, GetRemainingHealth(), IsStartWithBonusLife());
  }
  SavedLevel::OnLevelPrepared();
  MusicController::SetCurrentInGameAudioData(FindAudioData(episode.serieId));
}

}  // namespace Game
