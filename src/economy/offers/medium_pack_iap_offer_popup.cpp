#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/iap_offer_popup_reward_area.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/offer_popup_enforcer.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

using Game::MediumPackOfferManager;

/// The pack that fits the player.
class MediumPackIAPOfferPopup : public IAPOfferWithRewardsPopupBase<MediumPackOfferManager> {
 protected:
  void ShowOffer() override {
    IAPOfferWithRewardsPopup::ShowOffer();
    descriptionText->SetTerm(rewardArea->HasNoAds() ? "MediumPack/WordsNoAds" : "MediumPack/Words");
    const auto pack = MediumPackOfferManager::PackOf(Offer()->OfferProductId());
    if (const auto index = static_cast<std::size_t>(pack.value_or(Game::MediumPackType::Detective));
        index < artworks.size())
      artwork->SetSprite(artworks[index]);
  }

 private:
  /// One for each pack, the cheapest first.
  std::vector<Engine::SpriteRef> artworks;
  Engine::Ref<Engine::Image> artwork;
  Engine::Ref<Engine::Text> descriptionText;
  BOOST_DESCRIBE_CLASS(MediumPackIAPOfferPopup, (IAPOfferWithRewardsPopup), (), (),
                       (artworks, artwork, descriptionText))
};

class MediumPackIAPOfferPopupEnforcer : public IAPOfferPopupEnforcerOf<MediumPackOfferManager> {
 public:
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::MediumPack; }
  BOOST_DESCRIBE_CLASS(MediumPackIAPOfferPopupEnforcer, (IAPOfferPopupEnforcer), (), (), ())
};

COMPONENT(MediumPackIAPOfferPopup)
COMPONENT(MediumPackIAPOfferPopupEnforcer)

}  // namespace UI
