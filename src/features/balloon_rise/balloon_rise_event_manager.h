#pragma once

#include "app/collection_source.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/deadline.h"
#include "features/balloon_rise/balloon_rise_event_data.h"

namespace Game {

/// A ride up a house: every won level lifts the player's balloon, a lost one lets it sink to the balcony below. On
/// each balcony waits a chest, which stays the player's until the next ride.
class BalloonRiseEventManager : public BaseEventManager, public ICollectionSource {
 public:
  bool Earns(CollectionElementUnlockType type) const override {
    return Available() && type == CollectionElementUnlockType::BalloonRiseFinish;
  }
  Game::GameEventID GameEventID() const override;
  bool IsEventOnGoing() const override { return !Locked() && Save::currentState == BalloonRiseEventState::OnGoing; }
  Engine::DateTime CurrentEventEndTime() const override { return Save::endDate; }
  bool IsCurrentEventCompleted() const override {
    return Save::currentState == BalloonRiseEventState::FinishSuccess;
  }
  int CompletedStageCount() const override { return Save::currentCheckPointStage; }
  bool IsInAllowedDate() const override { return isInAllowedDate; }

  /// Chests that were reached and are still closed.
  int UnclaimedRewardCount() const;
  /// Of a ride that begins now.
  Engine::DateTime GetEventFinishDate() const;

  void StartEvent();
  void ClaimReward(int stage);
  void ClaimAll();

  void SetConfigInitializations() override;
  void Initialize() override;
  void OnLiveOpsReset(bool checkingBackup) override;
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;
  void OnGameIsClosedOrCrashedOnGameplay() override;

 protected:
  FeatureUnlock Unlocking() const override;
  void OnUnlocked() override { CheckState(); }
  bool GoesOn() const override {
    return Save::currentState == BalloonRiseEventState::OnGoing ||
           Save::currentState == BalloonRiseEventState::FinishSuccess;
  }

 private:
  using Save = BalloonRiseEventSaveData;

  Engine::DateTime GetEventStartDate() const;
  void LookAtDay();
  void CheckState();
  void Land();
  void ChangeState(BalloonRiseEventState to);
  void Win();
  void CompleteStage();
  void Fail();
  void SendEvent(int mission, int claimed, const char* status, int streak = 0) const;

  const BalloonRiseEventDefaults* balloonRiseEventDefaults = nullptr;
  BalloonRiseRemoteDatas remoteDatas;
  bool isInAllowedDate = false;
  Deadline rideEnd{*this, Save::endDate, {.longest = Engine::TimeSpan::Days(7), .onEnd = [this] { Land(); }}};
  BOOST_DESCRIBE_CLASS(BalloonRiseEventManager, (BaseEventManager), (), (), (balloonRiseEventDefaults))
};

}  // namespace Game
