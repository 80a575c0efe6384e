/*
 * Holds the SDK's remotely adjustable values as static fields, whose initial values stand until
 * something overwrites them, and describes them by name for reflection.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <vector>

namespace SDK {

/// What the SDK itself can be told from outside.
struct MarketingSDKRemoteConfigs {
  static inline int InterstitialCooldown = 30;
  static inline float AppOpenCooldown = 15;
  static inline bool AmazonAdNetworkEnabled = false;
  static inline int AudioAdSkippableCooldown = 30;
  static inline std::vector<float> BannerConversionValueFactors, InterstitialConversionValueFactors,
      RewardedConversionValueFactors;
  static inline bool BannerCountTrackingEnabled = false;
  static inline bool EnableTallybirdSampling = true;
  static inline int TallybirdSamplingRate = 5;
  static inline bool ForceDisableWebIndexing = false;
  // Code that walks the description finds just the fields named here, so a new setting has to be
  // added to this list as well as declared above.
  BOOST_DESCRIBE_CLASS(MarketingSDKRemoteConfigs, (),
                       (InterstitialCooldown, AppOpenCooldown, AmazonAdNetworkEnabled, AudioAdSkippableCooldown,
                        BannerConversionValueFactors, InterstitialConversionValueFactors,
                        RewardedConversionValueFactors, BannerCountTrackingEnabled, EnableTallybirdSampling,
                        TallybirdSamplingRate, ForceDisableWebIndexing),
                       (), ())
};

}  // namespace SDK
