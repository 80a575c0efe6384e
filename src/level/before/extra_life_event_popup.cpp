/*
 * Words an info popup from the event's settings each time it opens, and saves on closing that it
 * has been seen.
 */
#include "level/before/extra_life_event_popup.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "economy/extra_life_event_manager.h"

namespace UI {

COMPONENT(ExtraLifeEventPopup)

using Heart = Game::ExtraLifeEventRemoteConfig;

void ExtraLifeEventPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  // Every mode but 0 takes the in-a-row wording. Both texts follow this one flag, so they cannot
  // contradict each other.
  const bool anyLossEndsIt = Heart::ExtraLifeEventMode != 0;
  beatLevelsText->SetTerm(anyLossEndsIt ? "ExtraLife/WinInARow" : "ExtraLife/Win",
                          {{"count", std::to_string(Heart::ExtraLifeEventWinRequirement)}});
  lossText->SetTerm(anyLossEndsIt ? "ExtraLife/LossEndsRow" : "ExtraLife/LossEndsHeart");
}

void ExtraLifeEventPopup::On_UIClose() {
  Game::ExtraLifeEventSaveData::isInfoPopupOpenedBefore = true;
  Game::ExtraLifeEventSaveData::Save();
  AnimatedInfoPopup::On_UIClose();
}

}  // namespace UI
