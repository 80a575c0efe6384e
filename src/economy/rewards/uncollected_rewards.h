#pragma once

#include <cstdint>

#include "app/reward_data.h"

namespace UI {

/// What the player owns already, but is yet to collect in a popup. The counters on top leave it out until then.
class UncollectedRewards {
 public:
  UncollectedRewards() = default;
  explicit UncollectedRewards(const Game::RewardSignalMetas& rewards);
  ~UncollectedRewards() { Collect(); }
  UncollectedRewards(const UncollectedRewards&) = delete;
  UncollectedRewards& operator=(const UncollectedRewards&) = delete;

  /// From now on they count.
  void Collect();
  /// Of all popups that are open or have yet to open.
  static std::int64_t AmountOf(Game::ConsumableItemType type);
  /// The same of what can be used without end for a while.
  static std::int64_t MinutesOf(Game::ConsumableItemType type);

 private:
  static std::int64_t Sum(Game::ConsumableItemType type, bool isInfinite);

  Game::RewardSignalMetas rewards;
};

}  // namespace UI
