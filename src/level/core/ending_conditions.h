#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/core/owner.h"
#include "engine/data/named_enum.h"

namespace Game {

/// What can end a level. The values are the ids of the conditions in the level files.
NAMED_ENUM(LevelEndingCondition, None = 0, Life = 1, Time = 2, SeatedCharacter = 3)
enum class ReachResultType { Success = 0, Fail = 1 };
enum class ProgressType { Decreasing = 0, Increasing = 1 };

/// One condition: a counter that ends the level when it arrives.
struct LevelEndingConditionData {
  LevelEndingCondition conditionId = LevelEndingCondition::None;
  ReachResultType resultReachType = ReachResultType::Fail;
  ProgressType progressType = ProgressType::Decreasing;
  /// Lives, seconds or characters.
  std::optional<int> value;
  /// Tells several conditions of the same id apart; absent means any.
  std::optional<int> type;
};

/// The running counter of one condition.
class LevelEndConditionChecker {
 public:
  explicit LevelEndConditionChecker(const LevelEndingConditionData& data);

  int Target() const { return target; }
  int Current() const { return current; }
  /// The far end of the range seen so far: what is shown as the total.
  int StartValue() const { return startValue; }
  const LevelEndingConditionData& Data() const { return data; }
  /// Reached its target; never true before the first change.
  bool IsEnded() const { return changed && current == target; }

  void UpdateCurrent(int amount);
  /// An ended counter moves only when forced.
  void SetCurrent(int value, bool force = false);
  void UpdateStartValue(int value, bool force);
  void SetTarget(int value) { target = value; }
  int GetValidCurrent(int value) const;

  /// Current, start value, forced.
  Engine::Event<int, int, bool> OnCurrentUpdated;
  Engine::Event<ReachResultType> OnReachedTarget;

 private:
  LevelEndingConditionData data;
  int target = 0, current = 0, startValue = 0;
  bool changed = false;
};

/// All counters of a level.
///
/// Where an operation takes an id and a type it means the first counter that matches: the same id, and either
/// a condition without a type or an equal one.
class LevelEndConditionCheckerController {
 public:
  using Type = std::optional<int>;
  struct End {
    bool success;
    /// The condition that failed, also when the level succeeded in the same moment.
    LevelEndingCondition failing = LevelEndingCondition::None;
  };

  explicit LevelEndConditionCheckerController(const std::vector<LevelEndingConditionData>& conditions);

  void UpdateChecker(LevelEndingCondition id, Type type, int amount);
  void UpdateStartValue(LevelEndingCondition id, Type type, int value, bool force);
  /// Also moves a counter that has ended.
  void SetCheckerCurrent(LevelEndingCondition id, Type type, int value);
  void SetCheckerTarget(LevelEndingCondition id, Type type, int value);

  /// Whether the level is over: something failed, or everything succeeded; success goes first.
  std::optional<End> IsCheckersFinishesGame() const;
  bool ContainsCondition(LevelEndingCondition id) const;
  /// -1 without such a counter.
  int GetCurrent(LevelEndingCondition id, Type type = {}) const;
  LevelEndConditionChecker* GetChecker(LevelEndingCondition id, Type type = {}) const;
  const std::vector<std::unique_ptr<LevelEndConditionChecker>>& Checkers() const { return checkers; }

  /// Any counter moved; the flag tells whether by force.
  Engine::Event<const LevelEndConditionChecker&, bool> OnCheckerUpdated;

 private:
  std::vector<std::unique_ptr<LevelEndConditionChecker>> checkers;
  Engine::Owner listener;
};

}  // namespace Game
