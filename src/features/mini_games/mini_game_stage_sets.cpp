/*
 * Builds the list of stage sets from three JSON texts and then answers questions by cycle and
 * stage. Initialize has to run first; until then, or when no set is left, lookups give empty
 * strings, zero or an empty list. Every lookup by cycle goes through SetIndex, so they agree on
 * the set.
 */
#include "features/mini_games/mini_game_stage_sets.h"

#include <algorithm>

#include "app/nullable_json_parser.h"

namespace Game {
namespace {

/// Sets without stages can't be played.
std::vector<DefaultQueueWithId> Read(std::string_view json) {
  // Text that can't be parsed gives an empty list, just like a list without sets.
  auto sets =
      NullableJsonParser<std::vector<DefaultQueueWithId>>::Parse(json).value_or(std::vector<DefaultQueueWithId>());
  std::erase_if(sets, [](const DefaultQueueWithId& set) { return set.queue.empty(); });
  return sets;
}

}  // namespace

void MiniGameStageSets::Initialize(std::string_view remote, std::string_view overrides, std::string_view defaults,
                                   const IsPlayable& isPlayable) {
  const auto readWhole = [&](std::string_view json) {
    auto given = Read(json);
    const bool isWhole = std::all_of(given.begin(), given.end(), [&](const DefaultQueueWithId& set) {
      return std::all_of(set.queue.begin(), set.queue.end(), isPlayable);
    });
    // One unplayable stage discards the whole list, not just its set. The defaults are read
    // without this check.
    return isWhole ? given : std::vector<DefaultQueueWithId>();
  };
  sets = readWhole(remote);
  if (sets.empty()) sets = Read(defaults);
  for (const DefaultQueueWithId& replacing : readWhole(overrides)) {
    const auto same =
        std::find_if(sets.begin(), sets.end(), [&](const auto& set) { return set.id == replacing.id; });
    // An override whose id matches no set is ignored, so overrides never add sets.
    if (same != sets.end()) *same = replacing;
  }
}

int MiniGameStageSets::SetIndex(int cycle) const {
  // With three sets, cycle 3 gives index 2 and cycle 4 gives 3 % 3 = 0. Cycles below 1 count as
  // the first.
  return sets.empty() ? 0 : std::max(cycle - 1, 0) % static_cast<int>(sets.size());
}

const std::vector<std::string>& MiniGameStageSets::Stages(int cycle) const {
  static const std::vector<std::string> none;
  return sets.empty() ? none : sets[static_cast<std::size_t>(SetIndex(cycle))].queue;
}

std::string MiniGameStageSets::SetId(int cycle) const {
  return sets.empty() ? "" : sets[static_cast<std::size_t>(SetIndex(cycle))].id;
}

int MiniGameStageSets::StageCount(int cycle) const { return static_cast<int>(Stages(cycle).size()); }

std::string MiniGameStageSets::StageId(int cycle, int stage) const {
  const auto& stages = Stages(cycle);
  if (stages.empty()) return "";
  return stages[stage >= 0 && stage < StageCount(cycle) ? static_cast<std::size_t>(stage) : 0];
}

}  // namespace Game
