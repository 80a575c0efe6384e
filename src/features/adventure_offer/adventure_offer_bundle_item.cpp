/*
 * Puts the weekend's pass up for sale in the store and among the offers of another popup. An entry
 * is visible only while the manager says that this very product can be bought, and its button
 * opens the pass's popup instead of starting a purchase. The entry in the other popup also hands
 * over a callback, so that the outcome comes back to its own purchase handlers.
 */
#include "features/adventure_offer/adventure_offer_bundle_item.h"

#include "app/app_manager.h"
#include "economy/offers/offer_terms.h"
#include "engine/canvas/text.h"
#include "engine/data/number_format.h"
#include "engine/data/register.h"
#include "features/adventure_offer/adventure_offer_manager.h"
#include "features/adventure_offer/adventure_offer_popup.h"
#include "features/adventure_offer/adventure_offer_signals.h"
#include "ui/widgets/discount_offer_display.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(AdventureOfferBundleItem)
COMPONENT(AdventureOfferBannerBundleItem)

using Save = Game::AdventureOfferSaveData;

namespace {

const Game::AdventureOfferManager* Manager() { return Game::AppManager::GetManager<Game::AdventureOfferManager>(); }

// Without a manager nothing is offered. Purchasable fails once the pass is owned or the weekend is
// over, and the product has to be that of the size chosen for this player.
bool IsOffered(const std::string& productId) {
  return Manager() && Manager()->Purchasable() && Manager()->AdventureOfferProductId() == productId;
}

const Game::OfferTerms terms({"adventure_offer_2", "adventure_offer_5", "adventure_offer_10", "adventure_offer_20"},
                             IsOffered);

}  // namespace

void AdventureOfferBundleItem::OnCreate() {
  AIAPStoreUIItem::OnCreate();
  // Purchasable looks at the time left, so the entry goes even if the manager hasn't closed the
  // weekend yet.
  Listen(timerWidget->OnTimerEnd, [this] { Self().SetActive(IsVisible()); });
}

bool AdventureOfferBundleItem::IsVisible() const { return IsOffered(ProductId()); }

void AdventureOfferBundleItem::UpdateVisuals(const SDK::StoreItemInfo&) {
  discountOfferDisplay->UpdateVisual(Game::AdventureOfferRemoteConfig::AdventureOfferDiscountValue);
  timerWidget->UseUTC();
  timerWidget->SetWaitUntil(Save::EndDate);
  rewardText->SetTerm("AdventureOffer/Description", {{"0", Engine::WithThousands(Manager()->TotalRewardGold())}});
}

void AdventureOfferBundleItem::OnBuyButtonClicked() {
  TellClick();
  Engine::Dispatch<RequestAdventureOfferPopup>(std::make_shared<AdventureOfferPopupProperties>());
}

void AdventureOfferBannerBundleItem::OnBuyButtonClicked() {
  TellClick();
  // The popup may answer after this entry is gone, so the callback tests a reference instead of
  // holding a bare this.
  const auto result = [self = Engine::Ref<AdventureOfferBannerBundleItem>(*this)](bool success) {
    if (self) self->OnPurchasedFromPopup(success);
  };
  Engine::Dispatch<RequestAdventureOfferPopup>(
      std::make_shared<AdventureOfferPopupProperties>(true, result, offer.screenName));
}

void AdventureOfferBannerBundleItem::OnPurchasedFromPopup(bool success) {
  if (success)
    OnItemPurchased({});
  else
    OnItemPurchaseFailed();
}

}  // namespace UI
