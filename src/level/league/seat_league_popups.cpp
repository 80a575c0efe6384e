/*
 * Shows the league to the player, from the offer to join through the standings to the prize. The
 * constants below tie popups to menu turns and signals, and each popup reads the static save or
 * the league manager as it opens. Joining is only requested here, by a signal, while closing the
 * last popup pays the prize through FullyFinishLeague.
 */
#include "level/league/seat_league_popups.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/chests.h"
#include "economy/rewards/reward_item_container.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "events/tournament/reward_box.h"
#include "events/tournament/tournament_list.h"
#include "events/tournament/tournament_winners.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(SeatLeagueJoinPopup)
COMPONENT(SeatLeagueInfoPopup)
COMPONENT(SeatLeagueProgressPopup)
COMPONENT(SeatLeagueFinishedPopup)
COMPONENT(SeatLeagueFinishedPopupEnforcer)
COMPONENT(SeatLeagueConnectionRequiredPopup)

namespace {

using Priority = MenuProcessPriority;

const MenuTurn turns[] = {{ScreenId::SeatLeagueJoinPopup, Priority::Popups},
                          {ScreenId::SeatLeagueFinishedPopup, Priority::SeatLeagueEnd}};
// SetStatus sends this signal as soon as a league ends, whether by its deadline, a halt or a
// switch-off.
const Opens<Game::SeatLeagueEnded> ended(ScreenId::SeatLeagueFinishedPopup, Priority::SeatLeagueEnd);
const Opens<Game::SeatLeagueInfoButtonClicked> infoClicked(ScreenId::SeatLeagueEventInfoPopup, Priority::Popups);
const Opens<Game::RequestSeatLeagueInfoPopup> info(ScreenId::SeatLeagueEventInfoPopup, Priority::Popups);

}  // namespace

using Engine::Dispatch;
using Game::LeagueStatus;
using Save = Game::SeatLeagueSaveData;

namespace {

// Neither pointer is checked, so it may be called only while the gameplay controller is there.
Game::SeatLeagueManager& League() {
  return *Game::AppManager::GetManager<Game::GameplayController>()->GetSeatLeagueManager();
}

void ShowTimeLeft(TimerText& timer) {
  // EndDate is kept in UTC, and the timer has to count against the same clock.
  timer.SetIsUTCTimer(true);
  timer.SetWaitUntil(Save::EndDate);
}

}  // namespace

// Joining

void SeatLeagueJoinPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(joinButton->Clicked, &SeatLeagueJoinPopup::Join);
}

void SeatLeagueJoinPopup::On_UIOpen() {
  PopupBase::On_UIOpen();
  Game::PlaySound(Game::AudioEnum::LeagueStart);
  ShowTimeLeft(*timerText);
  // Only the first one is news.
  if (Save::PlayedSeatLeagueCount > 0) infoText->SetTerm("League/InfoClimb");
}

void SeatLeagueJoinPopup::Join() {
  // Only asks; the popup closes without waiting to learn whether the league has started.
  Dispatch<Game::RequestJoinLeague>();
  // The explanation comes by itself at the first join only; the flag is saved so that later
  // leagues skip it.
  if (!Save::IsTutorialInfoPopupSeen) {
    Dispatch<Game::RequestSeatLeagueInfoPopup>();
    Save::IsTutorialInfoPopupSeen = true;
    SDK::SaveManager::SaveField(&Save::IsTutorialInfoPopupSeen);
  }
  UI_Close();
}

void SeatLeagueInfoPopup::On_UIOpen() {
  AnimatedInfoPopup::On_UIOpen();
  // The number of places is taken from the reward list, so the text follows a change of the
  // prizes.
  const std::size_t places = League().Tournament().TournamentFinishRewards().size();
  prizeText->SetTerm("League/InfoPrize", {{"PLACES", std::to_string(places)}});
}

// The standings

void SeatLeagueProgressPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(infoButton->Clicked, [] { Dispatch<Game::SeatLeagueInfoButtonClicked>(); });
  Listen<Game::SeatLeagueStatusChanged>([this] {
    // The standings shown belong to the status before the change. A popup that is not shown has
    // nothing to close.
    if (IsShown()) UI_Close();
  });
}

void SeatLeagueProgressPopup::On_UIOpen() {
  PopupBase::On_UIOpen();
  HideBanner();
  ShowTimeLeft(*timerText);
  // When seen again only the time left is renewed; the list and the winners stay as they were.
  if (IsSeenAgain()) return;
  tournamentList->Show(League().Tournament());
  // The list has to be filled before it can scroll to the player's row.
  tournamentList->ScrollToPlayer();
  tournamentWinnersController->Show(League().Tournament());
}

// The end

void SeatLeagueFinishedPopup::On_UIOpen() {
  PopupBase::On_UIOpen();
  // It may be opened when no prize waits, for example after the claim, and then closes before it
  // reads the tournament.
  if (Save::Status != LeagueStatus::Ended) return UI_Close();
  Game::PlaySound(Game::AudioEnum::LeagueEnd);
  const auto& tournament = League().Tournament();
  ShowPrize(tournament.GetCurrentReward());
  infoText->SetTerm(tournament.HasPlayerReward() ? "League/Won" : "League/NothingWon",
                    {{"RANK", std::to_string(tournament.GetPlayerRank())}});
}

void SeatLeagueFinishedPopup::ShowPrize(const Game::ChestData* prize) {
  static const std::vector<Game::RewardData> nothing;
  // A null prize is treated as an empty one. Both sides are const vectors, so slots refers to the
  // original without a copy, and the static one outlives the call.
  const auto& slots = prize ? prize->chestRewardData.slots : nothing;
  rewardBox->UpdateRewardBox(prize);
  failVisual->SetActive(slots.empty());
  // No slot shows the fail visual, one slot neither that nor the row, and two or more the row with
  // its contents.
  contentRow->SetActive(slots.size() > 1);
  // Goes over every widget and not just the slots, so that those left from an earlier prize are
  // hidden: with 5 widgets and 3 slots, 2 are switched off.
  for (std::size_t i = 0; i < contents.size(); ++i) {
    contents[i]->Self().Parent()->SetActive(i < slots.size());
    if (i < slots.size()) contents[i]->Configure(slots[i], true, false);
  }
}

void SeatLeagueFinishedPopup::OnCloseClicked() {
  // Pays before the popup closes. A second click finds the status None, and FullyFinishLeague then
  // returns at once.
  League().FullyFinishLeague();
  PopupBase::OnCloseClicked();
}

void SeatLeagueFinishedPopupEnforcer::OnCreate() {
  // A prize is paid after the league was switched off, too.
  Listen<Common::RemoteConfigFetched>([this] { RegisterForcePopup(); });
}

bool SeatLeagueFinishedPopupEnforcer::CanEnforcePopup() const {
  // Ended lasts until the prize is claimed, so the popup can be forced again in a later session,
  // but only in the menu.
  return Save::Status == LeagueStatus::Ended && Game::AppManager::CurrentAppState() == Game::AppState::Menu;
}

void SeatLeagueConnectionRequiredPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(continueButton->Clicked, [this] { UI_Close(); });
}

}  // namespace UI
