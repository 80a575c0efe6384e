/*
 * Shows the weekly leaderboard in the main menu and leads the player from an ended week into the
 * next. State signals and canvas openings lead to ShowState, which picks the coming-soon, locked
 * or standings view from the manager's state and passes the tournament on to the list and the
 * winners. The continue button starts a routine that pays first, then animates the old standings
 * out, restarts the event and brings the new ones in. The navigation mark is kept up to date even
 * while the panel isn't drawn.
 */
#include "features/weekly_leaderboard/weekly_leaderboard_panel.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/reward_show.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "events/tournament/tournament_list.h"
#include "events/tournament/tournament_winners.h"
#include "features/weekly_leaderboard/weekly_leaderboard_manager.h"
#include "features/weekly_leaderboard/weekly_leaderboard_signals.h"
#include "features/weekly_leaderboard/weekly_leaderboard_ui_animator.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/input_block.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(WeeklyLeaderboardPanel)

namespace {

const MenuTurn info(ScreenId::WeeklyLeaderboardInfoPopup, MenuProcessPriority::WeeklyLeaderboard);
const Answers<Game::WeeklyLeaderboardUnlocked> unlocked([] {
  EnqueueMenuPanelToMenuProcessQueue(MenuProcessPriority::WeeklyLeaderboard, 1, ScreenId::WeeklyLeaderboardPanel);
});

}  // namespace

using Engine::Dispatch;
using Game::NotifyState;
using State = Game::WeeklyLeaderboardState;
using Save = Game::WeeklyLeaderboardSaveData;

namespace {

constexpr const char* Block = "weekly_leaderboard";
constexpr int PodiumPlaces = 3;
constexpr float RewardSeconds = 0.5f, RewardDelay = 0.2f, RewardRest = 0.9f, RewardScale = 0.9f, RewardGap = 210;
/// Of the standings, while rewards are shown before them.
constexpr float DimmedAlpha = 0.25f;

}  // namespace

void WeeklyLeaderboardPanel::OnCreate() {
  AMainMenuPanelController::OnCreate();
  manager = Game::AppManager::GetManager<Game::WeeklyLeaderboardManager>();
  // The full height is remembered once, because ShowState resizes the list again and again; taking
  // the button's height off the current size would shrink it further with each call.
  listHeight = listArea->SizeDelta().y;
  timerText->SetIsUTCTimer(true);
  Listen<Game::WeeklyLeaderboardStateChanged>([this] { OnStateChanged(); });
  Listen<Game::WeeklyLeaderboardInitialized>([this] { OnStateChanged(); });
  // A wrong clock may have moved the end.
  Listen<Game::WeeklyLeaderboardTournamentAttendantScoresUpdated>(
      [this] { timerText->SetWaitUntil(Save::EndDate); });
  Listen<CheckNavigationItemNotifications>([this] { UpdateNavigationMark(); });
  // ShowStandings uses the manager unchecked. ShowState turns tournamentGO on only for a state
  // that a manager has given, so the active check covers that as well.
  const auto showPlayerAnew = [this] {
    if (tournamentGO->IsActive()) ShowStandings();
  };
  Listen<Common::ProfileSaved>(showPlayerAnew);
  Listen<Engine::LocalizationUpdated>(showPlayerAnew);  // who has no name is "You"
  Listen(infoButton->Clicked, [] { OpenScreen(ScreenId::WeeklyLeaderboardInfoPopup); });
  Listen(continueButton->Clicked, [this] {
    // A second tap while the routine runs is ignored, or the change of week would start over
    // halfway.
    if (!change.IsRunning()) change = StartRoutine(Continue());
  });
  UpdateNavigationMark();
  ShowState();
}

// ShowState fills the list first; only then is there a current player row to scroll to.
void WeeklyLeaderboardPanel::OnChangeCanvasStateChanged(bool drawn, const OpeningParameters&) {
  if (!drawn) return;
  ShowState();
  tournamentList->ScrollToPlayer();
}

void WeeklyLeaderboardPanel::OnMainMenuSelectedIndexChanged(bool) {
  if (IsCurrentlySelectedMenuIndex()) PresentUnlock();
}

bool WeeklyLeaderboardPanel::IsLocked() const { return manager && manager->State() == State::Locked; }

// The mark belongs to the navigation bar and has to change at once. The content can wait, as it is
// built anew when the canvas is drawn.
void WeeklyLeaderboardPanel::OnStateChanged() {
  UpdateNavigationMark();
  if (IsCanvasEnabled()) ShowState();
}

void WeeklyLeaderboardPanel::PresentUnlock() {
  if (!manager || Save::NotifyForUnlock != NotifyState::Notify) return;
  Dispatch<OpenForcedPopup>(ScreenId::WeeklyLeaderboardInfoPopup, nullptr);
}

// Both signals go out each time, so an old mark is also taken back. After the end, rank 3 gives
// highlight on and notification off, rank 4 the reverse; in a running week both are off.
void WeeklyLeaderboardPanel::UpdateNavigationMark() {
  const bool ended = manager && manager->State() == State::Completed;
  const bool onPodium = ended && manager->TournamentManager().GetPlayerRank() <= PodiumPlaces;
  Dispatch<HighlightNavigationItem>(MenuIndex(), onPodium);
  Dispatch<NotifyNavigationItem>(MenuIndex(), ended && !onPodium);
}

// What is seen

void WeeklyLeaderboardPanel::ShowState() {
  const State state = manager ? manager->State() : State::None;
  const bool hasStandings = state == State::OnGoing || state == State::Completed;
  // UnlockLevel gives -1 when no story level is awaited, and then the comparison below fails and
  // "coming soon" is shown. With unlock level 35 and a player at 20, 20 < 35 shows the lock text
  // instead.
  const int level = state == State::Locked ? manager->UnlockLevel() : 0;
  const bool opensAtLevel = Game::GlobalSaveData::Level.Amount() < level;
  // Relies on the numeric order of the states: None, NotAvailable and Locked are 0 to 2. A new
  // state put among them would change what is shown here.
  comingSoonGO->SetActive(state <= State::Locked && !opensAtLevel);
  lockedGO->SetActive(opensAtLevel);
  if (opensAtLevel) lockText->SetTerm("Leaderboard/Locked", {{"UNLOCK_LEVEL", std::to_string(level)}});
  tournamentGO->SetActive(hasStandings);
  if (!hasStandings) return;

  const bool ended = state == State::Completed;
  // Counted from the remembered height: a list of 1000 with a button of 200 becomes 800 after the
  // end, and 1000 again in the next week.
  listArea->SetSizeDelta({listArea->SizeDelta().x, listHeight - (ended ? continueButtonHeight : 0)});
  continueButton->Self().Parent()->SetActive(ended);
  // Continue leaves the button area moved down and inactive, so it has to be brought back for each
  // week that ends.
  if (ended) {
    uiAnimator->ShowContinueButtonArea();
    continueButton->SetTerm(manager->HasRewardToClaim() ? "Leaderboard/Claim" : "Leaderboard/Continue");
  }
  timerText->SetWaitUntil(Save::EndDate);
  // Comes before ShowStandings, so that the list and the winners are both drawn from the updated
  // scores.
  manager->TournamentManager().UpdateBotScores();
  ShowStandings();
}

void WeeklyLeaderboardPanel::ShowStandings() {
  tournamentList->Show(manager->TournamentManager());
  tournamentWinnersController->Show(manager->TournamentManager());
}

// The next week

Engine::Task<> WeeklyLeaderboardPanel::Continue() {
  // A local of the coroutine, so it lasts across each co_await until the routine ends.
  const InputBlock block(Block);
  // Read before RestartEvent, since the rewards must fly from the place reached in the ended week.
  const int rank = manager->TournamentManager().GetPlayerRank();
  // Paid before the first wait: if the game is closed during the animations, the player misses
  // only the show.
  std::vector<Game::RewardData> rewards = manager->GiveRewards();
  co_await uiAnimator->HideContinueButtonArea();
  if (!rewards.empty()) co_await ShowRewards(std::move(rewards), rank);
  co_await uiAnimator->PlayHideAnimation();
  // Sits between the two animations, so the standings change while the old rows are out of view.
  manager->RestartEvent();
  tournamentList->ScrollToPlayer();
  Game::PlaySound(Game::AudioEnum::WeeklyLeaderboardFinished);
  co_await uiAnimator->PlayShowAnimation();
}

// Takes the rewards by value, so that the coroutine owns them while it waits.
Engine::Task<> WeeklyLeaderboardPanel::ShowRewards(std::vector<Game::RewardData> rewards, int rank) {
  // A rank without a winner item gives null; the rewards then start from the list itself.
  const TournamentWinnerItem* place = tournamentWinnersController->GetItem(rank);
  const Engine::Object& from = place ? place->RewardBoxTransform() : tournamentList->Self();
  const float seconds = ShowRewardsFrom(from, Self(), rewards,
                                        {.place = Engine::Vec2{0, 0},
                                         .scale = RewardScale,
                                         .gap = RewardGap,
                                         .seconds = RewardSeconds,
                                         .delay = RewardDelay,
                                         .rest = RewardRest});
  // Neither fade is awaited. This one runs beside the rewards, and the one back to full alpha
  // overlaps the hide animation that follows.
  Engine::FadeTo(*listGroup, DimmedAlpha, RewardSeconds);
  co_await Engine::Seconds(seconds);
  Engine::FadeTo(*listGroup, 1, RewardSeconds);
}

}  // namespace UI
