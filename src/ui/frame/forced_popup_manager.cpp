/*
 * Decides which registered enforcers may open their popup, and when. They come and go by signal
 * and are kept sorted by priority. On a return to the menu from loading or gameplay the urgent
 * ones are asked first, then those that can wait, in the order that `InTurn` makes from the saved
 * turns. `wasStopped` carries the outcome of one return over to the next.
 */
#include "ui/frame/forced_popup_manager.h"

#include <algorithm>
#include <tuple>

#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/guard.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/popup_enforcer.h"

namespace UI {

REMOTE_CLASS(ForcedPopupRemoteConfig)
SAVED_CLASS(ForcedPopupSaveData)
COMPONENT(ForcedPopupManager)

using Game::AppState;
using Save = ForcedPopupSaveData;

namespace {

// Moves the id to the end, so that it stands there once and its index tells how long ago its turn
// was: {A, B, C} becomes {B, C, A} after a turn of A.
void NoteTurn(ScreenId popup) {
  std::erase(Save::HadTheirTurn, popup);
  Save::HadTheirTurn.push_back(popup);
  SDK::SaveManager::SaveField(&Save::HadTheirTurn);
}

}  // namespace

void ForcedPopupManager::OnCreate() {
  Listen<AddPopupEnforcer>(&ForcedPopupManager::OnAdd);
  Listen<RemovePopupEnforcer>(&ForcedPopupManager::OnRemove);
  Listen<Common::AppStateChanged>(&ForcedPopupManager::OnAppStateChanged);
  Listen<Common::GameplayFinished>(&ForcedPopupManager::OnGameplayFinished);
  Listen<Common::CollectionElementItemsUnlocked>([this] {
    if (Game::AppManager::CurrentAppState() == AppState::Menu)
      Check(
          [](const auto& enforcer) { return enforcer.PopupPriority() == PopupEnforcerPriority::CollectionReward; });
  });
}

bool ForcedPopupManager::IsThereAnyEnforcedPopup() const {
  return std::any_of(enforcers.begin(), enforcers.end(), [](const auto* e) { return e->CanEnforcePopup(); });
}

void ForcedPopupManager::OnAdd(IPopupEnforcer* enforcer) {
  if (!enforcer || std::find(enforcers.begin(), enforcers.end(), enforcer) != enforcers.end()) return;
  // Goes before the first greater value, so equal ones keep their order: 3 put into {1, 3, 12}
  // lands before 12.
  const auto later = std::find_if(enforcers.begin(), enforcers.end(), [&](const IPopupEnforcer* e) {
    return e->PopupPriority() > enforcer->PopupPriority();
  });
  enforcers.insert(later, enforcer);
  const auto most = static_cast<std::size_t>(std::max(0, ForcedPopupRemoteConfig::MaxEnforcedPopupCount));
  // The cut takes the greatest values, which may include the one just added.
  if (enforcers.size() > most) enforcers.resize(most);
}

void ForcedPopupManager::OnRemove(IPopupEnforcer* enforcer) { std::erase(enforcers, enforcer); }

void ForcedPopupManager::OnAppStateChanged(AppState before, AppState now) {
  if (now != AppState::Menu || (before != AppState::Loading && before != AppState::Gameplay)) return;
  // Whoever starts the game has rested.
  const bool mayBeStopped = before == AppState::Loading || !wasStopped;
  Check([](const auto& enforcer) { return enforcer.Urgency() == PopupUrgency::AtOnce; });
  // `IsStopping` is read anew for each enforcer: once one of them has put something blocking into
  // the queue, those after it are passed over.
  Check(InTurn(), [&](const auto& enforcer) {
    return mayBeStopped && !IsStopping() && enforcer.Urgency() != PopupUrgency::AtOnce;
  });
  wasStopped = IsStopping();
}

void ForcedPopupManager::OnGameplayFinished(bool success) {
  if (success)
    Check([](const auto& enforcer) { return enforcer.PopupPriority() == PopupEnforcerPriority::RateUs; });
}

bool ForcedPopupManager::IsStopping() const {
  const auto* queue = Self().Get<MenuProcessQueueManager>();
  return queue && queue->IsStoppingPlayer();
}

std::vector<IPopupEnforcer*> ForcedPopupManager::InTurn() const {
  // Tuples compare from the left, with false before true: offers last, then known ones after
  // unknown, then urgency, then the oldest turn. `Next` counts as unknown even with a saved turn.
  // With {A, B} saved and a new C, all equally urgent and no offers, the order is C, A, B.
  const auto turn = [](const IPopupEnforcer* enforcer) {
    const auto& had = Save::HadTheirTurn;
    const auto last = std::ranges::find(had, enforcer->ScreenId());
    const PopupUrgency urgency = enforcer->Urgency();
    const bool isKnown = last != had.end() && urgency != PopupUrgency::Next;
    return std::tuple(urgency == PopupUrgency::Offer, isKnown, urgency, isKnown ? last - had.begin() : 0);
  };
  std::vector<IPopupEnforcer*> inTurn = enforcers;
  std::ranges::stable_sort(inTurn, {}, turn);
  return inTurn;
}

void ForcedPopupManager::Check(std::vector<IPopupEnforcer*> asked,
                               const std::function<bool(const IPopupEnforcer&)>& isMeant) {
  for (IPopupEnforcer* enforcer : asked) {
    // One that went meanwhile can't be asked any more.
    if (std::find(enforcers.begin(), enforcers.end(), enforcer) == enforcers.end()) continue;
    Engine::Guarded("ForcedPopupManager", [&] {
      if (!isMeant(*enforcer) || !enforcer->CanEnforcePopup()) return;
      enforcer->ForcePopup();
      // Stands after `ForcePopup`, so one that throws there uses up no turn.
      if (enforcer->Urgency() != PopupUrgency::AtOnce) NoteTurn(enforcer->ScreenId());
    });
  }
}

}  // namespace UI
