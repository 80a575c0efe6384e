#pragma once

#include <optional>
#include <string>

#include "app/chest_type.h"
#include "app/global_save_data.h"
#include "engine/data/in_range.h"
#include "events/framework/mini_game_event_manager.h"
#include "features/clue_hunt/clue_hunt_level_data.h"
#include "features/mini_games/mini_game_rewards.h"

namespace Game {

/// What the first hunt has explained already.
NAMED_ENUM(ClueHuntTutorialStep, introduction_started = -1, first_clue_investigation = 0, first_clue_result = 1,
           second_clue_investigation = 2, second_clue_result = 3, rewards_popup = 4, collect_clues = 5,
           final_header_description = 6, tutorial_completed = 100)

struct ClueHuntEventSaveData : MiniGameEventSaveData<ClueHuntEventSaveData> {
  /// None before the cycle's first play, and while the next level can't be had.
  static inline std::optional<ClueHuntStageData> CurrentStageData;
  /// Whose state that is.
  static inline std::string LastPlayedLevelId;
  static inline ClueHuntTutorialStep CurrentTutorialStep = ClueHuntTutorialStep::introduction_started;
  /// Cycles so far, with the current one: each plays another set of levels.
  static inline int eventJoinCount = 0;

  // For analytics
  static inline int TicketCountOnStageStart = 0, UsedTicketCountOnStage = 0, TotalUsedTicketCountOnEvent = 0;
  static inline std::string ClueOrderOnStageStart;

  BOOST_DESCRIBE_CLASS(ClueHuntEventSaveData, (MiniGameEventSaveData<ClueHuntEventSaveData>),
                       (CurrentStageData, LastPlayedLevelId, CurrentTutorialStep, eventJoinCount,
                        TicketCountOnStageStart, UsedTicketCountOnStage, TotalUsedTicketCountOnEvent,
                        ClueOrderOnStageStart),
                       (), ())
};

struct ClueHuntEventRemoteConfig {
  static inline std::string ClueHuntEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":28}]}]})";
  static inline bool IsClueHuntEventAvailable = true;
  static inline std::string ClueHuntRewardsJson, ClueHuntRewardsWithMultBoosterJson;
  static inline std::string ClueHuntEventActiveDays = "1,2,3,4,5,6,7";
  static inline int ClueHuntLastChanceDays = 1, ClueHuntInitialTickets = 3;
  IN_RANGE(ClueHuntLastChanceDays, 0, 30)
  IN_RANGE(ClueHuntInitialTickets, 0, 1000)
  static inline ChestType ClueHuntChestType = ChestType::GoldStroke;
  static inline int ClueHuntNormalTicketMultiplier = 1, ClueHuntHardTicketMultiplier = 2,
                    ClueHuntVeryHardTicketMultiplier = 3;
  IN_RANGE(ClueHuntNormalTicketMultiplier, 0, 100)
  IN_RANGE(ClueHuntHardTicketMultiplier, 0, 100)
  IN_RANGE(ClueHuntVeryHardTicketMultiplier, 0, 100)
  static inline bool ClueHuntTicketToBooster = false;
  /// Lists of sets of levels; the second replaces single sets of the game's own.
  static inline std::string ClueHuntLevelQueue, ClueHuntLevelQueueOverride;

  BOOST_DESCRIBE_CLASS(ClueHuntEventRemoteConfig, (),
                       (ClueHuntEventUnlockConditionsJson, IsClueHuntEventAvailable, ClueHuntRewardsJson,
                        ClueHuntRewardsWithMultBoosterJson, ClueHuntEventActiveDays, ClueHuntLastChanceDays,
                        ClueHuntInitialTickets, ClueHuntChestType, ClueHuntNormalTicketMultiplier,
                        ClueHuntHardTicketMultiplier, ClueHuntVeryHardTicketMultiplier, ClueHuntTicketToBooster,
                        ClueHuntLevelQueue, ClueHuntLevelQueueOverride),
                       (), ())
};

struct ClueHuntRewardsDataDefaults : MiniGameRewardsDataDefaults {
  BOOST_DESCRIBE_CLASS(ClueHuntRewardsDataDefaults, (MiniGameRewardsDataDefaults), (), (), ())
};

struct ClueHuntStageDefaultsSO {
  /// As in `ClueHuntLevelQueue`.
  std::string defaultsQueueJson;
  /// Played first, whatever the set says, until the game was explained.
  int tutorialLevelId = 100;
  BOOST_DESCRIBE_CLASS(ClueHuntStageDefaultsSO, (), (defaultsQueueJson, tutorialLevelId), (), ())
};

}  // namespace Game
