#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace Game {

/// Remote values that belong to no single feature.
struct RemoteConfig {
  /// An older build stops at the start and asks for an update; empty: none does.
  static inline std::string ForceUpdateBuildVersion;
  static inline bool AllowOfflineMode = true;
  static inline std::string AllowedLanguageCodes =
      "en,es,fr,de,pt-PT,it,nl,pl,sv,ja,ko,pt-BR,hi,ar,ru,tr,bn,vi,ms,ur,pa,th,id,fi,zh-CN,da,no";

  /// Where players write to; empty: nowhere.
  static inline std::string SupportMailAddress;
  /// The page with the newest version; empty: players find it themselves.
  static inline std::string DownloadAddress;

  /// Coins of the very first start.
  static inline int InitialStartingCoin = 200;
  /// Hearts that a level starts with.
  static inline int PlayerHealthCount = 2;
  static inline int TargetCorrectPlacementForLevelCycle = 1;
  static inline bool EnablePostProcessEffects = true;
  static inline int QuestionListVisualVariation = 0;

  // Going on with a lost level
  static inline int PlayOnCoinCost = 250;
  static inline int CoinReviveRefreshLivesCount = 2, RvReviveRefreshLivesCount = 2;
  static inline int CoinEcoPlayOnDailyRvLimit = 0, PlayOnRvDailyLimitMinutes = 0;
  static inline int PlayOnRVFailAttemptLimit = -1;
  static inline bool ShowPlayOnLifeCountOnButton = false;
  static inline int FailScreenBottomOffersSequence = 1;

  /// Rewarded offers stay to be seen behind their daily limit, with the time until the next.
  static inline bool RvDailyLimitShowCountdown = false;
  static inline bool TopPanelStoreSectionNavigationEnabled = false;
  static inline bool IsPromoButtonEnabled = false;
  static inline bool ApplovinMaxEventsEnabled = false;
  /// The debug panel may start, in builds that have one.
  static inline bool IsSRActive = false;

  BOOST_DESCRIBE_CLASS(RemoteConfig, (),
                       (ForceUpdateBuildVersion, AllowOfflineMode, AllowedLanguageCodes, SupportMailAddress,
                        DownloadAddress, InitialStartingCoin, PlayerHealthCount,
                        TargetCorrectPlacementForLevelCycle, EnablePostProcessEffects, QuestionListVisualVariation,
                        PlayOnCoinCost, CoinReviveRefreshLivesCount, RvReviveRefreshLivesCount,
                        CoinEcoPlayOnDailyRvLimit, PlayOnRvDailyLimitMinutes, PlayOnRVFailAttemptLimit,
                        ShowPlayOnLifeCountOnButton, FailScreenBottomOffersSequence, RvDailyLimitShowCountdown,
                        TopPanelStoreSectionNavigationEnabled, IsPromoButtonEnabled, ApplovinMaxEventsEnabled,
                        IsSRActive),
                       (), ())
};

}  // namespace Game
