/*
 * Decides when a panel in the main menu's row is drawn, by switching its canvas on and off. Drags
 * and navigation signals turn on the panels that may come into view, and the end of the movement
 * leaves only the selected one. Each panel keeps its own copy of the selected index, which follows
 * the selection signal, and compares it with its place in the row.
 */
#include "menu/main_menu_panel.h"

#include <cstdlib>

#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/data/register.h"
#include "menu/menu_signals.h"
#include "menu/ui_manager.h"
#include "ui/frame/in_reach.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {

using namespace Common;

void AMainMenuPanelController::OnCreate() {
  const auto onlyWhenSelected = [this] { ChangeCanvasEnabledState(IsCurrentlySelectedMenuIndex()); };
  // A drag can uncover only a neighbour at first, so the selected panel and those beside it are
  // drawn: with index 2 selected, panels 1, 2 and 3.
  Listen<MainMenuScrollRectDragBegin>(
      [this] { ChangeCanvasEnabledState(std::abs(activeMainMenuIndex - MenuIndex()) < 2); });
  Listen<MainMenuDragEnded>(onlyWhenSelected);
  Listen<MainMenuScrollingCompleted>(onlyWhenSelected);
  Listen<MainMenuSelectedIndexChangedSignal>(&AMainMenuPanelController::OnSelectedIndexChanged);
  // The row passes all panels on its way, and stops drawing them when it has arrived.
  Listen<NavigationMenuItemClickedSignal>([this] { ChangeCanvasEnabledState(true); });
  Listen<NavigateAfterTopPanelClicked>(
      [this](int, const OpeningParameters& parameters) { ChangeCanvasEnabledState(true, parameters); });
  // Answers both a question about notifications and a change of locks, so the bar hears the state
  // again whenever either signal comes.
  const auto tellLock = [this] { Engine::Dispatch<LockNavigationItem>(MenuIndex(), IsLocked()); };
  Listen<CheckNavigationItemNotifications>(tellLock);
  Listen<LockChanged>(tellLock);
  Listen<NavigateInstant>([this](int index) { ChangeCanvasEnabledState(index == MenuIndex()); });
}

bool AMainMenuPanelController::IsCanvasEnabled() const { return canvas && canvas->IsEnabled(); }

void AMainMenuPanelController::GoBack() {
  const Screen* bar = UIFrame::Instance()->GetScreen(ScreenId::NavigationPanel);
  // Does nothing on the home panel itself, or when the bar is absent or out of reach. Otherwise it
  // acts as if the home item had been clicked.
  if (MenuIndex() != UIManager::HomePanelIndex && bar && IsInReach(bar->Self()))
    Engine::Dispatch<NavigationMenuItemClickedSignal>(UIManager::HomePanelIndex);
}

void AMainMenuPanelController::ChangeCanvasEnabledState(bool to, const OpeningParameters& parameters) {
  // A canvas already in the wanted state ends here, so the hook below runs only on a real change,
  // however many signals ask for the same.
  if (!canvas || canvas->IsEnabled() == to) return;
  canvas->SetEnabled(to);
  OnChangeCanvasStateChanged(to, parameters);
}

void AMainMenuPanelController::OnSelectedIndexChanged(int index, bool withNavigationButton) {
  if (index == activeMainMenuIndex) return;
  // Stored before the hook is called, so that an override asking IsCurrentlySelectedMenuIndex gets
  // the new answer. The index starts at 0, so a first selection of 0 calls no hook.
  activeMainMenuIndex = index;
  OnMainMenuSelectedIndexChanged(withNavigationButton);
}

}  // namespace UI

namespace Engine {
// The instantiation that the header's extern declaration relies on. Without it, users of the
// header would fail to link.
template const RecordType& RecordOf<UI::AMainMenuPanelController>();
}  // namespace Engine
