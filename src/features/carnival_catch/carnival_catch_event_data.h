#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/chests.h"
#include "engine/core/geometry.h"
#include "engine/data/in_range.h"
#include "engine/graphics/sprite.h"
#include "events/framework/mini_game_event_manager.h"
#include "features/carnival_catch/carnival_catch_stage_data.h"
#include "features/mini_games/mini_game_rewards.h"

namespace Game {

NAMED_ENUM(CarnivalCatchTutorialStep, None = 0, InviteForce = 1, AfterInvite = 2, TapPress = 3, AfterPress = 4,
           TapMultiplier = 5, Completed = 6)

struct CarnivalCatchEventSaveData : MiniGameEventSaveData<CarnivalCatchEventSaveData> {
  static inline CarnivalCatchStageData CurrentStageData;
  /// Every player's first golden egg and first silver egg are certain, and one partner who plays a lot.
  static inline bool IsGoldenEggGiven = false, IsPlatinumEggGiven = false, IsGrinderBotGiven = false;
  static inline CarnivalCatchTutorialStep CurrentTutorialStep = CarnivalCatchTutorialStep::None;
  static inline bool FinalChestClaimed = false;
  /// Cycles that the player was in.
  static inline int CarnivalCatchPlayedCount = 0;
  /// What was chosen last; every machine begins with it.
  static inline int StickyMultiplierIndex = 0;
  /// As they were configured when the cycle began: it is played to its end with these.
  static inline std::string CarnivalCatchToyPoints, CarnivalCatchPointThresholds, CarnivalCatchMultipliers;

  static std::vector<int> PointThresholds();
  static std::vector<int> Multipliers();
  /// Of the eggs from `Low1` on.
  static std::vector<int> ToyPoints();

  BOOST_DESCRIBE_CLASS(CarnivalCatchEventSaveData, (MiniGameEventSaveData<CarnivalCatchEventSaveData>),
                       (CurrentStageData, IsGoldenEggGiven, IsPlatinumEggGiven, IsGrinderBotGiven,
                        CurrentTutorialStep, FinalChestClaimed, CarnivalCatchPlayedCount, StickyMultiplierIndex,
                        CarnivalCatchToyPoints, CarnivalCatchPointThresholds, CarnivalCatchMultipliers),
                       (), ())
};

struct CarnivalCatchEventRemoteConfig {
  static inline std::string CarnivalCatchEventUnlockConditionsJson =
      R"({"or":[{"and":[{"type":"0","count":50}]}]})";
  static inline bool IsCarnivalCatchEventAvailable = true;
  static inline std::string CarnivalCatchRewardsJson;
  static inline std::string CarnivalCatchEventActiveDays = "1,2,3,4,5,6,7";

  // Lists. One that doesn't fit as a whole counts as these here.
  static inline std::string CarnivalCatchMultipliers = "1,5,10,20,50";
  static inline std::string CarnivalCatchToyPoints = "5,10,20,30,100,200";
  static inline std::string CarnivalCatchPointThresholds = "5000,10000,20000";
  /// How a golden and a silver egg share the first place of a super press.
  static inline std::string CarnivalCatchToyPossibilityBonusSpin = "4,1";
  /// For each multiplier: after so many paid presses the golden egg is certain.
  static inline std::string CarnivalCatchGoldMaxLimit = "10,11,12,13,14";

  /// The weight of new free presses during free presses, once fewer than the limit are left.
  static inline int CarnivalCatchToyPossibilityFreeSpin = 2, CarnivalCatchFreeManipulationLimit = 3;
  static inline int CarnivalCatchFreeExtraSpins = 3;
  /// So many green eggs never come in a row; among so many super presses one brings a silver egg.
  static inline int CarnivalCatchGreenMaxLimit = 2, CarnivalCatchPlatinumMaxLimit = 2;
  IN_RANGE(CarnivalCatchToyPossibilityFreeSpin, 0, 100)
  IN_RANGE(CarnivalCatchFreeExtraSpins, 1, 100)

  static inline bool CarnivalCatchTicketToBooster = true;
  static inline int CarnivalCatchLastChanceDays = 0, CarnivalCatchInitialTickets = 6;
  static inline int CarnivalCatchNormalTicketMultiplier = 1, CarnivalCatchHardTicketMultiplier = 2,
                    CarnivalCatchVeryHardTicketMultiplier = 3;
  IN_RANGE(CarnivalCatchLastChanceDays, 0, 30)
  IN_RANGE(CarnivalCatchInitialTickets, 0, 1000)
  IN_RANGE(CarnivalCatchNormalTicketMultiplier, 0, 100)
  IN_RANGE(CarnivalCatchHardTicketMultiplier, 0, 100)
  IN_RANGE(CarnivalCatchVeryHardTicketMultiplier, 0, 100)
  static inline bool CarnivalCatchEnableBackgroundMusic = true;

  static std::vector<int> ToyPossibilityBonus();
  static std::vector<int> GoldMaxLimit();

  BOOST_DESCRIBE_CLASS(CarnivalCatchEventRemoteConfig, (),
                       (CarnivalCatchEventUnlockConditionsJson, IsCarnivalCatchEventAvailable,
                        CarnivalCatchRewardsJson, CarnivalCatchEventActiveDays, CarnivalCatchMultipliers,
                        CarnivalCatchToyPoints, CarnivalCatchPointThresholds, CarnivalCatchToyPossibilityBonusSpin,
                        CarnivalCatchGoldMaxLimit, CarnivalCatchToyPossibilityFreeSpin,
                        CarnivalCatchFreeManipulationLimit, CarnivalCatchFreeExtraSpins, CarnivalCatchGreenMaxLimit,
                        CarnivalCatchPlatinumMaxLimit, CarnivalCatchTicketToBooster, CarnivalCatchLastChanceDays,
                        CarnivalCatchInitialTickets, CarnivalCatchNormalTicketMultiplier,
                        CarnivalCatchHardTicketMultiplier, CarnivalCatchVeryHardTicketMultiplier,
                        CarnivalCatchEnableBackgroundMusic),
                       (), ())
};

/// The whole numbers of "5,10,20". Where those don't please `fits`, the numbers of `otherwise` count.
std::vector<int> ReadNumbers(std::string_view text, std::string_view otherwise,
                             bool (*fits)(const std::vector<int>&));

/// What a piggy pays on its way, what is in its own chest, and the great chest behind all of them.
struct CarnivalCatchEventRewardsData {
  std::vector<MiniGameStageRewardData> _singleRewards;
  ChestRewardsData _chestReward;
  ChestData _finalReward;

  /// Whether there is something for each step.
  bool IsWhole() const;
  BOOST_DESCRIBE_CLASS(CarnivalCatchEventRewardsData, (), (_singleRewards, _chestReward, _finalReward), (), ())
};
JSON_NAMES(CarnivalCatchEventRewardsData, "sr", "cr", "fr")

struct CarnivalCatchRewardsDataDefaults : MiniGameRewardsDataDefaults {
  BOOST_DESCRIBE_CLASS(CarnivalCatchRewardsDataDefaults, (MiniGameRewardsDataDefaults), (), (), ())
};

/// A partner's colour, in all pictures of it.
struct CarnivalCatchBotColorVisuals {
  Engine::SpriteRef characterCard = nullptr;
  std::string piggySkeletonSkinName;
  Engine::SpriteRef keySprite = nullptr, keyBgSprite = nullptr, crownSprite = nullptr;
  BOOST_DESCRIBE_CLASS(CarnivalCatchBotColorVisuals, (),
                       (characterCard, piggySkeletonSkinName, keySprite, keyBgSprite, crownSprite), (), ())
};

struct CarnivalCatchVisualDatabase {
  Engine::OrderedMap<int, CarnivalCatchBotColorVisuals> botColorVisuals;

  /// The first one's for a colour that isn't there any more.
  const CarnivalCatchBotColorVisuals& Of(int colorIndex) const;
  BOOST_DESCRIBE_CLASS(CarnivalCatchVisualDatabase, (), (botColorVisuals), (), ())
};

/// An egg that lies in the machine: what it promises, and what before a super press.
struct CarnivalCatchShownToy {
  ToyTypes initialType = ToyTypes::Low1, bonusType = ToyTypes::Low1;
  BOOST_DESCRIBE_CLASS(CarnivalCatchShownToy, (), (initialType, bonusType), (), ())
};

struct CarnivalCatchToyVisualDictionary {
  Engine::OrderedMap<ToyTypes, Engine::SpriteRef> toyVisuals;
  Engine::OrderedMap<ToyTypes, Engine::Color> toyTextColor;
  std::vector<CarnivalCatchShownToy> toys;
  BOOST_DESCRIBE_CLASS(CarnivalCatchToyVisualDictionary, (), (toyVisuals, toyTextColor, toys), (), ())
};

}  // namespace Game
