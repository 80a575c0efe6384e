/*
 * Words an info popup in one of two ways when it opens: for a multiplier given for a time, or for
 * one earned by a number of wins.
 */
#include "level/before/multiplier_booster_win_streak_gift_info_popup.h"

#include "app/localization_helper.h"
#include "app/screen_id.h"
#include "economy/multiplier_booster_manager.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {

COMPONENT(MultiplierBoosterWinStreakGiftInfoPopup)

namespace {

// Built with the program's static objects, so its constructor runs without the popup being opened.
const MenuTurn turn(ScreenId::MultiplierBoosterWinStreakGiftInfoPopup,
                    MenuProcessPriority::MultiplierBoosterInfoPopup);

}  // namespace

void MultiplierBoosterWinStreakGiftInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  // Asked once, so that title, middle text and loss text agree. The target of wins is needed only
  // when this is false.
  const bool forTime = Game::MultiplierBoosterManager::IsGivenForTime();
  title->SetTerm(forTime ? "WinStreakGift/TimeTitle" : "WinStreakGift/Title");
  if (forTime)
    beatLevelsText->SetTerm("WinStreakGift/TimeRuns");
  else
    Game::ShowWinsToGo(*beatLevelsText, "WinStreakGift/Wins", "LEVEL",
                       Game::PreLevelPopupRemoteConfigs::TargetWinStreakCountForGift);
  lossText->SetTerm(forTime ? "WinStreakGift/TimeGoesOn" : "WinStreakGift/Loss");
}

}  // namespace UI
