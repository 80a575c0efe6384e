#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Game {

struct InterstitialAdRequest;
struct RewardedAdRequest;

/// Answers the game's requests for advertisements, each exactly once. No interstitial is ever due.
class AdManager : public Engine::Component {
 public:
  /// A banner is seen.
  static bool IsBannerActive();
  /// Players see advertisements that they didn't ask for.
  static bool IsAnyAdActive();

  BOOST_DESCRIBE_CLASS(AdManager, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  void OnPotentialInterstitialAd(const InterstitialAdRequest& request);
  void OnRewardedAd(const RewardedAdRequest& request);
};

}  // namespace Game
