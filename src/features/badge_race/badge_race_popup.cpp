/*
 * Shows the standings of a race and turns into the view of the prize when it is over. Show sets
 * every part from the manager's state, so it can be called again at any time: on opening, after
 * the tutorial, and when the race ends under the player's eyes. The claim button shares
 * OnCloseClicked with the normal way out, which is how leaving claims the prize.
 */
#include "app/app_manager.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/tournament/reward_box.h"
#include "events/tournament/tournament_list.h"
#include "features/badge_race/badge_race_event_manager.h"
#include "features/badge_race/badge_race_multiplier.h"
#include "features/badge_race/badge_race_signals.h"
#include "ui/frame/popup_base.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/timer_text.h"

namespace UI {

using Game::BadgeRaceEventState;
using Save = Game::BadgeRaceSaveData;

/// The standings; above them the multiplier, or, once the race is over, what the player has won. Whoever leaves it
/// then has taken that, and is in the next race.
class BadgeRacePopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    timerText->UseUTC();
    // Taken before Show first shortens the list; measured later, the height would shrink further
    // with each call.
    fullListHeight = listArea->SizeDelta().y;
    Listen(infoButton->Clicked, [this] { infoPanel->Show(); });
    Listen(claimRewardButton->Clicked, &BadgeRacePopup::OnCloseClicked);
    Listen<Game::BadgeRaceStatusChanged>([this](BadgeRaceEventState, BadgeRaceEventState now) {
      // The deadline can pass while the popup is open, and the prize then appears without
      // reopening it.
      if (IsShown() && now == BadgeRaceEventState::WaitingForClaimReward) Show();
    });
  }

  void On_UIOpen() override {
    HideBanner();
    if (IsSeenAgain()) return;
    Show();
    standings->ScrollToPlayer();
    if (Save::IsInfoPanelShown || !Manager().IsEventOnGoing()) return;
    infoPanel->Show([this] {
      // Set before Show, which leaves the multiplier out until this flag is true.
      Save::IsInfoPanelShown = true;
      Save::Save();
      Show();
    });
  }

  void OnCloseClicked() override {
    // Off at once, against a second press; ShowPrize turns it on again.
    claimRewardButton->SetInteractable(false);
    // Does nothing while the race still runs, so then this is a plain close.
    Manager().FullyFinishEvent();
    PopupBase::OnCloseClicked();
  }

 private:
  static Game::BadgeRaceEventManager& Manager() {
    return *Game::AppManager::GetManager<Game::BadgeRaceEventManager>();
  }

  void Show() {
    auto& tournament = Manager().BadgeRaceTournamentManager();
    const bool isOver = Manager().IsWaitingForClaim(), isRunning = Manager().IsEventOnGoing();
    // Comes before the list and the rank are drawn, so both show the bots' latest scores.
    tournament.UpdateBotScores();
    standings->Show(tournament);
    timerText->Self().SetActive(!isOver);
    timerText->SetWaitUntil(Save::EndDateUTCTime);
    infoText->SetTerm(isOver ? "HatRace/Over" : "HatRace/Info");
    multiplier->Self().SetActive(!isOver);
    finishContent->SetActive(isOver);
    claimRewardButton->Self().SetActive(isOver);
    // Worked out from the stored height: 700 becomes 510 with the default of 190, and 700 again in
    // the next race.
    listArea->SetSizeDelta({listArea->SizeDelta().x, fullListHeight - (isOver ? claimAreaHeight : 0)});
    // Waits for the tutorial, because ShowCurrent marks the change as seen and would not play it a
    // second time.
    if (isRunning && Save::IsInfoPanelShown) multiplier->ShowCurrent();
    if (isOver) ShowPrize();
  }

  void ShowPrize() {
    const auto& tournament = Manager().BadgeRaceTournamentManager();
    // Null when the rank wins nothing. The text then says so, and the button stays usable, as it
    // also leads into the next race.
    const Game::ChestData* reward = tournament.GetCurrentReward();
    rankText->SetText("#" + std::to_string(tournament.GetPlayerRank()));
    rewardBox->UpdateRewardBox(reward);
    noRewardText->Self().SetActive(!reward);
    claimRewardButton->SetInteractable(true);
    claimRewardButton->SetTerm(reward ? "HatRace/Claim" : "HatRace/Continue");
  }

  Engine::Ref<TimerWidget> timerText;
  Engine::Ref<Engine::Text> infoText, rankText, noRewardText;
  Engine::Ref<CustomButton> infoButton;
  Engine::Ref<EventTutorialPanel> infoPanel;
  Engine::Ref<TournamentList> standings;
  Engine::Ref<Engine::Object> listArea, finishContent;
  Engine::Ref<BadgeRaceEventPopupMultiplierVisual> multiplier;
  Engine::Ref<RewardBox> rewardBox;
  Engine::Ref<CustomButtonWithText> claimRewardButton;
  /// What the list gives up for the button.
  float claimAreaHeight = 190;

  float fullListHeight = 0;
  BOOST_DESCRIBE_CLASS(BadgeRacePopup, (PopupScreen), (), (),
                       (timerText, infoText, rankText, noRewardText, infoButton, infoPanel, standings, listArea,
                        finishContent, multiplier, rewardBox, claimRewardButton, claimAreaHeight))
};

COMPONENT(BadgeRacePopup)

}  // namespace UI
