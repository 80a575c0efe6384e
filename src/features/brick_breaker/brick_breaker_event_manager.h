#pragma once

#include "engine/data/data_asset.h"
#include "features/brick_breaker/brick_breaker_event_data.h"
#include "features/brick_breaker/brick_breaker_field.h"
#include "features/mini_games/mini_game_stage_sets.h"

namespace Game {

/// The beach cannon: each ticket fires it once at what lies in the sand. Some stages leave a chest behind.
class BrickBreakerEventManager : public MiniGameEventManager<BrickBreakerEventSaveData> {
 public:
  const MiniGameIdentity& Identity() const override;
  MiniGameSettings Settings() const override;
  int StageCount() const override;
  std::vector<RewardData> StageRewards(int stage) const override;
  ChestData FinalChest() const override;
  bool CheckCanStartLastChance() const override { return IsTutorialCompleted() && GetTicketCount() > 0; }

  /// All chests of the cycle, in the order of their stages.
  const std::vector<BrickBreakerStageRewardData>& Chests() const { return chests; }
  /// The one behind a stage, counted from 1; none where it leaves nothing.
  const BrickBreakerStageRewardData* ChestBehind(int stageNumber) const;
  std::string StageId() const;

  /// The stage in play as it was left; none when it can't be had.
  std::optional<BrickBreakerField> MakeField();
  /// Pays for a throw and keeps what it will have done when all balls have left, in one write: whenever the game is
  /// left or dies, neither the ticket nor the damage is lost. False without a ticket.
  bool CommitThrow(const BrickBreakerField& settled, int balls);
  void SaveField(const BrickBreakerField& field);

  void SetConfigInitializations() override;

 protected:
  Engine::Task<bool> CanStartGamePlay(bool showLoadingPopup) override;
  void StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) override;
  void AwardInitialTickets() override;
  void TerminateCurrentEventData(bool needToInformManagerEventFinished) override;
  void ResetCurrentStageData() override;
  void OnStageCompletedInternal() override;
  DiffInfo GetStageRewardDiffInfo() const override;
  void SendStepEvent(MiniGameEventStep step) override;

 private:
  bool PrepareStage();
  void ResetOnStageStart() const;

  const BrickBreakerRewardsDataDefaults* brickBreakerRewardsDataDefaults = nullptr;
  const BrickBreakerStageOrderScriptableObjectScript* stageOrderScriptableObject = nullptr;

  MiniGameStageSets levelSets;
  std::vector<BrickBreakerStageRewardData> chests;
  BOOST_DESCRIBE_CLASS(BrickBreakerEventManager, (BaseMiniGameEventManager), (), (),
                       (brickBreakerRewardsDataDefaults, stageOrderScriptableObject))
};

}  // namespace Game
