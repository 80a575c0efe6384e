#pragma once

#include <boost/describe/class.hpp>

#include "level/modes/level_save.h"

namespace Game {

/// Of levels that may have several boards. The story and the seat league keep one each.
template <class Mode>
struct StagedLevelSaveData : LevelSaveData<Mode> {
  static inline int StageTime = 0;
  static inline std::string _virtualStageSessionID;
  /// What is on the board, and the entry of the queue that it came from.
  static inline std::string _lastPlayedLevelId, _virtualLevelId;
  /// Differ only between a won stage and the preparation of the next.
  static inline int CurrentStageIndex = 0, LastStageIndex = 0;
};

struct StoryBasedLevelSaveData : StagedLevelSaveData<StoryBasedLevelSaveData> {
  static inline bool IsTutorialCompleted = false;
  /// Which variant of a level is played.
  static inline int LevelCycleCount = 0;

  BOOST_DESCRIBE_CLASS(StoryBasedLevelSaveData, (),
                       (LevelTime, IsTutorialCompleted, LevelCycleCount, StageTime, _remainingHealth, _totalHealth,
                        FailCount, _acceptedPlayOnAdditionalLifeCount, _levelSessionID, _virtualStageSessionID,
                        _lastPlayedLevelId, _virtualLevelId, _seatedCharacterList, _characterNameList,
                        _seatingInfos, IsRetry, _isGameStartedWithBonusLifeBooster, _isStartedWithMultipleBooster,
                        _foundEmptySeats, _waitingForPlayOnGiven, _autoSeatedCharacterId, _premiumPlayOnClaimed,
                        CurrentStageIndex, LastStageIndex),
                       (), ())
};

class StagedLevelSave : public LevelSave {
 public:
  template <class Data>
  static StagedLevelSave& Of() {
    static StagedLevelSave save(Data{});
    return save;
  }

  void SaveTimes() override;

  /// A level begins anew.
  void ResetLevelData();
  /// A board of it begins; the names go on from one to the next.
  void ResetStageData(int remainingHealth, bool withBonusLife, int stage);

  int& stageTime;
  std::string &stageSessionId, &lastPlayedLevelId, &virtualLevelId;
  int &currentStageIndex, &lastStageIndex;

 private:
  template <class D>
  explicit StagedLevelSave(D data)
      : LevelSave(data),
        stageTime(D::StageTime),
        stageSessionId(D::_virtualStageSessionID),
        lastPlayedLevelId(D::_lastPlayedLevelId),
        virtualLevelId(D::_virtualLevelId),
        currentStageIndex(D::CurrentStageIndex),
        lastStageIndex(D::LastStageIndex) {}
};

}  // namespace Game
