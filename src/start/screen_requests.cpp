/*
 * Connects signals with screens, so that a feature can ask for a screen without knowing the frame
 * or the menu queue. OnCreate registers all listeners in three groups; from then on each signal
 * ends in OpenNow, which shows the screen at once, or in the menu's process queue, where a
 * priority goes with it. Data carried by a signal is packed into a properties object when the
 * signal arrives, even if the screen comes later. Some handlers open nothing themselves and send a
 * navigation signal instead.
 */
#include "start/screen_requests.h"

#include "app/app_manager.h"
#include "app/remote_config.h"
#include "app/signals.h"
#include "economy/chests.h"
#include "economy/store_signals.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/modes/chapter_system_manager.h"
#include "level/content/content_popups.h"
#include "ui/frame/connection_lost_popup.h"
#include "economy/rewards/tooltip_popup.h"
#include "ui/frame/tutorial_popup_properties.h"
#include "ui/frame/ui_frame.h"
#include "menu/ui_manager.h"
#include "ui/frame/ui_signals.h"
#include "menu/chapter_reward_popup.h"
#include "menu/store_panel.h"
#include "economy/rewards/conversion_reward_popup.h"
#include "economy/rewards/opening_chest_popup.h"
#include "economy/rewards/reward_popup.h"
#include "features/series/serie_popup.h"
#include "economy/store/purchase_popups.h"
#include "economy/store/store_popup.h"

namespace UI {

COMPONENT(ScreenRequests)

using Engine::Dispatch;
using Game::AppState;
using Priority = MenuProcessPriority;

namespace {

// A screen without a template in this build is answered with a notice, so OpenNow can be called
// for any id.
void OpenNow(ScreenId id, const WindowPropertiesPtr& properties = nullptr) {
  if (UIFrame::HasTemplate(id))
    UIFrame::Instance()->OpenWindow(id, properties);
  else  // nobody taps in vain
    Dispatch<Common::RequestInfoDialog>(Engine::Localise("Common/ComingSoon"));
}

// No template check is made here, unlike in OpenNow: the id goes to the queue as it is, and the
// coming-soon notice doesn't apply.
void OpenInTurn(ScreenId id, Priority priority, const WindowPropertiesPtr& properties = nullptr) {
  UIManager::EnqueuePopupToMenuProcessQueue(priority, id, properties);
}

}  // namespace

// For screens that need nothing from the signal: the handler takes no arguments and passes no
// properties. A screen that needs a value from its signal gets a Listen of its own, as SeriePopup
// does. The id is captured by value, because the handler runs long after this call has returned.
template <class Signal>
void ScreenRequests::Open(ScreenId id) {
  Listen<Signal>([id] { OpenNow(id); });
}

// The queued counterpart of Open, likewise without properties.
template <class Signal>
void ScreenRequests::Enqueue(ScreenId id, Priority priority) {
  Listen<Signal>([id, priority] { OpenInTurn(id, priority); });
}

// For screens that are panels of the menu and not popups: the queue also gets the index of the
// panel. It has to agree with the index used for navigation elsewhere, as with 3 for the daily
// challenge here and in OnButtonClicked.
template <class Signal>
void ScreenRequests::EnqueuePanel(int index, ScreenId id, Priority priority) {
  Listen<Signal>([=] { UIManager::EnqueueMenuPanelToMenuProcessQueue(priority, index, id); });
}

void ScreenRequests::OnCreate() {
  ListenToMenu();
  ListenToEvents();
  ListenToStore();
}

void ScreenRequests::ListenToMenu() {
  Listen<Common::ButtonClicked>(&ScreenRequests::OnButtonClicked);
  Listen<TopAreaCurrencyClicked>(&ScreenRequests::OnTopAreaCurrencyClicked);
  Open<ShowProfilePopup>(ScreenId::ProfileCreatePopup);
  Open<Common::ShowUpEnableNotificationPopup>(ScreenId::EnableNotificationPopup);
  Listen<ShowSeriePopup>([](const std::string& serieId) {
    OpenNow(ScreenId::SeriePopup, std::make_shared<SeriePopupProperties>(serieId));
  });
  Enqueue<ShowMultipleStoriesPopup>(ScreenId::MultipleSeriesPopup, Priority::MultipleSeriesPopup);
  EnqueuePanel<Game::WeeklyLeaderboardUnlocked>(1, ScreenId::WeeklyLeaderboardPanel, Priority::WeeklyLeaderboard);
  EnqueuePanel<Game::OnShowDailyChallengePopup>(3, ScreenId::DailyChallengePanel, Priority::DailyChallengePopup);
  // Outside the menu the request is dropped, not kept for later.
  Listen<Common::CollectionPanelRequested>([] {
    if (Game::AppManager::CurrentAppState() == AppState::Menu)
      Dispatch<Common::NavigateAfterTopPanelClicked>(4, nullptr);
  });
  // Rewards wait for their turn, so several given in a row each get their own entry in the queue,
  // with their own title and contents.
  Listen<Common::RewardGiven>(
      [](const std::string& title, const Game::RewardSignalMetas& rewards, const Game::DiffInfo& why) {
        OpenInTurn(ScreenId::GenericRewardPopup, Priority::MenuRewards,
                   std::make_shared<RewardPopupProperties>(title, rewards, why));
      });
  Listen<Common::ChapterRewardGiven>(
      [](const std::string& title, const Game::RewardSignalMetas& rewards, const Game::DiffInfo& why) {
        // The chapter is read now and not when the popup's turn comes, so later progress doesn't
        // change the number it was given. Without a chapter manager it is 1.
        const auto* chapters = Game::AppManager::GetManager<Game::ChapterSystemManager>();
        OpenInTurn(ScreenId::ChapterRewardPopup, Priority::ChapterFinish,
                   std::make_shared<ChapterRewardPopupProperties>(title, rewards, why,
                                                                  chapters ? chapters->CurrentChapter() : 1));
      });
  // The popup gets only the chest's type and title term, not the rewards inside.
  Listen<Common::ChestToBeOpened>([](const Game::ChestData& chest) {
    OpenInTurn(ScreenId::OpeningChestPopup, Priority::ChestPopup,
               std::make_shared<OpeningChestPopupProperties>(chest.chestType, chest.chestRewardData.titleLocTerm));
  });
  // The same popup as above, but past the queue, for a chest that has to open where the player is.
  Listen<Common::OpenChestInstant>([](Game::ChestType type) {
    OpenNow(ScreenId::OpeningChestPopup, std::make_shared<OpeningChestPopupProperties>(type, ""));
  });
  Listen<Game::RequestShowTutorial>([](const std::shared_ptr<TutorialPopupProperties>& properties) {
    OpenNow(ScreenId::TutorialPopup, properties);
  });
  // Windows are closed by id, so whoever asked for the tutorial needs no handle to it.
  Listen<Game::RequestHideTutorial>([] { UIFrame::Instance()->CloseWindow(ScreenId::TutorialPopup); });
  Listen<RequestShowRewardMiniPopup>([](const std::shared_ptr<RewardMiniPopupProperties>& properties) {
    OpenNow(ScreenId::RewardMiniPopup, properties);
  });
  Listen<RequestHideRewardMiniPopup>([] { UIFrame::Instance()->CloseWindow(ScreenId::RewardMiniPopup); });
  Listen<RequestShowExplanationMiniPopup>([](const std::shared_ptr<ExplanationMiniPopupProperties>& properties) {
    OpenNow(ScreenId::ExplanationMiniPopup, properties);
  });
  Listen<RequestHideExplanationMiniPopup>([] { UIFrame::Instance()->CloseWindow(ScreenId::ExplanationMiniPopup); });
  Open<Game::RequestAddressableNoConnectionPopup>(ScreenId::AddressableNoConnectionPopup);
  // The completion is handed on to the popup; nothing here completes it.
  Listen<Game::RequestAddressableLoadingPopup>([](const Engine::Completion<>& giveUp) {
    OpenNow(ScreenId::AddressableLoadingPopup, std::make_shared<AddressableLoadingPopupProperties>(giveUp));
  });
  // On the menu the popup opens at once; in any other state it is put into the menu's queue. The
  // interval travels with it and becomes the length of the popup's countdown.
  Listen<ConnectionLost>([](float checkInterval) {
    const auto properties = std::make_shared<ConnectionLostPopupProperties>(checkInterval);
    if (Game::AppManager::CurrentAppState() == AppState::Menu)
      OpenNow(ScreenId::ConnectionLostPopup, properties);
    else
      OpenInTurn(ScreenId::ConnectionLostPopup, Priority::ConnectionLostPopup, properties);
  });
}

void ScreenRequests::ListenToEvents() {
  // The race popup has two ways in: this signal waits for its turn, the next one opens the same
  // screen immediately.
  Enqueue<Game::ShowRacePopup>(ScreenId::RacePopup, Priority::Race);
  Open<Game::ShowRacePopupImmediately>(ScreenId::RacePopup);
  Open<Game::ShowRaceJoinPopupImmediately>(ScreenId::RaceJoinablePopup);
  // Rank 1 has a popup of its own, ranks 2 and 3 share one, and from rank 4 on the player sees the
  // one without a reward. All three use the same priority.
  Listen<Common::ShowUpRaceFinish>([](int rank) {
    OpenInTurn(rank == 1  ? ScreenId::RaceEndFirstPlacePopup
               : rank < 4 ? ScreenId::RaceEndSecondThirdPlacePopup
                          : ScreenId::RaceEndNoRewardPopup,
               Priority::EventFinish);
  });
  Open<Common::ShowUpDailyChainRewardPopup>(ScreenId::DailyChainRewardPopup);
  Enqueue<Game::ShowWinStreakMatching>(ScreenId::WinStreakMatchingPopup, Priority::WinStreakEvent);
  Enqueue<Game::ShowWinStreakSuccess>(ScreenId::WinStreakSuccessPopup, Priority::WinStreakEvent);
  Enqueue<Game::SeatLeagueEnded>(ScreenId::SeatLeagueFinishedPopup, Priority::SeatLeagueEnd);
  // Two signals lead to the same info popup with the same priority, so the button and other
  // callers get the same result.
  Enqueue<Game::SeatLeagueInfoButtonClicked>(ScreenId::SeatLeagueEventInfoPopup, Priority::Popups);
  Enqueue<Game::RequestSeatLeagueInfoPopup>(ScreenId::SeatLeagueEventInfoPopup, Priority::Popups);
  Enqueue<ShowBadgeRacePopup>(ScreenId::BadgeRacePopup, Priority::BadgeRaceEvent);
  Enqueue<Game::BadgeRaceStartedWithoutHealth>(ScreenId::BadgeRacePopup, Priority::BadgeRaceEvent);
  Enqueue<RequestSeatPassPopup>(ScreenId::SeatPassPopup, Priority::SeatPass);
  Enqueue<RequestSeatPassOfferPopup>(ScreenId::SeatPassJoinPopup, Priority::SeatPass);
  Enqueue<Game::RequestSeatPassRewardPopup>(ScreenId::SeatPassRewardPopup, BeforeSeatPass);

  // Shares its priority with the chests, so a change to that priority moves both.
  Listen<Common::TicketToBoosterConversionGiven>([](const std::string& event, int tickets,
                                                    const Game::RewardSignalMeta& reward, const Game::DiffInfo& why) {
    OpenInTurn(ScreenId::ConversionRewardPopup, Priority::ChestPopup,
               std::make_shared<ConversionPopupProperties>(event, tickets, reward, why));
  });
  // Translates the signal into a return to the menu. Which mini game it was is not passed on; the
  // menu learns only that the state is MiniGame.
  Listen<Common::MiniGameEventHaltToMenu>([](Game::MiniGameType) {
    Dispatch<Common::ReturnToMenu>(Game::ReturnToMenuData{Game::ReturnToMenuState::MiniGame, {}});
  });
}

void ScreenRequests::ListenToStore() {
  // Builds the properties for both store signals below. The listeners capture it by value, since
  // this local is gone when they run.
  const auto store = [](const CanCloseHandler& canClose, const std::string& caller,
                        const std::function<void()>& then, bool withoutAnimation) {
    return std::make_shared<StorePopupProps>(canClose, caller, then, withoutAnimation);
  };
  Listen<RequestOpenStorePopup>([store](const CanCloseHandler& canClose, const std::string& caller,
                                        const std::function<void()>& then, const bool& withoutAnimation) {
    OpenNow(ScreenId::StorePopup, store(canClose, caller, then, withoutAnimation));
  });
  // During gameplay the store opens at once, since a queued popup would wait for the menu. In the
  // other states it takes its turn, unlike with the plain request above, which never waits.
  Listen<RequestOpenStorePopupWithCustomScreenName>(
      [store](const CanCloseHandler& canClose, const std::string& caller, const std::function<void()>& then,
              const bool& withoutAnimation) {
        const auto properties = store(canClose, caller, then, withoutAnimation);
        if (Game::AppManager::CurrentAppState() == AppState::Gameplay)
          OpenNow(ScreenId::StorePopup, properties);
        else
          OpenInTurn(ScreenId::StorePopup, Priority::Popups, properties);
      });
  // Stays open until RequestCloseStoreWaitingForPurchase comes: the handlers for a completed or
  // cancelled purchase open their own popups and don't close this one.
  Open<Common::PurchaseIAPStarted>(ScreenId::WaitingForPurchasePopup);
  Listen<OpenPurchaseCompletedPopup>([](const Engine::Completion<>& closed) {
    OpenNow(ScreenId::PurchaseCompletedPopup, std::make_shared<PurchaseCompletePopupProps>(closed));
  });
  // A duplicate transaction is shown as a cancelled purchase and a lost connection has its own
  // popup. Any other reason opens nothing here.
  Listen<OpenPurchaseCancelledPopup>([](Game::IAPFailureReason reason) {
    using Reason = Game::IAPFailureReason;
    if (reason == Reason::PurchaseCancelled || reason == Reason::DuplicateTransaction)
      OpenNow(ScreenId::PurchaseCancelledPopup);
    if (reason == Reason::LostConnection) OpenNow(ScreenId::IAPConnectionLostPopup);
  });
  Open<Common::StoreNeedGold>(ScreenId::StoreNeedGoldPopup);
  Open<Common::StoreOutOfStock>(ScreenId::StoreOutOfStockPopup);
  Listen<RequestCloseStoreWaitingForPurchase>(
      [] { UIFrame::Instance()->CloseWindow(ScreenId::WaitingForPurchasePopup); });
}

// Each type handled here has a fixed target. A new button type falls into the default and does
// nothing until it gets a case, so a forgotten one gives no error.
void ScreenRequests::OnButtonClicked(CustomButtonType type) {
  switch (type) {
    case CustomButtonType::Settings:
      return OpenNow(ScreenId::SettingsPopup);
    case CustomButtonType::StarFloatingButton:
      return OpenNow(ScreenId::StarChestPopup);
    case CustomButtonType::LevelFloatingButton:
      return OpenNow(ScreenId::LevelChestPopup);
    case CustomButtonType::DailyReward:
      return OpenNow(ScreenId::DailyRewardPopup);
    case CustomButtonType::ProgressiveEvent:
      return OpenNow(ScreenId::ProgressiveEventChallengePopup);
    case CustomButtonType::Languages:
      return OpenNow(ScreenId::LanguagesPopup);
    // The daily challenge is a menu panel, so this navigates to index 3 instead of opening a
    // window.
    case CustomButtonType::DailyChallengeButton:
      return Dispatch<Common::NavigationMenuItemClickedSignal>(3);
    case CustomButtonType::ComingSoon:
      return OpenNow(ScreenId::ContactUsPopup);
    case CustomButtonType::ChainRewardsButton:
      return OpenNow(ScreenId::ChainRewardsPopup);
    case CustomButtonType::SkipItInfoButton:
      return OpenNow(ScreenId::SkipItInfoPopup);
    default:
      return;  // the others ask their event what to open
  }
}

// Leads a tap on a currency to the store in one of two forms. Over a window, it sends the request
// that ListenToStore answers with StorePopup; over another kind of screen, it navigates to menu
// panel 0. Only with the remote setting on does the panel also learn which currency was tapped.
void ScreenRequests::OnTopAreaCurrencyClicked(Game::ConsumableItemType type, const std::string& button) {
  UIFrame& frame = *UIFrame::Instance();
  const ScreenId front = frame.GetCurrentWindowId();
  const Screen* screen = frame.GetScreen(front);
  // No screen in front is treated like a window. The popup may always be closed, has nothing to
  // run afterwards and is animated; its caller is the name of the front screen, an underscore and
  // the button.
  if (!screen || screen->IsWindow())
    return Dispatch<RequestOpenStorePopup>([] { return true; }, std::string(Engine::NameOf(front)) + "_" + button,
                                           nullptr, false);
  // On the menu the shop is a panel of its own.
  if (Game::RemoteConfig::TopPanelStoreSectionNavigationEnabled)
    Dispatch<Common::NavigateAfterTopPanelClicked>(0, std::make_shared<StorePanelOpeningParameters>(type));
  else
    Dispatch<Common::NavigationMenuItemClickedSignal>(0);
}

}  // namespace UI
