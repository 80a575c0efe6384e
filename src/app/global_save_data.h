#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <type_traits>

#include "app/items.h"
#include "engine/data/ordered_map.h"

namespace Game {

/// What the whole game knows of the player. Items save themselves; everything else is set with `Set`.
///
///   if (GlobalSaveData::Gold.Use(price, {DiffReason::store, DiffReasonAction::buy})) …
///   GlobalSaveData::Set(GlobalSaveData::IsGameplayFinished, true);
struct GlobalSaveData {
  // Items
  static inline ConsumableItem Gold;
  static inline PlayerHealth Health;
  static inline ConsumableItem SkipIt;
  static inline ConsumableItem HintBooster;
  static inline ConsumableItem EraserBooster;
  static inline InfiniteConsumableItem AutoSeatBooster;
  static inline InfiniteConsumableItem BonusLifeBooster;
  static inline MultiplierBoosterItem MultiplierBooster;
  static inline ConsumableItem CauldronTicket;
  static inline ConsumableItem ClueHuntTicket;
  static inline ConsumableItem BrickBreakerTicket;
  static inline ConsumableItem SecretRecipeTicket;
  static inline ConsumableItem CarnivalCatchTicket;

  static inline LevelItem Level;
  static inline ProgressItem Star;
  static inline TemporaryProgressItem Crown;
  static inline TemporaryProgressItem Badge;
  static inline TemporaryProgressItem WeeklyLeaderboardItem;
  static inline RaceItem Race;

  // The level in play, for a start after a crash
  /// False while a level runs.
  static inline bool IsGameplayFinished = true;
  /// The `GameBaseType` of a level to go on with; -1: none.
  static inline int GameTypeBeforeCrash = -1;
  static inline bool IsUserStayInFailPopup = false;
  /// The game was paused when it ended: it was closed, and did not crash.
  static inline bool IsGamePausedIntentionally = false;
  static inline GameBaseType LastGameBaseType = GameBaseType::StoryBased;
  static inline std::string LastGameId;
  static inline int LastPlacedCharacterCount = 0;

  // Counts
  /// -1 until the first is counted.
  static inline std::int64_t TotalPlayedStoryBasedLevelCount = -1;
  static inline std::int64_t TotalStartedLevelCount = 0;
  /// Of the story's or the league's level that is played; 0 once it is won.
  static inline int TryCountOnLastSagaLevel = 0;
  static inline int WinStreakCount = 0, WinStreakCountForGift = 0, WinStreakLastCountForGift = 0;
  static inline bool WinStreakGiftRequestResetAnimation = false;
  /// Lost and not continued, by level id; "All" counts every level.
  static inline Engine::OrderedMap<std::string, int> LevelAttemptCountsWithoutPlayOn;

  // Sessions
  /// 1 in the first.
  static inline int AppSessionCount = 0;
  /// 0 in the first of a day.
  static inline int NthSessionOfTheDay = 0;
  /// Seconds.
  static inline std::int64_t TotalPlayTime = 0;
  /// When the game was left, UTC; Min: never.
  static inline Engine::DateTime GamePausedTime = Engine::DateTime::Min;
  /// Local.
  static inline Engine::DateTime LastSessionDate = Engine::DateTime::Min;
  /// The last day that was played to its end, local.
  static inline Engine::DateTime PreviousPlayedDate = Engine::DateTime::Min;

  // Settings
  static inline bool IsMusicEnabled = true, IsSoundEnabled = true, IsHapticEnabled = true;
  static inline bool IsNotificationEnabled = true;

  static inline bool IsHighlightCharacterTutorialPassed = false, IsZoomPinchTutorialPassed = false;

  // Continues for an advertisement
  static inline int CoinEcoPlayOnDailyRvLimit = 0;
  static inline Engine::DateTime CoinEcoPlayOnDailyRvResetTime = Engine::DateTime::Min;
  static inline Engine::DateTime LastTimeUsedPlayOnRv = Engine::DateTime::Min;  // Min: none today

  static inline bool IsFirstSessionGoldGiven = false;

  /// Sets one of the values above; the class is saved at the end of the frame.
  template <class T>
  static void Set(T& field, const std::type_identity_t<T>& to) {
    if (field == to) return;
    field = to;
    HandleValueChange();
  }
  static void HandleValueChange();

  /// There is no level to go on with.
  static void ForgetInterruptedLevel();
  /// An empty id is ignored.
  static void IncreaseLevelAttemptCountsWithoutPlayOn(std::string_view levelId);
  static void RemoveIdFromLevelAttemptCountsWithoutPlayOn(std::string_view levelId);
  /// A booster was unlocked: the unlimited minutes that were earned before begin now.
  static void TryAddInfiniteMinutesOnUnlock(BoosterType booster);

  /// On a new day the count is first filled up again.
  static int GetRemainingCoinEcoPlayOnDailyRvLimit();
  static void DecreaseCoinEcoPlayOnDailyRvLimit(bool dontUpdateLastUsageTime = false);

  /// The season whose look the next start wears; read before anything else is loaded.
  static SeasonType CurrentSavedSeasonType();
  static bool IsSeasonSaved();
  static void SetCurrentSavedSeasonType(SeasonType to);

  BOOST_DESCRIBE_CLASS(GlobalSaveData, (),
                       (Gold, Health, SkipIt, HintBooster, EraserBooster, AutoSeatBooster, BonusLifeBooster,
                        MultiplierBooster, CauldronTicket, ClueHuntTicket, BrickBreakerTicket, SecretRecipeTicket,
                        CarnivalCatchTicket, Level, Star, Crown, Badge, WeeklyLeaderboardItem, Race,
                        IsGameplayFinished, GameTypeBeforeCrash, IsUserStayInFailPopup, IsGamePausedIntentionally,
                        LastGameBaseType, LastGameId, LastPlacedCharacterCount, TotalPlayedStoryBasedLevelCount,
                        TotalStartedLevelCount, TryCountOnLastSagaLevel, WinStreakCount, WinStreakCountForGift,
                        WinStreakLastCountForGift, WinStreakGiftRequestResetAnimation,
                        LevelAttemptCountsWithoutPlayOn, AppSessionCount, NthSessionOfTheDay, TotalPlayTime,
                        GamePausedTime, LastSessionDate, PreviousPlayedDate, IsMusicEnabled, IsSoundEnabled,
                        IsHapticEnabled, IsNotificationEnabled, IsHighlightCharacterTutorialPassed,
                        IsZoomPinchTutorialPassed, CoinEcoPlayOnDailyRvLimit, CoinEcoPlayOnDailyRvResetTime,
                        LastTimeUsedPlayOnRv, IsFirstSessionGoldGiven),
                       (), ())
};

/// The player's saved item of a type, wherever it is kept; none for types without one.
ConsumableItem* GetConsumableItem(ConsumableItemType type);
InfiniteConsumableItem* GetInfiniteConsumableItem(ConsumableItemType type);
ProgressItem* GetProgressItem(ProgressItemType type);

}  // namespace Game
