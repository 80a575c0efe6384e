#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "app/defaults_queue.h"

namespace Game {

/// Sets of stages by their ids, for games that play another set in each cycle. Cycles count from 1; after the last
/// set the first comes again.
class MiniGameStageSets {
 public:
  using IsPlayable = std::function<bool(const std::string& stage)>;

  /// JSON lists of `{"id": "a", "queue": ["a1", "a2"]}`. The remote one counts in the place of the game's own, when
  /// there is one; each of `overrides` replaces the set of the same id. One of them with a stage that can't be
  /// played doesn't count at all.
  void Initialize(
      std::string_view remote, std::string_view overrides, std::string_view defaults,
      const IsPlayable& isPlayable = [](const std::string&) { return true; });

  int SetIndex(int cycle) const;
  /// Empty without any set.
  std::string SetId(int cycle) const;
  int StageCount(int cycle) const;
  /// The first stage in the place of one that doesn't exist.
  std::string StageId(int cycle, int stage) const;
  /// All of them, in their order.
  const std::vector<std::string>& Stages(int cycle) const;

 private:
  std::vector<DefaultQueueWithId> sets;
};

}  // namespace Game
