/*
 * Decides whether a mini-game's request for an interstitial is passed on or completed at once, by
 * the purchase of no ads and the time since the last one closed.
 */
#include "events/framework/mini_game_event_interstitial_controller.h"

#include "app/ads/ad_requests.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store_signals.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"

namespace Game {

MiniGameEventInterstitialController::MiniGameEventInterstitialController(float cooldownSeconds)
    : interstitialCooldown(cooldownSeconds), hasNoAds(SDK::LumoPremium::IsPremium()) {
  Listen<NoAdsPurchased>([this] { hasNoAds = true; });
  // Without an ads object nothing is listened to, so the cooldown never starts.
  if (auto* ads = SDK::MarketingSDK::Ads())
    Listen(ads->Interstitial.ClosedSuccess, [this](const SDK::AdSuccessEvent&) {
      // Only a successful close starts the cooldown, not a request: with 60 seconds, one closed at
      // 12:00:00 holds requests back until 12:01:00.
      nextInterstitialTime = TimeManager::GetSystemTime().AddSeconds(interstitialCooldown);
    });
}

void MiniGameEventInterstitialController::RequestInterstitial(const InterstitialAdRequest& request) const {
  if (!hasNoAds && TimeManager::GetSystemTime() >= nextInterstitialTime)
    Engine::Dispatch<RequestPotentialInterstitialAd>(request);
  else
    request.OnComplete();
}

}  // namespace Game
