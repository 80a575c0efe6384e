/*
 * Ties the popup to its button and notes in the save, at each opening, that the player has seen
 * it; just that one field is written.
 */
#include "economy/skip_it_info_popup.h"

#include "app/screen_id.h"
#include "economy/skip_it_save_data.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/screen_requests.h"

namespace UI {

COMPONENT(SkipItInfoPopup)

namespace {

const OpensByButton button(CustomButtonType::SkipItInfoButton, ScreenId::SkipItInfoPopup);

}  // namespace

void SkipItInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  Game::SkipItSaveData::infoPopupShown = true;
  SDK::SaveManager::SaveField(&Game::SkipItSaveData::infoPopupShown);
}

}  // namespace UI
