#pragma once

#include <boost/describe/class.hpp>

namespace Game {

struct PlayerHealthRemoteConfigs {
  /// Off: levels cost no lives.
  static inline bool IsPlayerHealthEnabled = true;
  static inline int MaxPlayerHealth = 5;
  static inline int PlayerHealthCooldownInSeconds = 1800;
  /// In coins.
  static inline int PlayerHealthRefillCost = 250;
  /// Lives for an advertisement, and how often a day; -1: always.
  static inline int PlayerHealthRVRefillAmount = 1, PlayerHealthDailyRVRefillCount = -1;

  BOOST_DESCRIBE_CLASS(PlayerHealthRemoteConfigs, (),
                       (IsPlayerHealthEnabled, MaxPlayerHealth, PlayerHealthCooldownInSeconds,
                        PlayerHealthRefillCost, PlayerHealthRVRefillAmount, PlayerHealthDailyRVRefillCount),
                       (), ())
};

}  // namespace Game
