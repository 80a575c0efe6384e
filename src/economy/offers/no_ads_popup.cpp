#include "economy/offers/iap_offer_popup.h"
#include "economy/store/no_ads_manager.h"
#include "engine/data/register.h"

namespace UI {

/// The game without advertisements.
class NoAdsPopup : public IAPOfferPopup {
 protected:
  Game::IAPOfferManager* Offer() const override { return Game::NoAdsManager::Instance(); }
  BOOST_DESCRIBE_CLASS(NoAdsPopup, (IAPOfferPopup), (), (), ())
};

COMPONENT(NoAdsPopup)

}  // namespace UI
