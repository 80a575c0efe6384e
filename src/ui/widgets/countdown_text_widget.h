/*
 * Declares a countdown for the text on its own object, in seconds or minutes. `ShowTime` passes
 * new seconds through `Written` and the exact time to `ShowWarning`.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/core/geometry.h"
#include "ui/widgets/seconds_countdown.h"

namespace Engine {
class Text;
}

namespace UI {

/// Seconds or minutes in the text beside it; near the end it can swell and redden with every second.
class CountdownTextWidget : public SecondsCountdown {
 public:
  enum class TimerFormat {
    SecondMinDigit,
    SecondTwoDigit,
    SecondThreeDigit,
    MinuteMinDigitSecondTwoDigit,
    MinuteTwoDigitSecondTwoDigit
  };
  // Each enumerator has to be repeated here, or reflection doesn't know it.
  BOOST_DESCRIBE_NESTED_ENUM(TimerFormat, SecondMinDigit, SecondTwoDigit, SecondThreeDigit,
                             MinuteMinDigitSecondTwoDigit, MinuteTwoDigitSecondTwoDigit)

 protected:
  void OnCreate() override;
  void ShowTime(float secondsLeft) override;

 private:
  void ShowWarning(float secondsLeft);
  std::string Written(int seconds) const;

  TimerFormat timerFormat = TimerFormat::SecondMinDigit;
  bool useWarning = false;
  // The scale is a factor on the original size: 1.4 at the height of a pulse, 1.2 halfway.
  float warningDuration = 3, warningScale = 1.4f;
  Engine::Color warningColor{1, 0, 0, 1};

  // Found in `OnCreate`, not set from data; it stays empty when the object has no text.
  Engine::Ref<Engine::Text> text;
  Engine::Color originalColor;
  // The size is multiplied from this one each time, so an object that was scaled before keeps its
  // proportions.
  Engine::Vec3 originalScale;
  BOOST_DESCRIBE_CLASS(CountdownTextWidget, (), (), (),
                       (timerFormat, useWarning, warningDuration, warningScale, warningColor))
};

}  // namespace UI
