#pragma once

#include <boost/describe/class.hpp>

namespace Game {

struct AdRemoteConfig {
  /// Where an interstitial may come between a level's end and what follows.
  static inline bool ShowInterstitialAtResult = false, ShowInterstitialAtResultFail = false,
                     ShowInterstitialAtResultMissed = false;
  BOOST_DESCRIBE_CLASS(AdRemoteConfig, (),
                       (ShowInterstitialAtResult, ShowInterstitialAtResultFail, ShowInterstitialAtResultMissed), (), ())
};

}  // namespace Game
