/*
 * Feeds and registers three floating menu buttons for things on sale: the removal of ads, a medium
 * pack and a seasonal pack. Each button is a template over its own data provider, and each
 * provider starts from the shared IAP provider and adds its own conditions, theme, timer or
 * signals. The offer managers hold the state, so nothing is stored here and each answer is worked
 * out when it is asked for.
 */
#include "app/ads/ad_manager.h"
#include "app/screen_id.h"
#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/store/no_ads_manager.h"
#include "engine/data/register.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_type.h"
#include "menu/floating/iap_floating_button_provider.h"
#include "ui/frame/screen_preloader.h"

// The buttons of what is sold on the menu.

namespace UI {
namespace {

class NoAdsDataProvider : public IAPFloatingButtonProvider<Game::NoAdsManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::NoAds; }
  /// Only where there are any.
  bool CheckCanShow() const override {
    // With no ad active there is nothing to remove, so the base is asked about the offer only
    // after that test passes.
    return Game::AdManager::IsAnyAdActive() && IAPFloatingButtonProvider::CheckCanShow();
  }
  void Subscribe() override {
    // The base subscriptions stay in force. The two signals are added because a purchase or a
    // change in the ads can alter what CheckCanShow answers.
    IAPFloatingButtonProvider::Subscribe();
    NotifyOn<Common::NoAdsPurchased>();
    NotifyOn<Common::AdsVisibilityChanged>();
  }
};

class MediumPackDataProvider : public IAPFloatingButtonProvider<Game::MediumPackOfferManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::MediumPack; }
  FloatingButtonData EvaluateFloatingData() const override {
    FloatingButtonData data = IAPFloatingButtonProvider::EvaluateFloatingData();
    // With no offer, or when PackOf gives none for the product, pack is empty and the theme falls
    // back to "Default".
    const auto pack = Offer() ? Game::MediumPackOfferManager::PackOf(Offer()->OfferProductId()) : std::nullopt;
    data.Theme = ThemeData{pack ? std::string(Engine::NameOf(*pack)) : "Default"};
    return data;
  }
};

/// With the time that is left, and dressed for the season.
class SeasonalOfferDataProvider : public IAPFloatingButtonProvider<Game::SeasonalPackOfferManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::SeasonalOffer; }
  /// Nobody is promised a pack of no season.
  int GetUnlockLevel() const override {
    // A missing manager counts as no season, and both cases give level 0 in place of the level the
    // base names.
    const bool isSeason = OfferManager() && OfferManager()->SeasonType() != Game::SeasonType::Default;
    return isSeason ? IAPFloatingButtonProvider::GetUnlockLevel() : 0;
  }
  FloatingButtonData EvaluateFloatingData() const override {
    FloatingButtonData data = IAPFloatingButtonProvider::EvaluateFloatingData();
    // Unavailable data goes back just as the base made it. The lines below use the manager without
    // a null check, so they must stay behind this return.
    if (!data.IsAvailable) return data;
    if (const auto end = OfferManager()->GetSeasonalEventEndDate(); end.IsSet())
      data.Footer = FooterData::WithTimer(end, true);
    data.Theme = ThemeData{std::string(Engine::NameOf(OfferManager()->SeasonType()))};
    return data;
  }
  void Subscribe() override {
    IAPFloatingButtonProvider::Subscribe();
    // The season decides the unlock level and the theme, so a change of event has to refresh the
    // button.
    NotifyOn<Common::SeasonalEventChanged>();
  }
};

}  // namespace

class NoAdsFloatingButton : public IAPFloatingButton<NoAdsDataProvider> {
  BOOST_DESCRIBE_CLASS(NoAdsFloatingButton, (CustomFloatingButton), (), (), ())
};
class MediumPackFloatingButton : public IAPFloatingButton<MediumPackDataProvider> {
  BOOST_DESCRIBE_CLASS(MediumPackFloatingButton, (CustomFloatingButton), (), (), ())
};

class SeasonalOfferFloatingButton : public IAPFloatingButton<SeasonalOfferDataProvider> {
 public:
  /// Each season has its own popup.
  void OnPointerDown(const Engine::PointerEvent& event) override {
    // The popup is preloaded when the finger goes down, which gives it a head start on the click.
    // Without a manager nothing is preloaded, but the base has already handled the press.
    CustomFloatingButton::OnPointerDown(event);
    if (const auto* offer = SeasonalOfferDataProvider::OfferManager())
      PreloadScreen(PopupOf(offer->IAPOfferType()));
  }

 private:
  BOOST_DESCRIBE_CLASS(SeasonalOfferFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(NoAdsFloatingButton)
COMPONENT(MediumPackFloatingButton)
COMPONENT(SeasonalOfferFloatingButton)

}  // namespace UI
