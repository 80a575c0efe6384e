#pragma once

#include <set>

#include "app/i_manager.h"
#include "app/unlockable_feature.h"
#include "engine/core/component.h"
#include "events/framework/deadline.h"
#include "features/chain_rewards/chain_rewards_data.h"

namespace Game {

struct DiffInfo;
struct RequestChainRewardsEventIAPBuyOperation;

/// Every week a chain of gifts, taken one after the other: some are free, the others are bought. What isn't taken
/// by Monday is gone.
class ChainRewardsManager : public Engine::Component, public IManager, public UnlockableFeature {
 public:
  /// How often the player saw it in this run.
  int TotalOfferCurrentSession = 0;
  /// The story level that unlocks it; -1 without one.
  int UnlockLevel() const;

  void OnRemoteConfigLoaded() override;
  void Initialize() override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override;
  void OnUnlocked() override;
  bool GoesOn() const override { return !ChainRewardsSaveData::eventStepData.empty(); }

 private:
  /// Monday, local; on a Monday the next one.
  static Engine::DateTime NextWeekStart();
  /// As it is configured for this week.
  ChainRewardsItemConfigData ConfigOfWeek() const;
  void FollowPrices();
  void StartEvent();
  void FinishEvent();
  void ClaimFreeStep(const ChainRewardsEventStepData& step);
  void BuyStep(const RequestChainRewardsEventIAPBuyOperation& request);
  void OnHandedOut(const std::string& product);
  /// It is the player's; what is saved in the same write belongs to it.
  void MarkCollected(ChainRewardsEventStepData& step);

  const ChainRewardsDefaults* chainRewardsDefaults = nullptr;
  std::set<std::string> followedProducts;
  Deadline weekEnd{*this,
                   ChainRewardsSaveData::endDate,
                   {.longest = Engine::TimeSpan::Days(7),
                    .onEnd = [this] { FinishEvent(); },
                    .onCorrected = [] { ChainRewardsSaveData::endDate = NextWeekStart(); }}};
  BOOST_DESCRIBE_CLASS(ChainRewardsManager, (), (), (), (chainRewardsDefaults))
};

}  // namespace Game
