/*
 * Runs the story's levels: asks the manager which entry comes next, fills the properties and the
 * save for its board, and tells analytics what happens. Initialize finds the manager, which the
 * level lookups need. For each start the level data is prepared first, then the stage data, both
 * keeping their saved session ids when the game comes back from a crash. The staged base class
 * handles the way from board to board, and the methods here add to its steps, so whether they run
 * before or after the base call matters.
 */
#include "level/modes/story_based_level_controller.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/screen_id.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/play_on_config.h"
#include "level/core/play_on_offer.h"
#include "level/level_popup_properties.h"
#include "level/level_signals.h"
#include "level/modes/story_based_level_manager.h"
#include "sdk/core/utils.h"

namespace Game {

COMPONENT(StoryBasedLevelController)

namespace {

/// Of an entry of the queue, for testers who choose one.
std::string FirstBoard(const std::string& entry) {
  // For "a(b,c)_d" variant 0 is "a(b,c)" and the result "b". Stages returns at least one item, so
  // front() has something to return.
  return LevelQueueEntry::Stages(LevelQueueEntry(entry).Variant(0)).front();
}

}  // namespace

void StoryBasedLevelController::Initialize() {
  // Null when no GameplayController is among the parents.
  manager = FindManager();
  if (!StoryBasedLevelSaveData::IsTutorialCompleted)
    Listen<StoryBasedTutorialLevelCompleted>([this](bool success) {
      // After a won tutorial the first level is loaded ahead. The listener is needed only while
      // the tutorial is still open.
      if (success) LoadNextLevel();
    });
  Listen<OpenChosenLevelByID>([this](const std::string& id) { chosenLevelId = id; });
}

StoryBasedManager* StoryBasedLevelController::FindManager() const {
  const auto* gameplay = Self().GetInParents<GameplayController>();
  return gameplay ? gameplay->GetStoryBasedLevelManager() : nullptr;
}

int StoryBasedLevelController::ProgressIndex() const { return static_cast<int>(GlobalSaveData::Level.Amount()); }

std::string StoryBasedLevelController::GetNextLevelId(const GameplayStartConfig&) const {
  if (HasChosenLevel()) return FirstBoard(chosenLevelId);
  return manager->GetNextLevelId();
}

// An id the manager does not know counts as no choice, and the queue goes on as usual.
bool StoryBasedLevelController::HasChosenLevel() const {
  return !chosenLevelId.empty() && manager->HasLevelId(chosenLevelId);
}

// A chosen level is reported as not staged, so CanStartLevel takes the plain way and a single
// board is played. In that case variant stays untouched.
bool StoryBasedLevelController::TryGetStagedLevelId(std::string& variant) const {
  return !HasChosenLevel() && manager->TryGetStagedLevelId(variant);
}

void StoryBasedLevelController::SetProperties(GameplayStartConfig& config, LevelItemPoolManager* pools) {
  StagedBasedLevelController::SetProperties(config, pools);
  // Kept for MakeResumeConfig, which passes it on to the resumed start.
  save.isRetry = isRetry;
}

// More than a question: when the saved level no longer matches the queue, its data is reset. If
// "a(b,c)" was saved and the queue now has "a(b,d)", the board "b" still matches but the variant
// does not, so the level is given up. A save without a virtualLevelId is judged by the level id
// alone.
bool StoryBasedLevelController::KeepsInterruptedLevel() {
  std::string variant;
  const std::string id = manager->GetNextLevelId(&variant);
  if (id == save.lastPlayedLevelId && (save.virtualLevelId.empty() || variant == save.virtualLevelId)) return true;
  save.ResetLevelData();
  return false;
}

std::shared_ptr<GameplayStartConfig> StoryBasedLevelController::MakeResumeConfig(std::string startedFrom) {
  // Null tells the caller that there is nothing to resume; the old data has then been reset
  // already.
  if (!KeepsInterruptedLevel()) return nullptr;
  return MakeStartConfig<StoryGameplayStartConfig>(
      GameplayStartConfig::Options{std::move(startedFrom), save.isRetry, true, save.withBonusLifeBooster, false});
}

// Preparation

bool StoryBasedLevelController::IsResuming() const {
  return GlobalSaveData::GameTypeBeforeCrash == static_cast<int>(levelTypeId);
}

void StoryBasedLevelController::SetLevelPreparationData() {
  properties.gameBaseType = levelTypeId;
  properties.levelProgressIndex = ProgressIndex();
  properties.levelDifficulty = manager->GetLevelDifficulty();
  properties.rewardAmount = manager->GetRewardAmountByLevelDifficulty();
  properties.rewardedGoldMultiplier = manager->RewardedGoldMultiplier();
  // A resumed level keeps its session id, so its events stay with the session that was
  // interrupted. Set has a new id written at once, which lets the id survive a kill.
  if (!IsResuming() || save.levelSessionId.empty()) save.Set(save.levelSessionId, Engine::NewGuid());
  properties.levelSessionId = save.levelSessionId;
}

// Needs staged and activeLevel to exist. The properties and staged are filled first and then
// handed to the level, and the base call comes last to switch off the auto seat on later boards.
void StoryBasedLevelController::SetStagePreparationData() {
  std::string variant;
  std::string id = manager->GetNextLevelId(&variant);
  // For a chosen "a(b,c)" both become "b", which makes totalStageCount 1 below.
  if (HasChosenLevel())
    id = variant = FirstBoard(chosenLevelId);
  else if (!chosenLevelId.empty())
    Engine::Log::Warning("Level id not found in list: " + chosenLevelId + " Using next level id.");
  const auto data = LevelAddressableManager::Instance()->GetLoadedLevelAsset(id);
  // The board must have been loaded before, normally by CanStartLevel; without its data no level
  // can be set up.
  if (!data) throw std::runtime_error("Level data not found for level id: " + id);
  properties.levelData = data;
  properties.itemPoolManager = itemPool;
  properties.levelId = data->id;
  // Read through the controller on each call, so the level gets the running time and not the time
  // at preparation.
  properties.levelTime = [this] { return StageTime(); };
  // Same rule as for the level's session id, but for the single board.
  if (!IsResuming() || save.stageSessionId.empty()) save.Set(save.stageSessionId, Engine::NewGuid());
  staged->virtualLevelSessionId = save.stageSessionId;
  staged->virtualLevelId = variant;
  staged->totalStageCount = static_cast<int>(LevelQueueEntry::Stages(variant).size());
  // Throws when the active level is of another type.
  auto& level = dynamic_cast<StoryBasedLevel&>(*activeLevel);
  level.SetProperties(properties);
  level.SetStage(staged, save);
  StagedBasedLevelController::SetStagePreparationData();
}

void StoryBasedLevelController::SetLevelResultDataContainer(bool success) {
  result = {levelTypeId, success, properties.levelDifficulty, properties.levelId, ProgressIndex()};
}

std::unique_ptr<IPlayOnConfigProvider> StoryBasedLevelController::MakePlayOnConfigProvider() const {
  return MakeDefaultPlayOnConfigProvider(*activeLevel, &StoryBasedLevelSaveData::FailCount);
}

LevelPay StoryBasedLevelController::WinPay() const {
  return {properties.rewardAmount, properties.winProgressAmount, ProgressItemType::StoryLevel};
}

// endsStory can be true only with a StoryBasedLevelManager; with a manager of another kind it is
// false.
LevelScreen StoryBasedLevelController::WonScreen() const {
  const auto shown = MakeWonProperties(properties);
  const auto* story = dynamic_cast<const StoryBasedLevelManager*>(manager.Get());
  shown->endsStory = story && story->IsCompleted();
  return {UI::ScreenId::LevelSuccessStory, shown};
}

std::shared_ptr<UI::LevelSuccessStoryProperties> MakeWonProperties(const StoryBasedLevelProperties& won) {
  auto shown = std::make_shared<UI::LevelSuccessStoryProperties>();
  shown->levelId = won.levelId;
  shown->levelIndex = static_cast<int>(won.levelProgressIndex);
  shown->levelDifficulty = won.levelDifficulty;
  shown->rewardedGoldMultiplier = won.rewardedGoldMultiplier;
  return shown;
}

// Loads ahead what is already downloaded and ignores the result, because CanStartLevel checks
// again and downloads what is lacking.
void StoryBasedLevelController::LoadNextLevel() {
  auto* content = LevelAddressableManager::Instance();
  const std::string id = manager->GetNextLevelId();
  if (content) content->TryLoadDownloadedLevel(id);
}

// What happens, told to analytics

void StoryBasedLevelController::Level_OnStarted() {
  SendLevelEvent(isRetry ? LevelAnalyticsProgressType::Retry : LevelAnalyticsProgressType::Start, "start");
  StagedBasedLevelController::Level_OnStarted();
}

// The event goes out first: after the last board the base class sets the stage index back to 0,
// and the event would name board 1. The next level is loaded only after the base call, when the
// win has been dealt with.
void StoryBasedLevelController::Level_OnFinished(bool success) {
  if (success)
    SendLevelEvent(LevelAnalyticsProgressType::Finish, "success");
  else
    SendLevelEvent(LevelAnalyticsProgressType::Fail, "fail_life");
  SendCharacterHighlightEvent();
  StagedBasedLevelController::Level_OnFinished(success);
  if (success) LoadNextLevel();
}

void StoryBasedLevelController::Level_OnHalted(const std::string& reason) {
  SendLevelEvent(LevelAnalyticsProgressType::Finish, "fail_gameplay");
  StagedBasedLevelController::Level_OnHalted(reason);
}

void StoryBasedLevelController::Level_OnResumed(const Context& context) {
  // Without a context the reason is given as "start".
  const std::string reason(context ? NameOf(context->Reason) : "start");
  SendLevelEvent(LevelAnalyticsProgressType::Start, reason);
  StagedBasedLevelController::Level_OnResumed(context);
}

// Sends nothing without an active level or once staged is dropped, as after an approved fail.
void StoryBasedLevelController::SendLevelEvent(LevelAnalyticsProgressType type, const std::string& detail) {
  if (!ActiveLevel() || !staged) return;
  const bool approved = detail == "fail";
  // The exchange stores this session and returns the one stored before. The first "fail" of
  // session "A" finds another value and is sent; the second finds "A" and is dropped. Details such
  // as "fail_life" are not "fail" and leave the stored session alone.
  if (approved && std::exchange(failSentForSession, properties.levelSessionId) == properties.levelSessionId) return;
  LevelEvent event = MakeLevelEvent(type, detail);
  // levelId names the whole entry, such as "a(b,c)", and stageId the board played, such as "b".
  // Boards are counted from 1 here, so index 0 is sent as 1.
  event.levelId = staged->virtualLevelId;
  event.stageId = properties.levelId;
  event.stageIndex = CurrentStageIndex() + 1;
  event.stageTime = StageTime();
  TallybirdEventHelper::SendLevelEvent(event);
}

}  // namespace Game
