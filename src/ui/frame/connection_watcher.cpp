/*
 * Runs one endless task that waits for app state `Menu` or beyond without a connection for ads,
 * then dispatches `ConnectionLost` with `checkInterval`.
 */
#include "ui/frame/connection_watcher.h"

#include "app/app_manager.h"
#include "engine/data/register.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(ConnectionWatcher)

void ConnectionWatcher::OnStart() {
  Listen<UI::CheckConnectionButton>(
      [](const Engine::Completion<bool>& answer) { answer(AppManager::IsConnectionAvailableForAds()); });
  StartTask(Watch());
}

Engine::Task<> ConnectionWatcher::Watch() {
  while (true) {
    co_await Engine::Until([] {
      return AppManager::CurrentAppState() >= AppState::Menu && !AppManager::IsConnectionAvailableForAds();
    });
    Engine::Dispatch<UI::ConnectionLost>(checkInterval);
    // Without this wait the loop would dispatch again at once for the same loss.
    co_await Engine::Until([] { return AppManager::IsConnectionAvailableForAds(); });
  }
}

}  // namespace Game
