/*
 * Ties the race to the menu: which signal opens which popup, when the invitation comes up by
 * itself, and what the floating button shows and opens. The constants set up these links when the
 * program starts, so whoever dispatches a signal needs to know no screen. The enforcer and the
 * button's data provider both decide from the saved race state, which the race manager changes.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/i_manager.h"
#include "app/item_description.h"
#include "app/screen_id.h"
#include "economy/rewards/reward_popup.h"
#include "engine/data/register.h"
#include "features/race/race_manager.h"
#include "features/race/race_signals.h"
#include "level/core/gameplay_signals.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Game::RaceManager;
using Game::RaceState;
using Save = Game::RaceSaveData;

namespace {

const MenuTurn join(ScreenId::RaceJoinablePopup, MenuProcessPriority::Race);
// The race popup has two ways in: this one carries a menu priority to take its turn with, the next
// one opens without any.
const Opens<Game::ShowRacePopup> inTurn(ScreenId::RacePopup, MenuProcessPriority::Race);
const Opens<Game::ShowRacePopupImmediately> now(ScreenId::RacePopup);
const Opens<Game::ShowRaceJoinPopupImmediately> joinNow(ScreenId::RaceJoinablePopup);
// The rank alone picks the popup, without a look at the configured rewards: 1 gives the first, 2
// and 3 the second, 4 and 5 the last.
const Answers<Game::ShowUpRaceFinish> finished([](int rank) {
  EnqueuePopupToMenuProcessQueue(MenuProcessPriority::EventFinish, rank == 1 ? ScreenId::RaceEndFirstPlacePopup
                                                                   : rank < 4
                                                                       ? ScreenId::RaceEndSecondThirdPlacePopup
                                                                       : ScreenId::RaceEndNoRewardPopup);
});
const ShowsRewards<Game::RaceRewardGiven> rewarded(ScreenId::RaceRewardPopup, MenuProcessPriority::MenuRewards);

}  // namespace

// Brings up the invitation without a tap, but only while an offer is pending in the Requested
// state.
class RaceJoinPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    // LevelRaceAvailable is a remote value, so registering has to wait until the configuration has
    // loaded.
    if (Game::RaceRemoteConfig::LevelRaceAvailable) RegisterForcePopup();
  }
  bool CanEnforcePopup() const override {
    const auto* manager = Game::AppManager::GetManager<RaceManager>();
    // The null check must stay first, since the calls after it go through the pointer.
    return manager && !manager->Locked() && manager->Available() && Save::state == RaceState::Requested;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::RaceJoin; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::RaceJoinablePopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  // Notes how many story levels had been played when the invitation was forced up, and saves at
  // once. Opening the same popup from the floating button doesn't pass through here.
  void OnPopupEnforced() override {
    Save::firstRequestedLevelBeforeJoin = Game::GlobalSaveData::TotalPlayedStoryBasedLevelCount;
    Save::Save();
  }
  BOOST_DESCRIBE_CLASS(RaceJoinPopupEnforcer, (APopUpEnforcer), (), (), ())
};

class RaceDataProvider : public FloatingButtonDataProviderBaseWithManager<RaceManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::Race; }
  // A claimed race hides the button until the state moves on.
  bool CheckCanShow() const override { return IsOpen() && Save::state != RaceState::RewardClaimed; }
  bool IsEarning() const override { return Manager()->IsEventOnGoing(); }

  void OnButtonClicked(const std::function<void()>& click) override {
    // Read before click() runs, so that the choice of popup rests on the state the player tapped
    // on, whatever the callback does.
    const bool isRunning = Manager()->IsEventOnGoingOrWaitingUserToFinish();
    click();
    if (isRunning)
      Engine::Dispatch<Game::ShowRacePopupImmediately>();
    else
      Engine::Dispatch<Game::ShowRaceJoinPopupImmediately>();
  }

  // The button's data depends on the state and on the player's rank, and the rank can change
  // through bot scores alone, hence the third signal.
  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    NotifyOn<Game::RaceStarted>();
    NotifyOn<Game::RaceStateChanged>();
    NotifyOn<Game::RaceBotScoresUpdated>();
  }

  // A finished race splits in two: with a reward to claim it shows the claim footer and a gift,
  // without one it keeps the timer and gets a badge. States not named here, such as Requested,
  // count as joinable.
  FloatingButtonData EvaluateFloatingData() const override {
    const RankData rank{RaceManager::GetRank()};
    const FooterData timer = FooterData::WithTimer(Manager()->CurrentEventEndTime(), true);
    switch (Save::state) {
      case RaceState::OnGoing:
        return {true, timer, {}, rank};
      case RaceState::Finished:
        if (!RaceManager::GetClaimable()) return {true, timer, NotifierData::Badge(), rank};
        return {true, FooterData::Of(FooterState::Claim), NotifierData::Gift(), rank};
      case RaceState::RewardClaimed:
        return {};
      default:
        return {true, FooterData::Of(FooterState::Joinable)};
    }
  }
};

const Game::KnownItem medals({Game::ProgressItemType::SeatRace, &Game::GlobalSaveData::Race,
                              Game::DiffItemId::seat_race, Game::MenuOperationType::SeatRaceProgress});
const FliesIntoButton earnedMedals({"SeatRaceProgressEarnedController",
                                    FloatingButtonType::Race,
                                    &RewardPriorities::SeatRaceProgress,
                                    Game::ProgressItemType::SeatRace,
                                    false,
                                    {Game::ProgressItemType::StoryLevel, Game::ProgressItemType::SerieLevel,
                                     Game::ProgressItemType::SeatLeagueLevel}});

// Adds no behaviour of its own; what it shows and does comes from RaceDataProvider.
class RaceFloatingButton : public EarnableFloatingButton<RaceDataProvider> {
  BOOST_DESCRIBE_CLASS(RaceFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(RaceJoinPopupEnforcer)
COMPONENT(RaceFloatingButton)

}  // namespace UI
