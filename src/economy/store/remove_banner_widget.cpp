/*
 * Shows a button beside a banner and starts the purchase that takes advertisements away. A screen
 * calls TryShow, which decides once from the premium state, the banner and the app's state; after
 * that the widget only hides itself, when a purchase is reported. A click either buys at once or
 * opens the offer's popup, depending on remote config.
 */
#include "economy/store/remove_banner_widget.h"

#include "app/ads/ad_manager.h"
#include "app/ads/ad_remote_config.h"
#include "app/app_manager.h"
#include "app/screen_id.h"
#include "economy/store/no_ads_manager.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "sdk/core/lumo_premium.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(InGameRemoveBannerWidget)
COMPONENT(JourneyRemoveBannerWidget)
COMPONENT(MiniGameRemoveBannerWidget)
COMPONENT(BrickBreakerRemoveBannerWidget)
COMPONENT(CarnivalCatchRemoveBannerWidget)
COMPONENT(SecretRecipeRemoveBannerWidget)

using Game::AppState;
using Game::NoAdsManager;

void RemoveBannerWidget::OnCreate() {
  Listen(removeAdsButton->Clicked, &RemoveBannerWidget::OnRemoveAdsClicked);
  Listen<Common::NoAdsPurchased>([this] { Self().SetActive(false); });
  // Without an offer manager at this moment, the NoAdsPurchased signal and the popup's answer
  // still hide the widget.
  if (auto* offer = NoAdsManager::Instance()) Listen(offer->PurchaseResultEvent, &RemoveBannerWidget::HideIfBought);
}

void RemoveBannerWidget::TryShow() {
  Self().SetActive(!SDK::LumoPremium::IsPremium() && Game::AdManager::IsBannerActive() && CheckShowCondition());
}

bool RemoveBannerWidget::CheckShowCondition() const {
  return Game::AppManager::CurrentAppState() == AppState::Menu && Game::AdRemoteConfig::IsInMenuBannerAdsActive;
}

// Replaces the menu's condition altogether, so this one stays hidden outside a level.
bool InGameRemoveBannerWidget::CheckShowCondition() const {
  return Game::AppManager::CurrentAppState() == AppState::Gameplay && Game::AdRemoteConfig::IsInGameBannerAdsActive;
}

void RemoveBannerWidget::HideIfBought(bool bought) {
  if (bought) Self().SetActive(false);
}

void RemoveBannerWidget::OnRemoveAdsClicked() {
  // The banner stands above the popup that waits for the store: what is being bought there isn't begun once more.
  if (UIFrame::Instance()->IsScreenOpened(ScreenId::WaitingForPurchasePopup)) return;
  // On the journey screen this gives "journey_remove_banner", and the direct purchase also passes
  // "journey_close_banner_button".
  const std::string caller = Screen() + "_remove_banner";
  if (Game::NoAdsRemoteConfig::InGameNativeNoAdsPopup) {
    if (auto* offer = NoAdsManager::Instance()) offer->Purchase(caller, Screen() + "_close_banner_button");
    return;
  }
  // The answer comes when the popup is done, and the widget may be gone by then, so the reference
  // is checked first.
  const auto closed = [self = Engine::Ref<RemoveBannerWidget>(*this)](bool bought) {
    if (self) self->HideIfBought(bought);
  };
  Engine::Dispatch<RequestOpenOfferPopup>(Game::IAPOfferType::NoAds, caller, Engine::Completion<bool>(closed));
}

}  // namespace UI
