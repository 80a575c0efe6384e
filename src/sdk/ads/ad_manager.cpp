#include "sdk/ads/ad_manager.h"

#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/settings.h"

namespace SDK {
namespace {
const ManagerOf<AdManager> manager(ManagerSlot::Ads);
}

IAdManager* MarketingSDK::Ads() { return Find<IAdManager>(); }

AdManager::AdManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  IsDummy = true;
  InitializeTime = ManagerInitializeTime::ConsentResult;
  InitializeDelay = -1;
}

void AdManager::ShowInterstitial(Engine::Completion<> onComplete, std::string, std::string) { onComplete(); }

bool AdManager::IsRewardedAvailable() const { return Settings.IsRewardedAdActive && !isShowing; }

void AdManager::ShowRewarded(Engine::Completion<bool> onComplete, std::string adOrigin, std::string gameScreen) {
  if (!IsRewardedAvailable()) {
    SDKLog::Warning("Rewarded ad is not active.", "ShowRewarded");
    onComplete(false);
    return;
  }
  isShowing = true;
  AdSuccessEvent event;
  event.AdType = AdType::Rewarded;
  event.AdName = std::move(adOrigin);
  event.ScreenName = std::move(gameScreen);
  const Engine::Ref<AdManager> self(this);
  const Engine::Completion<bool> watched([self, onComplete, event](bool earned) {
    if (self) self->isShowing = false;
    onComplete(earned);
    if (self) self->OnRewardedClosedSuccess(event);
  });
  if (PlaceholderPanel)
    PlaceholderPanel(AdType::Rewarded, watched);
  else
    watched(true);
}

}  // namespace SDK
