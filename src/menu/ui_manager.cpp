#include "menu/ui_manager.h"

#include <algorithm>
#include <charconv>

#include "app/app_manager.h"
#include "app/remote_config.h"
#include "app/version.h"
#include "engine/canvas/canvas.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/data/template.h"
#include "engine/motion/delayed_call.h"
#include "level/core/gameplay_controller.h"
#include "features/series/multiple_series_manager.h"
#include "features/series/serie_based_level_controller.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "level/level_popup_properties.h"
#include "menu/main_menu_scroll_layer.h"
#include "menu/navigation_panel.h"
#include "features/series/multiple_series_popup.h"

namespace UI {

COMPONENT(UIManager)

using Engine::Dispatch;
using Game::AppState;

namespace {

constexpr int HomePanelIndex = 2;
/// Until the menu rests on another panel.
constexpr float MenuScrollSeconds = 0.6f;

/// When each screen has its turn on the menu; the others open at once.
MenuProcessPriority PriorityOf(ScreenId id) {
  using P = MenuProcessPriority;
  switch (id) {
    case ScreenId::DailyRewardPopup:
    case ScreenId::DailyChainRewardPopup:
      return P::DailyRewardPopup;
    case ScreenId::ProfileCreatePopup:
      return P::ProfileCreationPopup;
    case ScreenId::NotificationPermissionRequestPopup:
      return P::NotificationPermissionRequestPopup;
    case ScreenId::LimitedOfferPopup:
      return P::LimitedOfferPopup;
    case ScreenId::RaceJoinablePopup:
      return P::Race;
    case ScreenId::NoAdsPopup:
      return P::NoAdsPopup;
    case ScreenId::SerieModeUnlockedPopup:
      return P::MultipleSeriesPopup;
    case ScreenId::MediumPackIAPOfferPopup:
    case ScreenId::ChristmasPackIAPOfferPopup:
    case ScreenId::ValentinesPackIAPOfferPopup:
    case ScreenId::EasterPackIAPOfferPopup:
    case ScreenId::SummerPackIAPOfferPopup:
    case ScreenId::AutumnPackIAPOfferPopup:
    case ScreenId::HalloweenPackIAPOfferPopup:
    case ScreenId::BlackFridayPackIAPOfferPopup:
      return P::MediumPackPopup;
    case ScreenId::WinStreakSuccessPopup:
      return P::WinStreakEventSuccess;
    case ScreenId::WinStreakJoinablePopup:
      return P::WinStreakEvent;
    case ScreenId::SeatLeagueJoinPopup:
      return P::Popups;
    case ScreenId::SeatLeagueFinishedPopup:
      return P::SeatLeagueEnd;
    case ScreenId::ExtraLifePopup:
      return P::ExtraLife;
    case ScreenId::BrightDataOfferPopup:
      return P::BrightDataOfferPopup;
    case ScreenId::SeatPassJoinPopup:
    case ScreenId::SeatPassPopup:
      return P::SeatPass;
    case ScreenId::DailyChallengeUnlockPopup:
      return P::DailyChallengePopup;
    case ScreenId::CollectionRewardPopup:
      return P::CollectionReward;
    case ScreenId::BadgeRacePopup:
    case ScreenId::BadgeRaceJoinPopup:
      return P::BadgeRaceEvent;
    case ScreenId::ChainRewardsPopup:
      return P::ChainRewards;
    case ScreenId::BalloonRiseJoinPopup:
    case ScreenId::BalloonRisePopup:
      return P::BalloonRiseEvent;
    case ScreenId::WeeklyLeaderboardInfoPopup:
      return P::WeeklyLeaderboard;
    case ScreenId::ATTPopup:
      return P::ATTPopup;
    case ScreenId::MultiplierBoosterWinStreakGiftInfoPopup:
      return P::MultiplierBoosterInfoPopup;
    case ScreenId::AdventureOfferPopup:
      return P::AdventureOfferPopup;
    case ScreenId::ClueHuntEventIntroductionPopup:
      return P::ClueHuntEvent;
    case ScreenId::MissionEventPopup:
      return P::MissionEventPopup;
    case ScreenId::MissionEventJoinPopup:
      return P::MissionEventJoinPopup;
    case ScreenId::WelcomeBackPopup:
      return P::WelcomeBack;
    case ScreenId::CauldronEventIntroductionPopup:
      return P::CauldronEvent;
    case ScreenId::AlmediaOfferPopup:
      return P::AlmediaOfferPopup;
    case ScreenId::AlmediaRewardPopup:
      return P::AlmediaRewardPopup;
    case ScreenId::BrickBreakerEventIntroductionPopup:
      return P::BrickBreakerEvent;
    case ScreenId::SecretRecipeEventIntroductionPopup:
      return P::SecretRecipeEvent;
    case ScreenId::CarnivalCatchEventIntroductionPopup:
      return P::CarnivalCatchEvent;
    default:
      return P::None;
  }
}

/// Two to four numbers; nothing for any other text.
std::vector<int> ReadVersion(std::string_view text) {
  std::vector<int> parts;
  while (true) {
    int part = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), part);
    if (error != std::errc()) return {};
    parts.push_back(part);
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    if (text.empty()) return parts.size() > 1 && parts.size() < 5 ? parts : std::vector<int>();
    if (text[0] != '.') return {};
    text.remove_prefix(1);
  }
}

bool IsUpdateRequired() {
  const std::string& wanted = Game::RemoteConfig::ForceUpdateBuildVersion;
  if (wanted.empty()) return false;
  const std::vector<int> least = ReadVersion(wanted), own = ReadVersion(Game::AppVersion);
  if (least.empty() || own.empty()) {
    Engine::Log::Error("no version: " + wanted);
    return false;
  }
  return own < least;
}

}  // namespace

void UIManager::OnCreate() {
  Engine::Template::Load("scenes/ui_frame").Build(&Engine::ScreenCanvas::Get().Self());
  Listen<Common::LoadingFinished>(&UIManager::OnLoadingFinished);
  Listen<Common::AppStateChanged>(&UIManager::OnAppStateChanged);
  Listen<Common::DisplayMenu>(&UIManager::OnDisplayMenu);
  Listen<OpenForcedPopup>(&UIManager::OnForcedPopup);
  const auto open = [](ScreenId id, const WindowPropertiesPtr& properties) {
    if (auto* frame = UIFrame::Instance()) frame->OpenWindow(id, properties);
  };
  Listen<OpenPopup>(open);
  Listen<ShowPopup>(open);
  Listen<BlockUserInput>(&UIManager::OnBlockUserInput);
  Listen<ForceResetBlockUserInput>([this] { SetBlocks({}); });
  Listen<Common::MainMenuSelectedIndexChangedSignal>(&UIManager::OnMenuPanelSelected);
  // Popups may ask for the bar on top while there is no menu.
  UIFrame::Instance()->GetScreen(ScreenId::CurrencyPanel);
  Listen<CurrencyPanelVisibilityUpdated>([](bool isVisible) {
    if (!isVisible) UIFrame::Instance()->ShowPanel(ScreenId::CurrencyPanel);
  });
  Dispatch<AllUIInstancesCreated>();
}

void UIManager::OnLoadingFinished() {
  if (IsUpdateRequired()) {
    UIFrame::Instance()->OpenWindow(ScreenId::UpdateRequiredPopup);
    return Dispatch<AppStartDelayCompleted>();
  }
  // They must hear of the first level, and of the first message, before they are first opened.
  for (const ScreenId id : {ScreenId::GameplayWindow, ScreenId::InfoDialogPanel})
    UIFrame::Instance()->GetScreen(id);
  Game::AppManager::Instance()->LoadingFinished();
}

// Popups in their turn

void UIManager::EnqueuePopupToMenuProcessQueue(MenuProcessPriority priority, ScreenId id,
                                               std::shared_ptr<WindowProperties> properties) {
  const auto open = [id, properties](const Engine::Completion<>& completed) {
    UIFrame* frame = UIFrame::Instance();
    auto* window = frame ? frame->GetScreen<WindowScreen>(id) : nullptr;
    if (!window) return;
    // Else the end of its last showing would count as the end of this one.
    window->FinishTransitions();
    const auto connection = std::make_shared<Engine::Connection>();
    *connection = window->Listen(window->OutTransitionFinished, [completed, connection] {
      connection->Disconnect();
      completed();
    });
    if (!frame->OpenWindow(id, properties)) return connection->Disconnect();
    // Only popups lie above what keeps the menu from being touched; this one covers all of it.
    if (!window->Window().isPopup) Dispatch<BlockUserInput>(std::string(Engine::NameOf(id)), false);
  };
  const bool severalAllowed =
      priority == MenuProcessPriority::MenuRewards || priority == MenuProcessPriority::ChestPopup;
  Dispatch<EnqueueMenuProcess>(std::make_shared<MenuProcessData>(std::string(Engine::NameOf(id)), priority, open),
                               !severalAllowed);
}

void UIManager::EnqueueMenuPanelToMenuProcessQueue(MenuProcessPriority priority, int index, ScreenId id) {
  const auto scroll = [index](const Engine::Completion<>& completed) {
    Dispatch<Common::NavigateAfterTopPanelClicked>(index, nullptr);
    Engine::CallLater(MenuScrollSeconds, [completed] { completed(); });
  };
  Dispatch<EnqueueMenuProcess>(std::make_shared<MenuProcessData>(std::string(Engine::NameOf(id)), priority, scroll),
                               true);
}

void UIManager::OnForcedPopup(ScreenId id, const std::shared_ptr<WindowProperties>& properties) {
  if (id == ScreenId::None) return;
  const MenuProcessPriority priority = PriorityOf(id);
  if (priority == MenuProcessPriority::None)
    UIFrame::Instance()->OpenWindow(id, properties);
  else
    EnqueuePopupToMenuProcessQueue(priority, id, properties);
}

// Who blocks the player's input

void UIManager::OnBlockUserInput(const std::string& id, bool block) {
  std::vector<std::string> now = blocks;
  if (block)
    now.push_back(id);
  else if (const auto own = std::find(now.begin(), now.end(), id); own != now.end())
    now.erase(own);
  SetBlocks(std::move(now));
}

void UIManager::SetBlocks(std::vector<std::string> to) {
  const bool before = !blocks.empty();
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
  frame.HideAllVisible(ScreenId::None, true);
  frame.SetCurrentlyOpenedPanel(ScreenId::None);
  frame.ShowPanelLayer(PanelPriority::MainMenuScroll, false);
  frame.ShowScreen(ScreenId::GameplayWindow);
}

void UIManager::PrepareMenu() {
  UIFrame& frame = *UIFrame::Instance();
  auto* layer = frame.Self().GetInChildren<MainMenuScrollLayer>();
  if (!layer || layer->SelectedIndex() >= 0) return;
  for (const auto& item : menuPanels) frame.GetScreen(item.panel);
  layer->Initialize(static_cast<int>(menuPanels.size()), HomePanelIndex);
  if (auto* bar = frame.GetScreen<NavigationPanel>(ScreenId::NavigationPanel))
    bar->Initialize(menuPanels, HomePanelIndex);
}

void UIManager::OnDisplayMenu(const Game::ReturnToMenuData& data) {
  PrepareMenu();
  UIFrame& frame = *UIFrame::Instance();
  if (auto* menu = frame.Self().GetInChildren<MainMenuScrollLayer>()) menu->Self().SetActive(true);
  frame.ShowPanelLayer(PanelPriority::MainMenuScroll, true);
  frame.CloseWindow(ScreenId::GameplayWindow);
  for (const auto& item : menuPanels)
    if (item.panel != ScreenId::HomePanel) frame.ShowPanel(item.panel);
  const auto home = std::make_shared<HomePanelProperties>();
  home->state = data.state;
  frame.ShowPanel(ScreenId::HomePanel, home);
  frame.SetCurrentlyOpenedPanel(ScreenId::HomePanel);
  Dispatch<Common::NavigateInstant>(HomePanelIndex);
  if (!data.redirectPath.empty()) {
    if (data.redirectPath[0] == "MultipleSeriesPopup") {
      const auto series = std::make_shared<MultipleSeriesPopupProperties>();
      if (data.redirectPath.size() > 1) series->serieId = data.redirectPath[1];
      EnqueuePopupToMenuProcessQueue(MenuProcessPriority::MultipleSeriesPopup, ScreenId::MultipleSeriesPopup, series);
    } else if (data.redirectPath[0] == "DailyChallengePanel")
      EnqueueMenuPanelToMenuProcessQueue(MenuProcessPriority::DailyChallengePopup, 3,
                                         ScreenId::DailyChallengePanel);
    else
      Engine::Log::Error("UIManager - OnDisplayMenu - Invalid redirect path.");
  }
  frame.ShowPanel(ScreenId::NavigationPanel);
  frame.ShowPanel(ScreenId::CurrencyPanel);
  Dispatch<Common::EnqueueRunRewards>();
  Dispatch<Common::MainMenuDragEnded>();
}

void UIManager::HideAllMenuElements() {
  UIFrame& frame = *UIFrame::Instance();
  frame.HidePanel(ScreenId::NavigationPanel);
  frame.HidePanel(ScreenId::CurrencyPanel);
  if (auto* menu = frame.Self().GetInChildren<MainMenuScrollLayer>()) menu->Self().SetActive(false);
}

void UIManager::ReturnMenu(Game::ReturnToMenuState state, bool forceMainMenu) {
  Game::ReturnToMenuData data{state, {}};
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  const auto type = gameplay && !forceMainMenu ? gameplay->CurrentGameBaseType() : Game::GameBaseType::StoryBased;
  if (type == Game::GameBaseType::StoryBasedTutorial) return;
  const auto* episodes = Game::MultipleSeriesManager::LevelController();
  if (type == Game::GameBaseType::SeriesBased && episodes) {
    data.redirectPath = {"MultipleSeriesPopup"};
    const std::string& serie = episodes->CurrentSelectedSerieId();
    if (Game::MultipleSeriesSaveHelper::GetSerieUnlockStatus(serie) != Game::UnlockableStatus::Completed)
      data.redirectPath.push_back(serie);
  }
  if (type == Game::GameBaseType::DailyChallenge) data.redirectPath = {"DailyChallengePanel"};
  Dispatch<Common::ReturnToMenu>(data);
}

void UIManager::OnMenuPanelSelected(int index) {
  if (index >= 0 && index < static_cast<int>(menuPanels.size()))
    UIFrame::Instance()->SetCurrentlyOpenedPanel(menuPanels[static_cast<std::size_t>(index)].panel);
}

}  // namespace UI
