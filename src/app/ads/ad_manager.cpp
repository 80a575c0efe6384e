#include "app/ads/ad_manager.h"

#include "app/haptic_helper.h"
#include "app/signals.h"
#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_requests.h"
#include "engine/data/register.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/marketing_sdk.h"

namespace Game {

COMPONENT(AdManager)
REMOTE_CLASS(AdRemoteConfig)

void AdManager::OnCreate() {
  Listen<RequestPotentialInterstitialAd>(&AdManager::OnPotentialInterstitialAd);
  Listen<RequestRewardedAd>(&AdManager::OnRewardedAd);
}

bool AdManager::IsBannerActive() {
  const auto* ads = SDK::MarketingSDK::Ads();
  return ads && ads->GetBannerHeight() > 0;
}

bool AdManager::IsAnyAdActive() {
  const auto* ads = SDK::MarketingSDK::Ads();
  return ads && (ads->IsInterstitialAvailable() || IsBannerActive());
}

void AdManager::OnPotentialInterstitialAd(const InterstitialAdRequest& request) {
  request.OnComplete();
  Engine::Dispatch<InterstitialAdCompleted>(request);
}

void AdManager::OnRewardedAd(const RewardedAdRequest& request) {
  auto* ads = SDK::MarketingSDK::Ads();
  if (!ads) return request.Callback(false);
  HapticHelper::ReleaseHaptics();
  const auto answer = [callback = request.Callback](bool earned) {
    HapticHelper::BindHaptics();  // also when nothing was shown
    callback(earned);
    Engine::Dispatch<RefreshAudio>();
  };
  ads->ShowRewarded(answer, std::string(Engine::NameOf(request.AdOrigin)), request.ScreenId);
}

}  // namespace Game
