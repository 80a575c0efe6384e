/*
 * Shares one behaviour among the buttons that sell something during a level. The base handles
 * visibility, the attention animation and the click; a derived class names its manager through
 * `Offer` and may extend `UpdateFloatingButton`. Purchases and store updates lead to that method,
 * and a click pauses the level until the popup answers.
 */
#include "level/gameplay/in_game_offer_buttons.h"

#include "app/screen_id.h"
#include "economy/offers/iap_offer_popup.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/medium_pack_picture.h"
#include "economy/store/no_ads_manager.h"
#include "economy/store_signals.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/utils.h"
#include "ui/frame/ui_signals.h"

namespace UI {

// The base is abstract, so the two concrete buttons are registered.
COMPONENT(InGameMediumPackButton)
COMPONENT(InGameNoAdsButton)

using Engine::Dispatch;
using Engine::Ease;

void InGameOfferButton::OnCreate() {
  CustomButton::OnCreate();
  // The method is virtual, so an override in a derived button is reached through this pointer too.
  Listen<Common::PurchaseIAPProductSucceeded>(&InGameOfferButton::UpdateFloatingButton);
  Listen<Common::NoAdsPurchased>(&InGameOfferButton::UpdateFloatingButton);
  // The store may open, and a pack change, in the middle of a level.
  if (auto* offer = Offer()) Listen(offer->OnStoreInfoUpdated, &InGameOfferButton::UpdateFloatingButton);
  Engine::Object& icon = picture->Self();
  attention.Wait(2)
      .Append(Engine::ScaleTo(icon, 1.15f, 0.5f).SetEase(Ease::InOutSine))
      .Append(Engine::PunchRotation(icon, 9, 1, 5).SetEase(Ease::OutBack))
      .Join(Engine::Animate(*picture, picture->look.shine, 1, 2).From(0).SetEase(Ease::Linear))
      .Append(Engine::ScaleTo(icon, 1, 0.5f).SetEase(Ease::InOutSine))
      .Wait(3);
  // Left paused until `RestartAttention` finds the button running.
  attention.SetLoops(-1).Pause();
}

void InGameOfferButton::OnEnable() {
  CustomButton::OnEnable();
  RestartAttention();
}

void InGameOfferButton::OnDisable() {
  CustomButton::OnDisable();
  attention.Pause();
}

void InGameOfferButton::OnStateChanged(State before) {
  CustomButton::OnStateChanged(before);
  if (CurrentState() == State::Pressed)
    attention.Pause();
  else
    RestartAttention();
}

void InGameOfferButton::RestartAttention() {
  if (IsRunning()) attention.Restart();
}

void InGameOfferButton::Show() {
  // Comes first, because `RestartAttention` asks whether the button runs, and this may have just
  // changed it.
  UpdateFloatingButton();
  RestartAttention();
}

void InGameOfferButton::UpdateFloatingButton() {
  const auto* offer = Offer();
  Self().SetActive(offer && offer->Purchasable());
}

void InGameOfferButton::OnClicked() {
  CustomButton::OnClicked();
  // Relies on `UpdateFloatingButton` having hidden the button while there is no manager.
  const Game::IAPOfferType type = Offer()->IAPOfferType();
  const std::string reason(Engine::NameOf(PopupOf(type)));
  // `MediumPack` becomes "in_game_medium_pack_button".
  const std::string caller = "in_game_" + SDK::Utils::ToSnakeCase(Engine::NameOf(type)) + "_button";
  Dispatch<Game::PauseReasonOccur>(reason);
  Dispatch<RequestOpenOfferPopup>(type, caller,
                                  Engine::Completion<bool>([reason](bool) { Dispatch<Game::UnPause>(reason); }));
}

// Each offer

Game::IAPOfferManager* InGameMediumPackButton::Offer() const { return Game::MediumPackOfferManager::Instance(); }
// The object that holds `picture` must also carry a `MediumPackPicture`, as it is used here
// without a test.
void InGameMediumPackButton::UpdateFloatingButton() {
  InGameOfferButton::UpdateFloatingButton();
  picture->Self().Get<MediumPackPicture>()->ShowCurrent();
}

Game::IAPOfferManager* InGameNoAdsButton::Offer() const { return Game::NoAdsManager::Instance(); }

}  // namespace UI
