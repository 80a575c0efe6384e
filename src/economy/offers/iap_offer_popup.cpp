#include "economy/offers/iap_offer_popup.h"

#include "economy/store/iap_offer_manager.h"
#include "economy/store/iap_price_button.h"
#include "engine/data/register.h"

namespace UI {

void IAPOfferPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(buyButton->Clicked, &IAPOfferPopup::OnBuyClicked);
  Listen(noThanksButton->Clicked, &IAPOfferPopup::UI_Close);
  if (auto* offer = Offer()) Listen(offer->PurchaseResultEvent, &IAPOfferPopup::OnPurchaseResult);
}

void IAPOfferPopup::On_UIOpen() {
  isPurchased = false;
  if (const auto* offer = Offer()) buyButton->SetButtonPrice(offer->IAPPrice(), offer->IAPCurrencyCode(), true);
}

void IAPOfferPopup::On_UIClose() { Properties().closed(isPurchased); }

void IAPOfferPopup::OnBuyClicked() {
  auto* offer = Offer();
  if (!offer || !offer->CheckPrerequisites()) return;
  buyButton->SetInteractable(false);
  const std::string screen(Engine::NameOf(GetScreenId()));
  offer->Purchase(screen + "_" + Properties().caller, screen + "_buy_button");
}

void IAPOfferPopup::OnPurchaseResult(bool bought) {
  buyButton->SetInteractable(true);
  if (!bought || !IsShown()) return;
  isPurchased = true;
  UI_Close();
}

}  // namespace UI

namespace Engine {
template const RecordType& RecordOf<UI::IAPOfferPopup>();
}  // namespace Engine
