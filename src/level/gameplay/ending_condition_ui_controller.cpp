/*
 * Copies a counter's values and follows its updates, storing the new values before ChangeProgress
 * gets them together with the previous one.
 */
#include "level/gameplay/ending_condition_ui_controller.h"

#include "engine/data/register.h"
#include "level/core/ending_conditions.h"

namespace UI {

RECORD(EndingConditionUIController)

void EndingConditionUIController::SetProperties(Game::LevelEndConditionChecker& checker, bool, bool) {
  // Otherwise the former counter would go on changing these values.
  following.Disconnect();
  current = checker.Current();
  start = checker.StartValue();
  following = Listen(checker.OnCurrentUpdated, [this](int to, int startValue) {
    const int previous = current;
    current = to;
    start = startValue;
    ChangeProgress(to, startValue, previous);
  });
}

}  // namespace UI
