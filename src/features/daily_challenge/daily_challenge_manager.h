#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/collection_source.h"
#include "app/i_manager.h"
#include "app/unlockable_feature.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "features/daily_challenge/daily_challenge_config.h"

namespace Game {

/// One level for each day, played against the clock. Keeps what became of every day, and gives the rewards of a
/// month as its days are won.
class DailyChallengeManager : public Engine::Component,
                              public IManager,
                              public UnlockableFeature,
                              public ICollectionSource {
 public:
  /// Its place in the menu.
  static constexpr int NavigationIndex = 3;

  static int DailyChallengeUnlockLevel();

  /// Whose level was started last; at first today.
  Engine::DateTime CurrentLevelDate() const { return currentLevelDate; }
  DailyLevelInfo GetNextLevelInfo(Engine::DateTime day) const;
  DailyLevelInfo GetNextLevelInfo() const { return GetNextLevelInfo(currentLevelDate); }
  static int GetTotalCompletedLevelsInCurrentMonth();
  /// The month with a reward that is due.
  static std::optional<Engine::DateTime> GetClaimable();

  bool Earns(CollectionElementUnlockType type) const override;
  std::vector<std::string> ReachedGoals(CollectionElementUnlockType type) const override;

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override;
  void OnUnlocked() override;
  void OnDestroy() override;

 private:
  void OnStartLevel(const std::string& from, const Engine::DateTime& day, const std::vector<BoosterType>& boosters);
  void OnLevelEnded(bool won);
  static void OnClosedOnGameplay();
  static void ClaimReward(Engine::DateTime firstOfMonth);
  static void Give(const DailyChallengeRewardData& reward, int completed, int daysOfMonth);
  void OnMidnight();
  void NotifyNavigation() const;

  const DailyChallengeDataSO* dailyChallengeData = nullptr;
  Engine::DateTime currentLevelDate;
  /// Of a day, before other remote values came.
  int playOnLimitBefore = 0, replayLimitBefore = 0;
  BOOST_DESCRIBE_CLASS(DailyChallengeManager, (), (), (), (dailyChallengeData))
};

}  // namespace Game
