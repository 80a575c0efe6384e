/*
 * Declares a countdown that shows its time as a fill and a number. It takes the time through its
 * override of `ShowTime`, which hands it on to one helper for the digits and one for the warning
 * colour.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/core/geometry.h"
#include "ui/widgets/seconds_countdown.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// A clock that drains while its seconds run down. The game itself doesn't use it.
class CountdownClockTimer : public SecondsCountdown {
 public:
  // The order matters: the values index the format strings in `ApplyTimeFormat`, so a new one
  // needs its string at the same place there.
  enum class TimerFormat { SecondMinDigit, SecondTwoDigit, SecondThreeDigit };
  BOOST_DESCRIBE_NESTED_ENUM(TimerFormat, SecondMinDigit, SecondTwoDigit, SecondThreeDigit)

 protected:
  void OnCreate() override;
  void ShowTime(float secondsLeft) override;

 private:
  void ApplyTimeFormat(float secondsLeft);
  void ApplyWarning(float secondsLeft);

  Engine::Ref<Engine::Image> fillImage;
  Engine::Ref<Engine::Text> timerText;
  TimerFormat timerFormat = TimerFormat::SecondMinDigit;
  bool useWarning = false;
  // In seconds before the end, and without effect unless `useWarning` is set.
  float warningDuration = 3;
  Engine::Color warningColor{1, 0, 0, 1};

  // Taken in `OnCreate`. With the warning on, a colour that other code sets later is overwritten
  // by a blend from these.
  Engine::Color originalFillColor, originalTextColor;
  BOOST_DESCRIBE_CLASS(CountdownClockTimer, (), (), (),
                       (fillImage, timerText, timerFormat, useWarning, warningDuration, warningColor))
};

}  // namespace UI
