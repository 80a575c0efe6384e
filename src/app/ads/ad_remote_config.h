#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/data/in_range.h"

namespace Game {

/// Where advertisements come, and how far apart. Seconds where nothing else is said.
struct AdRemoteConfig {
  // Banners: on the menu, in a level, and from when on
  static inline bool IsInMenuBannerAdsActive = true, IsInGameBannerAdsActive = true;
  static inline std::string BannerAdsUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":5}]}]})";

  // Interstitials: at all, how many a day (-1: any number), and from when on
  static inline bool IsInterstitialAdsActive = true;
  static inline int MaxDailyInterstitialCount = -1;
  static inline std::string InterstitialAdsUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":10}]}]})";

  // After a level: by the button that the player pressed, or before its result
  static inline bool IsFailScreenRetryInterstitialEnabled = true, IsFailScreenHomeInterstitialEnabled = true,
                     IsWinScreenNextLevelInterstitialEnabled = true, IsWinScreenHomeInterstitialEnabled = true;
  static inline bool ShowInterstitialAtResult = false, ShowInterstitialAtResultFail = false,
                     ShowInterstitialAtResultMissed = false;
  static inline bool ShowInterstitialAtStageWin = true;
  /// One chance in so many levels.
  static inline int InterstitialCooldownByLevel = 1;
  IN_RANGE(InterstitialCooldownByLevel, 1, 1000)
  /// Before a level, when the player has been so long in the menu; -1: never.
  static inline int ShowInterstitialOnPlayButtonSeconds = -1;

  // Who has bought something is left in peace for some days or levels. 0: for either, 1: for both together
  static inline bool PayerBoostInterstitialCooldownActive = false;
  static inline float PayerBoostInterstitialCooldown = 180;
  static inline int PayerBoostInterstitialCooldownByLevel = 2, PayerBoostInterstitialLevel = 20,
                    PayerBoostInterstitialDays = 1, PayerBoostConditionType = 0;
  IN_RANGE(PayerBoostInterstitialCooldownByLevel, 1, 1000)
  IN_RANGE(PayerBoostInterstitialLevel, 0, 100000)
  IN_RANGE(PayerBoostInterstitialDays, 0, 3650)

  // After a lost level; up to a level, or at any (-1)
  static inline bool FailInterstitialCooldownActive = false;
  static inline int FailInterstitialCooldown = 30;
  static inline bool PreventFailInterstitialActive = false, PreventFailInterstitialHardTagsActive = false;
  static inline int PreventFailInterstitialCancelLevel = -1, PreventFailInterstitialHardTagsCancelLevel = 51;

  // At the beginning of a day: not before so many levels were won or tried, or so much time has passed
  static inline int PreventFailInterstitialNewDayLevelWin = 0, PreventFailInterstitialNewDayLevelTry = 0;
  static inline bool NewDayFirstInterstitialCooldownActive = false;
  static inline int NewDayFirstInterstitialCooldown = 120;

  // Who is new is left in peace for some days, some time played, or until some stories were read
  static inline int InterstitialAdsUnlockByUserDay = 0, InterstitialAdsUnlockByUserDayMaxLevel = 30;
  static inline bool InterstitialAdsUnlockByUserPlaytimeActive = false,
                     InterstitialAdsUnlockByUserPlaytimeNextSession = true;
  static inline int InterstitialAdsUnlockByUserPlaytime = 1200;
  static inline bool InterstitialAdsUnlockByStoryActive = false;
  static inline int InterstitialAdsUnlockByStoryLevels = 5, InterstitialAdsUnlockByStoryUserPlaytime = 900;
  /// … and sees fewer of them: "seconds between two|for so many days", the last for ever.
  static inline bool InterstitialCooldownByUserDayActive = false;
  static inline std::string InterstitialCooldownByUserDay = "90|1,60|3,45|4,30|-1";

  // In the little games
  static inline bool IsCauldronInterstitialEnabled = false, IsClueHuntInterstitialEnabled = false,
                     IsBrickBreakerInterstitialEnabled = false, IsSecretRecipeInterstitialEnabled = false,
                     IsCarnivalCatchInterstitialEnabled = false;
  static inline float CauldronInterstitialCooldown = 30, ClueHuntInterstitialCooldown = 30,
                      BrickBreakerInterstitialCooldown = 30, SecretRecipeInterstitialCooldown = 30,
                      CarnivalCatchInterstitialCooldown = 30;

  BOOST_DESCRIBE_CLASS(
      AdRemoteConfig, (),
      (IsInMenuBannerAdsActive, IsInGameBannerAdsActive, BannerAdsUnlockConditionsJson, IsInterstitialAdsActive,
       MaxDailyInterstitialCount, InterstitialAdsUnlockConditionsJson, IsFailScreenRetryInterstitialEnabled,
       IsFailScreenHomeInterstitialEnabled, IsWinScreenNextLevelInterstitialEnabled,
       IsWinScreenHomeInterstitialEnabled, ShowInterstitialAtResult, ShowInterstitialAtResultFail,
       ShowInterstitialAtResultMissed, ShowInterstitialAtStageWin, InterstitialCooldownByLevel,
       ShowInterstitialOnPlayButtonSeconds, PayerBoostInterstitialCooldownActive, PayerBoostInterstitialCooldown,
       PayerBoostInterstitialCooldownByLevel, PayerBoostInterstitialLevel, PayerBoostInterstitialDays,
       PayerBoostConditionType, FailInterstitialCooldownActive, FailInterstitialCooldown,
       PreventFailInterstitialActive, PreventFailInterstitialHardTagsActive, PreventFailInterstitialCancelLevel,
       PreventFailInterstitialHardTagsCancelLevel, PreventFailInterstitialNewDayLevelWin,
       PreventFailInterstitialNewDayLevelTry, NewDayFirstInterstitialCooldownActive,
       NewDayFirstInterstitialCooldown, InterstitialAdsUnlockByUserDay, InterstitialAdsUnlockByUserDayMaxLevel,
       InterstitialAdsUnlockByUserPlaytimeActive, InterstitialAdsUnlockByUserPlaytimeNextSession,
       InterstitialAdsUnlockByUserPlaytime, InterstitialAdsUnlockByStoryActive, InterstitialAdsUnlockByStoryLevels,
       InterstitialAdsUnlockByStoryUserPlaytime, InterstitialCooldownByUserDayActive, InterstitialCooldownByUserDay,
       IsCauldronInterstitialEnabled, IsClueHuntInterstitialEnabled, IsBrickBreakerInterstitialEnabled,
       IsSecretRecipeInterstitialEnabled, IsCarnivalCatchInterstitialEnabled, CauldronInterstitialCooldown,
       ClueHuntInterstitialCooldown, BrickBreakerInterstitialCooldown, SecretRecipeInterstitialCooldown,
       CarnivalCatchInterstitialCooldown),
      (), ())
};

/// Whether a short pause announces an interstitial.
struct AdsBreakRemoteConfig {
  static inline bool AdBreakArtIsActive = false;
  BOOST_DESCRIBE_CLASS(AdsBreakRemoteConfig, (), (AdBreakArtIsActive), (), ())
};

}  // namespace Game
