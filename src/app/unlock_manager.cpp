/*
 * Signals feed a list of waiting features: a new one is unlocked at once or locked and kept, and
 * earned progress or midnight goes through the list again. UnlockIfDue decides in both cases
 * whether a feature still has to wait.
 */
#include "app/unlock_manager.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/i_manager.h"
#include "app/signals.h"
#include "engine/data/register.h"

namespace Game {

COMPONENT(UnlockManager)

void UnlockManager::OnCreate() {
  Listen<AddUnlockable>(&UnlockManager::OnAdd);
  Listen<RequestUpdateUnlockableStatus>(&UnlockManager::OnRequestUpdate);
  Listen<ProgressEarnedGiven>([this] { CheckAll(); });
  Listen<Midnight>([this] { CheckAll(); });
}

bool UnlockManager::UnlockIfDue(IUnlockable& unlockable) {
  // An unavailable feature also counts as settled: it is neither locked nor kept in the list.
  if (!unlockable.Locked() || !unlockable.Available()) return true;
  if (!unlockable.UnlockConditions().Hold()) return false;
  unlockable.Unlock();
  return true;
}

bool UnlockManager::IsWaiting(const IUnlockable* unlockable) const {
  return std::any_of(waiting.begin(), waiting.end(), [&](const auto& w) { return w.Get() == unlockable; });
}

void UnlockManager::OnAdd(IUnlockable* const& unlockable) {
  if (!unlockable || IsWaiting(unlockable) || UnlockIfDue(*unlockable)) return;
  const auto* carrier = dynamic_cast<const Engine::Trackable*>(unlockable);
  if (!carrier) return AppLog::Error("Only objects of the scene can wait to be unlocked", "AddUnlockable");
  waiting.emplace_back(unlockable, *carrier);
  unlockable->Lock();
}

void UnlockManager::OnRequestUpdate(IUnlockable* const& unlockable) { OnAdd(unlockable); }

void UnlockManager::CheckAll() {
  // Works on a copy, since Unlock may run code that changes the list. The IsWaiting test then
  // skips entries that were removed meanwhile.
  const auto now = waiting;
  for (const auto& unlockable : now) {
    if (!unlockable || !IsWaiting(unlockable.Get()) || !UnlockIfDue(*unlockable)) continue;
    std::erase_if(waiting, [&](const auto& w) { return w == unlockable; });
  }
  std::erase_if(waiting, [](const auto& w) { return !w; });
}

}  // namespace Game
