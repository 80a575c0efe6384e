#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/data/ordered_map.h"
#include "level/core/level_data.h"
#include "sdk/core/save_manager.h"

namespace Game {

/// Everything of the level in play that must survive a closed or killed game. The story and the seat league keep
/// one each, under the same names.
template <class Mode>
struct StagedLevelSaveData {
  static inline int LevelTime = 0, StageTime = 0;
  static inline int _remainingHealth = 0, _totalHealth = 0;
  /// Lost attempts at this level, for the offers to go on.
  static inline int FailCount = 0;
  static inline int _acceptedPlayOnAdditionalLifeCount = 0;
  static inline std::string _levelSessionID, _virtualStageSessionID;
  /// What is on the board, and the entry of the queue that it came from.
  static inline std::string _lastPlayedLevelId, _virtualLevelId;
  static inline std::vector<std::string> _seatedCharacterList;
  static inline Engine::OrderedMap<int, std::string> _characterNameList;
  static inline std::vector<SeatingInfo> _seatingInfos;
  static inline bool IsRetry = false;
  static inline bool _isGameStartedWithBonusLifeBooster = false, _isStartedWithMultipleBooster = false;
  static inline std::vector<std::string> _foundEmptySeats;
  /// A continue was paid for and not yet given.
  static inline bool _waitingForPlayOnGiven = false;
  static inline std::string _autoSeatedCharacterId;
  static inline bool _premiumPlayOnClaimed = false;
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
                        _lastPlayedLevelId, _virtualLevelId, _seatedCharacterList, _characterNameList, _seatingInfos,
                        IsRetry, _isGameStartedWithBonusLifeBooster, _isStartedWithMultipleBooster, _foundEmptySeats,
                        _waitingForPlayOnGiven, _autoSeatedCharacterId, _premiumPlayOnClaimed, CurrentStageIndex,
                        LastStageIndex),
                       (), ())
};

/// The saved level of whichever mode is played. What is set here is written at once; the times with
/// whatever happens on the board, and every few seconds.
class StagedLevelSave {
 public:
  template <class Data>
  static StagedLevelSave& Of() {
    static StagedLevelSave save(Data{});
    return save;
  }

  /// Does nothing for an equal value.
  template <class T>
  void Set(T& field, const std::type_identity_t<T>& to) {
    if (field == to) return;
    field = to;
    SDK::SaveManager::SaveField(&field);
  }
  void SetStartedWithMultiplier(bool to) { Set(withMultiplier, to); }
  void SetHealth(int remaining, int total);
  void SaveTimes();
  void AddSeatedCharacter(const std::string& id) { AddOnce(seatedCharacters, id); }
  void AddFoundEmptySeat(const std::string& id) { AddOnce(foundEmptySeats, id); }
  void AddSeatingInfo(const SeatingInfo& info) { AddOnce(seatingInfos, info); }
  void AddCharacterName(int id, const std::string& name);
  /// Forgets seatings of characters that are not in the list; true when there were any.
  bool KeepOnlyCharacters(const std::vector<std::string>& ids);
  const SeatingInfo* FindSeating(const std::string& characterId) const;

  /// A level begins anew.
  void ResetLevelData();
  /// A board of it begins; the names go on from one to the next.
  void ResetStageData(int remainingHealth, bool withBonusLife, int stage);

  int &levelTime, &stageTime, &remainingHealth, &totalHealth, &failCount, &acceptedPlayOnAdditionalLifeCount;
  std::string &levelSessionId, &stageSessionId, &lastPlayedLevelId, &virtualLevelId, &autoSeatedCharacterId;
  std::vector<std::string>&seatedCharacters, &foundEmptySeats;
  Engine::OrderedMap<int, std::string>& characterNames;
  std::vector<SeatingInfo>& seatingInfos;
  bool &isRetry, &withBonusLifeBooster, &withMultiplier, &waitingForPlayOnGiven, &premiumPlayOnClaimed;
  int &currentStageIndex, &lastStageIndex;

 private:
  template <class D>
  explicit StagedLevelSave(D)
      : levelTime(D::LevelTime), stageTime(D::StageTime), remainingHealth(D::_remainingHealth),
        totalHealth(D::_totalHealth), failCount(D::FailCount),
        acceptedPlayOnAdditionalLifeCount(D::_acceptedPlayOnAdditionalLifeCount), levelSessionId(D::_levelSessionID),
        stageSessionId(D::_virtualStageSessionID), lastPlayedLevelId(D::_lastPlayedLevelId),
        virtualLevelId(D::_virtualLevelId), autoSeatedCharacterId(D::_autoSeatedCharacterId),
        seatedCharacters(D::_seatedCharacterList), foundEmptySeats(D::_foundEmptySeats),
        characterNames(D::_characterNameList), seatingInfos(D::_seatingInfos), isRetry(D::IsRetry),
        withBonusLifeBooster(D::_isGameStartedWithBonusLifeBooster), withMultiplier(D::_isStartedWithMultipleBooster),
        waitingForPlayOnGiven(D::_waitingForPlayOnGiven), premiumPlayOnClaimed(D::_premiumPlayOnClaimed),
        currentStageIndex(D::CurrentStageIndex), lastStageIndex(D::LastStageIndex),
        saveAll([] { SDK::SaveManager::SaveClass<D>(); }) {}

  template <class T>
  static void AddOnce(std::vector<T>& list, const T& item) {
    for (const T& known : list)
      if (known == item) return;
    list.push_back(item);
    SDK::SaveManager::SaveField(&list);
  }

  void (*saveAll)();
};

}  // namespace Game
