/*
 * Shows the running season's pack with its price and a countdown to the season's end, and shuts
 * itself once another season is announced. The offer, its product and the end date come from
 * SeasonalPackOfferManager, so the popup keeps no purchase state of its own. The enforcer ties the
 * same manager to the priority that the pack has among enforced popups.
 */
#include "app/audio_manager.h"
#include "app/signals.h"
#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/offer_popup_enforcer.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/store/iap_price_button.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"
#include "ui/widgets/timer_text.h"

namespace UI {

using Game::SeasonalPackOfferManager;
using Game::SeasonType;

/// The pack of a season. Each has a popup of its own, dressed by its template, which goes with the season.
class SeasonalPackIAPOfferPopup : public IAPOfferWithRewardsPopupBase<SeasonalPackOfferManager> {
 protected:
  void OnCreate() override {
    IAPOfferWithRewardsPopup::OnCreate();
    // The look and the sound belong to one season, so the popup must not outlive it; news of its
    // own season leaves it open.
    Listen<Common::SeasonalEventChanged>([this](SeasonType now) {
      if (now != season && IsShown()) UI_Close();
    });
  }
  void On_UIOpen() override {
    IAPOfferWithRewardsPopup::On_UIOpen();
    if (!IsSeenAgain()) Game::PlaySound(sound);
    if (!timerWidget) return;
    // The end date is in UTC. Counted in local time, the timer would be off by the player's
    // offset.
    timerWidget->UseUTC();
    timerWidget->SetWaitUntil(SeasonalPackOfferManager::Instance()->GetSeasonalEventEndDate());
  }
  /// The catalogue doesn't know the season.
  void SetTitle() override {}
  void SetPriceButton() override {
    const auto* offer = Offer();
    discountButton->SetButtonPriceWithDiscount(offer->OfferProductId(), offer->IAPPrice(), offer->IAPCurrencyCode(),
                                               true, season);
  }

 private:
  // Compared with each announced season and passed on to the price button. No code in the class
  // assigns it, so it stays Default unless data fill it in.
  SeasonType season = SeasonType::Default;
  Game::AudioEnum sound = Game::AudioEnum::None;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<DiscountIAPPriceButton> discountButton;
  BOOST_DESCRIBE_CLASS(SeasonalPackIAPOfferPopup, (IAPOfferWithRewardsPopup), (), (),
                       (season, sound, timerWidget, discountButton))
};

class SeasonalPackIAPOfferPopupEnforcer : public IAPOfferPopupEnforcerOf<SeasonalPackOfferManager> {
 public:
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::SeasonalEventPack; }
  BOOST_DESCRIBE_CLASS(SeasonalPackIAPOfferPopupEnforcer, (IAPOfferPopupEnforcer), (), (), ())
};

COMPONENT(SeasonalPackIAPOfferPopup)
COMPONENT(SeasonalPackIAPOfferPopupEnforcer)

}  // namespace UI
