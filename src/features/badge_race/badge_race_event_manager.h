#pragma once

#include "app/collection_source.h"
#include "economy/multiplied_event.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/deadline.h"
#include "features/badge_race/badge_race_data.h"
#include "features/badge_race/badge_race_tournament_manager.h"

namespace Game {

/// One race after the other, two or three days each: won levels bring badges, and more of them with every win in a
/// row. Who has claimed the prize of one race is in the next.
class BadgeRaceEventManager : public BaseEventManager, public ICollectionSource, public IMultipliedEvent {
 public:
  bool Earns(CollectionElementUnlockType type) const override {
    return Available() && type == CollectionElementUnlockType::BadgeRaceFinish;
  }
  Game::GameEventID GameEventID() const override;
  GameEventType MultipliedEvent() const override;
  bool IsMultiplied() const override { return Available() && !Locked(); }
  bool IsEventOnGoing() const override { return !Locked() && Is(BadgeRaceEventState::OnGoing); }
  bool IsEventOnGoingOrWaitingUserToFinish() const override { return IsEventOnGoing() || IsWaitingForClaim(); }
  Engine::DateTime CurrentEventEndTime() const override { return Save::EndDateUTCTime; }

  bool IsEventJoinable() const { return Is(BadgeRaceEventState::AvailableForJoining); }
  bool IsEventJoinedButNotPlayed() const { return Is(BadgeRaceEventState::JoinedButNotPlayedAny); }
  bool IsWaitingForClaim() const { return Is(BadgeRaceEventState::WaitingForClaimReward); }
  Game::BadgeRaceTournamentManager& BadgeRaceTournamentManager() const { return *badgeRaceTournamentManager; }
  /// Its standings can be read.
  bool IsTournamentInitialized() const { return !badgeRaceTournamentManager->GetAttendants().empty(); }

  void Joined();
  /// Pays what the rank has earned, and joins the next race. Nothing happens while none waits to be claimed.
  void FullyFinishEvent();
  /// Steps up or, below 0, down.
  void IncreaseMultiplier(int steps);

  void SetConfigInitializations() override;
  void Initialize() override;
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;
  void OnGameIsClosedOrCrashedOnGameplay() override;

 protected:
  FeatureUnlock Unlocking() const override {
    return {Save::Unlocked, BadgeRaceRemoteConfig::BadgeRaceEventIsActive,
            BadgeRaceRemoteConfig::BadgeRaceUnlockConditionJson};
  }
  void OnUnlocked() override;
  bool GoesOn() const override { return Is(BadgeRaceEventState::OnGoing) || IsWaitingForClaim(); }

 private:
  using Save = BadgeRaceSaveData;

  static bool Is(BadgeRaceEventState state) { return Save::CurrentState == state; }
  static void ChangeState(BadgeRaceEventState to);
  /// Looks which race runs now, and forgets the last one.
  void BeginRace();
  void StartEvent();
  void EndEvent();
  /// The clock was ahead: the race ends together with the one that runs now.
  void CorrectEnd();
  void GiveInfiniteHealthOnStartEvent();
  void CountWin(const LevelResultDataContainer& result);
  void ResetMultiplier();
  void GrantReward(const ChestData& reward, int rank);
  void SendGameEvent(std::string_view status) const;

  Engine::Ref<Game::BadgeRaceTournamentManager> badgeRaceTournamentManager;
  std::string badgeRaceStartTitle = "HatRace/StartTitle", badgeRaceFinishTitle = "HatRace/FinishTitle";
  Deadline raceEnd{*this,
                   Save::EndDateUTCTime,
                   {.longest = Engine::TimeSpan::Days(7),
                    .onEnd = [this] { EndEvent(); },
                    .onCorrected = [this] { CorrectEnd(); }}};
  BOOST_DESCRIBE_CLASS(BadgeRaceEventManager, (BaseEventManager), (), (),
                       (badgeRaceTournamentManager, badgeRaceStartTitle, badgeRaceFinishTitle))
};

}  // namespace Game
