/*
 * Runs the button that sells a pack during a level. Purchases and store updates lead to
 * `UpdateFloatingButton`, which shows or hides it and refreshes the picture. One endless animation
 * is built at creation, then paused or restarted as the button is enabled, held or let go.
 */
#include "level/gameplay/in_game_medium_pack_button.h"

#include "app/screen_id.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/medium_pack_picture.h"
#include "economy/store_signals.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(InGameMediumPackButton)

using Engine::Dispatch;
using Engine::Ease;
using Game::MediumPackOfferManager;

void InGameMediumPackButton::OnCreate() {
  CustomButton::OnCreate();
  Listen<Common::PurchaseIAPProductSucceeded>(&InGameMediumPackButton::UpdateFloatingButton);
  // The store may open, and the pack change, in the middle of a level.
  if (auto* offer = MediumPackOfferManager::Instance())
    Listen(offer->OnStoreInfoUpdated, &InGameMediumPackButton::UpdateFloatingButton);
  Engine::Object& icon = picture->Self();
  auto& image = *icon.Get<Engine::Image>();
  // A round takes about 8 seconds: 2 of rest, 0.5 growing, 2 for the shine with the turn beside
  // it, 0.5 shrinking, 3 of rest.
  attention.Wait(2)
      .Append(Engine::ScaleTo(icon, 1.15f, 0.5f).SetEase(Ease::InOutSine))
      .Append(Engine::PunchRotation(icon, 9, 1, 5).SetEase(Ease::OutBack))
      .Join(Engine::Animate(image, image.look.shine, 1, 2).From(0).SetEase(Ease::Linear))
      .Append(Engine::ScaleTo(icon, 1, 0.5f).SetEase(Ease::InOutSine))
      .Wait(3);
  attention.SetLoops(-1).Pause();
}

void InGameMediumPackButton::OnEnable() {
  CustomButton::OnEnable();
  RestartAttention();
}

void InGameMediumPackButton::OnDisable() {
  CustomButton::OnDisable();
  attention.Pause();
}

void InGameMediumPackButton::OnStateChanged(State before) {
  CustomButton::OnStateChanged(before);
  // Letting go starts the round from its beginning, so the picture rests 2 seconds before it moves
  // again.
  if (CurrentState() == State::Pressed)
    attention.Pause();
  else
    RestartAttention();
}

void InGameMediumPackButton::RestartAttention() {
  if (IsRunning()) attention.Restart();
}

void InGameMediumPackButton::Show() {
  UpdateFloatingButton();
  RestartAttention();
}

void InGameMediumPackButton::UpdateFloatingButton() {
  const auto* offer = MediumPackOfferManager::Instance();
  // No manager counts as nothing to buy.
  Self().SetActive(offer && offer->Purchasable());
  picture->ShowCurrent();
}

void InGameMediumPackButton::OnClicked() {
  CustomButton::OnClicked();
  // Pause and unpause must carry the same reason. The completion keeps its own copy, as it may
  // answer after this method has returned, and it lets the level go on whether or not something
  // was bought.
  const std::string reason(Engine::NameOf(ScreenId::MediumPackIAPOfferPopup));
  Dispatch<Game::PauseReasonOccur>(reason);
  Dispatch<RequestOpenOfferPopup>(Game::IAPOfferType::MediumPack, "in_game_medium_pack_button",
                                  Engine::Completion<bool>([reason](bool) { Dispatch<Game::UnPause>(reason); }));
}

}  // namespace UI
