/*
 * Holds the cauldron's data: what is saved of the player's progress, what can be configured, and
 * what the assets say about layout and tutorial texts. Saved and configured values are static, so
 * the manager and the level read them without an instance. CauldronEventManager passes the common
 * settings on as MiniGameSettings and reads the reward and ingredient lists itself. The
 * BOOST_DESCRIBE_CLASS lists must keep up with the fields, as Boost.Describe reports only the
 * members named there.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/chest_type.h"
#include "app/global_save_data.h"
#include "engine/core/geometry.h"
#include "engine/data/in_range.h"
#include "engine/data/ordered_map.h"
#include "events/framework/mini_game_event_manager.h"
#include "features/cauldron/cauldron_stage_data.h"
#include "features/mini_games/mini_game_placements.h"
#include "features/mini_games/mini_game_rewards.h"

namespace Game {

/// The steps of both explanations. Analytics know them by these names.
NAMED_ENUM(CauldronTutorialStep, introduction_started = -1, first_description = 0, correct_place_indication = 1,
           wrong_place_indication = 2, rewardbar_indication = 3, rewards_popup = 4, indicate_ticket_collection = 5,
           unstick_tutorial_started = 10, unstick_tutorial_first_step = 11, unstick_tutorial_second_step = 12,
           tutorial_completed = 100)

struct CauldronEventSaveData : MiniGameEventSaveData<CauldronEventSaveData> {
  /// None before the cycle's first play.
  static inline std::optional<CauldronStageData> CurrentStageData;
  // StartEvent puts this back to introduction_started for a player who hasn't completed the
  // tutorial, so one that was broken off begins anew with the next cycle.
  static inline CauldronTutorialStep CurrentTutorialStep = CauldronTutorialStep::introduction_started;
  static inline bool HasShownUnstickTutorial = false;
  BOOST_DESCRIBE_CLASS(CauldronEventSaveData, (MiniGameEventSaveData<CauldronEventSaveData>),
                       (CurrentStageData, CurrentTutorialStep, HasShownUnstickTutorial), (), ())
};

struct CauldronEventRemoteConfig {
  static inline std::string CauldronEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":28}]}]})";
  static inline bool IsCauldronEventAvailable = true;
  // MiniGameRewardsData::Choose gets both texts together with the defaults of the asset, and its
  // choice becomes the manager's rewards.
  static inline std::string CauldronRewardsJson, CauldronRewardsWithMultBoosterJson;
  /// Ingredients of each stage.
  static inline std::string CauldronItemCountJson = "[3, 3, 3, 4, 4, 4, 5, 5, 5, 6, 6, 6, 7, 7, 7]";
  static inline std::string CauldronEventActiveDays = "5,6,7";
  // One ticket pays for one newly placed ingredient, so with the default counts five initial
  // tickets cover a first row of three and leave two.
  static inline int CauldronLastChanceDays = 1, CauldronInitialTickets = 5;
  IN_RANGE(CauldronLastChanceDays, 0, 30)
  IN_RANGE(CauldronInitialTickets, 0, 1000)
  static inline ChestType CauldronChestType = ChestType::GoldStroke;
  static inline bool CauldronUnstickTutorialEnabled = true;
  static inline int CauldronNormalTicketMultiplier = 1, CauldronHardTicketMultiplier = 2,
                    CauldronVeryHardTicketMultiplier = 3;
  IN_RANGE(CauldronNormalTicketMultiplier, 0, 100)
  IN_RANGE(CauldronHardTicketMultiplier, 0, 100)
  IN_RANGE(CauldronVeryHardTicketMultiplier, 0, 100)
  static inline bool CauldronTicketToBooster = false;

  BOOST_DESCRIBE_CLASS(CauldronEventRemoteConfig, (),
                       (CauldronEventUnlockConditionsJson, IsCauldronEventAvailable, CauldronRewardsJson,
                        CauldronRewardsWithMultBoosterJson, CauldronItemCountJson, CauldronEventActiveDays,
                        CauldronLastChanceDays, CauldronInitialTickets, CauldronChestType,
                        CauldronUnstickTutorialEnabled, CauldronNormalTicketMultiplier,
                        CauldronHardTicketMultiplier, CauldronVeryHardTicketMultiplier, CauldronTicketToBooster),
                       (), ())
};

// Adds no fields; its own type lets the manager ask for the cauldron's asset and not that of
// another mini-game.
struct CauldronRewardsDataDefaults : MiniGameRewardsDataDefaults {
  BOOST_DESCRIBE_CLASS(CauldronRewardsDataDefaults, (MiniGameRewardsDataDefaults), (), (), ())
};

/// Where everything stands on the board. Sizes go by the number of ingredients.
struct CauldronVisualSettings {
  float rowYSpacing = 0.2f;
  Engine::Vec3 inputRowPosition;
  // How far the shelf reaches above the screen's bottom. CauldronLevel draws it 0.6 taller, with
  // the rest below the edge, and takes nothing back from a row that lies too low behind this
  // height.
  float inputRowBackgroundHeight = 0;
  Engine::Vec3 bottomRowWorldPosition, topRowWorldPosition;
  Engine::OrderedMap<int, float> slotScales, slotSpacings;
  Engine::OrderedMap<std::string, Engine::Color> stickerTrailColors;
  BOOST_DESCRIBE_CLASS(CauldronVisualSettings, (),
                       (rowYSpacing, inputRowPosition, inputRowBackgroundHeight, bottomRowWorldPosition,
                        topRowWorldPosition, slotScales, slotSpacings, stickerTrailColors),
                       (), ())
};

/// What a step says and where: so far above the thing that it means, in world units.
struct TutorialStepData {
  std::string description;
  Engine::Vec2 size;
  float indicationYOffset = 0, descriptionYOffset = 0;
  BOOST_DESCRIBE_CLASS(TutorialStepData, (), (description, size, indicationYOffset, descriptionYOffset), (), ())
};

struct CauldronTutorialData {
  Engine::OrderedMap<CauldronTutorialStep, TutorialStepData> stepDataTable;
  BOOST_DESCRIBE_CLASS(CauldronTutorialData, (), (stepDataTable), (), ())
};

}  // namespace Game
