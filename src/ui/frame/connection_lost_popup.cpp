/*
 * Keeps a popup open while the device is offline and looks for a connection in a loop: the
 * countdown ends, a check is asked for, and a failed check starts the next countdown. The button
 * asks for the same check without waiting. Every way out of the loop passes On_UIClose, which ends
 * the countdown.
 */
#include "ui/frame/connection_lost_popup.h"

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/countdown_text_widget.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ConnectionLostPopup)

namespace {

const Answers<ConnectionLost> lost([](float checkInterval) {
  const auto properties = std::make_shared<ConnectionLostPopupProperties>(checkInterval);
  if (Game::AppManager::CurrentAppState() == Game::AppState::Menu)
    OpenScreen(ScreenId::ConnectionLostPopup, properties);
  else
    EnqueuePopupToMenuProcessQueue(MenuProcessPriority::ConnectionLostPopup, ScreenId::ConnectionLostPopup,
                                   properties);
});

}  // namespace

void ConnectionLostPopup::OnStart() {
  if (checkAgainButton) Listen(checkAgainButton->Clicked, &ConnectionLostPopup::CheckConnection);
}

void ConnectionLostPopup::On_UIOpen() {
  // The connection may have come back while the popup waited for its turn.
  if (Game::AppManager::IsConnectionAvailable())
    UI_Close();
  else if (!IsSeenAgain())
    StartCountdown();
}

void ConnectionLostPopup::On_UIClose() {
  if (!timerWidget) return;
  StopListening(timerWidget->OnCountdownFinished, &ConnectionLostPopup::OnCountdownFinished);
  timerWidget->StopCountdown();
}

void ConnectionLostPopup::StartCountdown() {
  if (!timerWidget) return;
  // Added for each countdown and removed when it ends or the popup closes, so that one end causes
  // only one check.
  Listen(timerWidget->OnCountdownFinished, &ConnectionLostPopup::OnCountdownFinished);
  timerWidget->StartCountdown(Properties().ConnectionCheckRemainingTime);
}

void ConnectionLostPopup::OnCountdownFinished() {
  StopListening(timerWidget->OnCountdownFinished, &ConnectionLostPopup::OnCountdownFinished);
  CheckConnection();
}

void ConnectionLostPopup::CheckConnection() {
  // The answer may come after the popup has closed or been destroyed; the reference lets the
  // callback notice that.
  const Engine::Ref<ConnectionLostPopup> self(this);
  Engine::Dispatch<CheckConnectionButton>(Engine::Completion<bool>([self](bool isConnected) {
    if (self && self->IsShown()) self->CheckConnectionCompleted(isConnected);
  }));
}

void ConnectionLostPopup::CheckConnectionCompleted(bool isConnected) {
  if (isConnected)
    UI_Close();
  else if (timerWidget && !timerWidget->IsCountdownActive())
    StartCountdown();
}

}  // namespace UI
