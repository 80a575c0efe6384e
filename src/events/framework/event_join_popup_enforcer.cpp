/*
 * Decides whether an event may open its invitation in the menu, and counts those that were opened.
 * The count belongs to the event and is raised through a reference, so it outlasts the run, while
 * the flag beside it starts anew.
 */
#include "events/framework/event_join_popup_enforcer.h"

#include "app/app_manager.h"
#include "sdk/core/save_manager.h"

namespace UI {

using Game::AppManager;
using Game::AppState;

namespace {

constexpr int MostInvitations = 2;

bool IsFromLevel() { return AppManager::PreviousAppState() == AppState::Gameplay; }

}  // namespace

void AEventJoinPopupEnforcer::OnRemoteConfigLoaded() {
  if (IsAvailable()) RegisterForcePopup();
}

bool AEventJoinPopupEnforcer::CanEnforcePopup() const {
  if (AppManager::CurrentAppState() != AppState::Menu || wasShownInThisRun) return false;
  const Invitation now = CurrentInvitation();
  return now.isOpen && now.autoPopCount < MostInvitations && !(IsFromLevel() && now.wasSeen);
}

void AEventJoinPopupEnforcer::OnPopupEnforced() {
  // An invitation after a level uses up neither the one of this run nor the two of the cycle.
  if (IsFromLevel()) return;
  wasShownInThisRun = true;
  ++CurrentInvitation().autoPopCount;
  SDK::SaveManager::SaveField(&CurrentInvitation().autoPopCount);
}

}  // namespace UI
