/*
 * Plays the boards of a level one after another. CanStartLevel gets the boards loaded,
 * PrepareAndStartLevel sets up the one the current index points to, and a win goes to FinishStage
 * while staged is set, which passes on to the next board or reports the whole level as won. The
 * staged properties are held by shared pointer, so a change made here is seen by whoever else
 * holds them. Derived classes decide where the indices and the stage time are kept.
 */
#include "level/modes/staged_level.h"

#include <algorithm>

#include "content/content_signals.h"
#include "engine/core/log.h"
#include "engine/motion/delayed_call.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Engine::Dispatch;

void StagedBasedLevelController::OnCreate() {
  LevelControllerBase::OnCreate();
  // StageTime() is asked anew on each tick, and the seconds go straight into the storage of the
  // derived class.
  Listen(stageWatch.Ticked, [this](int seconds) { StageTime() = seconds; });
}

// Start

void StagedBasedLevelController::SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools) {
  LevelControllerBase::SetProperties(config, pools);
  // Made new for each start, so stage count, names and hearts of an earlier level do not leak into
  // this one.
  staged = std::make_shared<StagedBasedLevelProperties>();
  staged->isStageStartWithAutoSeat = config.IsGameStartedWithAutoSeatBooster();
  if (auto* own = dynamic_cast<StagedBasedGameplayStartConfig*>(&config)) own->stageLevelProperties = staged;
}

Engine::Task<bool> StagedBasedLevelController::CanStartLevel(std::shared_ptr<GameplayStartConfig> config,
                                                             bool showLoading) {
  std::string variant;
  if (!TryGetStagedLevelId(variant)) {
    const bool plain = co_await LevelControllerBase::CanStartLevel(config, showLoading);
    co_return plain;
  }
  const std::string id = GetNextLevelId(*config);
  if (id.empty()) co_return false;
  const bool stillThere = activeLevel && activeLevel->LevelId() == id;
  // A retry within the same session finds its board still in place, so nothing has to be loaded.
  if (config->isRetry && !config->IsGameStartedFromSave() && stillThere) co_return true;
  const bool can = co_await CanStartStagedLevel(variant, config->GetGameBaseType(), showLoading);
  co_return can;
}

Engine::Task<bool> StagedBasedLevelController::CanStartStagedLevel(std::string variant, GameBaseType type,
                                                                   bool showLoading) {
  auto* content = LevelAddressableManager::Instance();
  if (!content) co_return false;
  std::vector<Engine::Task<bool>> loads;
  // Boards that are already downloaded load right here; the others are collected and awaited
  // together.
  for (const std::string& stage : LevelQueueEntry::Stages(variant))
    if (!content->TryLoadDownloadedLevel(stage))
      loads.push_back(content->TryDownloadAndLoadLevel(stage, type, false));
  if (loads.empty()) co_return true;
  if (showLoading) Dispatch<RequestAddressableLoadingPopup>(Engine::Completion<>());
  const std::vector<bool> loaded = co_await All(std::move(loads));
  // Comes before the results are looked at, so the popup goes away after a failed download too.
  if (showLoading) Dispatch<DisposeAddressableLoadingPopup>();
  co_return std::all_of(loaded.begin(), loaded.end(), [](bool ok) { return ok; });
}

// The last index follows only after PrepareLevel. StoryBasedLevel compares the two indices to tell
// a board taken up again from a new one, so moving them together earlier would make a new board
// look begun.
void StagedBasedLevelController::PrepareAndStartLevel() {
  SetLevelPreparationData();
  SetStagePreparationData();
  FireStagePrepared();
  LevelPreprepared();
  activeLevel->PrepareLevel();
  SetLastStageIndex(CurrentStageIndex());
}

void StagedBasedLevelController::SetStagePreparationData() {
  // The booster of the start seats somebody on the first board only.
  if (CurrentStageIndex() > 0) staged->isStageStartWithAutoSeat = false;
}

void StagedBasedLevelController::FireStagePrepared() {
  StagePrepared();
  Dispatch<StagePreprepared>(levelTypeId, activeLevel);
}

// From board to board

void StagedBasedLevelController::Level_OnFinished(bool success) {
  // The base class hears of a win only from FinishStage, after the last board. A loss goes to it
  // at once, on whichever board.
  if (success && staged) return FinishStage();
  StageCompleted(false);
  LevelControllerBase::Level_OnFinished(success);
}

void StagedBasedLevelController::FinishStage() {
  StageCompleted(true);
  SendLevelEvent(LevelAnalyticsProgressType::Finish, "stage_finish");
  // With 3 boards, indices 0 and 1 pass on, since 1 + 1 < 3; index 2 ends the level.
  if (CurrentStageIndex() + 1 < staged->totalStageCount) {
    waitsForNextStage = true;
    Dispatch<GetReadyToPassNewStage>(activeLevel, Engine::Completion<>([this] { PassToNextStage(); }));
    // The completion above and this call both lead to PassToNextStage, and waitsForNextStage lets
    // just the first through. Unscaled, so it does not depend on the game's time scale.
    Engine::CallLater(0, [this] { PassToNextStage(); }, {.unscaled = true, .owner = this});
    return;
  }
  // In one write with the win: the next level must not begin with its second board.
  SDK::SaveManager::SaveTogether([this] {
    LevelControllerBase::Level_OnFinished(true);
    SetCurrentStageIndex(0);
    SetLastStageIndex(0);
  });
}

void StagedBasedLevelController::PassToNextStage() {
  if (!std::exchange(waitsForNextStage, false) || !staged) return;
  // Comes before the preparation, which fills in and prepares activeLevel and must find the new
  // board there.
  CreateLevel();
  Dispatch<NewStageCreatedAfterSuccess>(levelTypeId, activeLevel);
  // Board, hearts and people go on together: what a kill cut in two would be no level that can be taken up again.
  SDK::SaveManager::SaveTogether([this] {
    // Raised before SetStagePreparationData, which switches off the auto seat for an index above
    // 0. The flag for previous data must likewise be set before PrepareLevel, or the board would
    // start with fresh hearts.
    SetCurrentStageIndex(CurrentStageIndex() + 1);
    StageTime() = 0;
    staged->usePreviousStageData = true;
    SetStagePreparationData();
    FireStagePrepared();
    activeLevel->PrepareLevel();
    SetLastStageIndex(CurrentStageIndex());
  });
  Dispatch<NewStagePreparedAfterSuccess>(levelTypeId, activeLevel);
  StageStarted();
}

// A later try starts from the first board. Dropping staged also stops a waiting PassToNextStage,
// which returns without it.
void StagedBasedLevelController::OnLevelFailApproved() {
  LevelControllerBase::OnLevelFailApproved();
  SetCurrentStageIndex(0);
  SetLastStageIndex(0);
  staged = nullptr;
}

// For a staged entry all its boards are released, not just the given one: "a(b,c)" releases "b"
// and "c". Otherwise the given id alone is released.
void StagedBasedLevelController::ReleaseLevel(const std::string& levelId) {
  auto* content = LevelAddressableManager::Instance();
  if (!content) return;
  const std::string variant =
      staged && LevelQueueEntry::IsStaged(staged->virtualLevelId) ? staged->virtualLevelId : levelId;
  for (const std::string& id : LevelQueueEntry::Stages(variant)) content->ReleaseLevel(id, levelTypeId);
}

// The board's own time follows the level's

void StagedBasedLevelController::StartStopWatch() {
  LevelControllerBase::StartStopWatch();
  // Starts from the stored time, so a board taken up again goes on counting where it stopped.
  stageWatch.Start(StageTime());
}
void StagedBasedLevelController::PauseStopWatch() {
  LevelControllerBase::PauseStopWatch();
  stageWatch.Pause();
}
void StagedBasedLevelController::ResumeStopWatch() {
  LevelControllerBase::ResumeStopWatch();
  stageWatch.Resume();
}
void StagedBasedLevelController::StopStopWatch() {
  LevelControllerBase::StopStopWatch();
  stageWatch.Stop();
}
void StagedBasedLevelController::ResetStopWatch() {
  LevelControllerBase::ResetStopWatch();
  stageWatch.Reset();
}

}  // namespace Game
