/*
 * Holds what is saved of an episode and ties the levels of a series to it. The fields are static,
 * so there is one saved episode at a time, shared by whatever reads them. EpisodeLevelSave is a
 * single object made on first use, and the level hands it to its base class through Save().
 */
#pragma once

#include "features/series/episode_based_level_properties.h"
#include "level/modes/saved_level.h"

namespace Game {

struct EpisodeBasedLevelSaveData : LevelSaveData<EpisodeBasedLevelSaveData> {
  /// Episodes that were won, also those that were won again.
  static inline int CompletedLevelCount = 0;
  /// Of the level in play, or the last one.
  static inline bool IsLastPlayedEpisodeAlreadyCompleted = false;
  static inline std::string _savedSerieID, _savedEpisodeID;
  // Starts at -1, which no episode has, as places count from 0.
  static inline int _episodeIndex = -1;

  // The list of bases is empty, so inherited fields such as LevelTime are named here directly. A
  // field left out isn't seen by code that walks the description.
  BOOST_DESCRIBE_CLASS(EpisodeBasedLevelSaveData, (),
                       (LevelTime, CompletedLevelCount, IsLastPlayedEpisodeAlreadyCompleted, _remainingHealth,
                        _totalHealth, FailCount, _acceptedPlayOnAdditionalLifeCount, _levelSessionID,
                        _seatedCharacterList, _characterNameList, _seatingInfos, _foundEmptySeats, IsRetry,
                        _savedSerieID, _savedEpisodeID, _episodeIndex, _isGameStartedWithBonusLifeBooster,
                        _isStartedWithMultipleBooster, _waitingForPlayOnGiven, _autoSeatedCharacterId,
                        _premiumPlayOnClaimed),
                       (), ())
};

class EpisodeLevelSave : public LevelSave {
 public:
  static EpisodeLevelSave& Get() {
    static EpisodeLevelSave save;
    return save;
  }
  /// An episode begins anew.
  void Reset(const EpisodeBasedLevelProperties& episode, int health, bool withBonusLife);

 private:
  EpisodeLevelSave() : LevelSave(EpisodeBasedLevelSaveData()) {}
};

/// An episode of a series.
class EpisodeBasedLevel : public SavedLevel {
 protected:
  LevelSave& Save() const override { return EpisodeLevelSave::Get(); }
  void OnLevelPrepared() override;
  BOOST_DESCRIBE_CLASS(EpisodeBasedLevel, (SavedLevel), (), (), ())
};

}  // namespace Game
