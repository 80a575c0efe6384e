/*
 * Writes a countdown into the text on the same object and can pulse its colour and size near the
 * end. Creation keeps the text's colour and scale as the state of rest, and each warning is
 * blended from these, so pulses don't add up. If there is no text, creation logs an error and
 * later updates do nothing.
 */
#include "ui/widgets/countdown_text_widget.h"

#include "engine/canvas/text.h"
#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

using namespace Engine;

COMPONENT(CountdownTextWidget)

void CountdownTextWidget::OnCreate() {
  text = Self().Get<Text>();
  if (!text) return Log::Error("A countdown needs a text beside it: " + Self().Name());
  originalColor = text->color;
  originalScale = Self().LocalScale();
  text->SetText(Written(0));
}

void CountdownTextWidget::ShowTime(float secondsLeft) {
  if (!text) return;
  // The text changes just with a new second, while the warning below follows every call to stay
  // smooth.
  if (int seconds; TakeNewSeconds(secondsLeft, seconds)) text->SetText(Written(seconds));
  if (useWarning) ShowWarning(secondsLeft);
}

void CountdownTextWidget::ShowWarning(float secondsLeft) {
  const float warning = secondsLeft > warningDuration ? 0 : Pulse(secondsLeft);
  text->color = Lerp(originalColor, warningColor, warning);
  // At the very end only the colour stays.
  Self().SetLocalScale(originalScale * Lerp(1, warningScale, secondsLeft > 0 ? warning : 0));
}

std::string CountdownTextWidget::Written(int seconds) const {
  switch (timerFormat) {
    case TimerFormat::SecondMinDigit:
      return Format("{0}", seconds);
    case TimerFormat::SecondTwoDigit:
      return Format("{0:D2}", seconds);
    case TimerFormat::SecondThreeDigit:
      return Format("{0:D3}", seconds);
    case TimerFormat::MinuteMinDigitSecondTwoDigit:
      // Minutes aren't carried into hours: 125 seconds read 2:05, and 3725 read 62:05.
      return Format("{0}:{1:D2}", seconds / 60, seconds % 60);
    case TimerFormat::MinuteTwoDigitSecondTwoDigit:
      return Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
  }
  // Reached only by a value outside the enum; a new format needs a case above, or its text is
  // empty.
  return {};
}

}  // namespace UI
