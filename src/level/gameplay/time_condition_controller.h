#pragma once

#include <string>

#include "level/gameplay/ending_condition_ui_controller.h"

namespace Engine {
class Text;
}

namespace UI {

/// The time that is left.
class TimeConditionController : public EndingConditionUIController {
 public:
  void SetProperties(Game::LevelEndConditionChecker& checker, bool isExtraLifeActive,
                     bool dontShowStartProcess) override;
  /// "01:15", "01:02:05", and "1d 2h" from a day on.
  static std::string GetTimeText(int seconds);

 protected:
  void ChangeProgress(int to, int startValue, int previous) override;

 private:
  Engine::Ref<Engine::Text> countdownClockText;
  /// The last ones.
  int heardSeconds = 10;
  BOOST_DESCRIBE_CLASS(TimeConditionController, (EndingConditionUIController), (), (),
                       (countdownClockText, heardSeconds))
};

}  // namespace UI
