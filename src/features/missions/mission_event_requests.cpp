/*
 * Connects the missions to the menu through two enforcers that bring up popups unasked, a floating
 * button, and debug entries. IsJoinPopupShown divides the work: the invitation needs it false and
 * the missions popup needs it true, so the two enforcers can't both ask at the same time. Each
 * question is answered afresh from the manager and the save; the enforcers themselves only note
 * what they have already shown.
 */
#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "engine/shell/debug_options.h"
#include "features/missions/mission_event_manager.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Config = Game::MissionEventRemoteConfig;
using Manager = Game::MissionEventManager;
using Save = Game::MissionEventSaveData;

namespace {

const MenuTurn turns[] = {{ScreenId::MissionEventPopup, MenuProcessPriority::MissionEventPopup},
                          {ScreenId::MissionEventJoinPopup, MenuProcessPriority::MissionEventJoinPopup}};

}  // namespace

class MissionEventJoinPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override { RegisterForcePopup(); }
  // Two flags hold the invitation back: the saved one, set once the missions popup has been
  // opened, and wasShownInThisRun, set as soon as the invitation was enforced.
  bool CanEnforcePopup() const override {
    return Game::AppManager::GetManager<Manager>()->CanCompleteMission() && !Save::IsJoinPopupShown &&
           !wasShownInThisRun;
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::MissionEventJoinPopup; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::MissionEventJoinPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  // Who said no is asked again, but not at each return.
  void OnPopupEnforced() override { wasShownInThisRun = true; }

 private:
  // Held in memory only and not in the save, so a new run starts with false and may invite again.
  bool wasShownInThisRun = false;
  BOOST_DESCRIBE_CLASS(MissionEventJoinPopupEnforcer, (APopUpEnforcer), (), (), ())
};

/// All missions of a step are done, and their points wait.
class MissionEventPopupEnforcer : public APopUpEnforcer, public Game::IManager {
 public:
  void OnRemoteConfigLoaded() override { RegisterForcePopup(); }
  // The step itself doesn't matter here, only whether there is one; OnPopupEnforced asks again to
  // learn which.
  bool CanEnforcePopup() const override { return StepToShow().has_value(); }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::MissionEventPopup; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::MissionEventPopup; }

 protected:
  void OnCreate() override {
    // Step numbers begin again with a new event, so those noted during the last one must not be
    // held against it.
    Listen<Game::MissionEventStarted>([this] { shownSteps.clear(); });
    // After a chest the missions come back; after the last one there is nothing to come back to.
    Listen<Game::MissionEventChestCollected>([](int chest) {
      // Chests count from 0, so 0 and 1 bring the popup back and 2 is taken as the last. The
      // number goes with a list of three chests and has to change with it.
      if (chest < 2)
        EnqueuePopupToMenuProcessQueue(MenuProcessPriority::MissionEventPopup, ScreenId::MissionEventPopup);
    });
  }
  void OnPopupEnforced() override {
    // Noting the step lets FindNewCompletion take it into account at the next question, so one
    // completion doesn't call up the popup over and over.
    if (const auto step = StepToShow()) shownSteps.push_back(*step);
  }

 private:
  // Empty while missions can't be completed, and also before the missions popup was first opened,
  // since the invitation comes first. Otherwise the manager chooses, given the steps already
  // shown.
  std::optional<int> StepToShow() const {
    const auto* manager = Game::AppManager::GetManager<Manager>();
    if (!manager->CanCompleteMission() || !Save::IsJoinPopupShown) return {};
    return manager->FindNewCompletion(shownSteps);
  }

  std::vector<int> shownSteps;
  BOOST_DESCRIBE_CLASS(MissionEventPopupEnforcer, (APopUpEnforcer), (), (), ())
};

class MissionsDataProvider : public FloatingButtonDataProviderBaseWithManager<Manager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::MissionsEvent; }
  bool CheckCanShow() const override { return Manager()->CanShowFloatingButton(); }
  // The base class subscribes first; the two signals added here tell of changes to the missions
  // and to the event's state, on which the gift count and the phase depend.
  void Subscribe() override {
    FloatingButtonDataProviderBaseWithManager::Subscribe();
    NotifyOn<Game::MissionEventUpdated>();
    NotifyOn<Game::MissionEventStateChanged>();
  }
  // Gives empty data while the button can't show. Until the missions popup has been opened once,
  // the button wears a plain badge; after that it wears the number of collectable rewards.
  FloatingButtonData EvaluateFloatingData() const override {
    if (!CheckCanShow()) return {};
    FloatingButtonData data{
        true, FooterData::WithTimer(Save::EndDate, true),
        Save::IsJoinPopupShown ? NotifierData::Gifts(Manager()->CollectableCount()) : NotifierData::Badge()};
    // The theme is named by the bare phase number, so phase 2 gives "2". It is the same
    // CurrentPhase that picks the popup's icon and the cat's skin.
    data.Theme = ThemeData{std::to_string(Manager()->CurrentPhase())};
    return data;
  }
  // Goes straight to the missions even if the invitation was never seen. Opening them sets
  // IsJoinPopupShown, so no invitation follows.
  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::MissionEventPopup,
                                                             "mission_event_floating_button");
    OpenScreen(ScreenId::MissionEventPopup);
  }
};

class MissionsFloatingButton : public SimpleFloatingButton<MissionsDataProvider> {
  BOOST_DESCRIBE_CLASS(MissionsFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(MissionEventJoinPopupEnforcer)
COMPONENT(MissionEventPopupEnforcer)
COMPONENT(MissionsFloatingButton)

namespace {

const Engine::DebugValue points("Missions", "MissionPoints", [] { return Save::CollectedPoint; });
/// Which kind of missions comes with the next restart.
const Engine::DebugValue model("Missions", "ForceMissionType", Config::MissionsActiveModel, {.min = 0, .max = 1});
const Engine::DebugAction next("Missions", "CompleteNextMission",
                               [] { Game::AppManager::GetManager<Manager>()->CompleteNextMission(); });
// The number of calls is fixed before the first one: with 4 missions it is 4 * 7 = 28. Counting
// down to 1 keeps the unsigned index from wrapping below 0.
const Engine::DebugAction all("Missions", "CompleteMissions", [] {
  for (std::size_t i = Save::MissionTaskDataList.size() * 7; i > 0; --i)
    Game::AppManager::GetManager<Manager>()->CompleteNextMission();
});
// Goes through each pair of mission and step without asking IsTaskCollectable, which a row does
// before it sends the same signal. Listeners therefore also get pairs that aren't done.
const Engine::DebugAction collect("Missions", "CollectMissions", [] {
  for (std::size_t task = 0; task < Save::MissionTaskDataList.size(); ++task)
    for (int step = 0; step < Save::StepCount(); ++step)
      Engine::Dispatch<Game::MissionEventTaskCollected>(static_cast<int>(task), step);
});
const Engine::DebugAction restart("Missions", "RestartMissions",
                                  [] { Game::AppManager::GetManager<Manager>()->RestartEvent(); });

}  // namespace
}  // namespace UI
