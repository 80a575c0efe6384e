#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "app/game_types.h"
#include "app/i_manager.h"
#include "economy/rewards/reward_priorities.h"
#include "engine/core/component.h"

namespace UI {

class MenuRewardsControllerBase;

NAMED_ENUM(RewardManagerState, None = 0, Idle = 1, Running = 2, Finished = 3)

/// Shows in their order the rewards that were given: those of one priority together, then those of the next. A run
/// has its turn in the menu's queue, or begins at once. When the player is in a hurry, all that is left comes
/// together, and the menu can be touched meanwhile.
class RewardManager : public Engine::Component, public Game::IManager {
 public:
  RewardManagerState State() const { return state; }

  /// Others file their first rewards while they are started.
  int Priority() const override { return -100; }
  void OnRemoteConfigLoaded() override;
  void OnRemoteRefetchedAfterInitialize(Game::RemoteFetchReason reason) override;

 protected:
  void OnCreate() override;

 private:
  using Controller = Engine::Ref<MenuRewardsControllerBase>;
  struct Runner {
    Controller controller;
    std::function<void()> action;
    /// The name under which it keeps the player from touching anything; empty when it doesn't.
    std::string block;
    bool started = false, completed = false;
  };
  using Group = std::vector<Runner>;

  void OnEnqueueReward(const Controller& controller, const Game::DiffInfo& why,
                       const std::function<void()>& action);
  void OnEnqueueRunRewards();
  void OnAppStateChanged(Game::AppState before, Game::AppState now);
  void OnAnimationCompleted(const Controller& controller);

  void StartRunRewards();
  void RunRewards();
  void Hurry();
  static void Complete(Runner& runner);
  static void Unblock(Runner& runner);
  void FinishGroups();
  void SetState(RewardManagerState to);

  std::map<int, Group> waiting;
  /// More than one when a run was asked for in the middle of another.
  std::vector<std::shared_ptr<Group>> playing;
  RewardPriorities priorities;
  RewardManagerState state = RewardManagerState::None;
  Engine::Completion<> onComplete;
  BOOST_DESCRIBE_CLASS(RewardManager, (), (), (), ())
};

}  // namespace UI
