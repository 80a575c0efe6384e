/*
 * Starts or resumes an episode and keeps the series' save in step with it. A fresh start resets
 * the save with the episode's ids and health, while a resumed one restores its health and isn't
 * reset here. Either way the base class prepares after that, and the music is then chosen by the
 * series' id. The saved episode id is also what the played level source reports for series.
 */
#include "features/series/episode_based_level.h"

#include <map>
#include <string>

#include "app/analytics/player_data.h"
#include "app/audio_manager.h"
#include "engine/data/register.h"
#include "level/core/board_parts.h"

namespace Game {
namespace {

const PlayedLevelSource episode({GameBaseType::SeriesBased},
                                [] { return PlayedLevel{.LevelId = EpisodeBasedLevelSaveData::_savedEpisodeID}; });

/// The music of a series has its id, but for those whose piece was named before them.
std::string MusicOf(const std::string& serieId) {
  // An id without an entry is itself the name: "GOT" gives "ThroneGames", others come back
  // unchanged.
  static const std::map<std::string, std::string> Others{
      {"Murder", "FindTheMurderer"}, {"LOTR", "KingOfTheRings"},      {"GOT", "ThroneGames"},
      {"Cheating", "ForbiddenLove"}, {"Hollywood", "HollywoodStory"}, {"Christmas", "ChristmasStory"}};
  const auto other = Others.find(serieId);
  return other == Others.end() ? serieId : other->second;
}

}  // namespace

SAVED_CLASS(EpisodeBasedLevelSaveData)
COMPONENT(EpisodeBasedLevel)

void EpisodeLevelSave::Reset(const EpisodeBasedLevelProperties& episode, int health, bool withBonusLife) {
  using Save = EpisodeBasedLevelSaveData;
  ForgetAttempts();
  ForgetSeatings(health, withBonusLife);
  characterNames.Clear();
  Save::_savedSerieID = episode.serieId;
  Save::_savedEpisodeID = episode.levelId;
  Save::_episodeIndex = episode.episodeIndex;
  saveAll();
}

void EpisodeBasedLevel::OnLevelPrepared() {
  const auto& episode = static_cast<const EpisodeBasedLevelProperties&>(Properties());
  PrepareEndConditions();
  if (IsResumed()) {
    RestoreHealth();
  } else {
    // The hearts come first, because the reset below stores the remaining health.
    AddStartHearts();
    EpisodeLevelSave::Get().Reset(episode, GetRemainingHealth(), IsStartWithBonusLife());
  }
  SavedLevel::OnLevelPrepared();
  MusicController::SetCurrentInGameAudioData(FindAudioData(MusicOf(episode.serieId)));
}

}  // namespace Game
