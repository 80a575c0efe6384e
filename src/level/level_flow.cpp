/*
 * Takes the player into a level and out again by answering signals. Start, retry and next level
 * all come to OnStartGameplay, which checks the lives and hands over to Start; OpenFirstScreen
 * calls Start directly, without that check. Start makes its config the current one, and retry and
 * next level take it up from there, until OnReturnToMenu clears it. What a won or lost level
 * changes is saved in one write, and what RememberLevel notes at the start lets
 * TakeInterruptedLevel find the level again after a run that was cut off.
 */
#include "level/level_flow.h"

#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/player_health_remote_configs.h"
#include "app/signals.h"
#include "content/content_signals.h"
#include "economy/multiplier_booster_manager.h"
#include "economy/player_health_manager.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/play_on_config.h"
#include "level/level_signals.h"
#include "level/modes/story_level_save_data.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/utils.h"

namespace Game {

COMPONENT(LevelFlow)

using Engine::Dispatch;
using Save = GlobalSaveData;

namespace {

/// Of the level in play, or the last one.
const LevelControllerBase* Played() {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  return gameplay ? gameplay->GetMultipleLevelManager()->CurrentLevelController() : nullptr;
}

}  // namespace

void LevelFlow::OnCreate() {
  Listen<StartGameplay>(&LevelFlow::OnStartGameplay);
  Listen<RetryGame>(&LevelFlow::OnRetryGame);
  Listen<GameSuccessNextLevel>(&LevelFlow::OnSuccessToNextLevel);
  Listen<Common::GameplayFinished>(&LevelFlow::OnGameplayFinished);
  Listen<Common::GameFailed>(&LevelFlow::OnGameFailed);
  Listen<Common::ReturnToMenu>(&LevelFlow::OnReturnToMenu);
}

bool LevelFlow::CanStartGamePlay() {
  // With lives switched off, the note about unlimited health is left as it was.
  if (!PlayerHealthRemoteConfigs::IsPlayerHealthEnabled) return true;
  const bool unlimited = Save::Health.IsInfinite();
  // Written on each check, whether true or false, so a start on counted lives clears what an
  // earlier unlimited one left.
  Save::Health.SetGameplayStartedWithUnlimitedHealth(unlimited);
  return unlimited || Save::Health.Amount() > 0;
}

bool LevelFlow::IsAtStake() {
  const auto* played = Played();
  // With no level to ask, the answer is yes; CountsFor answers no in the same case.
  return !played || played->IsAtStake();
}

bool LevelFlow::CountsFor(const CountedLevels& levels) {
  const auto* played = Played();
  return played && !played->WasWonBefore() && levels.Contain(played->LevelTypeId());
}

// Into a level

void LevelFlow::OnStartGameplay(const Config& config) {
  if (!config || starting) return;
  // CanStartGamePlay comes last because it also writes to the save: a start that uses no health,
  // or one resumed from a save, mustn't touch that note.
  if (config->useHealth && !config->IsGameStartedFromSave() && !CanStartGamePlay()) {
    const Engine::Ref<LevelFlow> self = this;
    Dispatch<Common::PlayerNoHealth>(config->StartedFrom(), [self, config](bool obtained) {
      // The game is closed while the player is asked.
      if (!self) return;
      // Runs the whole check again, so if the lives are still at zero the player is asked once
      // more.
      if (obtained) return self->OnStartGameplay(config);
      // Nothing is left to do in a won level.
      const LevelBase* level =
          AppManager::GetManager<GameplayController>()->GetMultipleLevelManager()->CurrentLevel();
      if (AppManager::IsInGameplay() && level && level->IsFinishedSuccessfully())
        Dispatch<Common::ReturnToMenu>(ReturnToMenuData{ReturnToMenuState::Win, {}});
    });
    return;
  }
  StartTask(Run(config));
}

// Drops the result, since Start itself deals with a level that couldn't be opened.
Engine::Task<> LevelFlow::Run(Config config) { co_await Start(std::move(config)); }

// The config is taken by value: the coroutine keeps its own share of it while it is suspended.
Engine::Task<bool> LevelFlow::Start(Config config) {
  auto* gameplay = AppManager::GetManager<GameplayController>();
  // Needed here as well, because OpenFirstScreen doesn't pass through OnStartGameplay. Nothing
  // suspends between this check and setting the flag.
  if (starting || !gameplay) co_return false;
  starting = true;
  AppManager::SetCurrentGameplayStartConfig(config);
  Save::Set(Save::IsUserStayInFailPopup, false);
  // Only the interrupted level itself takes up what was saved of it.
  if (!config->IsGameStartedFromSave()) Save::Set(Save::GameTypeBeforeCrash, -1);
  // StartGameplay gets this to call once the new level is the current one, because RememberLevel
  // reads the type and id from there.
  const std::function<void()> remember = [config] {
    // A resumed level is the same try going on, so it adds nothing. From 0, a start and one retry
    // make 2, and a win sets it back to 0.
    if (!config->IsGameStartedFromSave() && CountedLevels::StoryAndLeague.Contain(config->GetGameBaseType()))
      Save::Set(Save::TryCountOnLastSagaLevel, Save::TryCountOnLastSagaLevel + 1);
    // Ends by saving the class, so the number of tries has to be raised before it.
    RememberLevel();
    config->SetMultiplierBoosterAgain();
    Save::MultiplierBooster.SetGameplayStartedWithMultiplier(config->IsGameStartWithMultipleBooster());
  };
  const GameplayController::Start start = co_await gameplay->StartGameplay(config, remember);
  // Released on success and failure alike; otherwise one failed start would block those after it.
  starting = false;
  if (start.started) {
    AppManager::Instance()->ChangeCurrentAppState(AppState::Gameplay);
    co_return true;
  }
  // The level in play simply goes on, without a way to the menu or a popup.
  if (start.reason == LevelStartFailReason::AlreadyInGameplay) co_return false;
  // The level before, if there is one, is over: nothing could be done there.
  if (config->IsGameStartedFromSave() || AppManager::IsInGameplay())
    Dispatch<Common::ReturnToMenu>(ReturnToMenuData{ReturnToMenuState::AddressableLoadFail, {}});
  Dispatch<RequestAddressableNoConnectionPopup>();
  co_return false;
}

// Notes what TakeInterruptedLevel reads at the next start of the game. There must be a current
// level by now.
void LevelFlow::RememberLevel() {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  // One whose win was cut off by a kill is won again before this.
  Save::Set(Save::IsGameplayFinished, gameplay->CurrentGameplayState() == GameplayState::Success);
  Save::Set(Save::LastGameBaseType, gameplay->CurrentGameBaseType());
  Save::Set(Save::LastGameId, gameplay->GetMultipleLevelManager()->CurrentLevel()->LevelId());
  // While this is false, a run that ends in the level is taken for a crash.
  Save::Set(Save::IsGamePausedIntentionally, false);
  Save::Set(Save::TotalStartedLevelCount, Save::TotalStartedLevelCount + 1);
  SDK::SaveManager::SaveClass<GlobalSaveData>();
}

void LevelFlow::OnRetryGame(RetryReason reason, const std::vector<BoosterType>& boosters) {
  const Config config = AppManager::CurrentGameplayStartConfig();
  if (!config)
    return Engine::Log::Error("CurrentGameplayStartConfig is null. You should start the gameplay before retrying.");
  // The config is shared with AppManager, so the mark stays on it until a win or the step to the
  // next level takes it off.
  config->isRetry = true;
  config->TakeBoosters(boosters);
  // A reason named SomeName gives "some_name_retry".
  config->SetStartedFrom(SDK::Utils::ToSnakeCase(NameOf(reason)) + "_retry");
  OnStartGameplay(config);
}

void LevelFlow::OnSuccessToNextLevel() {
  const Config config = AppManager::CurrentGameplayStartConfig();
  if (!config) return;
  Dispatch<Common::InstantRunRewards>();
  config->isRetry = false;
  // For an episode they were chosen just before.
  if (config->GetGameBaseType() != GameBaseType::SeriesBased) config->ForgetBoosters();
  config->SetStartedFrom("success_next_level");
  OnStartGameplay(config);
}

// Out of it

void LevelFlow::OnGameplayFinished(bool success) {
  // A lost level isn't over: the player may go on.
  if (!success) return;
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  // The next level counts in the same write in which this one is done with: a kill between them pays nothing twice.
  SDK::SaveManager::SaveTogether([&] {
    Save::ForgetInterruptedLevel();
    Dispatch<Common::GameplayFinishedCompletely>(gameplay->GetMultipleLevelManager()->LastResult());
    // Goes by the type that RememberLevel noted when this level began.
    if (CountedLevels::StoryAndLeague.Contain(Save::LastGameBaseType)) Save::Set(Save::TryCountOnLastSagaLevel, 0);
    EarnProgress();
    CountWinStreak(true);
  });
  if (const Config config = AppManager::CurrentGameplayStartConfig()) config->isRetry = false;
}

void LevelFlow::EarnProgress() {
  const auto earned = Played()->WinPay().progress;
  // A level may pay no progress; then no signal goes out and the total of played levels stays as
  // it is.
  if (!earned) return;
  const auto how = *earned == ProgressItemType::SeatLeagueLevel ? DiffReasonAction::seat_league_level_completed
                                                                : DiffReasonAction::level_end_success;
  Dispatch<Common::ProgressEarned>(ProgressSignalMeta{*earned, 1}, DiffInfo{DiffReason::level_end, how, {}, {}});
  if (*earned == ProgressItemType::StoryLevel || *earned == ProgressItemType::SeatLeagueLevel)
    Save::Set(Save::TotalPlayedStoryBasedLevelCount, Save::TotalPlayedStoryBasedLevelCount + 1);
}

void LevelFlow::OnGameFailed() {
  // Once the level is down as finished, giving up costs neither a life nor the wins in a row.
  if (Save::IsGameplayFinished) return;
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  // One write, as for a win: a kill can't leave the life taken and the level still waiting to be
  // resumed.
  SDK::SaveManager::SaveTogether([&] {
    Save::ForgetInterruptedLevel();
    Dispatch<Common::GameplayFinishedCompletely>(gameplay->GetMultipleLevelManager()->LastResult());
    if (IsAtStake())
      PlayerHealthManager::UseHealthInGame({DiffReason::gameplay, DiffReasonAction::level_failed, {}, {}});
    CountWinStreak(false);
  });
}

void LevelFlow::ReturnMenu(ReturnToMenuState state, bool forceMainMenu) {
  // The way home stays empty when there is no level to name it, or when the main menu is forced.
  const auto* played = Played();
  Dispatch<Common::ReturnToMenu>(
      ReturnToMenuData{state, played && !forceMainMenu ? played->WayHome() : std::vector<std::string>()});
}

void LevelFlow::OnReturnToMenu() {
  Save::ForgetInterruptedLevel();
  // From here on a retry is refused and a step to the next level is ignored, until another start
  // sets a config.
  AppManager::SetCurrentGameplayStartConfig(nullptr);
}

void LevelFlow::CountWinStreak(bool won) {
  // A level with nothing at stake neither lengthens the row of wins nor breaks it.
  if (!IsAtStake()) return;
  // Stands before the checks for the gift, so these attempts are tracked even while the gift is
  // locked.
  won ? PlayOnAttemptTracker::OnLevelWon() : PlayOnAttemptTracker::OnLevelFailed();
  using Config = PreLevelPopupRemoteConfigs;
  if (!MultiplierBoosterManager::IsGivenForWins() || Save::Level.Amount() < Config::WinStreakGiftUnlockLevel)
    return;
  const int before = Save::WinStreakCountForGift;
  // The count before this level is kept beside the new one. A loss after three wins leaves 3 here
  // and 0 below and asks for the reset animation; a second loss leaves 0 and 0 and asks for
  // nothing.
  Save::Set(Save::WinStreakLastCountForGift, before);
  Save::Set(Save::WinStreakCountForGift, won ? before + 1 : 0);
  if (!won && before > 0) Save::Set(Save::WinStreakGiftRequestResetAnimation, true);
  // The second value looks at the count before this level: with a target of 3, the third win sends
  // false and the fourth true.
  Dispatch<Common::UpdateWinStreakCountForGift>(won, before >= Config::TargetWinStreakCountForGift);
}

// The first screen of a run

LevelFlow::Config LevelFlow::TakeInterruptedLevel() {
  if (Save::IsGameplayFinished) return nullptr;
  const std::string from = Save::IsGamePausedIntentionally ? GameplayStartConfig::StartFromWithoutCrash
                                                           : GameplayStartConfig::StartFromCrash;
  for (auto* level : AppManager::GetManagers<IInterruptedLevel>()) {
    // The first manager for the noted type decides alone; the loop doesn't go on past it.
    if (level->InterruptedType() != Save::LastGameBaseType) continue;
    // Its saved values count only while this is set.
    Save::Set(Save::GameTypeBeforeCrash, static_cast<int>(Save::LastGameBaseType));
    if (Config config = level->MakeResumeConfig(from)) return config;
    // Another level stands there now. That is no loss of the player's.
    Save::ForgetInterruptedLevel();
    return nullptr;
  }
  // No manager takes up this kind of level, so the run is reported as cut off, unlike the outdated
  // level above.
  Save::ForgetInterruptedLevel();
  Dispatch<Common::GameIsClosedOrCrashedOnGameplay>();
  return nullptr;
}

Engine::Task<bool> LevelFlow::OpenFirstScreen() {
  const bool isNew = Save::Level.Amount() < 2;
  // The flag has to be the opposite of isNew, so equal values mean it is out of step. At level 5
  // with false saved, both are false and true is written.
  if (StoryBasedLevelSaveData::IsTutorialCompleted == isNew) {
    StoryBasedLevelSaveData::IsTutorialCompleted = !isNew;
    SDK::SaveManager::SaveField(&StoryBasedLevelSaveData::IsTutorialCompleted);
  }
  Config config;
  if (isNew) {
    // A player still on the first level begins it afresh, even if the last run ended in it.
    Save::ForgetInterruptedLevel();
    config = MakeStartConfig<StoryGameplayStartConfig>(GameplayStartConfig::Options{.startedFrom = "app_start"});
  } else {
    config = TakeInterruptedLevel();
  }
  if (!config) co_return false;
  const bool started = co_await Start(config);
  co_return started;
}

}  // namespace Game
