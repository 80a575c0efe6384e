#pragma once

#include "economy/store/bundle_reward_area.h"

namespace UI {

/// All that is in an offer, in cards side by side. It lies on a grid whose columns are fixed.
class IAPOfferPopupRewardArea : public Engine::Component {
 public:
  /// With the end of advertisements for a player who has any.
  void SetRewards(const std::vector<Game::RewardData>& rewards, bool isPremiumProvider);
  /// The end of advertisements is among what is seen.
  bool HasNoAds() const { return noAdsReward && noAdsReward->IsActive(); }
  int Lines() const;
  /// From one line to the next.
  float LineHeight() const;

 private:
  Engine::Template reward;
  Engine::Ref<Engine::Object> noAdsReward;
  BundleItemRewards shown;
  BOOST_DESCRIBE_CLASS(IAPOfferPopupRewardArea, (), (), (), (reward, noAdsReward))
};

}  // namespace UI
