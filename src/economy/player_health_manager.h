#pragma once

#include <boost/describe/class.hpp>

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/core/date_time.h"

namespace Game {

/// How often the player was given lives for an advertisement today.
struct PlayerHealthSaveData {
  static inline int UsedDailyRewardedRefillCount = 0;
  static inline Engine::DateTime LastRewardedRefillDate = Engine::DateTime::Min;  // local

  static void AddDailyRewardedRefillCount();
  static void ResetDailyRewardedRefillCount();

  BOOST_DESCRIBE_CLASS(PlayerHealthSaveData, (), (UsedDailyRewardedRefillCount, LastRewardedRefillDate), (), ())
};

/// Lives come back one at a time, each after a while; also while the game is closed. They are kept in
/// `GlobalSaveData::Health`: this is their clock.
class PlayerHealthManager : public Engine::Component, public IManager, public IRewardGiver {
 public:
  static bool IsPlayerHealthEnabled();
  static int CurrentHealth();
  /// Or more than that.
  static bool IsPlayerMaxHealth();
  static bool IsPlayerUnlimitedHealth();
  /// Seconds; below 0 once it is over.
  static float UnlimitedRemainingTime();
  static bool PlayerHasHealthOrUnlimited();
  /// Neither full nor unlimited: more of them are worth something.
  static bool NeedsHealth();

  /// Seconds to the next life.
  static float RemainingTime();
  static Engine::DateTime NextHealthDate();
  static float GetRemainingSecondsToGainAllHealth();
  /// For an advertisement, today.
  static bool HasRewardedRefill();

  /// A level was lost. Costs nothing while lives are unlimited, or were when it began.
  static void UseHealthInGame(const DiffInfo& why);
  /// False when there was no room for any.
  bool RenewPlayerHealth(int amount, const DiffInfo& why);
  /// To the maximum; gives how many that were.
  int RefillPlayerHealth(const DiffInfo& why);
  bool OnRequestInfinitePlayerHealth(int minutes, const DiffInfo& why);

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  std::optional<bool> TryGive(const RewardData& reward, const DiffInfo& why) override;

 protected:
  void OnCreate() override;

 private:
  void StartTimer();
  Engine::Task<> HealthTimer(int number);
  /// Gives what the time that went by has earned.
  void GiveEarned();
  void OnPremiumStatusChanged(bool isPremium);
  void OnMidnight();

  /// Counts the starts of the timer: whoever isn't the last one ends.
  int timerNumber = 0;
  BOOST_DESCRIBE_CLASS(PlayerHealthManager, (), (), (), ())
};

}  // namespace Game
