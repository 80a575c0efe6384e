/*
 * Chooses between two animation names by whether the player sees advertisements. The choice isn't
 * stored: AnimationName asks at each call, and the signals heard from OnCreate on are moments at
 * which the answer may have changed.
 */
#include "economy/store/floating_spine_animation_with_no_ads.h"

#include "app/ads/ad_manager.h"
#include "app/signals.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"

namespace UI {

COMPONENT(FloatingSpineAnimationWithNoAds)

std::string FloatingSpineAnimationWithNoAds::AnimationName() const {
  return Game::AdManager::PlayerSeesAds() ? withNoAdsAnimationName : withoutNoAdsAnimationName;
}

void FloatingSpineAnimationWithNoAds::OnCreate() {
  SpineAnimation::OnCreate();
  Listen<Common::RemoteConfigFetched>([this] { SetCurrentAnimPose(); });
  Listen<Common::AdsVisibilityChanged>([this] { SetCurrentAnimPose(); });
  Listen<Game::PurchaseIAPProductSucceeded>([this] { UpdateAnim(AnimationName()); });
}

}  // namespace UI
