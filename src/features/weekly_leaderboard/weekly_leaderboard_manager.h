#pragma once

#include "events/framework/base_event_manager.h"
#include "events/framework/deadline.h"
#include "events/tournament/tournament_manager.h"

namespace Game {

NAMED_ENUM(WeeklyLeaderboardState, None = 0, NotAvailable = 1, Locked = 2, AvailableForJoining = 3, OnGoing = 4,
           Completed = 5)

/// Whether the player knows that there is a leaderboard now.
NAMED_ENUM(NotifyState, None = 0, Notify = 1, Notified = 2)

struct WeeklyLeaderboardRemoteConfig {
  static inline std::string WeeklyLeaderboardEventUnlockConditionsJson =
      R"({"or":[{"and":[{"type":"0","count":35}]}]})";
  static inline bool WeeklyLeaderboardEventAvailable = true;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardRemoteConfig, (),
                       (WeeklyLeaderboardEventUnlockConditionsJson, WeeklyLeaderboardEventAvailable), (), ())
};

struct WeeklyLeaderboardSaveData {
  static inline bool IsUnlocked = false;
  static inline WeeklyLeaderboardState State = WeeklyLeaderboardState::None;
  /// Of the week that runs or has ended, in UTC.
  static inline Engine::DateTime StartDate, EndDate;
  static inline NotifyState NotifyForUnlock = NotifyState::None;
  /// For the week that has ended; the next one begins a little later.
  static inline bool IsRewardGiven = false;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardSaveData, (),
                       (IsUnlocked, State, EndDate, NotifyForUnlock, StartDate, IsRewardGiven), (), ())
};

/// The ranking of the weekly leaderboard: a point for every won level.
class WeeklyLeaderboardTournamentManager : public TournamentManagerBase {
 public:
  WeeklyLeaderboardTournamentManager();
  void Complete() override;
  void Reset() override;

 protected:
  TournamentRemoteData Remote() const override;
  void BroadCastPlayerScoreUpdated() override;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardTournamentManager, (TournamentManagerBase), (), (), ())
};

/// A tournament from Monday to Monday, 08:00 UTC. A week that has ended waits until the player has seen how, and
/// with that the next one begins.
class WeeklyLeaderboardManager : public BaseEventManager {
 public:
  Game::GameEventID GameEventID() const override;
  bool IsEventOnGoing() const override { return State() == WeeklyLeaderboardState::OnGoing; }
  Engine::DateTime CurrentEventEndTime() const override { return WeeklyLeaderboardSaveData::EndDate; }

  void SetConfigInitializations() override;
  void OnRemoteConfigLoaded() override;
  void Initialize() override;

  /// Into a first week.
  void StartEvent();
  /// From a week that has ended into the next.
  void RestartEvent();
  /// Pays what the rank has earned, once, and gives what was paid. The caller shows it.
  std::vector<RewardData> GiveRewards();
  void SetAsUnlockNotified();

  WeeklyLeaderboardTournamentManager& TournamentManager() const { return *tournamentManager; }
  /// What is saved of a week waits while the leaderboard is switched off.
  WeeklyLeaderboardState State() const {
    return Available() ? WeeklyLeaderboardSaveData::State : WeeklyLeaderboardState::NotAvailable;
  }
  /// There is something to be claimed.
  bool HasRewardToClaim() const;
  /// The story level that it waits for; -1 when it waits for something else.
  int UnlockLevel() const { return unlockLevel; }
  std::int64_t EventId() const;

  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;

 protected:
  FeatureUnlock Unlocking() const override {
    return {WeeklyLeaderboardSaveData::IsUnlocked, WeeklyLeaderboardRemoteConfig::WeeklyLeaderboardEventAvailable,
            WeeklyLeaderboardRemoteConfig::WeeklyLeaderboardEventUnlockConditionsJson};
  }
  /// Wins count from here on, whenever the player hears of it.
  void OnUnlocked() override {
    ChangeState(WeeklyLeaderboardState::AvailableForJoining);
    StartEvent();
  }

 private:
  /// After a start, with what is saved.
  void GoOn();
  void ChangeState(WeeklyLeaderboardState to);
  void SetState(WeeklyLeaderboardState to);
  void AnnounceUnlock();
  void BeginWeek();
  void SetupEndTime();
  void CorrectEndTime();
  void FinishWeek();
  void ResetData();
  void SendResult(std::string_view status) const;

  Engine::Ref<WeeklyLeaderboardTournamentManager> tournamentManager;
  Deadline weekEnd{*this,
                   WeeklyLeaderboardSaveData::EndDate,
                   {.longest = Engine::TimeSpan::Days(7),
                    .onEnd = [this] { FinishWeek(); },
                    .onCorrected = [this] { CorrectEndTime(); }}};
  int unlockLevel = -1;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardManager, (BaseEventManager), (), (), (tournamentManager))
};

}  // namespace Game
