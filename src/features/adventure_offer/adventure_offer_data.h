#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"

namespace Game {

/// The pass comes in four sizes, the cheapest first.
NAMED_ENUM(AdventureOfferType, AdventureOfferType0 = 0, AdventureOfferType1 = 1, AdventureOfferType2 = 2,
           AdventureOfferType3 = 3)

NAMED_ENUM(AdventureOfferState, Locked = 0, OnGoing = 1, Finished = 2)

/// So many won levels on one weekend bring so many coins.
struct AdventureOfferMissionData {
  int stepId = 0, levelTarget = 0, rewardGold = 0;
  BOOST_DESCRIBE_CLASS(AdventureOfferMissionData, (), (stepId, levelTarget, rewardGold), (), ())
};

/// A size of the pass, and for whom it is.
struct AdventureOfferSettings {
  std::string productId, defaultPrice;
  /// -1: without limit.
  int stockCount = -1;
  /// What the player has paid so far, in whole dollars; -1: without limit.
  int minTotalIapAmount = 0, maxTotalIapAmount = -1;
  /// Who hasn't paid for so many weeks is offered a smaller one; -1: never.
  int upSellRound = -1;
  std::vector<AdventureOfferMissionData> missionData;
  BOOST_DESCRIBE_CLASS(AdventureOfferSettings, (),
                       (productId, defaultPrice, stockCount, minTotalIapAmount, maxTotalIapAmount, upSellRound,
                        missionData),
                       (), ())
};
using AdventureOfferSettingsDictionary = Engine::OrderedMap<AdventureOfferType, AdventureOfferSettings>;

/// assets/data/events/adventure_offer.json
struct AdventureOfferDefaults {
  AdventureOfferSettingsDictionary settings;
  BOOST_DESCRIBE_CLASS(AdventureOfferDefaults, (), (settings), (), ())
};

struct AdventureOfferRemoteConfig {
  static inline bool AdventureOfferActive = false;
  static inline std::string AdventureOfferUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":95}]}]})";
  /// Sizes in the place of the game's own.
  static inline std::string AdventureOfferTypeData;
  /// The popup opens by itself the very first time, and on each new weekend.
  static inline bool AdventureOfferFirstAutoPopActive = true, AdventureOfferRefreshAutoPopActive = true;
  /// … and when a step was reached that takes more levels than this.
  static inline int AdventureOfferAutoPopMinLevelCount = 15;
  /// In percent.
  static inline int AdventureOfferDiscountValue = 90;
  IN_RANGE(AdventureOfferDiscountValue, 0, 99)
  static inline bool AdventureOfferType0Active = true, AdventureOfferType1Active = true,
                     AdventureOfferType2Active = true, AdventureOfferType3Active = true;
  BOOST_DESCRIBE_CLASS(AdventureOfferRemoteConfig, (),
                       (AdventureOfferActive, AdventureOfferUnlockConditionsJson, AdventureOfferTypeData,
                        AdventureOfferFirstAutoPopActive, AdventureOfferRefreshAutoPopActive,
                        AdventureOfferAutoPopMinLevelCount, AdventureOfferDiscountValue, AdventureOfferType0Active,
                        AdventureOfferType1Active, AdventureOfferType2Active, AdventureOfferType3Active),
                       (), ())
};

struct AdventureOfferSaveData {
  static inline bool Unlocked = false;
  static inline AdventureOfferState State = AdventureOfferState::Locked;
  /// Of the weekend that runs; else when the next one begins. UTC.
  static inline Engine::DateTime EndDate = Engine::DateTime::Min;
  static inline int CompletedLevelAmount = 0;
  static inline std::vector<int> CollectedStepIds;
  static inline int PopupEnforcedStepId = 0;
  /// The pass was bought.
  static inline bool IsPremium = false;
  /// … when no weekend ran in which it could bring anything: it is for the next one.
  static inline bool IsPremiumForNextWindow = false;
  static inline bool NotifyForUnlock = false;
  static inline Game::AdventureOfferType AdventureOfferType = Game::AdventureOfferType::AdventureOfferType0;
  static inline int PopupLastAnimatedLevelAmount = 0;
  static inline bool IsUnlockAnimationPlayed = false;
  /// What was reached and not collected is still owed.
  static inline bool CanCollectUnClaimRewards = false;
  static inline bool IsPopupEverShown = false;
  static inline bool ShouldShowPopupAfterBundlePurchase = false;

  /// A weekend begins.
  static void ResetProgress();
  static bool IsCollected(int stepId);
  BOOST_DESCRIBE_CLASS(AdventureOfferSaveData, (),
                       (Unlocked, State, EndDate, CompletedLevelAmount, CollectedStepIds, PopupEnforcedStepId,
                        IsPremium, IsPremiumForNextWindow, NotifyForUnlock, AdventureOfferType,
                        PopupLastAnimatedLevelAmount, IsUnlockAnimationPlayed, CanCollectUnClaimRewards,
                        IsPopupEverShown, ShouldShowPopupAfterBundlePurchase),
                       (), ())
};

}  // namespace Game
