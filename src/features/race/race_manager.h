#pragma once

#include <optional>

#include "app/collection_source.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/deadline.h"
#include "features/race/race_bots.h"

namespace Game {

/// A race against four others: whoever wins so many levels first. It is offered after a level, at most once a day.
class RaceManager : public BaseEventManager, public ICollectionSource {
 public:
  bool Earns(CollectionElementUnlockType type) const override {
    return Available() && type == CollectionElementUnlockType::LevelRaceFinish;
  }
  Game::GameEventID GameEventID() const override;
  bool IsEventOnGoing() const override { return Save::state == RaceState::OnGoing; }
  bool IsEventOnGoingOrWaitingUserToFinish() const override { return IsEventOnGoing() || IsRaceFinished(); }
  bool IsCurrentEventCompleted() const override {
    return IsRaceFinished() || Save::state == RaceState::RewardClaimed;
  }
  Engine::DateTime CurrentEventEndTime() const override { return Save::raceEndDate; }

  static bool IsRaceFinished() { return Save::state == RaceState::Finished; }
  /// It was joined, and nobody has seen the start yet.
  bool IsRaceJustStarted() const { return isRaceJustStarted; }
  /// The player's place; 0 before any race.
  static int GetRank() { return Save::PlayerIndex() + 1; }
  static bool GetClaimable() { return IsRaceFinished() && GetRewardByRank(GetRank()); }
  static std::optional<RewardData> GetRewardByRank(int rank);

  // The answers to an invitation
  void StartRace();
  static bool CanStartRaceWithGold();
  /// False when the player has too little; then nothing happens.
  bool TryStartRaceWithGold();
  void RejectRaceOffer();

  // The end
  void EndRace();
  /// Once, and only for a place that earns something.
  void ClaimRaceReward();
  void FinishRaceWithoutReward();
  /// Puts away a race that has ended.
  void ResetTournament();

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override {
    return {Save::unlocked, RaceRemoteConfig::LevelRaceAvailable, RaceRemoteConfig::LevelRaceUnlockConditionsJson};
  }
  void OnUnlocked() override;

 private:
  using Save = RaceSaveData;

  void ChangeState(RaceState to);
  void OfferAfterLevel();
  void SendJoin();
  void CountWin();
  void WatchRace();
  Engine::Task<> RunRaceClock();
  void MoveBots();
  static void CorrectStart();
  void TakeReward(const std::function<void(const RewardSignalMetas&, const DiffInfo&)>& show);

  const RaceBotEaseSettings* raceBotEaseSettings = nullptr;
  std::string rewardTitleLocStr = "Race/PrizeTitle";
  Engine::Routine raceClock;
  bool isRaceJustStarted = false;
  Deadline raceEnd{*this,
                   Save::raceEndDate,
                   {.longest = {}, .onEnd = [this] { EndRace(); }, .onCorrected = &RaceManager::CorrectStart}};
  BOOST_DESCRIBE_CLASS(RaceManager, (BaseEventManager), (), (), (raceBotEaseSettings, rewardTitleLocStr))
};

}  // namespace Game
