#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/collection_source.h"
#include "app/i_manager.h"
#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

struct BrightDataRemoteConfig {
  /// The first session that has the offer; 0: never.
  static inline int BrightDataFirstAskSession = 0;
  static inline bool BrightDataRepeatAskInSession = false;
  static inline std::vector<int> BrightDataRepeatAskLevels{350, 700};
  static inline int BrightDataRepeatCycleDays = 30;
  static inline std::string BrightDataRewards =
      R"([{"rewardType":2,"itemType":0,"itemID":"2000","amount":1,"countType":0},)"
      R"({"rewardType":2,"itemType":1,"itemID":"2000","amount":1,"countType":0}])";
  BOOST_DESCRIBE_CLASS(BrightDataRemoteConfig, (),
                       (BrightDataFirstAskSession, BrightDataRepeatAskInSession, BrightDataRepeatAskLevels,
                        BrightDataRepeatCycleDays, BrightDataRewards),
                       (), ())
};

struct BrightDataSaveData {
  static inline bool BrightDataOfferShown = false;
  /// How the offer itself was answered.
  static inline bool BrightDataOfferAccepted = false, BrightDataOfferDeclined = false;
  /// What the player wants now.
  static inline bool BrightDataStatus = false;
  static inline bool BrightDataOfferGiven = false;
  static inline int BrightDataOfferLastAskLevel = 0;
  static inline Engine::DateTime BrightDataOfferLastAskDate = Engine::DateTime::Min;  // local
  BOOST_DESCRIBE_CLASS(BrightDataSaveData, (),
                       (BrightDataOfferShown, BrightDataOfferAccepted, BrightDataOfferDeclined, BrightDataStatus,
                        BrightDataOfferGiven, BrightDataOfferLastAskLevel, BrightDataOfferLastAskDate),
                       (), ())
};

/// A gift for players who share their connection with a partner. What is worn goes back when they stop.
class BrightDataManager : public Engine::Component, public IManager, public ICollectionSource {
 public:
  static bool Available() { return BrightDataRemoteConfig::BrightDataFirstAskSession != 0; }
  bool Initialized() const { return initialized; }
  static bool IsAccepted() { return BrightDataSaveData::BrightDataStatus; }
  const std::vector<RewardData>& Rewards() const { return rewards; }
  /// All of it can be taken back.
  bool IsRewardConfigNonConsumable() const;

  /// `passedLevelCount`: levels of the story in this session.
  bool CanOfferReward(int passedLevelCount) const;
  void NotifyOfferShown();
  static void OnAccepted();
  static void OnDeclined();

  bool Earns(CollectionElementUnlockType type) const override {
    return Available() && type == CollectionElementUnlockType::BrightData;
  }
  std::optional<UI::ScreenId> OfferOf(CollectionElementUnlockType type) const override;
  void OnRemoteConfigLoaded() override;
  void Initialize() override;

 private:
  void OnReady();
  void OnChoiceChanged(bool active);
  void GiveOfferRewards();
  void GiveBack();

  std::vector<RewardData> rewards;
  bool initialized = false, isOfferPresenting = false, isAskedInSession = false;
  BOOST_DESCRIBE_CLASS(BrightDataManager, (), (), (), ())
};

}  // namespace Game
