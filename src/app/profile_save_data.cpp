/*
 * Decides which name stands for the player: the chosen one, or else a fixed placeholder as data
 * and a translated word on screens.
 */
#include "app/profile_save_data.h"

#include "app/localization_helper.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

SAVED_CLASS(ProfileSaveData)

namespace {
constexpr std::string_view NobodysName = "Bvuwqe7243";
}

bool ProfileSaveData::HasOwnName() { return isProfileCreated && !playerName.empty() && playerName != NobodysName; }

std::string ProfileSaveData::GetPlayerName() { return HasOwnName() ? playerName : std::string(NobodysName); }

std::string ProfileSaveData::ShownName() {
  return HasOwnName() ? playerName : LocalizationHelper::GetTranslation("Profile/You");
}

// The placeholder stored here still fails `HasOwnName`, so screens keep showing the translated
// word.
void ProfileSaveData::SetDefaults() {
  playerName = GetPlayerName();
  SDK::SaveManager::SaveField(&playerName);
}

}  // namespace Game
