/*
 * Info popups that, on top of what their base class does, fill in numbers from the remote configs
 * or save that the player has seen them.
 */
#include "ui/level/popups/info_popups.h"

#include "economy/skip_it_save_data.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/progress/extra_life_event_manager.h"
#include "sdk/core/save_manager.h"
#include "ui/level/popups/pre_level_popup_remote_configs.h"

namespace UI {

COMPONENT(SkipItInfoPopup)
COMPONENT(MultiplierBoosterWinStreakGiftInfoPopup)
COMPONENT(ExtraLifeEventPopup)

using Heart = Game::ExtraLifeEventRemoteConfig;

void SkipItInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  // Saved on opening, so it counts as shown even if the game ends before the popup closes.
  Game::SkipItSaveData::infoPopupShown = true;
  SDK::SaveManager::SaveField(&Game::SkipItSaveData::infoPopupShown);
}

void MultiplierBoosterWinStreakGiftInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  beatLevelsText->SetParameter("LEVEL", std::to_string(Game::PreLevelPopupRemoteConfigs::TargetWinStreakCountForGift));
}

void ExtraLifeEventPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  // Mode 0 speaks of plain wins, any other value of wins in a row.
  const bool anyLossEndsIt = Heart::ExtraLifeEventMode != 0;
  beatLevelsText->SetTerm(anyLossEndsIt ? "ExtraLife/WinInARow" : "ExtraLife/Win",
                          {{"count", std::to_string(Heart::ExtraLifeEventWinRequirement)}});
  lossText->SetTerm(anyLossEndsIt ? "ExtraLife/LossEndsRow" : "ExtraLife/LossEndsHeart");
}

void ExtraLifeEventPopup::On_UIClose() {
  // Set before the base class closes the popup, so that whatever this sets off already finds the
  // flag.
  Game::ExtraLifeEventSaveData::isInfoPopupOpenedBefore = true;
  Game::ExtraLifeEventSaveData::Save();
  AnimatedInfoPopup::On_UIClose();
}

}  // namespace UI
