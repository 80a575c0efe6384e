/*
 * Connects offers to the queue of popups that open by themselves on the menu. An enforcer
 * registers once the remote config is there and its offer is available; it then answers whether it
 * is due and has the opening remembered.
 */
#include "economy/offers/offer_popup_enforcer.h"

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/offer_openings.h"

namespace UI {

// Any offer

bool OfferPopupEnforcer::CanEnforcePopup() const {
  return Game::AppManager::CurrentAppState() == Game::AppState::Menu && IsDue();
}

// One with a manager

void IAPOfferPopupEnforcer::OnCreate() {
  Listen<Common::RemoteConfigFetched>([this] {
    if (Offer() && Offer()->Available()) RegisterForcePopup();
  });
}

ScreenId IAPOfferPopupEnforcer::ScreenId() const {
  return Offer() ? PopupOf(Offer()->IAPOfferType()) : UI::ScreenId::None;
}

// An offer without openings, without a popup of its own or that can't be bought now is never due.
bool IAPOfferPopupEnforcer::IsDue() const {
  const auto* offer = Offer();
  const auto openings = offer ? offer->Openings() : std::nullopt;
  return openings && ScreenId() != UI::ScreenId::None && offer->Purchasable() && openings->IsDue();
}

WindowPropertiesPtr IAPOfferPopupEnforcer::MakeWindowProperties() const {
  return std::make_shared<IAPOfferPopupProperties>(IAPOfferPopupProperties::ByItself, Engine::Completion<bool>());
}

// Needs an offer with openings, as `IsDue` has found. The openings are a temporary, but refer to
// the saved fields, so the count lasts.
void IAPOfferPopupEnforcer::OnPopupEnforced() { Offer()->Openings()->RememberForced(); }

}  // namespace UI
