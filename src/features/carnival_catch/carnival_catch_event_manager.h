#pragma once

#include "engine/data/data_asset.h"
#include "features/carnival_catch/carnival_catch_bots.h"
#include "features/carnival_catch/carnival_catch_event_data.h"

namespace Game {

/// The funfair: with each of four partners the player fills a piggy, out of a machine that fetches eggs. Four full
/// piggies open the great chest.
class CarnivalCatchEventManager : public MiniGameEventManager<CarnivalCatchEventSaveData> {
 public:
  const MiniGameIdentity& Identity() const override;
  MiniGameSettings Settings() const override;
  int StageCount() const override { return CarnivalCatchStageData::PiggyCount; }
  std::vector<RewardData> StageRewards(int stage) const override;
  ChestData FinalChest() const override;
  /// With partners who come and go a cycle has no second end.
  bool CheckCanStartLastChance() const override { return false; }
  bool IsCurrentEventCompleted() const override;
  /// Each cycle has a frame of its own for the album.
  int Round(CollectionElementUnlockType type) const override;

  // Partners
  CarnivalCatchBotInviteManager& Invites() { return invites; }
  CarnivalCatchBotPointManager& Points() { return points; }
  bool HasFreePlace() const { return !CarnivalCatchEventSaveData::CurrentStageData.IsFull(); }
  /// At once: the player said yes, or wanted anybody.
  void AddPartner(const CarnivalCatchCoopBotInfo& partner, bool isInstant);
  void AddBotPoints(const CarnivalCatchBotPointUpdateData& update);
  /// Those whose points the player hasn't seen yet.
  std::vector<CarnivalCatchCoopBotInfo> WhoBroughtPoints() const;

  // Piggies, by the order of their partners
  CarnivalCatchSingleStageData& Piggy(int index) const;
  bool IsComplete(const CarnivalCatchSingleStageData& piggy) const;
  bool AreAllComplete() const;
  /// Gives the next prizes of a piggy that has earned them; the last one of the last piggy ends the event. Belongs
  /// into the write that adds the points. After the event it gives no tickets, and the caller shows the rest.
  RewardSignalMetas CheckPrizeWon(int piggy, bool isOver = false);
  void SavePiggies() const;

  void SetConfigInitializations() override;
  void Initialize() override;
  void FinishCurrentEvent() override;

 protected:
  void StartEvent(Engine::DateTime cycleStartDate, Engine::DateTime cycleEndDate) override;
  void TerminateCurrentEventData(bool needToInformManagerEventFinished) override;
  void GiveStageRewards() override;
  void SendStepEvent(MiniGameEventStep step) override;

 private:
  /// Invited ones come, and bring points.
  void LookAfterPartners();
  DiffInfo WhyPrize(int step) const;
  void SendPiggyEvent(std::string_view status, int piggy) const;
  void SendCycleEvent(std::string_view status) const;

  CarnivalCatchBotInviteManager invites{*this};
  CarnivalCatchBotPointManager points{*this};
  const CarnivalCatchRewardsDataDefaults* carnivalCatchRewardsDataDefaults = nullptr;
  /// Those that are given on the way, and the game's own, which has the great chest.
  CarnivalCatchEventRewardsData rewards, defaults;
  BOOST_DESCRIBE_CLASS(CarnivalCatchEventManager, (BaseMiniGameEventManager), (), (),
                       (carnivalCatchRewardsDataDefaults))
};

}  // namespace Game
