#pragma once

#include "engine/data/data_asset.h"
#include "features/cauldron/cauldron_event_data.h"

namespace Game {

/// Rosa's cauldron: each page of her book asks for some ingredients in a hidden order.
class CauldronEventManager : public MiniGameEventManager<CauldronEventSaveData> {
 public:
  const MiniGameIdentity& Identity() const override;
  MiniGameSettings Settings() const override;
  int StageCount() const override { return rewards.StageCount(); }
  std::vector<RewardData> StageRewards(int stage) const override { return rewards.OfStage(stage); }
  ChestData FinalChest() const override;
  bool CheckCanStartLastChance() const override;

  /// Without those whose ingredients stand in the current row.
  int GetVisualTicketCount() const override;
  /// Tickets that the current row still asks for.
  int EmptySlotCount() const;
  /// The stage in play, made when there is none.
  CauldronStageData& Stage();
  const MiniGameStageMapping& Mapping(int stage) const { return placementMapping->GetStageMapping(stage); }

  /// The last row is full: judges it, pays for it, and gives what it wins. All of that is one write.
  EvaluationResult JudgeLastRow(bool isTaught);
  void SaveStage() const;

  void SetConfigInitializations() override;

 protected:
  void StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) override;
  void ResetCurrentStageData() override { CauldronEventSaveData::CurrentStageData.reset(); }
  void OnStageCompletedInternal() override;
  bool SendStageStartEventOnRequestGameplay() const override { return true; }

 private:
  /// The ingredients of a new stage, in a new order.
  CauldronStageData MakeStage(int stage) const;
  int ItemCount(int stage) const;

  const CauldronRewardsDataDefaults* cauldronRewardsDataDefaults = nullptr;
  const MiniGamePlacementMapping* placementMapping = nullptr;

  MiniGameRewardsData rewards;
  std::vector<int> itemCounts;
  BOOST_DESCRIBE_CLASS(CauldronEventManager, (BaseMiniGameEventManager), (), (),
                       (cauldronRewardsDataDefaults, placementMapping))
};

}  // namespace Game
