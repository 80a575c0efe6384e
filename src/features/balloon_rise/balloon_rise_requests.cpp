/*
 * Decides when the balloon ride's popups open by themselves and what its menu button shows and
 * does. Two enforcers read the saved state and remote config: one offers a new ride, the other
 * opens the ride popup and tells it the reason. The button's data provider follows the same rules
 * on a tap. Throughout, chests left from a finished ride come before an invitation to the next
 * one.
 */
#include <optional>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "features/balloon_rise/balloon_rise_event_manager.h"
#include "features/balloon_rise/balloon_rise_popup.h"
#include "features/balloon_rise/balloon_rise_signals.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Config = Game::BalloonRiseEventRemoteConfigs;
using Manager = Game::BalloonRiseEventManager;
using Reason = BalloonRisePopupReasonType;
using Save = Game::BalloonRiseEventSaveData;
using State = Game::BalloonRiseEventState;

namespace {

const MenuTurn turns[] = {{ScreenId::BalloonRiseJoinPopup, MenuProcessPriority::BalloonRiseEvent},
                          {ScreenId::BalloonRisePopup, MenuProcessPriority::BalloonRiseEvent}};

const Manager& TheManager() { return *Game::AppManager::GetManager<Manager>(); }

/// A ride that is over left closed chests.
bool AreChestsLeft() {
  // In the other states, ongoing and finished with success, unclaimed chests belong to the present
  // ride and don't count as left over.
  return (Save::currentState == State::AvailableForJoining || Save::currentState == State::NotAvailable) &&
         TheManager().UnclaimedRewardCount() > 0;
}

}  // namespace

// Offers a new ride once per run of the app. The flag is a plain member and isn't saved, so the
// offer can return after a restart. Chests still left from the last ride hold it back, as the
// other enforcer opens those first.
class BalloonRiseJoinPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    // With the event switched off in the config the popup isn't registered at all, so the
    // conditions below don't come into play.
    if (Config::BalloonRiseEventAvailable) RegisterForcePopup();
  }
  bool CanEnforcePopup() const override {
    return !TheManager().Locked() && Save::currentState == State::AvailableForJoining &&
           TheManager().IsInAllowedDate() && !AreChestsLeft() && !wasShownInThisRun;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::BalloonRise; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::BalloonRiseJoinPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  // Who closes it has answered; the button on the menu stays.
  void OnPopupEnforced() override { wasShownInThisRun = true; }

 private:
  bool wasShownInThisRun = false;
  BOOST_DESCRIBE_CLASS(BalloonRiseJoinPopupEnforcer, (APopUpEnforcer), (), (), ())
};

/// Opens the ride by itself when there is something to open or to celebrate.
class BalloonRisePopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    if (Config::BalloonRiseEventAvailable) RegisterForcePopup();
  }
  bool CanEnforcePopup() const override { return WhyNow().has_value(); }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::BalloonRise; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::BalloonRisePopup; }

 protected:
  // The reason is worked out anew here and not kept from the earlier check. If it has lapsed in
  // between, the popup opens as an ordinary one.
  WindowPropertiesPtr MakeWindowProperties() const override {
    return std::make_shared<BalloonRisePopupProperties>(WhyNow().value_or(Reason::None));
  }

 private:
  // The order matters. Left chests are checked before the NotAvailable state, because they can
  // exist in that state and the next line would turn them away. A success not yet shown comes
  // before the daily opening and so doesn't use up its count.
  static std::optional<Reason> WhyNow() {
    if (TheManager().Locked()) return {};
    if (AreChestsLeft()) return Reason::IsForcedReward;
    if (Save::currentState == State::NotAvailable) return {};
    // The popup sets this flag when it opens in the success state, so the celebration comes up
    // once.
    if (Save::currentState == State::FinishSuccess && !Save::IsSuccessPopupShown) return Reason::None;
    return IsDailyOpeningDue() ? std::optional(Reason::IsDailyAutoPop) : std::nullopt;
  }
  // All three must hold: enough closed chests, no such opening yet in this session, and fewer than
  // the daily limit. With an interval of 2 and a limit of 3, two chests and one opening in an
  // earlier session today make it due.
  static bool IsDailyOpeningDue() {
    return TheManager().UnclaimedRewardCount() >= Config::BalloonRisePopupAutoPopRewardInterval &&
           Save::LastPopupAutoPopSessionId != Game::GlobalSaveData::AppSessionCount &&
           Save::AutoPopCountToday() < Config::BalloonRisePopupDailyAutoPopLimit;
  }
  BOOST_DESCRIBE_CLASS(BalloonRisePopupEnforcer, (APopUpEnforcer), (), (), ())
};

// Feeds the menu button. Visibility, footer and badge come from EvaluateFloatingData, and a tap
// chooses between invitation and ride.
class BalloonRiseDataProvider : public FloatingButtonDataProviderBaseWithManager<Manager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::BalloonRise; }
  bool CheckCanShow() const override { return IsOpen() && EvaluateFloatingData().IsAvailable; }
  bool IsEarning() const override { return TheManager().IsEventOnGoing(); }
  std::string LockedMessage() const override { return "BalloonRiseEvent/LockedMessage"; }

  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    // The invitation opens only when no old chests wait; otherwise the tap leads to them, even
    // though a new ride can already be joined.
    if (Save::currentState == State::AvailableForJoining && !AreChestsLeft())
      OpenScreen(ScreenId::BalloonRiseJoinPopup);
    else
      OpenScreen(ScreenId::BalloonRisePopup, std::make_shared<BalloonRisePopupProperties>(
                                                 AreChestsLeft() ? Reason::IsForcedReward : Reason::None));
  }

  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    // Added to what the base class subscribes to, so the button follows changes in the ride's own
    // data.
    NotifyOn<Game::BalloonRiseEventDataUpdated>();
  }
  // Chests win over the state: an ongoing ride with 2 unclaimed chests shows the claim footer and
  // 2 gifts instead of the timer. A finished ride without chests falls to the default and the
  // button goes away.
  FloatingButtonData EvaluateFloatingData() const override {
    const int chests = TheManager().UnclaimedRewardCount();
    if (chests > 0) return {true, FooterData::Of(FooterState::Claim), NotifierData::Gifts(chests)};
    switch (Save::currentState) {
      case State::AvailableForJoining:
        return {true, FooterData::Of(FooterState::Joinable)};
      case State::OnGoing:
        return {true, FooterData::WithTimer(Save::endDate, true)};
      default:
        return {};
    }
  }
};

const Game::KnownItem balloons({Game::ProgressItemType::BalloonRise, nullptr, Game::DiffItemId::balloon,
                                Game::MenuOperationType::BalloonRiseProgress});
// Earned balloons are tied to the menu button by its type. The priority is passed by address, so
// its value needn't be final when this constant is built.
const FliesIntoButton earnedBalloons({"BalloonRiseEventProgressEarnedController", FloatingButtonType::BalloonRise,
                                      &RewardPriorities::BalloonRiseProgress, Game::ProgressItemType::BalloonRise,
                                      false});

class BalloonRiseFloatingButton : public EarnableFloatingButton<BalloonRiseDataProvider> {
  BOOST_DESCRIBE_CLASS(BalloonRiseFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(BalloonRiseJoinPopupEnforcer)
COMPONENT(BalloonRisePopupEnforcer)
COMPONENT(BalloonRiseFloatingButton)

}  // namespace UI
