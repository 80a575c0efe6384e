/*
 * Links kinds of offers to their popups. A `RequestOpenOfferPopup` names the kind, `PopupOf` turns
 * it into a screen, and that screen opens with the caller's name and the completion it gave. A
 * table beside it pairs each offer screen with its priority in the menu.
 */
#include "app/screen_id.h"
#include "economy/offers/iap_offer_popup.h"
#include "economy/store/iap_offer_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

// The seasonal packs share the priority of the medium pack. The limited and the adventure offer
// stand only here: `PopupOf` has no case for them, so a request by kind doesn't open them.
const MenuTurn turns[] = {
    {ScreenId::LimitedOfferPopup, MenuProcessPriority::LimitedOfferPopup},
    {ScreenId::NoAdsPopup, MenuProcessPriority::NoAdsPopup},
    {ScreenId::AdventureOfferPopup, MenuProcessPriority::AdventureOfferPopup},
    {ScreenId::MediumPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::ChristmasPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::ValentinesPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::EasterPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::SummerPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::AutumnPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::HalloweenPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::BlackFridayPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
};

// A kind without a popup is passed over and no screen opens.
const Answers<RequestOpenOfferPopup> open([](Game::IAPOfferType offer, const std::string& caller,
                                             const Engine::Completion<bool>& closed) {
  if (const ScreenId popup = PopupOf(offer); popup != ScreenId::None)
    OpenScreen(popup, std::make_shared<IAPOfferPopupProperties>(caller, closed));
});

}  // namespace

// `IAPOfferPopupEnforcer` asks here too, and takes `None` as not due. So a new kind of offer needs
// its case here, or it opens neither on request nor by itself.
ScreenId PopupOf(Game::IAPOfferType offer) {
  using T = Game::IAPOfferType;
  switch (offer) {
    case T::NoAds:
      return ScreenId::NoAdsPopup;
    case T::MediumPack:
      return ScreenId::MediumPackIAPOfferPopup;
    case T::ChristmasPack:
      return ScreenId::ChristmasPackIAPOfferPopup;
    case T::ValentinesPack:
      return ScreenId::ValentinesPackIAPOfferPopup;
    case T::EasterPack:
      return ScreenId::EasterPackIAPOfferPopup;
    case T::SummerPack:
      return ScreenId::SummerPackIAPOfferPopup;
    case T::AutumnPack:
      return ScreenId::AutumnPackIAPOfferPopup;
    case T::HalloweenPack:
      return ScreenId::HalloweenPackIAPOfferPopup;
    case T::BlackFridayPack:
      return ScreenId::BlackFridayPackIAPOfferPopup;
    default:
      return ScreenId::None;
  }
}

}  // namespace UI
