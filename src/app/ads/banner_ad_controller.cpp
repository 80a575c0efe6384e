/*
 * Decides whether a banner belongs on the current screen and has the SDK show or hide it. The lock
 * is a saved flag, opened by Unlock and closed by Lock. HasPlace joins it with premium and the
 * remote switch of the app state; ShowForState asks that and WithoutBanner each time, so it can be
 * called after any change.
 */
#include "app/ads/banner_ad_controller.h"

#include "app/ads/ad_manager.h"
#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_save_data.h"
#include "app/ads/without_banner.h"
#include "app/app_manager.h"
#include "app/extensions.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Remote = AdRemoteConfig;

namespace {

// Saves only on a real change, so repeated calls cost no write.
void SetUnlocked(bool to) {
  if (std::exchange(AdSaveData::IsBannerUnlocked, to) != to)
    SDK::SaveManager::SaveField(&AdSaveData::IsBannerUnlocked);
}

}  // namespace

bool BannerAdController::Locked() const { return !AdSaveData::IsBannerUnlocked; }
bool BannerAdController::Available() const {
  return Remote::IsInMenuBannerAdsActive || Remote::IsInGameBannerAdsActive;
}
UnlockConditionsToBeOrd BannerAdController::UnlockConditions() const {
  return UnlockConditionsToBeOrd::FromJson(Remote::BannerAdsUnlockConditionsJson);
}

void BannerAdController::Unlock() {
  // Has to be read before the flag changes, because the answer depends on it. If interstitials
  // were active already, the player saw ads before and no signal is due.
  const bool wasAnyActive = AdManager::IsAnyAdActive();
  SetUnlocked(true);
  ShowForState();
  if (!wasAnyActive) Engine::Dispatch<Common::AdsVisibilityChanged>();
}

void BannerAdController::Lock() {
  SetUnlocked(false);
  Hide();
}

bool BannerAdController::HasPlace() const {
  if (Locked() || SDK::LumoPremium::IsPremium()) return false;
  const AppState state = AppManager::CurrentAppState();
  return (state == AppState::Gameplay && Remote::IsInGameBannerAdsActive) ||
         (state == AppState::Menu && Remote::IsInMenuBannerAdsActive);
}

void BannerAdController::ShowForState() {
  auto* ads = SDK::MarketingSDK::Ads();
  if (!ads) return;
  if (!HasPlace() || WithoutBanner::IsAnyOn()) return ads->HideBanner();
  ads->ShowBanner(
      ToSnakeCaseString(AppManager::IsInGameplay() ? UI::ScreenId::GameplayWindow : UI::ScreenId::HomePanel));
}

void BannerAdController::Hide() {
  if (auto* ads = SDK::MarketingSDK::Ads()) ads->HideBanner();
}

void BannerAdController::ForceUpdate() {
  const bool wasLocked = Locked();
  // The lock is compared right below, so this relies on the dispatch having called Lock or Unlock
  // by the time it returns.
  Engine::Dispatch<Common::RequestUpdateUnlockableStatus>(this);
  if (Locked() != wasLocked) Engine::Dispatch<Common::AdsVisibilityChanged>();
  // The remote switch for this screen may have gone off while the lock stayed as it was.
  if (!HasPlace()) Hide();
}

}  // namespace Game
