#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace Game {

/// Ziri-zas: tickets that stand in for watching an advertisement.
struct SkipItRemoteConfig {
  static inline bool SkipItFeatureAvailable = true;
  /// Packs of them are sold, and only to players who have none.
  static inline bool SkipItProductIsActive = true, ShowSkipItProductsOnlyNeeded = true;
  /// From this level of the story on the products below are offered.
  static inline int SkipItBundlesActiveLevel = 16;
  /// Products that are offered first, to those who reached a level and paid so many dollars in all. The last one
  /// that fits counts.
  static inline std::string SkipItBundlesUnlockJson =
      R"([{"productId":"skipit_pack_1","active":true,"level":121,"price":0},)"
      R"({"productId":"skipit_pack_5","active":true,"level":16,"price":1},)"
      R"({"productId":"skipit_pack_10","active":true,"level":16,"price":5}])";
  static inline std::string SkipItBannerProductOrderJson = R"(["rwk_skipit_8","rwk_skipit_14","rwk_skipit_30"])";
  /// They also count while an advertisement wouldn't be due yet.
  static inline bool SkipItRvIgnoreCooldown = false;
  /// In the store they take the place of what players without advertisements can't use.
  static inline bool SkipItReplaceForPremiumUser = false;
  BOOST_DESCRIBE_CLASS(SkipItRemoteConfig, (),
                       (SkipItFeatureAvailable, SkipItProductIsActive, ShowSkipItProductsOnlyNeeded,
                        SkipItBundlesActiveLevel, SkipItBundlesUnlockJson, SkipItBannerProductOrderJson,
                        SkipItRvIgnoreCooldown, SkipItReplaceForPremiumUser),
                       (), ())
};

}  // namespace Game
