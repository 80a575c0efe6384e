#pragma once

#include <optional>
#include <string>
#include <vector>

#include "economy/chests.h"
#include "engine/core/geometry.h"
#include "engine/data/in_range.h"
#include "engine/data/ordered_map.h"
#include "events/framework/mini_game_event_manager.h"
#include "features/mini_games/mini_game_rewards.h"
#include "features/secret_recipe/secret_recipe_stage_data.h"

namespace Game {

NAMED_ENUM(SecretRecipeTutorialStep, None = 0, FirstTap = 1, SecondTap = 2, AfterSecondTap = 3, CollectHammer = 4,
           FindAllGems = 5, Completed = 6)

struct SecretRecipeEventSaveData : MiniGameEventSaveData<SecretRecipeEventSaveData> {
  /// None before the stage's first play.
  static inline std::optional<SecretRecipeStageData> CurrentStageData;
  static inline SecretRecipeTutorialStep CurrentTutorialStep = SecretRecipeTutorialStep::None;
  /// Cycles that were begun; each plays another set of recipes.
  static inline int SecretRecipePlayedCount = 0;
  /// For each stage whether its chest was opened.
  static inline std::vector<bool> ClaimedStages;
  // For analytics
  static inline int BrokenTileCountInStage = 0, InitialHammerCountOnStageStart = 0, UsedHammerCountInStage = 0;
  static inline int TotalBrokenTileCount = 0, TotalUsedHammerCount = 0;
  static inline std::int64_t LastTickTutorialStartEventSend = 0;

  static void ResetOnStageStart(int tickets);
  BOOST_DESCRIBE_CLASS(SecretRecipeEventSaveData, (MiniGameEventSaveData<SecretRecipeEventSaveData>),
                       (CurrentStageData, CurrentTutorialStep, SecretRecipePlayedCount, ClaimedStages,
                        BrokenTileCountInStage, InitialHammerCountOnStageStart, UsedHammerCountInStage,
                        TotalBrokenTileCount, TotalUsedHammerCount, LastTickTutorialStartEventSend),
                       (), ())
};

struct SecretRecipeEventRemoteConfig {
  static inline std::string SecretRecipeEventUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":28}]}]})";
  static inline bool IsSecretRecipeEventAvailable = true;
  static inline std::string SecretRecipeRewardsJson;
  static inline std::string SecretRecipeEventActiveDays = "5,6,7";
  static inline int SecretRecipeLastChanceDays = 1, SecretRecipeInitialTickets = 2;
  IN_RANGE(SecretRecipeLastChanceDays, 0, 30)
  IN_RANGE(SecretRecipeInitialTickets, 0, 1000)
  static inline int SecretRecipeNormalTicketMultiplier = 1, SecretRecipeHardTicketMultiplier = 2,
                    SecretRecipeVeryHardTicketMultiplier = 3;
  IN_RANGE(SecretRecipeNormalTicketMultiplier, 0, 100)
  IN_RANGE(SecretRecipeHardTicketMultiplier, 0, 100)
  IN_RANGE(SecretRecipeVeryHardTicketMultiplier, 0, 100)
  /// Sets of stages; the second list replaces single ones by their ids.
  static inline std::string SecretRecipeLevelQueue, SecretRecipeLevelQueueOverride;
  static inline bool SecretRecipeEnableBackgroundMusic = true;
  static inline bool SecretRecipeTicketToBooster = false;

  BOOST_DESCRIBE_CLASS(SecretRecipeEventRemoteConfig, (),
                       (SecretRecipeEventUnlockConditionsJson, IsSecretRecipeEventAvailable,
                        SecretRecipeRewardsJson, SecretRecipeEventActiveDays, SecretRecipeLastChanceDays,
                        SecretRecipeInitialTickets, SecretRecipeNormalTicketMultiplier,
                        SecretRecipeHardTicketMultiplier, SecretRecipeVeryHardTicketMultiplier,
                        SecretRecipeLevelQueue, SecretRecipeLevelQueueOverride, SecretRecipeEnableBackgroundMusic,
                        SecretRecipeTicketToBooster),
                       (), ())
};

/// A chest for each stage.
struct SecretRecipeEventRewardsData {
  std::vector<ChestData> Rewards;
  BOOST_DESCRIBE_CLASS(SecretRecipeEventRewardsData, (), (Rewards), (), ())
};
JSON_NAMES(SecretRecipeEventRewardsData, "cr")

struct SecretRecipeRewardsDataDefaults : MiniGameRewardsDataDefaults {
  BOOST_DESCRIBE_CLASS(SecretRecipeRewardsDataDefaults, (MiniGameRewardsDataDefaults), (), (), ())
};

struct SecretRecipeStageOrderScriptableObjectScript {
  std::string stageIdOrder;
  BOOST_DESCRIBE_CLASS(SecretRecipeStageOrderScriptableObjectScript, (), (stageIdOrder), (), ())
};

/// Fits boards of any size into the bench, by the number of cushions along a side.
struct SecretRecipeMappingScriptableObjectScript {
  Engine::OrderedMap<int, float> _scale, _yOffset, _frameSize;
  BOOST_DESCRIBE_CLASS(SecretRecipeMappingScriptableObjectScript, (), (_scale, _yOffset, _frameSize), (), ())
};

/// What is still missing lies in the pan as a shadow, in the colours of its stage.
struct SecretRecipePanIngredientsColorSettingsSO {
  std::vector<Engine::Color> ingredientColors, ingredientOutlineColors;
  BOOST_DESCRIBE_CLASS(SecretRecipePanIngredientsColorSettingsSO, (), (ingredientColors, ingredientOutlineColors),
                       (), ())
};

/// The flames of each kitchen, and how long the steps of serving a meal last beyond what is seen in them, in
/// seconds.
struct SecretRecipeVisualSettings {
  Engine::OrderedMap<int, std::vector<Engine::Color>> flameGradientColors;
  float lidCloseDelay = -0.2f, panCookingDelay = 0.2f, lidOpenDelay = 0.35f, thickSmokeDelay = 0.55f;
  float mealDelay = 1, chestVFXDelay = 1.75f;
  BOOST_DESCRIBE_CLASS(SecretRecipeVisualSettings, (),
                       (flameGradientColors, lidCloseDelay, panCookingDelay, lidOpenDelay, thickSmokeDelay,
                        mealDelay, chestVFXDelay),
                       (), ())
};

}  // namespace Game
