/*
 * Fills the popup that sells the game without advertisements and decides when it may open by
 * itself. A mode from the remote config picks one of two layouts, which differ in content and
 * height; the base class does the rest of the opening and the purchase display. The enforcer adds
 * one condition to the usual ones of an offer: some advertisement must be active.
 */
#include "app/ads/ad_manager.h"
#include "app/item_types.h"
#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/offer_popup_enforcer.h"
#include "economy/rewards/reward_utils.h"
#include "economy/store/no_ads_manager.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"

namespace UI {

using Game::NoAdsManager;
using Game::NoAdsPopupMode;

/// The game without advertisements, with all that speaks for it or in one sentence.
class NoAdsPopup : public IAPOfferPopupBase<NoAdsManager> {
 protected:
  // Exactly one of the two contents is on, and only the height follows it; the width stays. The
  // layout is settled before the base opens the popup.
  void On_UIOpen() override {
    const bool isDetailed = Mode() == NoAdsPopupMode::Detailed;
    detailedContentContainer->SetActive(isDetailed);
    defaultContentContainer->SetActive(!isDetailed);
    contentContainer->SetSize({contentContainer->Size().x, isDetailed ? detailedHeight : defaultHeight});
    IAPOfferPopup::On_UIOpen();
  }
  void ShowOffer() override {
    IAPOfferPopup::ShowOffer();
    // Without a gold reward the text keeps what it had; of several the last one stays.
    for (const Game::RewardData& reward : Offer()->ItemRewards)
      if (reward.Is(Game::ConsumableItemType::Gold))
        coinsText->SetTerm("NoAds/Coins", {{"COINS", AmountText(reward)}});
  }
  // The mode is part of the name, as in "_Detailed", so the two layouts can be told apart.
  std::string GetScreenName() const override {
    return IAPOfferPopup::GetScreenName() + "_" + std::string(Engine::NameOf(Mode()));
  }

 private:
  // Read anew at each call: a change while the popup is open reaches the screen name, but the
  // layout only at the next opening.
  static NoAdsPopupMode Mode() { return Game::NoAdsRemoteConfig::NoAdsPopupMode; }

  Engine::Ref<Engine::Object> contentContainer, defaultContentContainer, detailedContentContainer;
  Engine::Ref<Engine::Text> coinsText;
  float defaultHeight = 0, detailedHeight = 0;
  BOOST_DESCRIBE_CLASS(NoAdsPopup, (IAPOfferPopup), (), (),
                       (contentContainer, defaultContentContainer, detailedContentContainer, coinsText,
                        defaultHeight, detailedHeight))
};

/// Only for who sees any.
class NoAdsPopupEnforcer : public IAPOfferPopupEnforcerOf<NoAdsManager> {
 public:
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::NoAds; }

 protected:
  bool IsDue() const override { return Game::AdManager::IsAnyAdActive() && IAPOfferPopupEnforcer::IsDue(); }
  BOOST_DESCRIBE_CLASS(NoAdsPopupEnforcer, (IAPOfferPopupEnforcer), (), (), ())
};

COMPONENT(NoAdsPopup)
COMPONENT(NoAdsPopupEnforcer)

}  // namespace UI
