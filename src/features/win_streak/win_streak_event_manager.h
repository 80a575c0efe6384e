#pragma once

#include <set>

#include "app/avatar_manager.h"
#include "app/collection_source.h"
#include "events/framework/base_event_manager.h"
#include "events/framework/counted_levels.h"
#include "events/framework/deadline.h"
#include "features/win_streak/win_streak_event_data.h"

namespace Game {

/// A climb against a crowd: every won level is a step, and on every step some of the others fall. One lost level,
/// or the end of the day, and the player is out; whoever reaches the top shares the coins there.
class WinStreakEventManager : public BaseEventManager, public ICollectionSource {
 public:
  /// These levels lift the player, and can end the climb.
  static constexpr const CountedLevels& Levels = CountedLevels::StoryAndLeague;

  void StartEvent();
  /// Looks whether time has changed something, unless the event is locked.
  void CheckIfUnlocked();
  /// Pays the player's share of what was reached, once.
  void ClaimReward(bool preventAnimation);

  bool IsEventJoinable() const { return Save::state == WinStreakEventState::AvailableForJoining; }
  bool IsEventFailed() const { return Save::state == WinStreakEventState::FinishFail; }
  /// The step in the middle was reached, and its coins are still there.
  static bool IsMidRewardDue() { return Save::IsMidRewardReached && !Save::IsMidRewardEarned; }
  /// The player's share.
  int GoldEarnAmount() const;
  int MidGoldEarnAmount() const;
  /// Who stood there before the last level; not less than those who stand there now.
  int PreviousStepRemainingUserCount() const;
  /// Of a list with a value for each phase.
  template <class T>
  static T OfPhase(const std::vector<T>& values) {
    if (values.empty()) return {};
    const auto phase = static_cast<std::size_t>(Save::CurrentPhase < 1 ? 0 : Save::CurrentPhase - 1);
    return phase < values.size() ? values[phase] : values.back();
  }
  /// None of the known ones.
  static WinStreakPlayerInfo RandomFace(BotProfileType type, std::set<int>& known);

  Game::GameEventID GameEventID() const override;
  bool IsEventOnGoing() const override { return Save::state == WinStreakEventState::OnGoing; }
  bool IsEventOnGoingOrWaitingUserToFinish() const override {
    return IsEventOnGoing() || Save::state == WinStreakEventState::FinishSuccess;
  }
  bool IsCurrentEventCompleted() const override {
    return Save::state == WinStreakEventState::FinishSuccess || Save::state == WinStreakEventState::RewardClaimed;
  }
  Engine::DateTime CurrentEventEndTime() const override { return Save::endDate.ToUtc(); }

  bool Earns(CollectionElementUnlockType type) const override;

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  void OnMidnight(bool checkingBackup) override;
  void OnGameplayFinishedCompletely(const LevelResultDataContainer& result) override;
  void OnGameIsClosedOrCrashedOnGameplay() override;

 protected:
  void OnCreate() override;
  FeatureUnlock Unlocking() const override {
    return {Save::unlocked, WinStreakEventRemoteConfigs::WinStreakEventAvailable,
            WinStreakEventRemoteConfigs::WinStreakEventUnlockConditionsJson};
  }
  void OnUnlocked() override;

 private:
  using Save = WinStreakEventSaveData;
  enum class Loss { Level, GivenUp, Closed, Deadline };

  void OnGivenUp(const Engine::Completion<>& shown);
  void Climb();
  void LoseStreak(Loss how);
  void BeginCooldown(Loss how);
  void Eliminate(bool playerStays);
  void ChangeState(WinStreakEventState to);
  void CheckForState();
  void CheckAfter(double seconds);
  static void CorrectTimes();
  void Reopen();
  static void PopulateRandomOtherPlayerInfos();
  static void NextEventAutoPop();
  static void SendEvent(int mission, int claimed, int total, std::string_view status);

  Deadline climbEnd{*this, Save::endDate, {.longest = Engine::TimeSpan::Days(1), .onEnd = [this] {
                                             LoseStreak(Loss::Deadline);
                                           }}};
  int previousStepRemainingUserCount = 0;
  BOOST_DESCRIBE_CLASS(WinStreakEventManager, (BaseEventManager), (), (), ())
};

}  // namespace Game
