/*
 * Holds booster data in layers: the configured values, the remote switches and overrides, the
 * specs that screens read, and the player's saved state. The configuration is a plain list
 * searched by type, while the remote and saved parts are static and so shared by the whole
 * program. Saved state is changed through setters that also write it, and all of its accessors for
 * a single booster meet in one private lookup.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "app/unlock_conditions.h"
#include "engine/core/date_time.h"
#include "engine/data/ordered_map.h"

namespace Game {

/// How the board darkens while a booster waits for a target.
NAMED_ENUM(BlackScreenMode, None = 0, All = 1, Filled = 2, Empty = 3)

/// What one booster costs and gives, as the configuration says it.
struct BoosterConfigData {
  // An entry left at None is found by Find only when None itself is asked for.
  Game::BoosterType boosterType = Game::BoosterType::None;
  int unlockRewardCount = 1;
  /// For an advertisement.
  int rvRewardCount = 1, rvDailyLimit = 0, rvDailyIntervalInMinute = 0;
  /// For coins.
  int purchaseRewardCount = 3, purchasePrice = 300;
  std::string unlockConditionJson;

  // Parses on every call and keeps nothing here, so a changed unlockConditionJson counts from the
  // next call on. Hold on to the result where it is needed often.
  UnlockConditionsToBeOrd UnlockConditions() const {
    return UnlockConditionsToBeOrd::FromJson(unlockConditionJson);
  }
  // Lists the fields for code that walks them by name. A new field must be added here as well, or
  // such code won't see it.
  BOOST_DESCRIBE_CLASS(BoosterConfigData, (),
                       (boosterType, unlockRewardCount, rvRewardCount, rvDailyLimit, rvDailyIntervalInMinute,
                        purchaseRewardCount, purchasePrice, unlockConditionJson),
                       (), ())
};

struct BoosterSystemConfig {
  std::vector<BoosterConfigData> boosterList;
  BoosterConfigData* Find(BoosterType type);
  BOOST_DESCRIBE_CLASS(BoosterSystemConfig, (), (boosterList), (), ())
};

/// A booster as screens know it.
struct BoosterSpecs {
  // The member has the same name as its type, so the type needs the Game:: in front; inside this
  // struct the plain name means the member.
  Game::BoosterType BoosterType = Game::BoosterType::None;
  Game::BlackScreenMode BlackScreenMode = Game::BlackScreenMode::None;
  bool IsDescriptionAvailableInGameScreen = false;
  /// Chosen before the level.
  bool IsPreBooster = false;
  // Specs that nobody has filled in ask for story level 10000, so a real condition has to be
  // assigned for a booster to come earlier.
  UnlockCondition Unlock{UnlockConditionType::StoryLevel, 10000};
  // The amounts, limits and price from here on start with the same numbers as in BoosterConfigData
  // (1, 1, 0, 0, 3 and 300). Change both together, or specs and configuration will differ where
  // nothing is set.
  int UnlockRewardAmount = 1;
  int RewardAmountByRewardedAd = 1, RvDailyLimit = 0, RvDailyIntervalInMinute = 0;
  int PurchaseRewardAmount = 3, PurchasePrice = 300;
};

/// The boosters as they ship.
struct BoosterSystemDefaults {
  std::string configJson;
  BOOST_DESCRIBE_CLASS(BoosterSystemDefaults, (), (configJson), (), ())
};

struct BoosterSystemRemoteConfig {
  static inline int RewardedBoosterAmount = 1;
  static inline std::string BoosterSystemConfigJson;
  /// An idle player is pointed to the boosters only with so few hearts left.
  static inline int HintHighlightMaxLives = 1;
  static inline bool IsEraserBoosterEnabled = true;
  // A further booster with an override needs a field here, a case in
  // GetUnlockRewardCountOverrideByType and an entry in the description below. Without the case the
  // lookup answers -1, whatever the field holds.
  static inline int HintUnlockRewardCountOverride = -1, EraserUnlockRewardCountOverride = -1,
                    BonusLifeUnlockRewardCountOverride = -1, AutoSeatUnlockRewardCountOverride = -1;
  static inline std::string HintUnlockConditionJsonOverride, EraserUnlockConditionJsonOverride,
      BonusLifeUnlockConditionJsonOverride, AutoSeatUnlockConditionJsonOverride;
  static inline bool InGameBoostersTutorialActive = false;
  static inline int HintTutorialCharacterId = 68, EraseTutorialQuestionIndex = 2;

  // Only the eraser can be switched off. For any other type, None included, the first half is
  // already true and the flag isn't looked at.
  static bool IsEnabled(BoosterType type) { return type != BoosterType::Eraser || IsEraserBoosterEnabled; }
  static int GetUnlockRewardCountOverrideByType(BoosterType type);
  static const std::string& GetUnlockConditionJsonOverrideByType(BoosterType type);

  BOOST_DESCRIBE_CLASS(BoosterSystemRemoteConfig, (),
                       (RewardedBoosterAmount, BoosterSystemConfigJson, HintHighlightMaxLives,
                        IsEraserBoosterEnabled, HintUnlockRewardCountOverride, EraserUnlockRewardCountOverride,
                        BonusLifeUnlockRewardCountOverride, AutoSeatUnlockRewardCountOverride,
                        HintUnlockConditionJsonOverride, EraserUnlockConditionJsonOverride,
                        BonusLifeUnlockConditionJsonOverride, AutoSeatUnlockConditionJsonOverride,
                        InGameBoostersTutorialActive, HintTutorialCharacterId, EraseTutorialQuestionIndex),
                       (), ())
};

// The defaults are the state of a booster the player hasn't touched: locked, not announced, no
// rewarded uses.
struct BoosterSaveData {
  bool isUnlockNotified = false, isUnlocked = false;
  int dailyRewardedUsage = 0;
  // Goes back to its default with each daily reset, so a wait doesn't carry over into the next
  // day.
  Engine::DateTime lastTimeDailyRewardedUsage;
  bool isFreeRewardGiven = false, isTutorialStartedAndNotCompleted = false;
  BOOST_DESCRIBE_CLASS(BoosterSaveData, (),
                       (isUnlockNotified, isUnlocked, dailyRewardedUsage, lastTimeDailyRewardedUsage,
                        isFreeRewardGiven, isTutorialStartedAndNotCompleted),
                       (), ())
};

/// What the player has done with each booster. Every change is saved at once.
struct BoosterSystemSaveData {
  // The key is the number of the BoosterType. Renumbering that enum would attach saved progress to
  // a different booster.
  static inline Engine::OrderedMap<int, BoosterSaveData> BoosterSaveDataDict;
  /// The local day for which rewarded uses are counted.
  static inline Engine::DateTime LastDailyRewardedResetTime;

  static bool IsBoosterUnlocked(BoosterType type) { return Get(type).isUnlocked; }
  static void SetBoosterLockStatus(BoosterType type, bool locked);
  static bool IsFreeRewardGiven(BoosterType type) { return Get(type).isFreeRewardGiven; }
  static void SetFreeRewardGiven(BoosterType type, bool to);
  static bool IsTutorialStartedAndNotCompleted(BoosterType type) {
    return Get(type).isTutorialStartedAndNotCompleted;
  }
  static void SetIsTutorialStartedAndNotCompleted(BoosterType type, bool to);
  static bool IsBoosterUnlockNotified(BoosterType type) { return Get(type).isUnlockNotified; }
  static void SetBoosterUnlockNotifyStatus(BoosterType type, bool to);
  // A type stays in this list until SetBoosterUnlockNotifyStatus is called with true for it;
  // asking for the list marks nothing.
  static std::vector<BoosterType> UnlockedButNotNotified();

  // More than a plain read: on the first call of a new day it zeroes the counters of all boosters
  // and saves them.
  static int GetDailyRewardedUsage(BoosterType type);
  static Engine::DateTime GetDailyLastRewardedUsageDateTime(BoosterType type);
  static void IncreaseDailyRewardedUsage(BoosterType type, bool keepTime = false);
  /// Whether another rewarded use is due.
  static bool IsInRvInterval(BoosterType type, int intervalInMinutes);

  BOOST_DESCRIBE_CLASS(BoosterSystemSaveData, (), (BoosterSaveDataDict, LastDailyRewardedResetTime), (), ())

 private:
  // Gives a live reference into the dictionary. A change made through it isn't written until the
  // caller saves the class.
  static BoosterSaveData& Get(BoosterType type) { return BoosterSaveDataDict[static_cast<int>(type)]; }
  // The methods for daily counts call this themselves, so callers have no order to keep.
  static void CheckAndResetDailyRewardUsage();
};

}  // namespace Game
