/*
 * Supplies the terms on which a lost daily challenge can be continued. Limits and times of use
 * come from the save data, costs and totals from the remote config, and the offers from the shared
 * base class, adjusted here. Each offer passes through a chain: the base builds it, WithFewHearts
 * caps its hearts, and for timed levels WithTime then swaps the hearts for seconds.
 * MakeDailyPlayOnConfigProvider picks the class by the level's end condition.
 */
#include "features/daily_challenge/daily_play_on.h"

#include <algorithm>

#include "app/app_manager.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "level/core/gameplay_controller.h"

namespace Game {
namespace {

using Offer = PlayOnOfferDisplayData;
using Remote = DailyChallengeRemoteConfig;
using Save = DailyChallengeSaveData;

class DailyChallengePlayOnConfigProvider : public PlayOnConfigProviderBase {
 public:
  using PlayOnConfigProviderBase::PlayOnConfigProviderBase;

  // What is left of the allowance, from the save, whereas TotalRvLimit is the whole of it from the
  // remote config.
  int RvLimit() const override { return Save::GetRemainingCoinEcoPlayOnDailyRvLimit(); }
  int TotalRvLimit() const override { return Remote::DailyChallengePlayOnRV; }
  int RvDailyIntervalInMinute() const override { return Remote::DailyChallengePlayOnRvDailyLimitMinutes; }
  Engine::DateTime LastRewardedUsageTime() const override { return Save::LastPlayOnDailyRvUsageTime; }
  void DecreaseRVLimitAfterUsed(bool keepTime) override { Save::DecreaseCoinEcoPlayOnDailyRvLimit(keepTime); }
  int FailAttemptCount() const override {
    // Counted by the running gameplay and not by the save, so the GameplayController has to exist
    // when this is asked.
    return AppManager::GetManager<GameplayController>()->CurrentFailAttemptCount();
  }
  // The qualified call runs the base version itself; an unqualified one would come back here
  // without end.
  Offer GetDefaultOffer() const override { return WithFewHearts(PlayOnConfigProviderBase::GetDefaultOffer()); }
  Offer GetRvOffer() const override { return WithFewHearts(PlayOnConfigProviderBase::GetRvOffer()); }
  Offer GetPremiumOffer() const override { return WithFewHearts(PlayOnConfigProviderBase::GetPremiumOffer()); }

 protected:
  int PlayOnCost() const override { return Remote::DailyChallengePlayOnCost; }
  std::vector<PlayOnConfigs> PlayOnConfigsArray() const override {
    return DailyChallengeConfigHelper::PlayOnConfigList();
  }

 private:
  static Offer WithFewHearts(Offer offer) {
    constexpr int MaxDailyChallengeHealthCount = 4;
    // An offer of 6 hearts becomes 4, one of 3 stays, and a negative amount becomes 0.
    offer.HeartAmount = std::clamp(offer.HeartAmount, 0, MaxDailyChallengeHealthCount);
    return offer;
  }
};

// Inherits limits, costs and counts unchanged and differs in the offers alone.
class DailyChallengeOutOfTimePlayOnConfigProvider : public DailyChallengePlayOnConfigProvider {
 public:
  using DailyChallengePlayOnConfigProvider::DailyChallengePlayOnConfigProvider;
  using Base = DailyChallengePlayOnConfigProvider;

  Offer GetDefaultOffer() const override {
    int seconds = Remote::DailyChallengePlayOnTime;
    // The first premium fail goes before the bad-fail boost when both hold; with neither, the
    // ordinary time stays.
    if (IsFirstPremiumFail())
      seconds = PlayOnRemoteConfig::PlayOnPremiumDailyChallengeDefaultTime;
    else if (IsBadFailBoosted())
      seconds = PlayOnRemoteConfig::PlayOnPremiumDailyChallengeTime;
    return WithTime(Base::GetDefaultOffer(), seconds);
  }
  Offer GetRvOffer() const override { return WithTime(Base::GetRvOffer(), Remote::DailyChallengePlayOnTime); }
  Offer GetPremiumOffer() const override {
    return WithTime(Base::GetPremiumOffer(), PlayOnRemoteConfig::PlayOnPremiumDailyChallengeTime);
  }

 private:
  static Offer WithTime(Offer offer, int seconds) {
    // Hearts are cleared after the capping in the base class, so a timed offer gives seconds and
    // nothing else, whatever the base put in.
    offer.HeartAmount = 0;
    offer.IsGoldenHeart = false;
    offer.Duration = seconds;
    return offer;
  }
};

}  // namespace

std::unique_ptr<IPlayOnConfigProvider> MakeDailyPlayOnConfigProvider(const LevelBase& level) {
  // The level's rule decides, not how the attempt was lost, so a provider belongs to the level it
  // was made for.
  if (level.LevelEndCondition() == LevelEndingCondition::Time)
    return std::make_unique<DailyChallengeOutOfTimePlayOnConfigProvider>(level);
  return std::make_unique<DailyChallengePlayOnConfigProvider>(level);
}

}  // namespace Game
