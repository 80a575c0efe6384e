/*
 * Plays the filed reward displays in groups of equal priority. OnEnqueueReward puts them into
 * `waiting`, RunRewards moves the front group to `playing` and starts it, and completion signals
 * finish its runners. When nothing plays any more the next group starts, and with none left the
 * state becomes Finished and `onComplete` is called. Entering gameplay breaks all this off.
 */
#include "economy/rewards/reward_manager.h"

#include <algorithm>
#include <limits>

#include "app/app_log.h"
#include "app/signals.h"
#include "economy/rewards/menu_rewards_controller_base.h"
#include "economy/rewards/reward_signals.h"
#include "engine/core/guard.h"
#include "engine/data/register.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/ui_signals.h"

namespace UI {

COMPONENT(RewardManager)

using Engine::Dispatch;
using Game::AppState;

void RewardManager::OnCreate() {
  Listen<EnqueueReward>(&RewardManager::OnEnqueueReward);
  Listen<MenuRewardAnimationCompleted>(&RewardManager::OnAnimationCompleted);
  Listen<Common::EnqueueRunRewards>(&RewardManager::OnEnqueueRunRewards);
  Listen<Common::InstantRunRewards>(&RewardManager::StartRunRewards);
  Listen<Game::RewardsHurried>(&RewardManager::Hurry);
  Listen<Common::AppStateChanged>(&RewardManager::OnAppStateChanged);
}

void RewardManager::OnRemoteConfigLoaded() {
  priorities = RewardPrioritiesRemoteConfig::Get();
  if (playing.empty()) SetState(RewardManagerState::Idle);
}

void RewardManager::OnRemoteRefetchedAfterInitialize(Game::RemoteFetchReason) { OnRemoteConfigLoaded(); }

void RewardManager::OnEnqueueReward(const Controller& controller, const Game::DiffInfo& why,
                                    const std::function<void()>& action) {
  std::optional<int> priority = controller->Priority(priorities, why.diffReason);
  if (!priority) Game::AppLog::Error("Unknown reward type", "GetPriority");
  // A missing priority is logged but the display still runs, under the largest possible key. A
  // negative one drops it, so the action is never called.
  const int key = priority.value_or(std::numeric_limits<int>::max());
  if (key < 0) return;
  waiting[key].push_back({controller, action, controller->IsBlockingUI() ? controller->Id() : std::string()});
}

void RewardManager::OnAppStateChanged(AppState, AppState now) {
  if (now != AppState::Gameplay) return;
  // Nothing is lost: the counters show the saved amounts when they are seen again.
  waiting.clear();
  // `playing` is emptied before the runners are completed, so whatever answers the unblock signals
  // finds no old group. Completing them gives the input back.
  for (const auto& group : std::exchange(playing, {}))
    for (Runner& runner : *group) Complete(runner);
  // The menu process that waits for the run must be told even when it is broken off.
  std::exchange(onComplete, {})();
  SetState(RewardManagerState::Idle);
}

// A run

void RewardManager::OnEnqueueRunRewards() {
  const auto run = [this](const Engine::Completion<>& completed) {
    // Stored before the start, since a run with nothing to show can finish inside that call.
    onComplete = completed;
    StartRunRewards();
  };
  Dispatch<EnqueueMenuProcess>(std::make_shared<MenuProcessData>("", MenuProcessPriority::MenuRewards, run), false);
}

void RewardManager::StartRunRewards() {
  // SetState ignores a change to the same state, so a run that finds everything already finished
  // has to report completion here.
  if (state == RewardManagerState::Finished && waiting.empty())
    std::exchange(onComplete, {})();
  else
    RunRewards();
}

void RewardManager::RunRewards() {
  if (waiting.empty()) {
    // While groups still play, the run isn't finished; their completion leads back here.
    if (playing.empty()) SetState(RewardManagerState::Finished);
    return;
  }
  SetState(RewardManagerState::Running);
  // Shared, because the last action may complete at once and thereby erase the group from
  // `playing` while the loop below still uses it.
  const auto group = std::make_shared<Group>(std::move(waiting.begin()->second));
  waiting.erase(waiting.begin());
  playing.push_back(group);
  for (Runner& runner : *group) {
    // Set before the action, as an instant display reports completion from inside it and runners
    // that haven't started are passed over.
    runner.started = true;
    if (!runner.block.empty()) Dispatch<BlockUserInput>(runner.block, true);
    // A controller that is gone or an action that fails will send no signal, and without this the
    // group would never end.
    if (!runner.controller || !Engine::Guarded("RunRewards", runner.action)) Complete(runner);
  }
  FinishGroups();
}

void RewardManager::OnAnimationCompleted(const Controller& controller) {
  for (const auto& group : playing)
    for (Runner& runner : *group)
      if (runner.started && !runner.completed && runner.controller == controller) {
        // One signal finishes one runner, so a controller that filed twice must report twice.
        // Return at once: FinishGroups changes the list this loop walks through.
        Complete(runner);
        return FinishGroups();
      }
}

// Starts the waiting groups without waiting for those before them, then gives the input back while
// the animations go on.
void RewardManager::Hurry() {
  while (!waiting.empty() && !playing.empty()) RunRewards();
  for (const auto& group : playing)
    for (Runner& runner : *group) Unblock(runner);
}

void RewardManager::Complete(Runner& runner) {
  runner.completed = true;
  Unblock(runner);
}

void RewardManager::Unblock(Runner& runner) {
  // Taking the name out makes each block end once: a runner unblocked by Hurry sends nothing more
  // when it completes.
  if (const std::string block = std::exchange(runner.block, {}); !block.empty())
    Dispatch<BlockUserInput>(block, false);
}

void RewardManager::FinishGroups() {
  const auto isOver = [](const auto& group) {
    return std::all_of(group->begin(), group->end(), [](const Runner& runner) { return runner.completed; });
  };
  // The next group waits until no other plays. If a nested call has already erased the finished
  // group, nothing is erased here and no second group is started.
  if (std::erase_if(playing, isOver) > 0 && playing.empty()) RunRewards();
}

void RewardManager::SetState(RewardManagerState to) {
  if (state == to) return;
  const RewardManagerState from = std::exchange(state, to);
  Dispatch<RewardManagerStateChanged>(from, to);
  if (to != RewardManagerState::Finished) return;
  // Emptied before it is called, so that a completion set during the call isn't overwritten and
  // this one doesn't run again.
  std::exchange(onComplete, {})();
  Dispatch<Game::RunRewardsFinished>();
}

}  // namespace UI
