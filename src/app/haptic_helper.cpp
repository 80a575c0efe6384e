/*
 * Fires the platform's pulse when the setting is on, the motor is bound and a pulse function is
 * set; kind, intensity and sharpness are ignored.
 */
#include "app/haptic_helper.h"

#include "app/global_save_data.h"

namespace Game {

void HapticHelper::Play(HapticType) {
  if (GlobalSaveData::IsHapticEnabled && isBound && Pulse) Pulse();
}

void HapticHelper::Play(float, float) { Play(HapticType::LightImpact); }

void HapticHelper::SetHapticStatus(bool enabled) { GlobalSaveData::Set(GlobalSaveData::IsHapticEnabled, enabled); }

void HapticHelper::ReleaseHaptics() { isBound = false; }
void HapticHelper::BindHaptics() { isBound = true; }

}  // namespace Game
