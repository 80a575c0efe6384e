#pragma once

#include <boost/describe/class.hpp>

#include "app/i_manager.h"
#include "engine/core/component.h"

namespace Game {

struct MultiplierBoosterRemoteConfig {
  static inline bool IsMultiplierAvailable = true;
  /// Its pictures and words say "double", whatever stands here.
  static inline int MultiplierBoosterAmount = 2;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterRemoteConfig, (), (IsMultiplierAvailable, MultiplierBoosterAmount), (), ())
};

struct MultiplierBoosterSaveData {
  static inline bool IsFirstBoosterGiven = false;
  /// Whether a time ran just before the last one was given.
  static inline bool PreviousState = false;
  /// The menu has shown that it is active.
  static inline bool IsInitialButtonAnimationPlayed = false;
  static inline bool IsPreLevelTutorialShow = false;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterSaveData, (),
                       (IsFirstBoosterGiven, PreviousState, IsInitialButtonAnimationPlayed, IsPreLevelTutorialShow),
                       (), ())
};

/// Multiplies what a won level earns for the running events. Where levels start through their popup it is the gift
/// for a row of wins; elsewhere it is given for a time.
class MultiplierBoosterManager : public Engine::Component, public IManager, public IRewardGiver {
 public:
  /// Before and now.
  Engine::Event<bool, bool> OnMultiplierBoosterActiveChanged;

  static bool IsMultiplierBoosterAvailable() { return MultiplierBoosterRemoteConfig::IsMultiplierAvailable; }
  /// It can be given for a time, so rewards may contain it.
  static bool IsGivenForTime();
  /// It is the gift for wins in a row.
  static bool IsGivenForWins();
  /// A level that starts now has it.
  static bool IsMultiplierBoosterActive();
  /// The gift is there as long as the row goes on.
  static bool IsMultiplierBoosterActivatedFromGift();
  /// Seconds of a time that was given; below 0 after it.
  static double CurrentMultiplierRemainingTime();
  /// For the level in play, or the last one.
  static int GetCurrentMultiplierBoosterAmount();

  /// False where it is the gift.
  bool OnRequestInfiniteMultiplierBooster(int minutes, const DiffInfo& why);

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  std::optional<bool> TryGive(const RewardData& reward, const DiffInfo& why) override;

 protected:
  void OnCreate() override;

 private:
  void OnWinStreakCount(bool won, bool wasActive);
  Engine::Task<> BoosterCountDownChecker();

  Engine::Routine countdown;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterManager, (), (), (), ())
};

}  // namespace Game
