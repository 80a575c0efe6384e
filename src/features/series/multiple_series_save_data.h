#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"

namespace Game {

/// Of a series and of an episode. An episode that waits for others is `Purchasable` until they are completed.
NAMED_ENUM(UnlockableStatus, Locked = 0, Purchasable = 1, Purchased = 2, Completed = 3)

/// An episode that was opened.
struct EpisodeSave {
  std::string ID;
  UnlockableStatus LockStatus = UnlockableStatus::Purchased;
  int CompletionCount = 0;
  BOOST_DESCRIBE_CLASS(EpisodeSave, (), (ID, LockStatus, CompletionCount), (), ())
};

/// A series that was unlocked.
struct SeriesBasedSave {
  std::string ID;
  /// The player has looked at it.
  bool IsUnlockedNotified = false;
  UnlockableStatus LockStatus = UnlockableStatus::Purchasable;
  std::vector<EpisodeSave> UnlockedEpisodes;
  /// What was paid for it.
  int PurchasedAmount = 0;

  const EpisodeSave* FindEpisode(const std::string& id) const;
  EpisodeSave* FindEpisode(const std::string& id);
  BOOST_DESCRIBE_CLASS(SeriesBasedSave, (), (ID, IsUnlockedNotified, LockStatus, UnlockedEpisodes, PurchasedAmount),
                       (), ())
};

struct MultipleSeriesSaveData {
  static inline Engine::OrderedMap<std::string, SeriesBasedSave> UnlockedSeries;
  /// Bought and not completed; the one that was played last comes first.
  static inline std::vector<std::string> LastPlayedSerieOrder;
  /// Those that were offered at the last start, and those that have come since and were not looked at.
  static inline std::vector<std::string> AllSeries, NewSeries;
  static inline bool IsAnyUnlockedNotified = false;
  static inline bool IsUnlocked = false, IsUnlockedPopupShowed = false;
  /// With commas between them.
  static inline std::string CompletedSerieOrder;
  /// Whether the player knows that there are coins enough for a series.
  static inline Engine::OrderedMap<std::string, bool> UserNoticedEnoughCoins;
  static inline bool IsUnlockRewardGiven = false;
  /// The won level that unlocked them has celebrated it.
  static inline bool IsUnlockCelebrated = false;
  BOOST_DESCRIBE_CLASS(MultipleSeriesSaveData, (),
                       (UnlockedSeries, LastPlayedSerieOrder, AllSeries, NewSeries, IsAnyUnlockedNotified,
                        IsUnlocked, IsUnlockedPopupShowed, CompletedSerieOrder, UserNoticedEnoughCoins,
                        IsUnlockRewardGiven, IsUnlockCelebrated),
                       (), ())
};

/// How far the player has come in each series. What is changed is written at once.
class MultipleSeriesSaveHelper {
 public:
  /// None while it is locked.
  static const SeriesBasedSave* Find(const std::string& serieId);
  static UnlockableStatus GetSerieUnlockStatus(const std::string& serieId);
  static UnlockableStatus GetEpisodeUnlockStatus(const std::string& serieId, const std::string& episodeId);
  /// -1 for an episode that isn't open.
  static int GetEpisodeCompleteCount(const std::string& serieId, const std::string& episodeId);
  /// The first episode that a locked one still waits for; empty: none.
  static std::string GetBlockingEpisode(const std::string& serieId, const std::string& episodeId);
  static int GetCompletedEpisodeCount(const std::string& serieId);
  static int GetCompletedSerieCount();
  /// Of those that are offered.
  static int GetPurchasedSerieCount();
  static int GetTotalCompletedEpisodeCount();
  static int GetTotalRemainingEpisodeCount();

  static void SetSerieUnlockStatus(const std::string& serieId, UnlockableStatus to);
  static void SetSeriePurchasedAmount(const std::string& serieId, int amount);
  /// Opens those that wait for no other.
  static void InitializeSerieEpisodes(const std::string& serieId);
  /// The order of episodes, and what they wait for, may have changed since the last start.
  static void Init();
  static void AddUnlockedEpisode(const std::string& serieId, const std::string& episodeId);
  static void SetEpisodeCompleteStatus(const std::string& serieId, const std::string& episodeId);
  /// Opens those whose others are completed now.
  static void SetOtherEpisodeUnLockedStatus(const std::string& serieId);
  /// Completes the series when all its episodes are.
  static bool CheckSerieCompletionStatus(const std::string& serieId);

  static void ReOrganizeLastPlayedSerie(const std::string& serieId);
  static void RemoveSerieFromLastPlayed(const std::string& serieId);
  /// After the series that are offered may have changed.
  static void SetAllSerieList();
  static void RemoveNewSerieFromNewSerieList(const std::string& serieId);
  /// In the order in which they were completed.
  static std::vector<std::string> GetCompletedSerieOrder();
  static void NewCompletedSerieAdd(const std::string& serieId);

  static bool CanShowSerieModeUnlockPopup();
  static void SetSerieUnlockedNotified(const std::string& serieId);
  static bool IsSeriesUnlockedNotified(const std::string& serieId);
  static bool IsAllSeriesUnlockedNotified();
  static bool IsThereAStoryThatNeedToNotifyUserCanBuy();
};

}  // namespace Game
