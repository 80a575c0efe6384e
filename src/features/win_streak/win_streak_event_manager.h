#pragma once

#include "app/avatar_manager.h"
#include "app/i_manager.h"
#include "engine/core/component.h"
#include "features/win_streak/win_streak_event_data.h"

namespace Game {

struct LevelResultDataContainer;

/// A climb against a crowd: every won level is a step, and on every step some of the others fall. One lost level,
/// or the end of the day, and the player is out; whoever reaches the top shares the coins there.
class WinStreakEventManager : public Engine::Component, public IManager, public IUnlockable {
 public:
  void OnRemoteConfigLoaded() override;
  void Initialize() override;

  void StartEvent();
  /// Pays the player's share of what was reached, once.
  void ClaimReward(bool preventAnimation);

  bool IsEventJoinable() const { return Data::state == WinStreakEventState::AvailableForJoining; }
  bool IsEventOnGoing() const { return Data::state == WinStreakEventState::OnGoing; }
  bool IsEventFailed() const { return Data::state == WinStreakEventState::FinishFail; }
  /// The step in the middle was reached, and its coins are still there.
  static bool IsMidRewardDue() { return Data::IsMidRewardReached && !Data::IsMidRewardEarned; }
  /// The player's share.
  int GoldEarnAmount() const;
  int MidGoldEarnAmount() const;
  /// Who stood there before the last level; not less than those who stand there now.
  int PreviousStepRemainingUserCount() const;
  /// Levels of this kind lift the player, and can end the climb.
  static bool IsCounted(GameBaseType type);
  /// Of a list with a value for each phase.
  template <class T>
  static T OfPhase(const std::vector<T>& values) {
    if (values.empty()) return {};
    const auto phase = static_cast<std::size_t>(Data::CurrentPhase < 1 ? 0 : Data::CurrentPhase - 1);
    return phase < values.size() ? values[phase] : values.back();
  }
  static WinStreakPlayerInfo RandomFace(BotProfileType type);

  bool Locked() const override { return !Data::unlocked; }
  bool Available() const override { return WinStreakEventRemoteConfigs::WinStreakEventAvailable; }
  UnlockConditionsToBeOrd UnlockConditions() const override;
  void Unlock() override;
  void Lock() override;

 protected:
  void OnCreate() override;

 private:
  using Data = WinStreakEventSaveData;
  enum class Loss { Level, GivenUp, Closed, Deadline };

  void OnLevelFinished(const LevelResultDataContainer& result);
  void OnClosedInLevel();
  void OnGivenUp(const Engine::Completion<>& shown);
  void Climb();
  void LoseStreak(Loss how);
  void BeginCooldown(Loss how);
  void Eliminate(bool playerStays);
  void ChangeState(WinStreakEventState to);
  /// Looks whether time has changed something.
  void CheckForState();
  void CheckIfUnlocked();
  void CheckAfter(double seconds);
  void Reopen();
  static void PopulateRandomOtherPlayerInfos();
  static void NextEventAutoPop();
  static void SendEvent(int mission, int claimed, int total, const char* status);

  int previousStepRemainingUserCount = 0;
  bool isInitialized = false;
  BOOST_DESCRIBE_CLASS(WinStreakEventManager, (), (), (), ())
};

}  // namespace Game
