#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/chest_type.h"
#include "app/items.h"
#include "app/reward_data.h"
#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"

namespace Game {

/// `Completed`: every stage is done and the golden side isn't open, or the bank is full. `Finished`: the month is
/// over, and the player hasn't seen it yet.
NAMED_ENUM(SeatPassEventStatus, None = -1, Locked = 0, AvailableForJoining = 1, OnGoing = 2, Completed = 3,
           Finished = 4)
NAMED_ENUM(SeatPassSeason, Default = 0, NewYear = 1, Valentines = 2, Easter = 3, Summer = 4, Autumn = 5,
           Halloween = 6)

/// What one side of a stage gives. Several things lie in a chest.
struct SeatPassItemData {
  std::vector<RewardData> reward;
  Game::ChestType chestType = Game::ChestType::Bronze;
  BOOST_DESCRIBE_CLASS(SeatPassItemData, (), (reward, chestType), (), ())
};

/// The ladder: what lies on each stage, and how many keys lead to it from the one before. The first is reached at
/// once.
struct SeatPassConfigData {
  std::vector<SeatPassItemData> freeItems, premiumItems;
  std::vector<int> keySteps;

  int StageCount() const { return static_cast<int>(keySteps.size()); }
  const SeatPassItemData& ItemOf(int stage, bool isPremium) const {
    return (isPremium ? premiumItems : freeItems)[static_cast<std::size_t>(stage)];
  }
  bool IsGood() const;
  BOOST_DESCRIBE_CLASS(SeatPassConfigData, (), (freeItems, premiumItems, keySteps), (), ())
};

struct SeatPassDefaults {
  SeatPassConfigData config, configWithMultiplierBooster;
  BOOST_DESCRIBE_CLASS(SeatPassDefaults, (), (config, configWithMultiplierBooster), (), ())
};

/// How far the player is, or what was shown of it last.
struct SeatPassEventAnimationData {
  int stepIndex = 0, collectedKey = 0;
  bool operator==(const SeatPassEventAnimationData&) const = default;
  BOOST_DESCRIBE_CLASS(SeatPassEventAnimationData, (), (stepIndex, collectedKey), (), ())
};

struct SeatPassRemoteConfig {
  static inline std::string SeatPassEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":40}]}]})";
  static inline bool SeatPassEventAvailable = true;
  static inline std::string SeatPassConfigDataJson, SeatPassConfigDataWithMultBoosterJson;
  /// After the last stage keys bring coins, so many at a time.
  static inline int BonusBankBonusCoin = 30, BonusBankEachKeyAmount = 10, BonusBankMaxCollectCoin = 1500;
  /// In the place of two stages that aren't there any more.
  static inline int UltimateSeatPassGoldAmount = 250;
  /// So many rewards that wait open the popup by themselves.
  static inline int MinClaimableRewardToEnforce = 4;

  static int KeysOfBankStep() { return std::max(1, BonusBankEachKeyAmount); }
  static int BankSteps() {
    return BonusBankBonusCoin > 0 ? std::max(0, BonusBankMaxCollectCoin / BonusBankBonusCoin) : 0;
  }
  BOOST_DESCRIBE_CLASS(SeatPassRemoteConfig, (),
                       (SeatPassEventUnlockConditionsJson, SeatPassEventAvailable, SeatPassConfigDataJson,
                        SeatPassConfigDataWithMultBoosterJson, BonusBankBonusCoin, BonusBankEachKeyAmount,
                        BonusBankMaxCollectCoin, UltimateSeatPassGoldAmount, MinClaimableRewardToEnforce),
                       (), ())
};

struct SeatPassSaveData {
  static inline bool unlocked = false;
  static inline Engine::DateTime endDate = Engine::DateTime::Min;  // UTC
  /// Beyond the last stage it counts the bank's steps.
  static inline int currentStepIndex = 0, currentAvailableKeyAmount = 0;
  static inline bool allStepsCompleted = false, allBonusBankStepsCompleted = false, allBonusBankCollected = false;
  static inline std::vector<bool> freeClaimedEventRewards, premiumClaimedEventRewards;
  static inline SeatPassEventAnimationData LastPlayedAnimationData;
  /// Keys are only earned once the pass was explained.
  static inline bool IsTutorialShown = false;
  static inline bool IsPremium = false, IsPremiumAnimationPlayed = false;
  /// Given while no season ran, or with nothing golden left in it.
  static inline bool IsPremiumForNextSeason = false;
  /// The end of the season that the golden side was last opened in: it belongs to that season, whatever a wrong
  /// clock says meanwhile.
  static inline Engine::DateTime PremiumSeasonEnd = Engine::DateTime::Min;
  /// Keys in the bank, and those that were paid out.
  static inline int bonusBankCollectedPoint = 0, bonusBankClaimedPoint = 0;
  static inline SeatPassSeason CurrentSeason = SeatPassSeason::Default;
  static inline SeatPassEventStatus CurrentStatus = SeatPassEventStatus::None;
  static inline ConsumableItem SeatPassKey;

  static void Save();
  /// Opens or closes the golden side; with it goes the golden frame.
  static void SetPremium(bool to);
  BOOST_DESCRIBE_CLASS(SeatPassSaveData, (),
                       (unlocked, endDate, currentStepIndex, currentAvailableKeyAmount, allStepsCompleted,
                        allBonusBankStepsCompleted, allBonusBankCollected, freeClaimedEventRewards,
                        premiumClaimedEventRewards, LastPlayedAnimationData, IsTutorialShown, IsPremium,
                        IsPremiumAnimationPlayed, IsPremiumForNextSeason, PremiumSeasonEnd, bonusBankCollectedPoint,
                        bonusBankClaimedPoint, CurrentSeason, CurrentStatus, SeatPassKey),
                       (), ())
};

/// The ladder of the season that runs.
struct SeatPassLadderSaveData {
  static inline SeatPassConfigData Ladder;
  BOOST_DESCRIBE_CLASS(SeatPassLadderSaveData, (), (Ladder), (), ())
};

}  // namespace Game
