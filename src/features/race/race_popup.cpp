/*
 * Shows a running or finished race, filled from the race's save data whenever the popup freshly
 * opens. Right after joining, the score board plays its start and the lanes climb one by one once
 * it reports completion. Otherwise the board refreshes and the lanes climb at once. The buttons
 * hand the outcome to the race manager, and a change of race state closes the popup while it is
 * shown.
 */
#include <array>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/screen_id.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/race/race_lane.h"
#include "features/race/race_manager.h"
#include "features/race/race_score_board.h"
#include "features/race/race_signals.h"
#include "ui/frame/popup_base.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

using Game::RaceManager;
using Game::RaceState;
using Save = Game::RaceSaveData;

/// The race: who is where, and five lanes on which they climb.
class RacePopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    timer->UseUTC();
    // Texts, buttons and lanes are filled only on opening, so a popup left open over a new state
    // would show the old one.
    Listen<Game::RaceStateChanged>([this] {
      if (IsShown()) UI_Close();
    });
    Listen(claimButton->Clicked, [this] {
      Manager().ClaimRaceReward();
      Game::TallybirdEventHelper::SendClickEventWithButtonName(ScreenId::RacePopup, "claim_button");
    });
    Listen(continueButton->Clicked, [this] { Manager().ResetTournament(); });
    Listen(scoreBoardController->OnRaceStartBoardAnimationCompleted, [this] { climbing = StartRoutine(Climb()); });
  }

  void On_UIOpen() override {
    // Without attendants there are no places or lanes to draw, so this check comes before anything
    // reads them.
    if (Save::sortedAttendantInfos.empty()) {
      Game::AppLog::Error("AttendantInfos is null, this case should never happen", "On_UIOpen");
      return UI_Close();
    }
    if (IsSeenAgain()) return;
    targetText->SetTerm("Race/Target", {{"RACE_TARGET", std::to_string(Save::targetProgress)}});
    timer->Self().SetActive(Manager().IsEventOnGoing());
    timer->SetWaitUntil(Save::raceEndDate);
    // At most one of the two buttons is active: claim for a finished race whose place earns
    // something, continue for a finished race whose place doesn't. While the race runs, neither
    // is.
    claimButton->Self().SetActive(RaceManager::GetClaimable());
    continueButton->Self().SetActive(RaceManager::IsRaceFinished() && !RaceManager::GetClaimable());
    FillLanes();
    // This branch doesn't start the lanes; the board's completion event does, through Climb().
    if (Manager().IsRaceJustStarted()) {
      scoreBoardController->PrepareForStart();
      Engine::Dispatch<Game::RaceAnimationStartPlaying>();
    } else {
      scoreBoardController->Refresh();
      for (const auto& lane : lineItems) lane->Climb();
    }
  }

  void On_UIClose() override {
    // Climb() may still be waiting between two lanes. The save keeps the last seen place, which
    // the board changes in memory without saving.
    climbing.Stop();
    Save::Save();
  }

 private:
  static RaceManager& Manager() { return *Game::AppManager::GetManager<RaceManager>(); }

  // Bots fill the lanes in order, skipping the player's. With playerIndex 3 and four bots, lanes 1
  // and 2 take the first two bots, lane 3 the player, lanes 4 and 5 the rest. Lanes left without a
  // bot are hidden.
  void FillLanes() {
    std::size_t next = 0;
    for (std::size_t i = 0; i < lineItems.size(); ++i) {
      const bool isPlayers = static_cast<int>(i) == playerIndex - 1;
      lineItems[i]->Self().SetActive(isPlayers || next < Save::bots.size());
      if (lineItems[i]->Self().IsActive()) lineItems[i]->Show(isPlayers ? Save::attendant : Save::bots[next++]);
      lineItems[i]->Reset();
    }
  }

  Engine::Task<> Climb() {
    for (const auto& lane : lineItems) {
      lane->Climb();
      co_await Engine::Seconds(0.1f);
    }
  }

  Engine::Ref<RaceScoreBoardController> scoreBoardController;
  std::vector<Engine::Ref<RaceUILineItem>> lineItems;
  Engine::Ref<Engine::Text> targetText;
  Engine::Ref<CustomButtonWithText> claimButton, continueButton;
  Engine::Ref<TimerWidget> timer;
  /// The player's lane, from 1.
  int playerIndex = 3;

  Engine::Routine climbing;
  BOOST_DESCRIBE_CLASS(RacePopup, (PopupScreen), (), (),
                       (scoreBoardController, lineItems, targetText, claimButton, continueButton, timer,
                        playerIndex))
};

COMPONENT(RacePopup)

}  // namespace UI
