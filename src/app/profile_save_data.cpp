#include "app/profile_save_data.h"

#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

SAVED_CLASS(ProfileSaveData)

std::string ProfileSaveData::GetPlayerName() {
  return isProfileCreated && !playerName.empty() ? playerName : "Bvuwqe7243";
}

void ProfileSaveData::SetDefaults() {
  playerName = GetPlayerName();
  SDK::SaveManager::SaveField(&playerName);
}

}  // namespace Game
