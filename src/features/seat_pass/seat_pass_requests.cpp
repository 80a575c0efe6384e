/*
 * Ties the season to the menu and to the level. Requests are matched with the screens they open,
 * and two enforcers bring up the join popup or the ladder unasked. A data provider turns the
 * season's state into what the floating button shows, and another provider speaks up when a level
 * is about to be quit. They share the manager and its save data and keep little more than flags
 * for the present run. The two enforcers never want to open at once, since one needs a season to
 * join or one that has ended, the other a season that goes on.
 */
#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "app/screen_id.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "features/seat_pass/seat_pass_small_popups.h"
#include "features/seat_pass/seat_pass_visuals.h"
#include "level/core/gameplay_signals.h"
#include "level/lost/quit_insist.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Config = Game::SeatPassRemoteConfig;
using Manager = Game::SeatPassManager;
using Save = Game::SeatPassSaveData;
using Status = Game::SeatPassEventStatus;

namespace {

const MenuTurn turns[] = {{ScreenId::SeatPassJoinPopup, MenuProcessPriority::SeatPass},
                          {ScreenId::SeatPassPopup, MenuProcessPriority::SeatPass}};
const Opens<RequestSeatPassPopup> pass(ScreenId::SeatPassPopup, MenuProcessPriority::SeatPass);
const Opens<RequestSeatPassOfferPopup> offer(ScreenId::SeatPassJoinPopup, MenuProcessPriority::SeatPass);
// Has a priority of its own, while the ladder and the join popup share one.
const Opens<Game::RequestSeatPassRewardPopup> reward(ScreenId::SeatPassRewardPopup, BeforeSeatPass);

const Manager& Pass() { return *Game::AppManager::GetManager<Manager>(); }

// An ended season counts too, because the same popup tells of its end. The enforcer, the button's
// look and its click all rely on this, so they agree on which popup is due.
bool CanJoin() {
  return Save::CurrentStatus == Status::AvailableForJoining || Save::CurrentStatus == Status::Finished;
}

}  // namespace

/// A season can be joined, or has ended.
class SeatPassJoinPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    // Without the event in the remote config it is never registered, and CanEnforcePopup() alone
    // wouldn't open anything.
    if (Config::SeatPassEventAvailable) RegisterForcePopup();
  }
  bool CanEnforcePopup() const override {
    return !Pass().Locked() && Pass().Available() && CanJoin() && !wasShownInThisRun;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::SeatPass; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::SeatPassJoinPopup; }
  // While gifts of the last season wait, wins bring no keys for the next one. Without them it only invites.
  PopupUrgency Urgency() const override {
    return Pass().HasGiftsOfLastSeason() ? PopupUrgency::AtOnce : PopupUrgency::CanWait;
  }

 protected:
  // A game that stays open for weeks has more than one season to tell of.
  void OnCreate() override {
    Listen<Game::SeatPassStatusChanged>([this](Status, Status to) {
      // Only an end clears the flag. A change to AvailableForJoining leaves it, so whoever was
      // just told of the end isn't asked again in the same run.
      if (to == Status::Finished) wasShownInThisRun = false;
    });
  }
  // Who closes it has answered; the button on the menu stays.
  void OnPopupEnforced() override { wasShownInThisRun = true; }

 private:
  // Not saved, so a new start of the game may show the popup again.
  bool wasShownInThisRun = false;
  BOOST_DESCRIBE_CLASS(SeatPassJoinPopupEnforcer, (APopUpEnforcer), (), (), ())
};

/// Much lies ready; or the season was joined and never looked at.
class SeatPassPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override {
    if (Config::SeatPassEventAvailable) RegisterForcePopup();
  }
  bool CanEnforcePopup() const override {
    if (wasEnforced || !Pass().Available() || !Pass().IsEventOnGoing()) return false;
    // A season never looked at opens without a level played and without any gifts.
    if (!Save::IsTutorialShown) return true;
    // Gifts alone aren't enough: a level has to be finished since the start. With 40 levels at the
    // start, nothing opens at 40; at 41 it does, if enough gifts wait.
    return Game::GlobalSaveData::TotalPlayedStoryBasedLevelCount > levelsAtStart &&
           Pass().GetUnclaimedRewardCount() >= Config::MinClaimableRewardToEnforce;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::SeatPass; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::SeatPassPopup; }

 protected:
  void OnCreate() override {
    levelsAtStart = Game::GlobalSaveData::TotalPlayedStoryBasedLevelCount;
    // The ladder's purchase button only sends this signal, and the offer is opened from here with
    // the placement it was sent with.
    Listen<ActivateSeatPassOfferPopup>([](const std::string& placement, bool fromBanner) {
      OpenScreen(UI::ScreenId::SeatPassIAPOfferPopup,
                 std::make_shared<SeatPassIAPOfferPopupProperties>(placement, fromBanner));
    });
  }
  void OnPopupEnforced() override { wasEnforced = true; }

 private:
  // Unlike the flag of the join popup it isn't cleared when a season ends, so the ladder opens
  // unasked once in a run at most.
  bool wasEnforced = false;
  int levelsAtStart = 0;
  BOOST_DESCRIBE_CLASS(SeatPassPopupEnforcer, (APopUpEnforcer), (), (), ())
};

// Turns the season into one of four looks, tested in this order: gifts left from the last season,
// a season to join, one that goes on, or nothing. Each signal in Subscribe() stands for a change
// that can alter the look or the count.
class SeatPassDataProvider : public FloatingButtonDataProviderBaseWithManager<Manager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::SeatPass; }
  bool CheckCanShow() const override { return IsOpen(); }
  bool IsEarning() const override { return Pass().IsEventOnGoing(); }

  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    NotifyOn<Game::SeatPassStatusChanged>();
    NotifyOn<Game::SeatPassEventRewardDataUpdated>();
    NotifyOn<Game::SeatPassPremiumStatusChanged>();
  }
  FloatingButtonData EvaluateFloatingData() const override {
    const int waiting = Pass().GetUnclaimedRewardCount();
    // The bank's coins are no stage, and a gift nonetheless.
    if (Pass().HasGiftsOfLastSeason())
      return {true, FooterData::Of(FooterState::Claim), NotifierData::Gifts(std::max(1, waiting))};
    if (CanJoin()) return {true, FooterData::Of(FooterState::Joinable), NotifierData::Badge()};
    // Locked, or in a state with neither a season nor an invitation: the empty data shows nothing
    // of the pass.
    if (!Pass().IsEventOnGoing()) return {};
    FloatingButtonData data{true, FooterData::WithTimer(Save::endDate, true), NotifierData::Gifts(waiting)};
    data.Progress = EvaluateProgress();
    return data;
  }
  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    // Follows the same test as the look above. An ended season leads to the join popup, even while
    // its gifts wait, and not to the ladder.
    CanJoin() ? Engine::Dispatch<RequestSeatPassOfferPopup>() : Engine::Dispatch<RequestSeatPassPopup>();
  }

 private:
  /// The stage that comes next, and the keys that lead there.
  static ProgressData EvaluateProgress() {
    const auto [step, keys] = Pass().GetCurrentStateAnimationData();
    // The same rule as in the popup's key bar, so both show the same numbers. Step 4 with 3 of 10
    // keys gives 3, 10 and stage 5; with a full bank the amount equals the total and the stage
    // stays at the step.
    const bool isFull = Save::allBonusBankStepsCompleted && step >= Pass().GetMaxStepAmount();
    const int needed = Pass().GetStepKeyAmount(step + 1);
    return {.Amount = isFull ? needed : keys,
            .Total = needed,
            .Stage = isFull ? step : step + 1,
            .TotalOf = [](int stage) { return Pass().GetStepKeyAmount(stage); },
            .CompletedTerm = Save::allBonusBankCollected ? "FloatingButton/Finish" : ""};
  }
};

// Ties the key item to the save field that holds its amount and to the names under which changes
// of it are recorded.
const Game::KnownItem keys({Game::ConsumableItemType::SeatPassKey, &Game::SeatPassSaveData::SeatPassKey,
                            Game::DiffItemId::seat_pass_key, Game::MenuOperationType::SeatPassProgress});
const FliesIntoButton earnedKeys({"SeatPassMenuRewardsController", FloatingButtonType::SeatPass,
                                  &RewardPriorities::LevelEndSeatPassKey, Game::ConsumableItemType::SeatPassKey});

class SeatPassFloatingButton : public EarnableFloatingButton<SeatPassDataProvider> {
 public:
  /// It looks different while gifts wait.
  void UpdateView(const FloatingButtonData& data) override {
    CustomFloatingButton::UpdateView(data);
    // Both tests are needed: a running season passes its gift count even when it is 0, and that
    // has to keep the plain background.
    bgImage->SetSprite(data.Notifier.IsGift && data.Notifier.Count > 0 ? claimableBgSprite : bgSprite);
  }

 private:
  Engine::Ref<Engine::Image> bgImage;
  Engine::SpriteRef bgSprite = nullptr, claimableBgSprite = nullptr;
  BOOST_DESCRIBE_CLASS(SeatPassFloatingButton, (CustomFloatingButton), (), (),
                       (bgImage, bgSprite, claimableBgSprite))
};

/// The next stage was a win away.
class SeatPassQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::SeatPass; }
  // The kind of game plays no part; what counts is whether the keys of this level would complete a
  // stage.
  bool ShouldInsist(Game::GameBaseType) const override { return Pass().CanPassTheStepWithCurrentLevel(); }
  void Show(Game::GameBaseType type) override {
    AQuitInsistProvider::Show(type);
    // The keys held against those for the next step: at step 4 with 7 keys, and 10 needed for step
    // 5, it reads "7/10".
    progressText->SetText(std::to_string(Save::currentAvailableKeyAmount) + "/" +
                          std::to_string(Pass().GetStepKeyAmount(Save::currentStepIndex + 1)));
  }

 private:
  /// Keys held and needed.
  Engine::Ref<Engine::Text> progressText;
  BOOST_DESCRIBE_CLASS(SeatPassQuitInsistProvider, (), (), (), (progressText))
};

COMPONENT(SeatPassJoinPopupEnforcer)
COMPONENT(SeatPassPopupEnforcer)
COMPONENT(SeatPassFloatingButton)
COMPONENT(SeatPassQuitInsistProvider)

namespace {

// Shared by the two entries below: one edits it, the other reads it at the moment it is run, so a
// changed amount counts at once.
int keysToAdd = 10;
const Engine::DebugValue status("Seat pass", "SeatPassStatus", [] { return Save::CurrentStatus; });
const Engine::DebugValue stage("Seat pass", "SeatPassStage", [] { return Save::currentStepIndex; });
const Engine::DebugValue amount("Seat pass", "SeatPassKeys", keysToAdd, {.min = 1, .max = 1000, .step = 10});
// Goes through the manager like other keys, instead of writing to the save directly.
const Engine::DebugAction add("Seat pass", "AddSeatPassKeys",
                              [] { Game::AppManager::GetManager<Manager>()->AddKeys(keysToAdd); });

}  // namespace
}  // namespace UI
