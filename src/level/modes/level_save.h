#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "engine/data/ordered_map.h"
#include "level/core/level_data.h"
#include "sdk/core/save_manager.h"

namespace Game {

/// Everything of the level in play that must survive a closed or killed game. Each mode keeps one, under the same
/// names.
template <class Mode>
struct LevelSaveData {
  static inline int LevelTime = 0;
  static inline int _remainingHealth = 0, _totalHealth = 0;
  /// Lost attempts at this level, for the offers to go on.
  static inline int FailCount = 0;
  static inline int _acceptedPlayOnAdditionalLifeCount = 0;
  static inline std::string _levelSessionID;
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
};

/// The saved level of whichever mode is played. What is set here is written at once; the times with whatever
/// happens on the board, and every few seconds.
class LevelSave {
 public:
  /// Does nothing for an equal value.
  template <class T>
  void Set(T& field, const std::type_identity_t<T>& to) {
    if (field == to) return;
    field = to;
    SDK::SaveManager::SaveField(&field);
  }
  void SetStartedWithMultiplier(bool to) { Set(withMultiplier, to); }
  void SetHealth(int remaining, int total);
  virtual void SaveTimes() { SDK::SaveManager::SaveField(&levelTime); }
  void AddSeatedCharacter(const std::string& id) { AddOnce(seatedCharacters, id); }
  void AddFoundEmptySeat(const std::string& id) { AddOnce(foundEmptySeats, id); }
  void AddSeatingInfo(const SeatingInfo& info) { AddOnce(seatingInfos, info); }
  void AddCharacterName(int id, const std::string& name);
  /// Forgets seatings of characters that are not in the list; true when there were any.
  bool KeepOnlyCharacters(const std::vector<std::string>& ids);
  const SeatingInfo* FindSeating(const std::string& characterId) const;

  int &levelTime, &remainingHealth, &totalHealth, &failCount, &acceptedPlayOnAdditionalLifeCount;
  std::string &levelSessionId, &autoSeatedCharacterId;
  std::vector<std::string>&seatedCharacters, &foundEmptySeats;
  Engine::OrderedMap<int, std::string>& characterNames;
  std::vector<SeatingInfo>& seatingInfos;
  bool &isRetry, &withBonusLifeBooster, &withMultiplier, &waitingForPlayOnGiven, &premiumPlayOnClaimed;

 protected:
  template <class D>
  explicit LevelSave(D)
      : levelTime(D::LevelTime),
        remainingHealth(D::_remainingHealth),
        totalHealth(D::_totalHealth),
        failCount(D::FailCount),
        acceptedPlayOnAdditionalLifeCount(D::_acceptedPlayOnAdditionalLifeCount),
        levelSessionId(D::_levelSessionID),
        autoSeatedCharacterId(D::_autoSeatedCharacterId),
        seatedCharacters(D::_seatedCharacterList),
        foundEmptySeats(D::_foundEmptySeats),
        characterNames(D::_characterNameList),
        seatingInfos(D::_seatingInfos),
        isRetry(D::IsRetry),
        withBonusLifeBooster(D::_isGameStartedWithBonusLifeBooster),
        withMultiplier(D::_isStartedWithMultipleBooster),
        waitingForPlayOnGiven(D::_waitingForPlayOnGiven),
        premiumPlayOnClaimed(D::_premiumPlayOnClaimed),
        saveAll([] { SDK::SaveManager::SaveClass<D>(); }) {}
  ~LevelSave() = default;

  /// These change the fields only; `saveAll` follows.
  void ForgetAttempts();
  void ForgetSeatings(int health, bool withBonusLife);

  void (*saveAll)();

 private:
  template <class T>
  static void AddOnce(std::vector<T>& list, const T& item) {
    for (const T& known : list)
      if (known == item) return;
    list.push_back(item);
    SDK::SaveManager::SaveField(&list);
  }
};

}  // namespace Game
