#pragma once

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/core/task.h"
#include "features/collection/collection_controllers.h"

namespace Game {

/// The album: follows what the player achieves in other features, gives a picture or a frame for it, and remembers
/// what is still to be shown on the menu.
class CollectionManager : public Engine::Component, public IManager, public ICollectionAlbum {
 public:
  using UnlockType = CollectionElementUnlockType;
  using Reward = CollectionElementRewardConfig;

  /// Until then only levels count.
  static bool IsTaskUnlocked();
  const std::vector<CollectionElementUnlockConfig>& UnlockConfigs() const { return unlockConfigs; }
  /// False for achievements of features that the game doesn't have, or not now.
  bool IsCollectionAvailable(UnlockType type) const { return controllers.Contains(type); }
  /// Without goals that nobody can reach: a series, a product or a season's pack that this game
  /// doesn't know.
  static std::vector<Reward> KnownGoals(const CollectionElementUnlockConfig& config);
  /// False for a goal whose turn comes later, such as the next season's pack.
  bool IsGoalShown(UnlockType type, const Reward& reward);
  int GetRewardIdByCollectionElementUnlockType(UnlockType type) override;
  /// With what the player had from the start counting as full.
  CollectionElementProgress GetProgress(UnlockType type, const Reward& reward) const;
  /// Counts the story levels that are won by now.
  void OnStoryLevel();
  /// The player sees them now.
  static void ClearWaitingEarnedRewards();

  void OnRemoteConfigLoaded() override;
  void Initialize() override;

 private:
  template <class T>
  T* Controller(UnlockType type) const;
  /// Else its feature gives the picture, and the album only notes it.
  bool IsSelfPaid(UnlockType type) const;
  void CatchUpWithFeatures();
  void CatchUp(IdCollectionController& named, UnlockType type, const std::vector<std::string>& reached) const;
  void ListenToFeatures();
  void OnFinished(UnlockType type, int rank);
  void OnLevelOver(bool won);
  void OnGranted(const RewardData& reward);
  void OnRemoved(const RewardData& reward);
  void OnTargetReached(UnlockType type, const Reward& reward);
  void SendEarned(UnlockType type, const Reward& reward) const;
  Engine::Task<> NotifyAtEndOfFrame();

  const CollectionDefaults* collectionDefaults = nullptr;

  std::vector<CollectionElementUnlockConfig> unlockConfigs;
  Engine::OrderedMap<UnlockType, std::shared_ptr<CollectionElementItemController>> controllers;
  bool wasTaskUnlocked = false, notifyEnabled = false;
  BOOST_DESCRIBE_CLASS(CollectionManager, (), (), (), (collectionDefaults))
};

}  // namespace Game
