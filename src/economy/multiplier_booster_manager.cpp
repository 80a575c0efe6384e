#include "economy/multiplier_booster_manager.h"

#include "app/global_save_data.h"
#include "engine/data/register.h"
#include "ui/level/popups/pre_level_popup_remote_configs.h"

namespace Game {

using Gift = PreLevelPopupRemoteConfigs;

REMOTE_CLASS(MultiplierBoosterRemoteConfig)

bool MultiplierBoosterManager::IsMultiplierBoosterActivatedFromGift() {
  return Gift::PreLevelPopupIsActive && GlobalSaveData::WinStreakCountForGift >= Gift::TargetWinStreakCountForGift;
}

bool MultiplierBoosterManager::IsMultiplierBoosterActive() {
  return GlobalSaveData::MultiplierBooster.IsInfinite() || IsMultiplierBoosterActivatedFromGift();
}

int MultiplierBoosterManager::GetCurrentMultiplierBoosterAmount() {
  const bool counts = MultiplierBoosterRemoteConfig::IsMultiplierAvailable && IsMultiplierBoosterActive() &&
                      GlobalSaveData::MultiplierBooster.IsGameplayStartedWithMultiplier;
  return counts ? MultiplierBoosterRemoteConfig::MultiplierBoosterAmount : 1;
}

}  // namespace Game
