#pragma once

#include <boost/describe/class.hpp>
#include <map>
#include <string>
#include <vector>

#include "app/collection_source.h"
#include "app/diff_info.h"
#include "app/i_manager.h"
#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

struct AlmediaRemoteConfig {
  static inline int AlmediaUnlockLevel = 17;
  /// The first session that has the offer; 0: never.
  static inline int AlmediaFirstAskSession = 2;
  static inline bool AlmediaRepeatAskInSession = false;
  static inline std::vector<int> AlmediaRepeatAskLevels{17, 27};
  static inline int AlmediaRepeatCycleDays = 7;
  static inline std::string AlmediaRewardsJson =
      R"([{"rewardType":2,"itemType":0,"itemID":"2001","amount":1,"countType":0},)"
      R"({"rewardType":2,"itemType":1,"itemID":"2001","amount":1,"countType":0}])";
  /// Players who are free of advertisements aren't asked.
  static inline bool AlmediaNoAdsPreventsPopup = false;
  /// What can be earned there, in money; only for the words.
  static inline int AlmediaCashReward = 10;
  BOOST_DESCRIBE_CLASS(AlmediaRemoteConfig, (),
                       (AlmediaUnlockLevel, AlmediaFirstAskSession, AlmediaRepeatAskInSession,
                        AlmediaRepeatAskLevels, AlmediaRepeatCycleDays, AlmediaRewardsJson,
                        AlmediaNoAdsPreventsPopup, AlmediaCashReward),
                       (), ())
};

struct AlmediaSaveData {
  /// The rewards were given: it is over.
  static inline bool AlmediaOfferGiven = false;
  static inline bool AlmediaOfferShown = false, AlmediaOfferDeclined = false;
  static inline int AlmediaOfferLastAskLevel = 0;
  static inline Engine::DateTime AlmediaOfferLastAskDate = Engine::DateTime::Min;  // local
  /// What was promised when the partner's page was opened.
  static inline std::string PendingRewardJson;
  static inline bool NonConsumableRewardGiven = false;
  /// The partner has said that the player signed up.
  static inline bool AlmediaLinked = false;
  /// The partner's page was opened, and no answer has come yet.
  static inline bool AlmediaOfferPending = false;
  BOOST_DESCRIBE_CLASS(AlmediaSaveData, (),
                       (AlmediaOfferGiven, AlmediaOfferShown, AlmediaOfferDeclined, AlmediaOfferLastAskLevel,
                        AlmediaOfferLastAskDate, PendingRewardJson, NonConsumableRewardGiven, AlmediaLinked,
                        AlmediaOfferPending),
                       (), ())
};

/// A gift for players who sign up with a partner. The partner's page opens in the browser; it leads back by a link
/// that says so, and only then the gift is given, once. The page is "AlmediaLink" in the services' settings.
class AlmediaManager : public Engine::Component, public IManager, public ICollectionSource {
 public:
  using LinkData = std::map<std::string, std::string>;

  static bool Available();
  static bool IsLinked() { return AlmediaSaveData::AlmediaLinked; }
  static bool OfferGiven() { return AlmediaSaveData::AlmediaOfferGiven; }
  const std::vector<RewardData>& Rewards() const { return rewards; }
  RewardSignalMetas GetConsumableRewardSignalMetas() const;
  static DiffInfo Why();

  /// `passedLevelCount`: levels of the story in this session.
  bool CanOfferReward(int passedLevelCount) const;
  void OnOfferShown();
  static void OnOfferRejected();
  /// Opens the partner's page.
  void LinkAlmediaOffer(std::string_view placement);
  /// Only for who has signed up, and only once.
  bool TryGiveReward();

  bool Earns(CollectionElementUnlockType type) const override {
    return type == CollectionElementUnlockType::Almedia &&
           (Available() || AlmediaSaveData::NonConsumableRewardGiven);
  }
  void OnRemoteConfigLoaded() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason) override { OnRemoteConfigLoaded(); }
  void Initialize() override;

 protected:
  void OnCreate() override;

 private:
  void OnDeepLinkReceived(const LinkData& data);

  std::vector<RewardData> rewards;
  bool initialized = false, isAskedInSession = false;
  BOOST_DESCRIBE_CLASS(AlmediaManager, (), (), (), ())
};

}  // namespace Game
