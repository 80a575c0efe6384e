#pragma once

#include <boost/describe/class.hpp>

namespace Game {

struct AdRemoteConfig {
  /// Where an interstitial may come between a level's end and what follows.
  static inline bool ShowInterstitialAtResult = false, ShowInterstitialAtResultFail = false,
                     ShowInterstitialAtResultMissed = false;
  /// Where a banner may stand.
  static inline bool IsInMenuBannerAdsActive = true, IsInGameBannerAdsActive = true;
  BOOST_DESCRIBE_CLASS(AdRemoteConfig, (),
                       (IsInMenuBannerAdsActive, IsInGameBannerAdsActive, ShowInterstitialAtResult,
                        ShowInterstitialAtResultFail, ShowInterstitialAtResultMissed),
                       (), ())
};

}  // namespace Game
