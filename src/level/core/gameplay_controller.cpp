/*
 * Takes the player into a level and out again, and announces each change of state with
 * GameplayStateChanged. A start waits for the content, asks the level manager, then builds the
 * level and its boosters in one save. The level's end comes back as a status change and goes
 * through FinishGameplay; from Fail, ReturnFromFail can let the level go on. Story and league take
 * turns as the current run, and which of them is active is checked at Initialize and after a
 * finished level.
 */
#include "level/core/gameplay_controller.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/game_reloader.h"
#include "app/global_save_data.h"
#include "app/haptic_helper.h"
#include "app/signals.h"
#include "content/addressable_manager.h"
#include "content/content_signals.h"
#include "engine/core/guard.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/play_on_config.h"
#include "level/league/seat_league_manager.h"
#include "level/level_signals.h"
#include "level/modes/story_based_level_manager.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(GameplayController)

using Engine::Dispatch;

void GameplayController::OnCreate() {
  Listen(levels->LevelStatusChanged, &GameplayController::OnLevelStatusChanged);
  Listen(levels->LevelCreated, &GameplayController::OnLevelCreated);
  Listen<NewStageCreatedAfterSuccess>(&GameplayController::OnNewStage);
  Listen<KeepPlayingTheGame>(&GameplayController::OnKeepPlaying);
  Listen<RequestNextLevelDifficulties>(&GameplayController::OnRequestNextDifficulties);
  Listen<RequestPreviousLevelDifficulty>(&GameplayController::OnRequestPreviousDifficulty);
  Listen<RequestJoinLeague>([this] { league->TryStartLeague(); });
  Listen<SeatLeagueCompleted>(&GameplayController::OnSeatLeagueCompleted);
  Listen<MagicLevelUp>(&GameplayController::OnMagicLevelUp);
}

void GameplayController::OnRemoteConfigLoaded() {
  story->OnRemoteConfigLoaded();
  league->OnRemoteConfigLoaded();
  levels->InitializeControllers();
}

void GameplayController::Initialize() {
  story->Initialize();
  league->Initialize();
  CheckSeatLeagueActivity();
}

// Into a level

Engine::Task<GameplayController::Start> GameplayController::CanStartLevel(
    std::shared_ptr<GameplayStartConfig> config, bool showLoading) {
  const bool contentReady = co_await AddressableManager::WaitForInitialize();
  if (!contentReady) co_return Start{false, LevelStartFailReason::LevelLoadFailed};
  // Looked at after the wait, so that a level which began meanwhile is seen. A finished level
  // doesn't block a new one.
  const LevelBase* running = levels->CurrentLevel();
  if (running && !running->IsFinished()) co_return Start{false, LevelStartFailReason::AlreadyInGameplay};
  const bool can = co_await levels->CanStartLevel(config, showLoading);
  co_return Start{can, can ? LevelStartFailReason::None : LevelStartFailReason::LevelLoadFailed};
}

Engine::Task<GameplayController::Start> GameplayController::StartGameplay(
    std::shared_ptr<GameplayStartConfig> config, std::function<void()> remember) {
  // The component can be destroyed while the coroutine waits; this reference is then false, and no
  // member may be touched.
  const Engine::Ref<GameplayController> self = this;
  Start start{false, LevelStartFailReason::LevelLoadFailed};
  try {
    start = co_await CanStartLevel(config, true);
    if (!self) co_return Start{false, LevelStartFailReason::LevelLoadFailed};
    if (start.started)
      SDK::SaveManager::SaveTogether([&] {
        StartLevel(*config);
        remember();
      });
  } catch (...) {
    Engine::ReportException("StartGameplay");
    // StartLevel sets the flag before it builds anything, so a throw on the way has to take it
    // back.
    if (self) active = false;
    start = {false, LevelStartFailReason::LevelLoadFailed};
  }
  Dispatch<DisposeAddressableLoadingPopup>();
  co_return start;
}

void GameplayController::StartLevel(GameplayStartConfig& config) {
  active = true;
  ChangeCurrentGameplayState(GameplayState::Creating);
  levelStart = Engine::Time::UnscaledNow();
  // Set before StartGameBase, because a restored level may end inside it and FinishGameplay sends
  // this type along.
  gameBaseType = config.GetGameBaseType();
  levels->StartGameBase(config);
  // An interrupted level brings back its own boosters.
  if (!config.IsGameStartedFromSave()) {
    if (config.isGameStartedWithBonusLifeBooster) PreparePreLevelBooster(BoosterType::BonusLife);
    if (config.IsGameStartedWithAutoSeatBooster()) PreparePreLevelBooster(BoosterType::AutoSeat);
  }
  // A level whose end was cut off by a kill has ended again by now.
  if (state == GameplayState::Creating) ChangeCurrentGameplayState(GameplayState::UserControl);
}

void GameplayController::PreparePreLevelBooster(BoosterType type) {
  if (!boosters) return;
  BoosterPreparationParameters parameters;
  parameters.BoosterType = type;
  parameters.boosterUseFrom = BoosterUseFrom::PreLevelPopup;
  // Asked before SetFreeRewardGiven below marks the reward as given.
  parameters.boosterUseFor =
      boosters->IsBoosterUnlockLevelAndFreeRewardAvailable(type) ? BoosterUseFor::Learn : BoosterUseFor::Use;
  parameters.isInstantUsing = true;
  parameters.initializeVPPosition = Engine::Vec2{1, 1};
  Dispatch<PrepareBooster>(parameters);
  BoosterSystemSaveData::SetFreeRewardGiven(type, true);
}

void GameplayController::ChangeCurrentGameplayState(GameplayState to) {
  // The new state is stored before the signal goes out, so a listener that asks the controller
  // gets `to`. A repeated state isn't filtered: a second Fail in a row counts again.
  const GameplayState from = std::exchange(state, to);
  const bool ended = to == GameplayState::Fail || to == GameplayState::Success;
  if (to == GameplayState::Fail) ++failAttempts;
  // Playing on goes from Fail to UserControl and keeps the count, so fail, play on, fail makes 2.
  if (to == GameplayState::Creating) failAttempts = 0;
  Dispatch<GameplayStateChanged>(
      GameStateChangeContainer{from, to, ended ? levels->EndingCondition() : LevelEndingCondition::None});
  if (to == GameplayState::Success) GlobalSaveData::ForgetInterruptedLevel();
}

// Out of it

void GameplayController::OnLevelStatusChanged(LevelStatus status) {
  if (status == LevelStatus::FinishSuccess) FinishGameplay(true);
  if (status == LevelStatus::FinishFail) FinishGameplay(false);
}

// The time is taken first, so listeners of GameplayFinished can read LevelTime, but they still see
// the state from before the end. That changes last, after the league check. Playing on doesn't
// restart the clock, so the wait after a loss counts in the time.
void GameplayController::FinishGameplay(bool success) {
  active = false;
  levelTime = static_cast<float>(Engine::Time::UnscaledNow() - levelStart);
  Dispatch<GameplayFinished>(success, gameBaseType);
  HapticHelper::Play(success ? HapticType::Success : HapticType::Failure);
  CheckSeatLeagueActivity();
  ChangeCurrentGameplayState(success ? GameplayState::Success : GameplayState::Fail);
}

void GameplayController::OnKeepPlaying(const PlayOnResumeContext& context) {
  const auto& config = AppManager::CurrentGameplayStartConfig();
  ReturnFromFail(context, config && config->IsGameStartedFromSave());
}

void GameplayController::ReturnFromFail(const PlayOnResumeContext& context, bool fromSave) {
  // A late answer of an advertisement or a second tap must not resume a level that runs.
  if (state != GameplayState::Fail || !levels->CurrentLevel()) return;
  AppManager::Instance()->ChangeCurrentAppState(AppState::Gameplay);
  // Leaving Fail before anything is handed out makes a second call stop at the check above, even
  // one made from inside the steps below.
  ChangeCurrentGameplayState(GameplayState::UserControl);
  // Boosters without the hearts would come a second time after a kill.
  SDK::SaveManager::SaveTogether([&] {
    GlobalSaveData::Set(GlobalSaveData::IsUserStayInFailPopup, false);
    PlayOnConfigHelper::DispenseBoosterRewards(context.Offer.Boosters);
    levels->ResumeGameBase(context, fromSave);
    PlayOnAttemptTracker::OnPlayOnAccepted(context);
  });
}

void GameplayController::OnLevelCreated(const Engine::Ref<LevelBase>& level) {
  if (boosters) boosters->SetCurrentLevel(level);
}

// A new stage comes with its own level reference, so the boosters must be pointed at it.
void GameplayController::OnNewStage(GameBaseType, const Engine::Ref<LevelBase>& level) { OnLevelCreated(level); }

// Story and difficulty

StoryBasedManager& GameplayController::CurrentRun() const {
  // Goes by IsStarted, not by Active as the check below does: until the league is started, the
  // story supplies the levels.
  if (league->IsStarted()) return *league;
  return *story;
}

LevelDifficulty GameplayController::GetStoryLevelDifficulty() const { return CurrentRun().GetLevelDifficulty(); }

void GameplayController::OnRequestNextDifficulties(
    int count, const std::function<void(std::vector<LevelDifficulty>)>& answer) {
  if (answer) answer(CurrentRun().GetNextLevelsDifficulties(count));
}

void GameplayController::OnRequestPreviousDifficulty(const std::function<void(LevelDifficulty)>& answer) {
  if (answer) answer(CurrentRun().GetPreviousStoryBasedLevelDifficulty());
}

void GameplayController::CheckSeatLeagueActivity() {
  if (league->Active()) {
    // Open story levels while a league is active mean that the story has grown. The league gives
    // way only if it can be halted; otherwise it goes on until a later check.
    if (!story->IsCompleted() && league->CanHalt()) league->HaltLeague();
    return;
  }
  story->SetActivity(!story->IsCompleted());
  if (story->IsCompleted()) league->ManageActivity(SeatLeagueStartReason::AllLevelsCompleted);
}

// Unlike CheckSeatLeagueActivity this doesn't ask Active first: with the story complete, the end
// of one league leads to a restart.
void GameplayController::OnSeatLeagueCompleted() {
  story->SetActivity(!story->IsCompleted());
  if (story->IsCompleted()) league->ManageActivity(SeatLeagueStartReason::RestartLeague);
}

void GameplayController::OnMagicLevelUp(int level) {
  const bool ended = state == GameplayState::Fail || state == GameplayState::Success;
  // The state stays Fail or Success after the player has left the level, so IsInGameplay is needed
  // to tell an end still on the screen from an old one.
  if (AppManager::IsInGameplay() && ended) return;
  if (league->IsStarted()) {
    league->GoToLevel(level);
  } else {
    if (level <= 1) return;
    GlobalSaveData::Level.SetLevel(level);
  }
  // The total never falls: 12 played and an Amount of 40 give 40, while 50 played stay 50.
  GlobalSaveData::Set(GlobalSaveData::TotalPlayedStoryBasedLevelCount,
                      std::max(GlobalSaveData::TotalPlayedStoryBasedLevelCount, GlobalSaveData::Level.Amount()));
  GameReloader::ReloadGameScene();
}

}  // namespace Game
