#include "ui/frame/forced_popup_manager.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/signals.h"
#include "engine/core/guard.h"
#include "engine/data/register.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

REMOTE_CLASS(ForcedPopupRemoteConfig)
COMPONENT(ForcedPopupManager)

using Game::AppState;

void ForcedPopupManager::OnCreate() {
  Listen<AddPopupEnforcer>(&ForcedPopupManager::OnAdd);
  Listen<RemovePopupEnforcer>(&ForcedPopupManager::OnRemove);
  Listen<Common::AppStateChanged>(&ForcedPopupManager::OnAppStateChanged);
  Listen<Common::GameplayFinished>(&ForcedPopupManager::OnGameplayFinished);
  Listen<Common::CollectionElementItemsUnlocked>([this] {
    if (Game::AppManager::CurrentAppState() == AppState::Menu)
      Check([](PopupEnforcerPriority priority) { return priority == PopupEnforcerPriority::CollectionReward; });
  });
}

bool ForcedPopupManager::IsThereAnyEnforcedPopup() const {
  return std::any_of(enforcers.begin(), enforcers.end(), [](const auto* e) { return e->CanEnforcePopup(); });
}

void ForcedPopupManager::OnAdd(IPopupEnforcer* enforcer) {
  if (!enforcer || std::find(enforcers.begin(), enforcers.end(), enforcer) != enforcers.end()) return;
  const auto later = std::find_if(enforcers.begin(), enforcers.end(), [&](const IPopupEnforcer* e) {
    return e->PopupPriority() > enforcer->PopupPriority();
  });
  enforcers.insert(later, enforcer);
  const auto most = static_cast<std::size_t>(std::max(0, ForcedPopupRemoteConfig::MaxEnforcedPopupCount));
  if (enforcers.size() > most) enforcers.resize(most);
}

void ForcedPopupManager::OnRemove(IPopupEnforcer* enforcer) { std::erase(enforcers, enforcer); }

void ForcedPopupManager::OnAppStateChanged(AppState before, AppState now) {
  if (now == AppState::Menu && (before == AppState::Loading || before == AppState::Gameplay))
    Check([](PopupEnforcerPriority) { return true; });
}

void ForcedPopupManager::OnGameplayFinished(bool success) {
  if (success) Check([](PopupEnforcerPriority priority) { return priority == PopupEnforcerPriority::RateUs; });
}

void ForcedPopupManager::Check(const std::function<bool(PopupEnforcerPriority)>& isMeant) {
  std::vector inTurn(enforcers);
  std::stable_partition(inTurn.begin(), inTurn.end(), [](const auto* enforcer) { return !enforcer->IsOffer(); });
  bool isAnyOpened = false;
  for (IPopupEnforcer* enforcer : inTurn) {
    // One that went meanwhile can't be asked any more.
    if (std::find(enforcers.begin(), enforcers.end(), enforcer) == enforcers.end()) continue;
    Engine::Guarded("ForcedPopupManager", [&] {
      if ((isAnyOpened && enforcer->IsOffer()) || !isMeant(enforcer->PopupPriority()) ||
          !enforcer->CanEnforcePopup())
        return;
      isAnyOpened = true;
      enforcer->ForcePopup();
    });
  }
}

}  // namespace UI
