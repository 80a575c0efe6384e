#pragma once

#include <boost/describe/class.hpp>

#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"

namespace SDK {

NAMED_ENUM(RevenueSource, Interstitial = 0, Rewarded = 1, Banner = 2, AppOpen = 3, AudioAdRewarded = 4,
           AudioAdSkippable = 5, IAP = 6)

/// In US dollars, over the life of an installation; and the last milestones that were told.
struct RevenueTrackingSave {
  static inline double LifetimeInterstitialRevenue = 0, LifetimeRewardedRevenue = 0, LifetimeBannerRevenue = 0,
                       LifetimeAppOpenRevenue = 0, LifetimeAudioAdRewardedRevenue = 0,
                       LifetimeAudioAdSkippableRevenue = 0, LifetimeIAPRevenue = 0;
  static inline double LastLoggedTotalRevenue = 0, LastLoggedAdRevenue = 0, LastLoggedIAPRevenue = 0;
  /// Nobody pays more than a million.
  static inline const Engine::InRange Ranges[] = {{&LifetimeInterstitialRevenue, 0, 1e6},
                                                  {&LifetimeRewardedRevenue, 0, 1e6},
                                                  {&LifetimeBannerRevenue, 0, 1e6},
                                                  {&LifetimeAppOpenRevenue, 0, 1e6},
                                                  {&LifetimeAudioAdRewardedRevenue, 0, 1e6},
                                                  {&LifetimeAudioAdSkippableRevenue, 0, 1e6},
                                                  {&LifetimeIAPRevenue, 0, 1e6},
                                                  {&LastLoggedTotalRevenue, 0, 1e7},
                                                  {&LastLoggedAdRevenue, 0, 1e7},
                                                  {&LastLoggedIAPRevenue, 0, 1e7}};
  BOOST_DESCRIBE_CLASS(RevenueTrackingSave, (),
                       (LifetimeInterstitialRevenue, LifetimeRewardedRevenue, LifetimeBannerRevenue,
                        LifetimeAppOpenRevenue, LifetimeAudioAdRewardedRevenue, LifetimeAudioAdSkippableRevenue,
                        LifetimeIAPRevenue, LastLoggedTotalRevenue, LastLoggedAdRevenue, LastLoggedIAPRevenue),
                       (), ())
};

/// Adds up what the game earns, and tells the analytics and the attribution each time a total has passed its next
/// step: once in the life of an installation.
class RevenueTrackingManager {
 public:
  /// Above this it is a mistake.
  static constexpr double MostAtOnce = 10'000;

  /// In US dollars.
  static void AddRevenue(RevenueSource source, double amount);
  static double GetRevenueBySource(RevenueSource source);
  /// Of all that is seen; what is heard counts by itself.
  static double TotalAdRevenue();
  static double TotalRevenue() { return TotalAdRevenue() + RevenueTrackingSave::LifetimeIAPRevenue; }
};

}  // namespace SDK
