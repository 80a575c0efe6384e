/*
 * Runs one mission period after another on the static save data. StartEvent picks a task set and a
 * chest list, resets the counts and has the deadline watched; FinishPeriod gives the chests still
 * due and calls StartEvent again. In between, signals reach CollectTask, which turns a completed
 * step into points, and CollectChest, which pays out once the points suffice. Which steps are open
 * depends on the saved model: collected steps decide for model 0, days gone for model 1.
 */
#include "features/missions/mission_event_manager.h"

#include <algorithm>
#include <map>

#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/diff_reason.h"
#include "app/episode_count.h"
#include "app/game_event_types.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/booster_config.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/data/data_asset.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "events/framework/event_queue_manager.h"
#include "events/framework/event_times.h"
#include "events/framework/game_event_id.h"
#include "features/missions/mission_complete_handler.h"
#include "features/missions/mission_event_analytics.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(MissionEventManager)

using Engine::DateTime;
using Engine::Dispatch;
using SDK::SaveManager;
using Config = MissionEventRemoteConfig;
using State = MissionEventState;

namespace {

// GrandChest is an index from zero, so it is the third chest whose opening counts the period as
// fully completed.
constexpr int Monday = 1, Friday = 5, GrandChest = 2;

DiffInfo ChestOf(int number) {
  return {DiffReason::mission_event, DiffReasonAction::chest_collect, std::to_string(number), number};
}

/// Model 0 has a short period for the week and one for its end.
DateTime EndOfPeriod(int model) {
  if (model != 0) return EventTimes::NextWeekday(Monday);
  // On a Wednesday the Friday is nearer and ends the period, on a Saturday the Monday.
  return std::min(EventTimes::NextWeekday(Monday), EventTimes::NextWeekday(Friday));
}

}  // namespace

// The start

void MissionEventManager::OnCreate() {
  Listen<MissionEventTaskCollected>(&MissionEventManager::CollectTask);
  Listen<MissionEventChestCollected>(&MissionEventManager::CollectChest);
  Listen<Common::AllManagersInitialized>([this] {
    // A period that was running when it was saved gets its deadline watched again here; for a new
    // one StartEvent does it.
    if (Save::State == State::OnGoing) end.Watch();
    for (MissionTaskData& task : Save::MissionTaskDataList) task.lastAnimatedValue = task.completedAmount;
    if (Locked()) Dispatch<Common::AddUnlockable>(this);
  });
}

void MissionEventManager::OnRemoteConfigLoaded() {
  if (!Available() && !Locked()) Lock();
}

void MissionEventManager::Initialize() {
  const auto remote = NullableJsonParser<MissionConfig>::Parse(Config::MissionConfig);
  // The remote config is taken whole or not at all. If it doesn't parse, or lacks the task sets of
  // either model, chests and points come from the defaults too.
  missionConfig = remote && remote->IsGood() ? *remote : missionEventDefaults->missionConfig;
}

FeatureUnlock MissionEventManager::Unlocking() const {
  return {Save::Unlocked, Config::MissionsActive, Config::MissionsUnlockConditionsJson};
}

void MissionEventManager::SetState(State to) {
  // The state is stored before the signal goes out, so listeners already read the new one. Setting
  // the same state again is silent, as when RestartEvent cuts into a running period.
  if (std::exchange(Save::State, to) != to) Dispatch<MissionEventStateChanged>(to);
}

// A period

void MissionEventManager::StartEvent(bool isFirst) {
  if (Locked() || !Available()) return;
  SaveManager::SaveTogether([&] {
    // Every other configured number becomes 1, so the saved model set here is 0 or 1.
    const int model = Config::MissionsActiveModel == 0 ? 0 : 1;
    const bool wasEverCompleted = Save::EventFullyCompletedCount != 0;
    SetState(State::OnGoing);
    // Must be stored before the tasks are populated, because StepCount reads it: 5 steps for model
    // 0, otherwise 7.
    Save::MissionsActiveModel = model;
    Save::CollectedMissionChestRewardDataIndexList.clear();
    Save::MissionTaskDataList.clear();
    Save::CollectedPoint = Save::WinStreakCount = Save::TotalTargetPoint = 0;
    Save::StartDate = TimeManager::GetUtcTime();
    Save::EndDate = EndOfPeriod(model);
    const MissionConfig& config = missionConfig;
    if (model == 0) {
      Save::MissionChestRewardDataList =
          wasEverCompleted ? config.model0ChestRewardDataList : config.model0FirstTimeChestRewardDataList;
      PopulateMissionTasks(config.model0MissionTaskSetList, config.model0StageTaskPointRewardDictionary);
    } else {
      Save::MissionChestRewardDataList =
          wasEverCompleted ? config.model1ChestRewardDataList : config.model1FirstTimeChestRewardDataList;
      PopulateMissionTasks(config.model1MissionTaskSetList, config.model1StageTaskPointRewardDictionary);
    }
    // Sums every step of every task: three tasks with five steps of 10 points each make 150.
    for (const MissionTaskData& task : Save::MissionTaskDataList)
      for (const int points : task.stepPointRewards) Save::TotalTargetPoint += points;
    // Raised only after the set was chosen, so a counter of 0 gives set 0 now and the next period
    // moves on by one.
    ++Save::TaskSetUsageCounter;
    if (isFirst) MissionCompleteHandler::GiveFirstUnlockProgresses();
    Save::Save();
  });
  // Comes after the block above because the deadline works on Save::EndDate, which was written
  // there.
  end.Watch();
  SendMissionEvent(GetStepIndexToStartPopup());
  Dispatch<MissionEventStarted>();
  Dispatch<MissionEventUpdated>();
}

void MissionEventManager::PopulateMissionTasks(const std::vector<MissionTaskSet>& sets,
                                               const Engine::OrderedMap<std::string, int>& points) {
  // The sets take turns: with three sets and a counter of 7, 7 % 3 picks set 1. The list must not
  // be empty, or this divides by zero.
  Save::TaskSetId = Save::TaskSetUsageCounter % static_cast<int>(sets.size());
  const MissionTaskSet& set = sets[static_cast<std::size_t>(Save::TaskSetId)];
  auto backups = set.backupMissionTaskDataList;
  // Backups are held to the same test as the wanted tasks, so one that can't be done now never
  // fills a gap.
  std::erase_if(backups, [](const MissionTaskData& task) { return !IsMissionTaskCompletable(task); });
  std::size_t backup = 0;
  for (const MissionTaskData& wanted : set.missionTaskDataList) {
    const bool isPossible = IsMissionTaskCompletable(wanted);
    if (!isPossible && backups.empty()) AppLog::Error("Backup MissionTask is Empty!", "PopulateMissionTasks");
    // Backups are used in order and start over when they run out: two backups for three gaps give
    // 0, 1, 0. If none is left after the test, the wanted task stays although it can't be done.
    MissionTaskData task = isPossible || backups.empty() ? wanted : backups[backup++ % backups.size()];
    // The size before the push is the task's place in the list. It starts at 0 only because
    // StartEvent cleared the list. For the first task at step 2 the key becomes "2_0".
    const std::string position = std::to_string(Save::MissionTaskDataList.size());
    // Points depend on step and place alone; those the set brought along are dropped.
    task.stepPointRewards.clear();
    for (int step = 0; step < Save::StepCount(); ++step)
      task.stepPointRewards.push_back(points.Get(std::to_string(step) + "_" + position));
    Save::MissionTaskDataList.push_back(std::move(task));
  }
}

bool MissionEventManager::IsMissionTaskCompletable(const MissionTaskData& task) {
  if (task.missionType == MissionType::ReachMiniGameStage) {
    // A game that MissionGame finds may already be over, hence the further question whether it is
    // ongoing.
    const auto* game = MissionGame();
    return game && game->IsEventOnGoing() && game->MiniGameType() != MiniGameType::CarnivalCatch;
  }
  if (task.missionType == MissionType::ReachBalloonRiseEventStage) {
    const auto* queue = AppManager::GetManager<EventQueueManager>();
    const auto* ride = queue ? queue->Find(GameEventID::BalloonRise) : nullptr;
    // The ride needn't have begun: it is enough that it is unlocked, available and within its
    // dates.
    return ride && (ride->IsEventOnGoing() || (!ride->Locked() && ride->Available() && ride->IsInAllowedDate()));
  }
  if (task.missionType == MissionType::CompleteSerieEpisode) {
    const auto* episodes = AppManager::GetManager<IEpisodeCount>();
    // Asks for the target of the last step, since one count has to reach all of them. A task
    // without that target gets the largest int and is normally refused.
    return episodes && episodes->RemainingEpisodeCount() >= task.TargetOf(Save::StepCount() - 1);
  }
  if (task.missionType == MissionType::ReachBadgeRacePoint)
    return ICollectionSource::Find(CollectionElementUnlockType::BadgeRaceFinish) != nullptr;
  if (task.missionType == MissionType::CompleteDailyChallengeLevel)
    return ICollectionSource::Find(CollectionElementUnlockType::DailyChallenge) != nullptr;
  if (task.missionType == MissionType::UseEraserBooster)
    return BoosterSystemRemoteConfig::IsEnabled(BoosterType::Eraser);
  if (task.missionType == MissionType::UseAutoSeatBooster || task.missionType == MissionType::UseBonusLifeBooster)
    return PreLevelPopupRemoteConfigs::PreLevelPopupIsActive;
  return true;
}

// Takes the model the period was started with, not the configured one, which may have changed
// since.
void MissionEventManager::CorrectEnd() { Save::EndDate = EndOfPeriod(Save::MissionsActiveModel); }

void MissionEventManager::FinishPeriod() {
  // The order matters. Finished goes out first, so listeners can drop what belongs to the old
  // period, and the chests are given before StartEvent clears the points and the chest list they
  // depend on.
  SetState(State::Finished);
  GiveUnclaimedChests();
  Save::Save();  // nothing else does while they are switched off
  StartEvent(false);
}

// Pays all chests that were reached but not opened as one reward. Only points already collected
// count: a completed mission whose reward was not collected adds nothing here.
void MissionEventManager::GiveUnclaimedChests() {
  RewardSignalMetas rewards;
  std::string title;
  int count = 0;
  for (int chest = 0; chest < static_cast<int>(Save::MissionChestRewardDataList.size()); ++chest) {
    if (!CanCollectChestReward(chest)) continue;
    const auto data = Save::MissionChestRewardDataList[static_cast<std::size_t>(chest)].Chest();
    // Marked before the content is checked, so a chest whose reward can't be read is used up
    // without counting as given.
    Save::CollectedMissionChestRewardDataIndexList.push_back(chest);
    if (!data) continue;
    if (chest == GrandChest) {
      // Raised before the signal, so that a listener asking ReachedGoals finds the new goal
      // included.
      ++Save::EventFullyCompletedCount;
      Dispatch<CollectionElementFinished>(CollectionElementUnlockType::MissionEvent, 0);
    }
    ++count;
    // With several chests the title of the last one stands for all.
    title = data->chestRewardData.titleLocTerm;
    rewards.insert(rewards.end(), data->chestRewardData.slots.begin(), data->chestRewardData.slots.end());
  }
  // Without a chest to give there is no reward signal either.
  if (count == 0) return;
  const DiffInfo why = ChestOf(count + 1);
  Dispatch<Common::RewardGiven>(title, GiveRewards(MergeRewards(rewards), why, false), why);
}

// Steps

int MissionEventManager::DaysGone() const {
  // Counts calendar days from a week before the end, not from StartDate, so a player who joins
  // midweek isn't set back. With the end on Monday the 15th, the count starts on the 8th, and
  // Wednesday the 10th gives 2: steps 0 to 2 are open.
  return (TimeManager::GetUtcTime().Date() - Save::EndDate.AddDays(-7).Date()).WholeDays();
}

bool MissionEventManager::IsStepButtonUnlocked(int step) const {
  // In model 0 every step can be looked at, even while its missions can't be collected yet.
  return Save::MissionsActiveModel == 0 || DaysGone() >= step;
}

bool MissionEventManager::AreStepTaskItemsUnlocked(int step) const {
  if (Save::MissionsActiveModel != 0) return DaysGone() >= step;
  // Looking at the step just before is enough: CollectTask accepts only open steps, so that one
  // could be collected only after those ahead of it.
  return step == 0 || std::all_of(Save::MissionTaskDataList.begin(), Save::MissionTaskDataList.end(),
                                  [step](const auto& task) { return task.IsMissionRewardCollected(step - 1); });
}

bool MissionEventManager::IsTaskCollectable(const MissionTaskData& task, int step) const {
  return AreStepTaskItemsUnlocked(step) && task.IsMissionCompleted(step) && !task.IsMissionRewardCollected(step);
}

// Counts each task once per step: one with two completed, uncollected open steps adds 2. Chests
// come on top.
int MissionEventManager::CollectableCount() const {
  int count = 0;
  for (int step = 0; step < Save::StepCount(); ++step)
    for (const MissionTaskData& task : Save::MissionTaskDataList) count += IsTaskCollectable(task, step);
  for (int chest = 0; chest < static_cast<int>(Save::MissionChestRewardDataList.size()); ++chest)
    count += CanCollectChestReward(chest);
  return count;
}

// Something to collect goes first, from the earliest step on. Otherwise model 1 shows the step of
// the day, while model 0 shows the furthest open step with something left to do, or step 0.
int MissionEventManager::GetStepIndexToStartPopup() const {
  const auto& tasks = Save::MissionTaskDataList;
  const auto any = [&](const auto& test) { return std::any_of(tasks.begin(), tasks.end(), test); };
  for (int step = 0; step < Save::StepCount(); ++step)
    if (any([&](const auto& task) { return IsTaskCollectable(task, step); })) return step;
  // Clamped because the day count can fall outside the steps, for instance when the clock has
  // passed the end.
  if (Save::MissionsActiveModel != 0) return std::clamp(DaysGone(), 0, Save::StepCount() - 1);
  for (int step = Save::StepCount() - 1; step > 0; --step)
    if (AreStepTaskItemsUnlocked(step) && any([&](const auto& task) { return !task.IsMissionCompleted(step); }))
      return step;
  return 0;
}

// Collecting

bool MissionEventManager::CanCompleteMission() const {
  return !Locked() && Available() && Save::State == State::OnGoing;
}

bool MissionEventManager::CanShowFloatingButton() const {
  return CanCompleteMission() &&
         Save::CollectedMissionChestRewardDataIndexList.size() < Save::MissionChestRewardDataList.size();
}

bool MissionEventManager::CanCollectChestReward(int chest) const {
  // The bounds come first because the index may arrive with a signal. Points are compared, not
  // spent: with chests at 10 and 30 points, 30 points open both.
  return chest >= 0 && static_cast<std::size_t>(chest) < Save::MissionChestRewardDataList.size() &&
         !Save::IsChestCollected(chest) &&
         Save::CollectedPoint >= Save::MissionChestRewardDataList[static_cast<std::size_t>(chest)].point;
}

bool MissionEventManager::IsAnyTaskOrChestCollectable() const { return CollectableCount() > 0; }

void MissionEventManager::CollectTask(int task, int step) {
  if (task < 0 || static_cast<std::size_t>(task) >= Save::MissionTaskDataList.size()) return;
  MissionTaskData& data = Save::MissionTaskDataList[static_cast<std::size_t>(task)];
  // Checked again here, whatever the sender saw. A second signal for the same step finds it in
  // collectedStepIndexes and adds no points.
  if (!IsTaskCollectable(data, step)) return;
  data.collectedStepIndexes.push_back(step);
  Save::CollectedPoint += data.PointsOf(step);
  Save::Save();
  Dispatch<MissionEventUpdated>();
}

void MissionEventManager::CollectChest(int chest) {
  const bool isReached = CanCollectChestReward(chest);
  const auto data =
      isReached ? Save::MissionChestRewardDataList[static_cast<std::size_t>(chest)].Chest() : std::nullopt;
  // Unlike in GiveUnclaimedChests, a chest whose reward can't be read isn't marked here and stays
  // uncollected.
  if (!data) return;
  SaveManager::SaveTogether([&] {
    if (chest == GrandChest) ++Save::EventFullyCompletedCount;
    // Marked and saved before the chest is given, so a repeated signal meanwhile fails
    // CanCollectChestReward.
    Save::CollectedMissionChestRewardDataIndexList.push_back(chest);
    Save::Save();
    ChestManager::GiveChest(*data, ChestOf(chest + 1));
    if (chest == GrandChest) Dispatch<CollectionElementFinished>(CollectionElementUnlockType::MissionEvent, 0);
  });
  SendMissionEvent(GetStepIndexToStartPopup());
  Dispatch<MissionEventUpdated>();
}

// Searches from the last chest but one downwards; the last doesn't matter. With chests at 10, 30
// and 60 points, 35 points give 2, 10 points give 1 and fewer give 0. This expects the points to
// rise from chest to chest.
int MissionEventManager::CurrentPhase() const {
  const auto& chests = Save::MissionChestRewardDataList;
  for (int i = static_cast<int>(chests.size()) - 2; i >= 0; --i)
    if (chests[static_cast<std::size_t>(i)].point <= Save::CollectedPoint) return i + 1;
  return 0;
}

// The popup by itself

std::optional<int> MissionEventManager::FindNewCompletion(const std::vector<int>& alreadyShown) const {
  // While notices are on, the popup waits for a whole step; otherwise a single task can bring it
  // up. Only the first way uses alreadyShown, the second keeps its record in each task.
  return Config::MissionNotifActive ? FindNewStep(alreadyShown) : FindStepOfNewTask();
}

std::optional<int> MissionEventManager::FindNewStep(const std::vector<int>& alreadyShown) const {
  const auto& tasks = Save::MissionTaskDataList;
  for (int step = 0; step < Save::StepCount(); ++step) {
    // An empty task list passes this test, but the search for something collectable below keeps it
    // from being reported.
    const bool isWhole =
        std::all_of(tasks.begin(), tasks.end(), [&](const auto& task) { return task.IsMissionCompleted(step); });
    const bool isNew = std::find(alreadyShown.begin(), alreadyShown.end(), step) == alreadyShown.end();
    if (isWhole && isNew &&
        std::any_of(tasks.begin(), tasks.end(), [&](const auto& task) { return IsTaskCollectable(task, step); }))
      return step;
  }
  return {};
}

// Returns the first step with a collectable task that wasn't shown yet. In model 1, episode tasks
// of steps 0 to 4 are only counted, and bring the popup up when five have gathered and nothing
// else was found.
std::optional<int> MissionEventManager::FindStepOfNewTask() const {
  int episodes = 0;
  for (int step = 0; step < Save::StepCount(); ++step) {
    for (const MissionTaskData& task : Save::MissionTaskDataList) {
      const auto& shown = task.popupShownStepIndexes;
      if (!IsTaskCollectable(task, step) || std::find(shown.begin(), shown.end(), step) != shown.end()) continue;
      // Episodes come in numbers: one of them is no news.
      const bool waits =
          task.missionType == MissionType::CompleteSerieEpisode && Save::MissionsActiveModel == 1 && step < 5;
      if (!waits) return step;
      ++episodes;
    }
  }
  // Five waiting episode tasks lead to the last step, index 6 in model 1, not to the steps they
  // belong to.
  return Save::MissionsActiveModel == 1 && episodes >= 5 ? std::optional(Save::StepCount() - 1) : std::nullopt;
}

// Marks everything that is collectable now, not just the step the popup came for, so one showing
// settles all of it for FindStepOfNewTask.
void MissionEventManager::MarkNewCompletionPopupShown() {
  for (int step = 0; step < Save::StepCount(); ++step)
    for (MissionTaskData& task : Save::MissionTaskDataList) {
      auto& shown = task.popupShownStepIndexes;
      if (IsTaskCollectable(task, step) && std::find(shown.begin(), shown.end(), step) == shown.end())
        shown.push_back(step);
    }
  Save::Save();
}

// What is shown

std::string MissionEventManager::DescriptionOf(const MissionTaskData& task, int step) const {
  const int target = task.TargetOf(step);
  // The wording follows the computed target: a percentage that comes out as one stage takes the
  // singular.
  const auto& terms = target == 1 ? missionEventDefaults->missionTypeLocalizedStringDictionary
                                  : missionEventDefaults->missionTypePluralLocalizedStringDictionary;
  const auto* game = MissionGame();
  const std::string name =
      game ? Engine::Localise(std::string(Engine::NameOf(game->GameEventID())) + "/Title") : "MiniGame";
  return Engine::Localise(terms.Get(task.missionType), {{"0", std::to_string(target)}, {"1", name}});
}

Engine::SpriteRef MissionEventManager::PictureOf(MissionType type) const {
  const auto& pictures = missionEventDefaults->missionTypeSpriteDictionary;
  const auto* game = MissionGame();
  // Without a game this event stands in, so a mini game mission still gets a picture to look up.
  const GameEventID event = game ? game->GameEventID() : GameEventID::BrickBreaker;
  const bool isGame = type == MissionType::ReachMiniGameStage;
  const auto* found =
      isGame ? missionEventDefaults->miniGameMissionSpriteDictionary.Find(event) : pictures.Find(type);
  if (found) return *found;
  AppLog::Error((isGame ? "Sprite not found for game event id " + std::string(Engine::NameOf(event))
                        : "Sprite not found for mission type " + std::string(Engine::NameOf(type))) +
                    " in mini game mission sprite dictionary. Returning default sprite.",
                "GetMissionTypeMissionSprite");
  // The last resort for both dictionaries, so this entry should always be there.
  return pictures.Get(MissionType::WinLevel);
}

// Raises the first unfinished task, going step by step, by just what it lacks: a count of 7 with a
// target of 10 is raised by 3.
void MissionEventManager::CompleteNextMission() {
  for (int step = 0; step < Save::StepCount(); ++step)
    for (const MissionTaskData& task : Save::MissionTaskDataList)
      if (!task.IsMissionCompleted(step))
        return MissionCompleteHandler::Raise(task.missionType, task.TargetOf(step) - task.completedAmount);
}

}  // namespace Game
