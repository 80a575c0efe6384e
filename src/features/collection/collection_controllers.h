#pragma once

#include <functional>
#include <memory>

#include "features/collection/collection_save_data.h"

namespace Game {

struct RewardData;

/// Keeps the progress of one kind of achievement and tells which targets it reaches.
class CollectionElementItemController {
 public:
  using UnlockType = CollectionElementUnlockType;
  using Progress = CollectionElementProgress;
  using Reward = CollectionElementRewardConfig;
  struct Reports {
    std::function<void(UnlockType, const Progress&)> progressUpdated;
    std::function<void(UnlockType, const Reward&)> targetReached;
  };

  virtual ~CollectionElementItemController() = default;
  /// None for achievements of features that the game doesn't have. Sorts the rewards of `config`, which has to
  /// stay.
  static std::unique_ptr<CollectionElementItemController> Make(CollectionElementUnlockConfig& config,
                                                               Reports reports);

  Progress GetProgress(const Reward& reward) const;

 protected:
  CollectionElementItemController(CollectionElementUnlockConfig& config, Reports reports);

  CollectionElementUnlockConfig& config;

  const std::vector<Reward>& Rewards() const { return config.rewardConfigs; }
  int SavedAmount(const std::string& key) const;
  void UpdateProgress(const Progress& progress);
  void TargetReached(const Reward& reward) { reports.targetReached(config.unlockType, reward); }
  /// The last one in their order, or -1.
  int GetTargetIndexForProgress(const Progress& progress) const;

 private:
  void MarkStartingProfile();

  Reports reports;
};

/// One number for all targets.
class CountCollectionController : public CollectionElementItemController {
 public:
  CountCollectionController(CollectionElementUnlockConfig& config, Reports reports);
  /// Also tells a target that was reached before and never recorded.
  void CheckAndProgress(int current);
  void CountUp();
  int SavedProgress() const { return SavedAmount(Progress().Key()); }

 private:
  int currentTargetIndex = -1;
};

/// Counts how often the player finished at a rank or better.
class RankCollectionController : public CollectionElementItemController {
 public:
  RankCollectionController(CollectionElementUnlockConfig& config, Reports reports);
  void Finish(int rank);
  /// Also a goal that the album got later, below what was reached by then.
  void GiveReached();

 private:
  std::vector<int> uniqueRanksAscending;
};

/// A number for each target of its own.
class IdCollectionController : public CollectionElementItemController {
 public:
  IdCollectionController(CollectionElementUnlockConfig& config, Reports reports)
      : CollectionElementItemController(config, std::move(reports)) {}
  /// Those that are reached stay; the others show what it is now.
  void CheckStreak(int streak);
  /// Another feature gave it to the player.
  void OnGranted(const RewardData& reward);
  /// The player no longer has it, and can earn it again.
  void OnRemoved(const RewardData& reward);
  /// At the start: what was taken away while nobody listened.
  void GiveBack(const std::function<bool(const Reward&)>& isOwned);
  /// At the start: what was reached before anybody counted it.
  void CatchUp(const std::function<bool(const Reward&)>& isReached, bool isTold);
  /// Something was done that a target is named after; what it pays comes by itself.
  void Complete(const std::string& id);
};

/// One target in each round of a game; the next round has the next one.
class RoundCollectionController : public IdCollectionController {
 public:
  using IdCollectionController::IdCollectionController;
  /// None between two rounds, and when all were reached before.
  const Reward* TargetOf(int round);
  void Finish(int round);

 private:
  /// Of the target that was chosen last; -1 without one.
  int ChosenIndex() const;
  void ChooseNext(int round);
};

}  // namespace Game
