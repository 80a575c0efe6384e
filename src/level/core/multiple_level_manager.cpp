/*
 * Stands between the app and the level controllers: it picks the one that matches the game type,
 * lets it make and start a level, and passes its events on as status changes and signals. Only the
 * current controller is listened to, so subscriptions are dropped whenever a level is cleared or
 * fails to start. Pause reasons go to the level only during gameplay. Apart from that, it keeps a
 * saved cycle count that a win resets and a loss with enough right placements raises.
 */
#include "level/core/multiple_level_manager.h"

#include <stdexcept>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/level_item.h"
#include "level/core/play_on_config.h"
#include "level/level_signals.h"
#include "level/modes/story_level_save_data.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(MultipleLevelManager)

namespace {
// A pause is lifted under the same string that set it, so both calls must use these constants.
constexpr const char *FocusReason = "onApplicationFocus", *PurchaseReason = "purchase";

/// Everything that is sold over a level goes through these: the banner's offer, the store's question, and how it
/// went.
bool IsAboutPurchase(UI::ScreenId window) {
  using Id = UI::ScreenId;
  return window == Id::NoAdsPopup || window == Id::WaitingForPurchasePopup ||
         window == Id::PurchaseCompletedPopup || window == Id::PurchaseCancelledPopup ||
         window == Id::IAPConnectionLostPopup;
}

bool CountsCycles(GameBaseType type) {
  return type == GameBaseType::StoryBased || type == GameBaseType::SeatLeague;
}

void SetLevelCycleCount(int to) {
  StoryBasedLevelSaveData::LevelCycleCount = to;
  SDK::SaveManager::SaveField(&StoryBasedLevelSaveData::LevelCycleCount);
}

/// Somebody who had placed characters right gets another variant of the level next time.
void CountFailedCycle() {
  // With a target of 5, a loss with 5 placed characters raises the count by one, and a loss with 4
  // leaves it as it is.
  if (GlobalSaveData::LastPlacedCharacterCount >= RemoteConfig::TargetCorrectPlacementForLevelCycle)
    SetLevelCycleCount(StoryBasedLevelSaveData::LevelCycleCount + 1);
}
}  // namespace

void MultipleLevelManager::OnCreate() {
  // Gathered once; InitializeControllers and ControllerFor work on this list and find nothing
  // before it is filled.
  controllers = Self().AllInChildren<LevelControllerBase>();
  Listen<PauseReasonOccur>(&MultipleLevelManager::OnPauseReason);
  Listen<UnPause>(&MultipleLevelManager::OnUnPause);
  Listen<Engine::ApplicationFocus>(&MultipleLevelManager::OnApplicationFocus);
  // No clock runs against a player who pays.
  Listen<UI::CurrentWindowChanged>([this](UI::ScreenId now) {
    // Runs at each window change: going from one purchase window to the next sets the reason
    // again, and any other window lifts it, even if it was never set.
    IsAboutPurchase(now) ? OnPauseReason(PurchaseReason) : OnUnPause(PurchaseReason);
  });
  Listen<GameIsClosedOrCrashedOnGameplay>(&MultipleLevelManager::OnClosedOnGameplay);
  Listen<GameplayFinishedCompletely>(&MultipleLevelManager::OnGameplayFinishedCompletely);
  // Drops the cached rules, so that the next request reads the new configuration.
  Listen<RemoteConfigRefetchedAfterInitialize>([this] { repeatFailBoosts.reset(); });
}

void MultipleLevelManager::InitializeControllers() {
  for (LevelControllerBase* c : controllers) c->Initialize();
}

// Start

LevelControllerBase& MultipleLevelManager::ControllerFor(GameBaseType type) const {
  // Until the tutorial is done, a story request goes to the tutorial's controller. CanStartLevel
  // takes the same turn, so it asks the controller that would really start, and
  // CurrentGameBaseType then reports the tutorial type.
  if (type == GameBaseType::StoryBased && !StoryBasedLevelSaveData::IsTutorialCompleted)
    type = GameBaseType::StoryBasedTutorial;
  LevelControllerBase* found = nullptr;
  // The search goes on after a match, so that a second controller of the same type is noticed
  // instead of being ignored.
  for (LevelControllerBase* c : controllers) {
    if (c->LevelTypeId() != type) continue;
    if (found) throw std::logic_error("two level controllers for one game type");
    found = c;
  }
  if (!found) throw std::logic_error("no level controller for this game type");
  return *found;
}

Engine::Task<bool> MultipleLevelManager::CanStartLevel(std::shared_ptr<GameplayStartConfig> config,
                                                       bool showLoading) {
  return ControllerFor(config->GetGameBaseType()).CanStartLevel(config, showLoading);
}

void MultipleLevelManager::StartGameBase(GameplayStartConfig& config) {
  // These three are read before ClearActiveLevel, which takes away the level they ask about. The
  // exchange also empties the stored id, so a failed start leaves no old one behind.
  const Engine::Ref<LevelControllerBase> previous = controller;
  const bool wasWon = CurrentLevel() && CurrentLevel()->IsFinishedSuccessfully();
  const std::string previousId = std::exchange(currentLevelId, {});
  ClearActiveLevel();

  LevelControllerBase& next = ControllerFor(config.GetGameBaseType());
  controller = next;
  const std::string nextId = next.GetNextLevelId(config);
  // Released by the controller that made it, and only if it was won and another level follows.
  // After a loss, or when the same id comes next, it is kept.
  if (previous && wasWon && !previousId.empty() && nextId != previousId) previous->ReleaseLevel(previousId);
  next.SetProperties(config, itemPoolManager.Get());
  try {
    LevelBase& level = next.CreateLevel();
    LevelCreated(level);
    // Must precede PrepareAndStartLevel, which can raise the prepared and started events before it
    // returns; a later subscription would miss them.
    ListenToController();
    next.PrepareAndStartLevel();
  } catch (...) {
    // The failed start is undone and the exception goes on to the caller. The stored id is still
    // empty, so the next start has nothing to release.
    ForgetController();
    next.ClearActiveLevel();
    throw;
  }
  currentLevelId = nextId;
  Engine::Dispatch<LevelPrepared>(next.LevelTypeId(), next.ActiveLevel(), config.IsGameStartedFromSave());
}

void MultipleLevelManager::ListenToController() {
  Listen(controller->LevelPreprepared, &MultipleLevelManager::OnLevelPreprepared);
  Listen(controller->LevelStarted, &MultipleLevelManager::OnLevelStarted);
  Listen(controller->LevelFinished, &MultipleLevelManager::OnLevelFinished);
  Listen(controller->LevelHalted, &MultipleLevelManager::OnLevelHalted);
  Listen(controller->LevelFailApproved, &MultipleLevelManager::OnLevelFailApproved);
}

// Has to name the same events as ListenToController. One left out would still reach this manager
// after another controller took over, and the handlers would then act on the wrong one.
void MultipleLevelManager::ForgetController() {
  StopListening(controller->LevelPreprepared, &MultipleLevelManager::OnLevelPreprepared);
  StopListening(controller->LevelStarted, &MultipleLevelManager::OnLevelStarted);
  StopListening(controller->LevelFinished, &MultipleLevelManager::OnLevelFinished);
  StopListening(controller->LevelHalted, &MultipleLevelManager::OnLevelHalted);
  StopListening(controller->LevelFailApproved, &MultipleLevelManager::OnLevelFailApproved);
}

void MultipleLevelManager::ClearActiveLevel() {
  if (!controller) return;
  // Unsubscribing comes first, so nothing the controller raises while clearing comes back here.
  // Cleared is announced while the level still exists. The controller itself stays set, so
  // CurrentGameBaseType keeps its answer after the level is gone.
  ForgetController();
  if (controller->ActiveLevel()) LevelStatusChanged(LevelStatus::Cleared);
  controller->ClearActiveLevel();
}

// What becomes of the level

void MultipleLevelManager::OnLevelPreprepared() {
  Engine::Dispatch<LevelPreprepared>(controller->LevelTypeId(), controller->ActiveLevel());
}

void MultipleLevelManager::KeepResult() {
  // Stored before the status changes, so that whoever hears of the end can already read
  // LastResult.
  result = controller->GetLevelResultData();
  Engine::Dispatch<LevelHaltedOrFinished>();
}

void MultipleLevelManager::OnLevelFinished(bool success) {
  KeepResult();
  LevelStatusChanged(success ? LevelStatus::FinishSuccess : LevelStatus::FinishFail);
}

void MultipleLevelManager::OnLevelHalted() {
  KeepResult();
  LevelStatusChanged(LevelStatus::Halted);
}

void MultipleLevelManager::OnLevelFailApproved() {
  if (CurrentLevel()) LevelStatusChanged(LevelStatus::FinishFailApproved);
}

LevelBase* MultipleLevelManager::ResumeGameBase(const PlayOnResumeContext& context, bool fromSave) {
  LevelBase* level = CurrentLevel();
  if (!level) return nullptr;
  // Any continue that isn't rewarded counts as accepted; a rewarded one counts only if the remote
  // setting says so. The count is updated before the level resumes.
  if (!context.IsRewarded() || PlayOnRemoteConfig::PlayOnBoostRepeatActiveOnRewarded)
    level->UpdateAcceptedPlayOnAdditionalLifeCount();
  level->ResumeLevel(context);
  Engine::Dispatch<LevelResumed>(fromSave);
  // Asked again instead of returning the earlier pointer, because a listener to LevelResumed may
  // have cleared the level.
  return CurrentLevel();
}

void MultipleLevelManager::OnPauseReason(const std::string& reason) {
  // A reason that comes outside gameplay or without a level is dropped, not kept for the next
  // level.
  if (AppManager::IsInGameplay() && CurrentLevel()) CurrentLevel()->PauseLevel(reason);
}

void MultipleLevelManager::OnUnPause(const std::string& reason) {
  if (AppManager::IsInGameplay() && CurrentLevel()) CurrentLevel()->UnPauseLevel(reason);
}

void MultipleLevelManager::OnApplicationFocus(bool focused) {
  focused ? OnUnPause(FocusReason) : OnPauseReason(FocusReason);
}

// Which variant of a level comes next

void MultipleLevelManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& finished) {
  if (!CountsCycles(finished.gameBaseType)) return;
  if (finished.isSuccess)
    SetLevelCycleCount(0);
  else
    CountFailedCycle();
}

void MultipleLevelManager::OnClosedOnGameplay() {
  // No result exists when the game was closed in the middle of a level, so the type comes from the
  // save, and the run counts like a loss.
  if (CountsCycles(GlobalSaveData::LastGameBaseType)) CountFailedCycle();
}

// What others ask

GameBaseType MultipleLevelManager::CurrentGameBaseType() const {
  return controller ? controller->LevelTypeId() : GameBaseType::StoryBased;
}

LevelEndingCondition MultipleLevelManager::EndingCondition() const {
  return CurrentLevel() ? CurrentLevel()->LevelEndCondition() : LevelEndingCondition::None;
}

int MultipleLevelManager::GetStoryBasedCompletedLevelsCount() const {
  return static_cast<int>(GlobalSaveData::Level.Amount());
}

const std::vector<PlayOnBoostRepeatFailRemoteData>& MultipleLevelManager::PlayOnBoostRepeatFailConfigs() {
  // A reference is returned, so the empty answer needs an object that outlives the call.
  static const std::vector<PlayOnBoostRepeatFailRemoteData> none;
  if (!PlayOnRemoteConfig::PlayOnBoostRepeatFailActive) return none;
  // Filled at the first request and kept until the configuration is fetched again. That reset ends
  // the vector, so callers shouldn't hold the reference for long. The active flag is checked
  // before the cache, so switching it off works at once.
  if (!repeatFailBoosts) repeatFailBoosts = PlayOnRemoteConfig::PlayOnBoostRepeatFailConfigs();
  return *repeatFailBoosts;
}

}  // namespace Game
