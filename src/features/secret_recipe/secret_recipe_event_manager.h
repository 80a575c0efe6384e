#pragma once

#include "engine/data/data_asset.h"
#include "features/mini_games/mini_game_stage_sets.h"
#include "features/secret_recipe/secret_recipe_event_data.h"

namespace Game {

/// The secret recipe: dinner hides below the cushions of a kitchen bench, and each ticket beats one of them. A
/// cycle has six recipes, each with a chest that the player opens.
class SecretRecipeEventManager : public MiniGameEventManager<SecretRecipeEventSaveData> {
 public:
  const MiniGameIdentity& Identity() const override;
  MiniGameSettings Settings() const override;
  int StageCount() const override { return 6; }
  std::vector<RewardData> StageRewards(int stage) const override;
  /// All recipes are cooked and all chests opened.
  bool IsCurrentEventCompleted() const override { return IsAllStagesCompleted() && AllChestsClaimed(); }
  bool CheckCanStartLastChance() const override;

  bool IsAllStagesCompleted() const { return CurrentStageIndex() >= StageCount(); }
  bool AllChestsClaimed() const;
  bool IsChestClaimed(int stage) const;
  bool IsChestClaimable(int stage) const { return stage < CurrentStageIndex() && !IsChestClaimed(stage); }

  /// The stage in play; none when all are cooked or there is no such stage.
  const SecretRecipeStageData* Stage();
  /// The dish that comes out of a stage, by its number.
  int LunchOf(int stage) const;
  const IngredientSettingsSO& Ingredients() const { return *ingredientSettingsSO; }

  /// Pays a ticket for that cushion. A finished recipe brings the next board in the same write, so whoever shows
  /// this one keeps a copy. False when nothing was broken.
  bool BreakTile(BoardCell cell);
  /// Gives what is in a chest, once. False when it isn't the player's.
  bool ClaimChest(int stage);
  void CompleteTutorial();
  void SendTutorialStarted();

  void SetConfigInitializations() override;

 protected:
  Engine::Task<bool> CanStartGamePlay(bool showLoadingPopup) override;
  void StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) override;
  void TerminateCurrentEventData(bool needToInformManagerEventFinished) override;
  void ResetCurrentStageData() override { SecretRecipeEventSaveData::CurrentStageData.reset(); }
  void OnStageCompletedInternal() override;
  /// They wait in their chests.
  void GiveStageRewards() override {}
  DiffInfo GetStageRewardDiffInfo() const override;
  void SendStepEvent(MiniGameEventStep step) override;

 private:
  std::string StageId(int stage) const;
  std::optional<SecretRecipeStageData> ReadStage(const std::string& id) const;
  /// As a file has it, with everything hidden.
  std::optional<SecretRecipeStageData> MakeStage(int stage) const;
  void GiveUnclaimedChests();
  void SendStep(std::string_view status, int claimed, bool isOfStage) const;

  const SecretRecipeRewardsDataDefaults* secretRecipeRewardsDataDefaults = nullptr;
  const SecretRecipeStageOrderScriptableObjectScript* stageOrderScriptableObject = nullptr;
  const IngredientSettingsSO* ingredientSettingsSO = nullptr;

  MiniGameStageSets stageSets;
  std::vector<ChestData> chests;
  BOOST_DESCRIBE_CLASS(SecretRecipeEventManager, (BaseMiniGameEventManager), (), (),
                       (secretRecipeRewardsDataDefaults, stageOrderScriptableObject, ingredientSettingsSO))
};

}  // namespace Game
