#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/collection_source.h"
#include "app/episode_count.h"
#include "app/i_manager.h"
#include "engine/core/component.h"
#include "features/series/multiple_series_save_data.h"

namespace Game {

class SerieBasedLevelController;
struct MultipleSeriesConfigDefaultsSO;
struct ProgressSignalMeta;
struct RewardData;
struct RewardSignalMeta;

/// One series that waits to be unlocked.
class SerieUnlockController : public IUnlockable, public Engine::Trackable {
 public:
  explicit SerieUnlockController(std::string serieId) : serieId(std::move(serieId)) {}
  bool Locked() const override;
  bool Available() const override;
  UnlockConditionsToBeOrd UnlockConditions() const override;
  void Unlock() override;
  void Lock() override;

 private:
  std::string serieId;
};

/// Stories of several episodes beside the main road. From a level on they can be bought with coins; each episode
/// that is won opens the next, and who has won them all gets a chest.
class MultipleSeriesManager : public Engine::Component,
                              public IManager,
                              public IUnlockable,
                              public IEpisodeCount,
                              public ICollectionSource {
 public:
  // The whole of them
  bool Locked() const override { return !MultipleSeriesSaveData::IsUnlocked; }
  bool Available() const override;
  UnlockConditionsToBeOrd UnlockConditions() const override;
  void Unlock() override;
  void Lock() override;
  /// The player has gone to look at them.
  void UnlockNotified();
  /// … and has seen which of them there are coins for.
  void NotifyEnoughCurrencyForStory();

  int CompletedEpisodeCount() const override { return MultipleSeriesSaveHelper::GetTotalCompletedEpisodeCount(); }
  int RemainingEpisodeCount() const override { return MultipleSeriesSaveHelper::GetTotalRemainingEpisodeCount(); }

  // One of them
  static bool CanPurchaseSerie(const std::string& serieId);
  /// Takes the coins and opens its first episodes, or does nothing.
  bool TryPurchaseSerie(const std::string& serieId);
  /// What completing it brings.
  static std::vector<RewardData> GetRewardOfSerie(const std::string& serieId);
  static void ChangeSerieStatus(const std::string& serieId, UnlockableStatus to);

  // The episode in play, or the last one
  static SerieBasedLevelController* LevelController();
  static bool IsNextLevelExist();
  /// It was completed before this play.
  static bool IsEpisodeCompletedAlready();

  bool Earns(CollectionElementUnlockType type) const override;
  bool KnowsGoal(CollectionElementUnlockType type, const std::string& id, int) const override;
  std::vector<std::string> ReachedGoals(CollectionElementUnlockType type) const override;

  void OnRemoteConfigLoaded() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void OnProgressEarnedGiven(const ProgressSignalMeta& progress, const DiffInfo& why);
  void OnConsumableGiven(const RewardSignalMeta& spent);
  void CompleteSerie(const std::string& serieId);

  const MultipleSeriesConfigDefaultsSO* multipleSeriesConfigDefaults = nullptr;
  std::vector<std::unique_ptr<SerieUnlockController>> serieUnlockControllers;
  BOOST_DESCRIBE_CLASS(MultipleSeriesManager, (), (), (), (multipleSeriesConfigDefaults))
};

}  // namespace Game
