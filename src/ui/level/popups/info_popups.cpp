#include "ui/level/popups/info_popups.h"

#include "economy/skip_it_save_data.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "ui/level/popups/pre_level_popup_remote_configs.h"

namespace UI {

COMPONENT(SkipItInfoPopup)
COMPONENT(MultiplierBoosterWinStreakGiftInfoPopup)

void SkipItInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  Game::SkipItSaveData::infoPopupShown = true;
  SDK::SaveManager::SaveField(&Game::SkipItSaveData::infoPopupShown);
}

void MultiplierBoosterWinStreakGiftInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  beatLevelsText->SetParameter("LEVEL", std::to_string(Game::PreLevelPopupRemoteConfigs::TargetWinStreakCountForGift));
}

}  // namespace UI
