/*
 * Brings the player to the daily challenge panel from elsewhere in the app. The objects at file
 * scope each tie a signal to its answer: the popup's signal and a return to the menu queue the
 * panel through MoveToPanel, while the button acts as a click on the navigation item.
 */
#include "app/screen_id.h"
#include "app/signals.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "menu/menu_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

/// Its place in the menu.
constexpr int PanelIndex = 3;

void MoveToPanel() {
  EnqueueMenuPanelToMenuProcessQueue(MenuProcessPriority::DailyChallengePopup, PanelIndex,
                                     ScreenId::DailyChallengePanel);
}

const MenuTurn unlocked(ScreenId::DailyChallengeUnlockPopup, MenuProcessPriority::DailyChallengePopup);
const Answers<Game::OnShowDailyChallengePopup> shown([] { MoveToPanel(); });
const Answers<Common::DisplayMenu> back([](const Game::ReturnToMenuData& data) {
  // The path may be empty, so that is tested before its first element is read. Later elements are
  // ignored.
  if (!data.redirectPath.empty() && data.redirectPath[0] == "DailyChallengePanel") MoveToPanel();
});
const Answers<Common::ButtonClicked> clicked([](CustomButtonType type) {
  if (type == CustomButtonType::DailyChallengeButton)
    Engine::Dispatch<UI::NavigationMenuItemClickedSignal>(PanelIndex);
});

}  // namespace
}  // namespace UI
