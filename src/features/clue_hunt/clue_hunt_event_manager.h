#pragma once

#include "engine/data/data_asset.h"
#include "features/clue_hunt/clue_hunt_event_data.h"
#include "features/mini_games/mini_game_stage_sets.h"

namespace Game {

/// Who sat here? Each cycle plays another set of levels; in each of them somebody is found by clues.
class ClueHuntEventManager : public MiniGameEventManager<ClueHuntEventSaveData> {
 public:
  const MiniGameIdentity& Identity() const override;
  MiniGameSettings Settings() const override;
  int StageCount() const override { return rewards.StageCount(); }
  std::vector<RewardData> StageRewards(int stage) const override { return rewards.OfStage(stage); }
  ChestData FinalChest() const override;
  bool CheckCanStartLastChance() const override;

  /// Loads the current level, and begins it anew where what is saved doesn't belong to it. False when it can't be
  /// had.
  bool PrepareStage();
  /// Of the current stage; none before it was prepared.
  const std::shared_ptr<const ClueHuntLevelData>& Level() const { return level; }

  void SetConfigInitializations() override;
  void Initialize() override;
  void ApplyLastChanceConditions() override;
  void ClearAllSave() override;
  /// For trying out another set of levels, counted from 0.
  void SetCurrentLevelIdQueue_TestOnly(int index);

 protected:
  std::unique_ptr<IMiniGameAddressableHandler> CreateAddressableHandler() override;
  bool IsContentNeeded() const override;
  Engine::Task<bool> CanStartGamePlay(bool showLoadingPopup) override;
  void StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) override;
  void ResetCurrentStageData() override;
  void OnStageCompletedInternal() override;
  DiffInfo GetStageRewardDiffInfo() const override;
  void SendStepEvent(MiniGameEventStep step) override;

 private:
  std::string LevelId(int stage) const;
  std::vector<std::string> RemainingLevels() const;
  void BeginStage();
  void OnProgressEarned();

  const ClueHuntRewardsDataDefaults* clueHuntRewardsDataDefaults = nullptr;
  const ClueHuntStageDefaultsSO* clueHuntStageDefaultsSO = nullptr;

  MiniGameRewardsData rewards;
  MiniGameStageSets sets;
  std::shared_ptr<const ClueHuntLevelData> level;
  BOOST_DESCRIBE_CLASS(ClueHuntEventManager, (BaseMiniGameEventManager), (), (),
                       (clueHuntRewardsDataDefaults, clueHuntStageDefaultsSO))
};

}  // namespace Game
