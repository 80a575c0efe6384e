#pragma once

#include <boost/describe/class.hpp>

namespace Game {

/// Ziri-zas: tickets that stand in for watching an advertisement.
struct SkipItRemoteConfig {
  static inline bool SkipItFeatureAvailable = true;
  /// They also count while an advertisement wouldn't be due yet.
  static inline bool SkipItRvIgnoreCooldown = false;
  BOOST_DESCRIBE_CLASS(SkipItRemoteConfig, (), (SkipItFeatureAvailable, SkipItRvIgnoreCooldown), (), ())
};

}  // namespace Game
