/*
 * Pauses the level and asks before letting the player leave. The quit button steps the insist
 * controller through its questions; its end signal starts a chain of the confirm callback, a
 * possible interstitial, the win streak check and the closing. During that chain isLeaving keeps a
 * renewed opening from starting the questions over.
 */
#include "level/lost/quit_level_popup.h"

#include "app/global_save_data.h"
#include "app/player_health_remote_configs.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/level_signals.h"
#include "level/lost/quit_insist.h"
#include "ui/frame/transition.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(QuitLevelPopup)

using Engine::Dispatch;

void QuitLevelPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, &QuitLevelPopup::UI_Close);
  Listen(quitButton->Clicked, &QuitLevelPopup::OnQuitButtonClicked);
  Listen(quitInsistUIController->InsistShow, &QuitLevelPopup::OnInsistShow);
  Listen(quitInsistUIController->InsistEnd, &QuitLevelPopup::OnQuitConfirmed);
}

void QuitLevelPopup::OnPropertiesSet() {
  if (Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled)
    currencyPanel.Show({GetScreenId(), CurrencyPanelItem::PGHSI, Self().Parent(), CurrencyPanelItem::PGHSI});
  if (isLeaving) return;
  quitInsistUIController->Initialize(GetScreenId());
  quitInsistUIController->Prepare(Game::GlobalSaveData::LastGameBaseType);
}

void QuitLevelPopup::On_UIOpen() {
  if (isLeaving) return;
  // The screen's name is the pause reason, and UI_Close has to send the same one to lift it.
  Dispatch<Game::PauseReasonOccur>(std::string(Engine::NameOf(GetScreenId())));
  continueButton->SetInteractable(true);
  quitButton->SetInteractable(true);
  SetCloseButtonActivity(true);
  // Prepare has set the count to zero, so ShowNext alone wouldn't hide a view left over from an
  // earlier round.
  quitInsistUIController->HideAll();
  quitInsistUIController->ShowNext();
}

void QuitLevelPopup::On_UIClose() {
  isLeaving = false;
  currencyPanel.Reset();
}

void QuitLevelPopup::OnQuitButtonClicked() {
  // A double tap answers one question, not also the next, which only comes.
  if (!animIn || !animIn->IsPlaying()) quitInsistUIController->ShowNext();
}

void QuitLevelPopup::OnInsistShow() {
  if (animIn && IsVisible()) animIn->Animate(Self(), [] {});
}

void QuitLevelPopup::OnQuitConfirmed() {
  isLeaving = true;
  continueButton->SetInteractable(false);
  quitButton->SetInteractable(false);
  SetCloseButtonActivity(false);
  if (Properties().OnQuitConfirmed) Properties().OnQuitConfirmed();
  if (!Properties().InterRequest) return LoseWinStreak();
  Game::InterstitialAdRequest request = *Properties().InterRequest;
  // Set on a copy, so the popup's properties keep their request; it takes the place of an
  // OnComplete that came with it.
  request.OnComplete = [self = Engine::Ref<QuitLevelPopup>(*this)] {
    if (self) self->LoseWinStreak();
  };
  Dispatch<Common::RequestPotentialInterstitialAd>(request);
}

void QuitLevelPopup::LoseWinStreak() {
  // Asks about the selected kinds, so the check runs even if the limit kept the streak question
  // from being shown.
  if (!quitInsistUIController->Insists(QuitInsistType::WinStreakEvent)) return Finish();
  Dispatch<Game::CheckWinStreakFail>(Engine::Completion<>([self = Engine::Ref<QuitLevelPopup>(*this)] {
    if (self) self->Finish();
  }));
}

void QuitLevelPopup::Finish() {
  // Copied first, so that the call after closing doesn't depend on the properties.
  const auto closed = Properties().OnClose;
  UI_Close();
  if (closed) closed();
}

void QuitLevelPopup::UI_Close() {
  Dispatch<Game::UnPause>(std::string(Engine::NameOf(GetScreenId())));
  PopupBase::UI_Close();
}

}  // namespace UI
