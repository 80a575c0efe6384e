#pragma once

#include "app/i_manager.h"
#include "app/unlockable_feature.h"
#include "engine/core/component.h"
#include "events/framework/deadline.h"
#include "features/adventure_offer/adventure_offer_data.h"

namespace Game {

struct LevelResultDataContainer;

/// A pass for the weekend: who has it gets coins for the levels that they win from Friday to Monday. Levels count
/// before it is bought, too.
class AdventureOfferManager : public Engine::Component, public IManager, public UnlockableFeature {
 public:
  /// The story level that unlocks it; -1 without one.
  int UnlockLevel() const { return UnlockConditions().AmountOf(UnlockConditionType::StoryLevel); }

  // The size that this player is offered.
  std::string AdventureOfferProductId() const { return Size().productId; }
  const std::vector<Game::AdventureOfferMissionData>& AdventureOfferMissionData() const {
    return Size().missionData;
  }
  int TotalRewardGold() const;
  float IAPPrice() const;
  std::string IAPCurrency() const;
  bool Purchasable() const;
  /// Some size of it is that product.
  bool IsOneOfAdventureOffer(std::string_view productId) const;

  bool CanShowFloatingButton() const;
  bool AreAllStepsClaimed() const;
  /// Without asking for the pass.
  bool IsAnyRewardCollectable() const;
  /// The last one that was reached and takes more levels than that; 0 without one.
  int GetLastCompletedStepId(int minTargetThreshold) const;
  void AddProgress(int amount);

  void OnRemoteConfigLoaded() override;
  void Initialize() override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override {
    return {AdventureOfferSaveData::Unlocked, AdventureOfferRemoteConfig::AdventureOfferActive,
            AdventureOfferRemoteConfig::AdventureOfferUnlockConditionsJson};
  }
  void OnUnlocked() override { CheckToStartEvent(); }
  bool GoesOn() const override { return AdventureOfferSaveData::State == AdventureOfferState::OnGoing; }

 private:
  const AdventureOfferSettings& Size() const;
  bool IsOnGoing() const;
  void CheckToStartEvent();
  void OnWindowEnd();
  /// The device's clock was ahead when it was set.
  static void CorrectEnd();
  /// Reached with the pass, and not collected.
  int UnclaimedGold() const;
  void GiveAnyUnClaimRewards();
  void FollowPrice();

  void OnLevelFinished(const LevelResultDataContainer& result);
  void CollectStep(const Game::AdventureOfferMissionData& step);
  void Buy(const std::string& screenName, const std::string& placement, const Engine::Completion<bool>& onResult);
  void OnHandedOut(const std::string& product);

  const AdventureOfferDefaults* adventureOfferDefaults = nullptr;
  AdventureOfferSettingsDictionary runtimeSettings;
  std::string followedProduct;
  Deadline end{*this,
               AdventureOfferSaveData::EndDate,
               {.longest = Engine::TimeSpan::Days(7),
                .onEnd = [this] { OnWindowEnd(); },
                .onCorrected = [] { CorrectEnd(); }}};
  BOOST_DESCRIBE_CLASS(AdventureOfferManager, (), (), (), (adventureOfferDefaults))
};

}  // namespace Game
