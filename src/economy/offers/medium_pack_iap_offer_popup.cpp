/*
 * Adds the description and the picture of the current pack to the reward popup, and gives the
 * popup its place among those that open by themselves. Both additions hang on `ShowOffer`, so they
 * follow when the manager changes to another pack while the popup is open.
 */
#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/iap_offer_popup_reward_area.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/medium_pack_picture.h"
#include "economy/offers/offer_popup_enforcer.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"

namespace UI {

using Game::MediumPackOfferManager;

/// The pack that fits the player.
class MediumPackIAPOfferPopup : public IAPOfferWithRewardsPopupBase<MediumPackOfferManager> {
 protected:
  void ShowOffer() override {
    // Must run first: it fills the reward area, and `HasNoAds` below tells whether the card for
    // the end of advertisements is visible there.
    IAPOfferWithRewardsPopup::ShowOffer();
    descriptionText->SetTerm(rewardArea->HasNoAds() ? "MediumPack/WordsNoAds" : "MediumPack/Words");
    picture->ShowCurrent();
  }

 private:
  Engine::Ref<MediumPackPicture> picture;
  Engine::Ref<Engine::Text> descriptionText;
  BOOST_DESCRIBE_CLASS(MediumPackIAPOfferPopup, (IAPOfferWithRewardsPopup), (), (), (picture, descriptionText))
};

class MediumPackIAPOfferPopupEnforcer : public IAPOfferPopupEnforcerOf<MediumPackOfferManager> {
 public:
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::MediumPack; }
  BOOST_DESCRIBE_CLASS(MediumPackIAPOfferPopupEnforcer, (IAPOfferPopupEnforcer), (), (), ())
};

COMPONENT(MediumPackIAPOfferPopup)
COMPONENT(MediumPackIAPOfferPopupEnforcer)

}  // namespace UI
