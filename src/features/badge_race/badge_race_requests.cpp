/*
 * Ties the race to the menu: which signals open which screen, which popups come up by themselves,
 * and what the floating button shows. The constants register themselves when they are constructed,
 * the components at the end. A change of the multiplier travels from the save data through the
 * data provider to the button, which hands it to its next progress animation.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/i_manager.h"
#include "app/item_description.h"
#include "app/screen_id.h"
#include "economy/rewards/reward_popup.h"
#include "engine/data/register.h"
#include "events/framework/event_join_popup_enforcer.h"
#include "features/badge_race/badge_race_event_manager.h"
#include "features/badge_race/badge_race_signals.h"
#include "level/core/gameplay_signals.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_animation_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Config = Game::BadgeRaceRemoteConfig;
using Game::BadgeRaceEventState;
using Manager = Game::BadgeRaceEventManager;
using Save = Game::BadgeRaceSaveData;

namespace {

const MenuTurn turns[] = {{ScreenId::BadgeRacePopup, MenuProcessPriority::BadgeRaceEvent},
                          {ScreenId::BadgeRaceJoinPopup, MenuProcessPriority::BadgeRaceEvent}};
const Opens<ShowBadgeRacePopup> shown(ScreenId::BadgeRacePopup, MenuProcessPriority::BadgeRaceEvent);
// The start without a gift goes straight to the standings. With a gift the reward popup comes
// first, and closing it sends ShowBadgeRacePopup.
const Opens<Game::BadgeRaceStartedWithoutHealth> withoutHealth(ScreenId::BadgeRacePopup,
                                                               MenuProcessPriority::BadgeRaceEvent);
const ShowsRewards<Game::BadgeRaceRewardGiven> started(ScreenId::BadgeRaceRewardPopup,
                                                       MenuProcessPriority::BadgeRaceEvent);

// The manager has to exist by the time this is called, so it is no use while the constants above
// are constructed.
const Manager& TheManager() { return *Game::AppManager::GetManager<Manager>(); }

}  // namespace

class BadgeRaceJoinPopupEnforcer : public AEventJoinPopupEnforcer {
 public:
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::BadgeRaceJoin; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::BadgeRaceJoinPopup; }

 protected:
  bool IsAvailable() const override { return Config::BadgeRaceEventIsActive; }
  Invitation CurrentInvitation() const override {
    // BeginRace sets the count back to 0, so it belongs to one race, while it leaves the shown
    // flag alone, which lasts from race to race.
    return {!TheManager().Locked() && TheManager().IsEventJoinable() && Config::BadgeRaceEventAutoPopup,
            Save::IsJoinPopupShown, Save::AutoPopCount};
  }
  BOOST_DESCRIBE_CLASS(BadgeRaceJoinPopupEnforcer, (AEventJoinPopupEnforcer), (), (), ())
};

/// Reminds of a prize that lies there while the player plays on.
class BadgeRacePopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    // The switch comes with the remote configuration, so it cannot be asked any earlier.
    if (Config::BadgeRaceEventIsActive) RegisterForcePopup();
  }
  bool CanEnforcePopup() const override {
    // Comes up on the way back from a level, and after at least one counted level was finished
    // since the race ended. The manager counts these while the prize waits, and the next race
    // starts at 0 again.
    return Game::AppManager::PreviousAppState() == Game::AppState::Gameplay && !TheManager().Locked() &&
           TheManager().IsWaitingForClaim() && Save::PlayedLevelCountAfterBadgeFinished > 0;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::BadgeRacePopup; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::BadgeRacePopup; }
  BOOST_DESCRIBE_CLASS(BadgeRacePopupEnforcer, (APopUpEnforcer), (), (), ())
};

/// The multiplier has changed since the player last looked at it.
struct BadgeRaceSpecificData : FloatingButtonSpecificData {
  int newMultiplier = 0;
};

class BadgeRaceDataProvider : public FloatingButtonDataProviderBaseWithManager<Manager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::BadgeRace; }
  // Compares by order, so Locked has to stay below the states that have a race to show.
  bool CheckCanShow() const override { return IsOpen() && Save::CurrentState > BadgeRaceEventState::Locked; }
  bool IsEarning() const override { return TheManager().IsEventOnGoing(); }
  std::string LockedMessage() const override { return "BadgeRaceEvent/LockedMessage"; }

  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    // Standings exist from the first win on. Until then the button leads to the join popup, also
    // for a player who has already joined.
    OpenScreen(TheManager().IsEventOnGoingOrWaitingUserToFinish() ? ScreenId::BadgeRacePopup
                                                                  : ScreenId::BadgeRaceJoinPopup);
  }

  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    // These signals change what is evaluated below: the state decides the footer and the notifier,
    // the scores decide the rank.
    NotifyOn<Game::BadgeRaceStatusChanged>();
    NotifyOn<Game::BadgeRaceTournamentInitialized>();
    NotifyOn<Game::BadgeRaceTournamentAttendantScoresUpdated>();
  }

  FloatingButtonData EvaluateFloatingData() const override {
    FloatingButtonData data{true};
    data.Theme = ThemeData{std::string(Engine::NameOf(Save::CurrentBadgeRaceConfigurationItem.badgeRaceType))};
    data.Footer = FooterData::WithTimer(Save::EndDateUTCTime, true);
    // Joined without a win: the timer is all there is to show, as the tournament has not started
    // and gives no rank.
    if (TheManager().IsEventJoinedButNotPlayed()) return data;
    // What is left here is a race open to join, since CheckCanShow rules out the locked state. Its
    // footer replaces the timer set above.
    if (!TheManager().IsEventOnGoingOrWaitingUserToFinish()) {
      data.Footer = FooterData::Of(FooterState::Joinable);
      data.Notifier = NotifierData::Badge();
      return data;
    }
    const auto& tournament = TheManager().BadgeRaceTournamentManager();
    data.Rank = RankData{tournament.GetPlayerRank()};
    if (TheManager().IsWaitingForClaim()) {
      // A rank without a prize still has to be closed by the player, so it gets a footer of its
      // own and a plain badge instead of the gift.
      const bool isAnyWon = tournament.HasPlayerReward();
      data.Footer = FooterData::Of(isAnyWon ? FooterState::Claim : FooterState::Finish);
      data.Notifier = isAnyWon ? NotifierData::Gift() : NotifierData::Badge();
    } else if (Save::PreviouslyShownMultiplierIndex != Save::CurrentMultiplierIndex) {
      // With step 2 last shown and step 3 saved, this carries the multiplier of step 3, not its
      // index. It stops once ShowCurrent has stored the new index.
      const auto specific = std::make_shared<BadgeRaceSpecificData>();
      specific->newMultiplier = Save::GetCurrentMultiplier();
      data.Specific = specific;
    }
    return data;
  }
};

const Game::KnownItem badges({Game::ProgressItemType::Badge, &Game::GlobalSaveData::Badge, Game::DiffItemId::badge,
                              Game::MenuOperationType::BadgeRaceProgress});
const FliesIntoButton earnedBadges({"BadgeRaceProgressEarnedController", FloatingButtonType::BadgeRace,
                                    &RewardPriorities::BadgeRaceProgress, Game::ProgressItemType::Badge});

/// After the badges a card slides out with what the next win counts.
class BadgeRaceFloatingButton : public EarnableFloatingButton<BadgeRaceDataProvider> {
 public:
  void UpdateView(const FloatingButtonData& data) override {
    CustomFloatingButton::UpdateView(data);
    // Data without a change leaves the value as it is, so an update in between does not wipe one
    // that no animation has used yet.
    if (const auto* specific = data.As<BadgeRaceSpecificData>()) newMultiplier = specific->newMultiplier;
  }

 protected:
  std::shared_ptr<const FloatingProgressAnimData> EvaluateProgressAnimData(
      std::shared_ptr<const FloatingProgressAnimData> data) override {
    // The data that comes in is shared and const, so the card is added to a copy.
    const auto withCard = std::make_shared<FloatingProgressAnimData>(*data);
    // Taken and set back to 0, so the following animation has no card unless UpdateView brings a
    // new value.
    withCard->NewMultiplier = std::exchange(newMultiplier, 0);
    return withCard;
  }

 private:
  int newMultiplier = 0;
  BOOST_DESCRIBE_CLASS(BadgeRaceFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(BadgeRaceJoinPopupEnforcer)
COMPONENT(BadgeRacePopupEnforcer)
COMPONENT(BadgeRaceFloatingButton)

}  // namespace UI
