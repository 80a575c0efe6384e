/*
 * Counts lives, seconds or characters towards a target and works out when a level is over. The
 * controller builds one checker per condition, finds the one meant by id and type, and hands the
 * change to it. The checker clamps the value and sends its events, which the controller passes on
 * to its own listeners. The result isn't pushed: IsCheckersFinishesGame derives it from the
 * counters when asked.
 */
#include "level/core/ending_conditions.h"

#include <algorithm>

namespace Game {

// A missing value counts as 0. With a value of 5, an Increasing counter runs from 0 to 5 and a
// Decreasing one from 5 to 0.
LevelEndConditionChecker::LevelEndConditionChecker(const LevelEndingConditionData& data) : data(data) {
  const int value = data.value.value_or(0);
  if (data.progressType == ProgressType::Increasing)
    target = value;
  else
    current = startValue = value;
}

// Stops an overshoot at the target: 4 of 5 plus 3 gives 5, so the test for equality in IsEnded
// can't be jumped over.
int LevelEndConditionChecker::GetValidCurrent(int value) const {
  return data.progressType == ProgressType::Increasing ? std::min(value, target) : std::max(value, target);
}

void LevelEndConditionChecker::UpdateCurrent(int amount) {
  SetCurrent(data.progressType == ProgressType::Increasing ? current + amount : current - amount);
}

void LevelEndConditionChecker::SetCurrent(int value, bool force) {
  if (IsEnded() && !force) return;
  changed = true;
  current = GetValidCurrent(value);
  // Widens the shown range if needed: 3 lives raised to 5 make the start value 5 too.
  if (current != target) UpdateStartValue(startValue, true);
  // IsEnded already holds here if the target is reached, so a listener can ask for the level's
  // result before OnReachedTarget fires.
  OnCurrentUpdated(current, startValue, force);
  if (current == target) OnReachedTarget(data.resultReachType);
}

void LevelEndConditionChecker::UpdateStartValue(int value, bool force) {
  if (IsEnded() && !force) return;
  startValue = data.progressType == ProgressType::Increasing ? std::min(current, value) : std::max(current, value);
}

LevelEndConditionCheckerController::LevelEndConditionCheckerController(
    const std::vector<LevelEndingConditionData>& conditions) {
  for (const auto& condition : conditions) {
    // The lambda below refers to the checker, which keeps its address while the vector grows
    // because it is allocated on its own.
    auto& checker = *checkers.emplace_back(std::make_unique<LevelEndConditionChecker>(condition));
    listener.Listen(checker.OnCurrentUpdated,
                    [this, &checker](int, int, bool forced) { OnCheckerUpdated(checker, forced); });
  }
}

LevelEndConditionChecker* LevelEndConditionCheckerController::GetChecker(LevelEndingCondition id, Type type) const {
  for (const auto& checker : checkers) {
    const LevelEndingConditionData& data = checker->Data();
    // A call without a type doesn't find a condition that has one. An untyped condition hides
    // typed ones of the same id behind it.
    if (data.conditionId == id && (!data.type || data.type == type)) return checker.get();
  }
  return nullptr;
}

void LevelEndConditionCheckerController::UpdateChecker(LevelEndingCondition id, Type type, int amount) {
  if (auto* checker = GetChecker(id, type)) checker->UpdateCurrent(amount);
}
void LevelEndConditionCheckerController::UpdateStartValue(LevelEndingCondition id, Type type, int value,
                                                          bool force) {
  if (auto* checker = GetChecker(id, type)) checker->UpdateStartValue(value, force);
}
void LevelEndConditionCheckerController::SetCheckerCurrent(LevelEndingCondition id, Type type, int value) {
  if (auto* checker = GetChecker(id, type)) checker->SetCurrent(value, true);
}
void LevelEndConditionCheckerController::SetCheckerTarget(LevelEndingCondition id, Type type, int value) {
  if (auto* checker = GetChecker(id, type)) checker->SetTarget(value);
}

std::optional<LevelEndConditionCheckerController::End> LevelEndConditionCheckerController::IsCheckersFinishesGame()
    const {
  // The list needs a Success counter: with none, `succeeded` stays true and the answer is a
  // success at once. Of several failed counters the last is named.
  bool failed = false, succeeded = true;
  LevelEndingCondition failing = LevelEndingCondition::None;
  for (const auto& checker : checkers) {
    const bool ended = checker->IsEnded();
    if (checker->Data().resultReachType == ReachResultType::Success) {
      succeeded = succeeded && ended;
    } else if (ended) {
      failed = true;
      failing = checker->Data().conditionId;
    }
  }
  if (!succeeded && !failed) return {};
  return End{succeeded, failing};
}

bool LevelEndConditionCheckerController::ContainsCondition(LevelEndingCondition id) const {
  return std::any_of(checkers.begin(), checkers.end(), [&](const auto& c) { return c->Data().conditionId == id; });
}

int LevelEndConditionCheckerController::GetCurrent(LevelEndingCondition id, Type type) const {
  const auto* checker = GetChecker(id, type);
  return checker ? checker->Current() : -1;
}

}  // namespace Game
