/*
 * Builds the UI frame and steers the screens between loading, menu and level. OnCreate connects
 * the signals by which the rest of the app opens popups, blocks input and changes state, so the
 * handlers here are driven by events. OnDisplayMenu puts the menu together, with PrepareMenu doing
 * the first-time setup, and OnAppStateChanged clears it away for a level. Input blocks are kept as
 * a list of ids, and the frame hears of them only when the list becomes empty or stops being so.
 */
#include "menu/ui_manager.h"

#include <algorithm>
#include <charconv>

#include "app/app_manager.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "app/version.h"
#include "engine/canvas/canvas.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/data/template.h"
#include "level/level_popup_properties.h"
#include "menu/main_menu_scroll_layer.h"
#include "menu/menu_signals.h"
#include "menu/navigation_panel.h"
#include "ui/frame/input_block.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(UIManager)

using Engine::Dispatch;
using Game::AppState;

void UIManager::OnCreate() {
  // Comes first, because the code below fetches UIFrame::Instance() and uses it without a check.
  Engine::Template::Load("scenes/ui_frame").Build(&Engine::ScreenCanvas::Get().Self());
  Listen<Common::LoadingFinished>(&UIManager::OnLoadingFinished);
  Listen<Common::AppStateChanged>(&UIManager::OnAppStateChanged);
  Listen<Common::DisplayMenu>(&UIManager::OnDisplayMenu);
  Listen<OpenForcedPopup>(&UIManager::OnForcedPopup);
  Listen<OpenPopup>(OpenScreen);
  Listen<ShowPopup>(OpenScreen);
  Listen<BlockUserInput>(&UIManager::OnBlockUserInput);
  // Only what was forgotten.
  Listen<ForceResetBlockUserInput>([this] { SetBlocks(InputBlock::Living()); });
  Listen<UI::MainMenuSelectedIndexChangedSignal>(&UIManager::OnMenuPanelSelected);
  // Popups may ask for the bar on top while there is no menu.
  UIFrame::Instance()->GetScreen(ScreenId::CurrencyPanel);
  Listen<CurrencyPanelVisibilityUpdated>([](bool isVisible) {
    if (!isVisible) UIFrame::Instance()->ShowPanel(ScreenId::CurrencyPanel);
  });
  // Sent last, so that whoever answers with a signal finds the listeners above in place.
  Dispatch<AllUIInstancesCreated>();
}

void UIManager::OnLoadingFinished() {
  // A build that is too old ends here: AppManager never hears that loading has finished, and the
  // player gets just the update popup. The start delay is still reported as over.
  if (Game::IsBuildOlderThan(Game::RemoteConfig::ForceUpdateBuildVersion)) {
    OpenScreen(ScreenId::UpdateRequiredPopup);
    return Dispatch<Common::AppStartDelayCompleted>();
  }
  // They must hear of the first level, and of the first message, before they are first opened.
  for (const ScreenId id : {ScreenId::GameplayWindow, ScreenId::InfoDialogPanel})
    UIFrame::Instance()->GetScreen(id);
  Game::AppManager::Instance()->LoadingFinished();
}

// Popups in their turn

void UIManager::OnForcedPopup(ScreenId id, const std::shared_ptr<WindowProperties>& properties) {
  if (id == ScreenId::None) return;
  // A popup without a turn of its own opens at once. The others wait in the menu's queue by
  // priority.
  const MenuProcessPriority priority = MenuTurn::Of(id);
  if (priority == MenuProcessPriority::None)
    OpenScreen(id, properties);
  else
    EnqueuePopupToMenuProcessQueue(priority, id, properties);
}

// Who blocks the player's input

void UIManager::OnBlockUserInput(const std::string& id, bool block) {
  // Works on a copy, since SetBlocks must compare the old list with the new one. The same id may
  // be in it several times, and each release takes out one: two blocks by "a" need two releases.
  // Releasing an id that isn't there changes nothing.
  std::vector<std::string> now = blocks;
  if (block)
    now.push_back(id);
  else if (const auto own = std::find(now.begin(), now.end(), id); own != now.end())
    now.erase(own);
  SetBlocks(std::move(now));
}

// Passes on only the step between free and blocked. Going from one block to two is silent; going
// from one to none reports false. As the two states differ past the check, !before is the new
// state.
void UIManager::SetBlocks(std::vector<std::string> to) {
  const bool before = !blocks.empty();
  // Stored before anyone is told, so that a listener that blocks or releases in turn starts from
  // the new list.
  blocks = std::move(to);
  if (before == !blocks.empty()) return;
  // The last process ends with its screen when the game's scene goes.
  if (auto* frame = UIFrame::Instance()) frame->BlockUserInput(!before);
  Dispatch<BlockUserInputStatusChanged>(!before);
}

// Menu and level

void UIManager::OnAppStateChanged(AppState, AppState now) {
  if (now != AppState::Gameplay) return;
  UIFrame& frame = *UIFrame::Instance();
  // Everything visible is hidden before the gameplay window is shown; the other way round, the
  // window could be hidden with the rest.
  frame.HideAllVisible(ScreenId::None, true);
  frame.SetCurrentlyOpenedPanel(ScreenId::None);
  frame.ShowPanelLayer(PanelPriority::MainMenuScroll, false);
  frame.ShowScreen(ScreenId::GameplayWindow);
}

void UIManager::PrepareMenu() {
  UIFrame& frame = *UIFrame::Instance();
  auto* layer = frame.Self().GetInChildren<MainMenuScrollLayer>();
  // An index of 0 or more means that the layer was set up earlier, so the setup runs once although
  // OnDisplayMenu calls this each time.
  if (!layer || layer->SelectedIndex() >= 0) return;
  // The panels are fetched before the scroll layer and the navigation bar are set up with them.
  // Both must start at the same index.
  for (const auto& item : menuPanels) frame.GetScreen(item.panel);
  layer->Initialize(static_cast<int>(menuPanels.size()), HomePanelIndex);
  if (auto* bar = frame.GetScreen<NavigationPanel>(ScreenId::NavigationPanel))
    bar->Initialize(menuPanels, HomePanelIndex);
}

void UIManager::OnDisplayMenu(const Game::ReturnToMenuData& data) {
  PrepareMenu();
  UIFrame& frame = *UIFrame::Instance();
  // Undoes HideAllMenuElements, which switches the scroll layer's object off. The next line undoes
  // the hiding of the panel layer in OnAppStateChanged.
  if (auto* menu = frame.Self().GetInChildren<MainMenuScrollLayer>()) menu->Self().SetActive(true);
  frame.ShowPanelLayer(PanelPriority::MainMenuScroll, true);
  frame.CloseWindow(ScreenId::GameplayWindow);
  // The home panel is left out, because it is shown below with properties that carry the state in
  // which the player returned.
  for (const auto& item : menuPanels)
    if (item.panel != ScreenId::HomePanel) frame.ShowPanel(item.panel);
  const auto home = std::make_shared<HomePanelProperties>();
  home->state = data.state;
  frame.ShowPanel(ScreenId::HomePanel, home);
  frame.SetCurrentlyOpenedPanel(ScreenId::HomePanel);
  // Goes to the home panel whichever one was selected before the level.
  Dispatch<UI::NavigateInstant>(HomePanelIndex);
  frame.ShowPanel(ScreenId::NavigationPanel);
  frame.ShowPanel(ScreenId::CurrencyPanel);
  Dispatch<Common::EnqueueRunRewards>();
  Dispatch<UI::MainMenuDragEnded>();
}

void UIManager::HideAllMenuElements() {
  UIFrame& frame = *UIFrame::Instance();
  frame.HidePanel(ScreenId::NavigationPanel);
  frame.HidePanel(ScreenId::CurrencyPanel);
  if (auto* menu = frame.Self().GetInChildren<MainMenuScrollLayer>()) menu->Self().SetActive(false);
}

// Keeps the frame's opened panel in step with the selection. An index outside menuPanels is
// ignored, and the check for negative values must come before the cast to size_t.
void UIManager::OnMenuPanelSelected(int index) {
  if (index >= 0 && index < static_cast<int>(menuPanels.size()))
    UIFrame::Instance()->SetCurrentlyOpenedPanel(menuPanels[static_cast<std::size_t>(index)].panel);
}

}  // namespace UI
