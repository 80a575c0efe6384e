#include "level/before/multiplier_booster_win_streak_gift_info_popup.h"

#include "economy/pre_level_popup_remote_configs.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(MultiplierBoosterWinStreakGiftInfoPopup)

void MultiplierBoosterWinStreakGiftInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  beatLevelsText->SetParameter("LEVEL",
                               std::to_string(Game::PreLevelPopupRemoteConfigs::TargetWinStreakCountForGift));
}

}  // namespace UI
