/*
 * Derives a feature's lock state from the one record `Unlocking` returns, and changes it under one
 * save.
 */
#include "app/unlockable_feature.h"

#include "app/signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

UnlockConditionsToBeOrd UnlockableFeature::UnlockConditions() const {
  return UnlockConditionsToBeOrd::FromJson(Unlocking().conditionsJson);
}

void UnlockableFeature::SetUnlocked(bool to) {
  SDK::SaveManager::SaveTogether([&] {
    // Asked before the flag changes, so an override of `GoesOn` still sees the old state.
    const bool begins = to && !GoesOn();
    bool& isUnlocked = Unlocking().isUnlocked;
    if (std::exchange(isUnlocked, to) != to) SDK::SaveManager::SaveField(&isUnlocked);
    if (begins) OnUnlocked();
  });
  Engine::Dispatch<Common::LockChanged>(this);
}

}  // namespace Game
