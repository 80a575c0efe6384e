/*
 * Draws a countdown as a fill that empties and a number of seconds, with a pulse of colour near
 * the end if wanted. The colours found at creation are kept, because each warning blends from them
 * and not from the colour of the moment.
 */
#include "ui/widgets/countdown_clock_timer.h"

#include <algorithm>

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/log.h"
#include "engine/data/register.h"

namespace UI {

using namespace Engine;

COMPONENT(CountdownClockTimer)

void CountdownClockTimer::OnCreate() {
  if (fillImage) {
    originalFillColor = fillImage->color;
    fillImage->fillAmount = 0;
  }
  if (timerText) originalTextColor = timerText->color;
  ApplyTimeFormat(0);
}

void CountdownClockTimer::ShowTime(float secondsLeft) {
  // The tiny least duration avoids a division by zero. With 3 of 12 seconds left the fill is 0.25.
  if (fillImage) fillImage->fillAmount = std::clamp(TimeLeft() / std::max(DurationInSeconds(), 1e-6f), 0.f, 1.f);
  ApplyTimeFormat(secondsLeft);
  if (useWarning) ApplyWarning(secondsLeft);
}

void CountdownClockTimer::ApplyTimeFormat(float secondsLeft) {
  // In the order of `TimerFormat`, whose value is the index: seven seconds read 7, 07 or 007.
  constexpr const char* formats[] = {"{0}", "{0:D2}", "{0:D3}"};
  int seconds;
  if (TakeNewSeconds(secondsLeft, seconds) && timerText)
    timerText->SetText(Format(formats[static_cast<int>(timerFormat)], seconds));
}

void CountdownClockTimer::ApplyWarning(float secondsLeft) {
  // Outside the warning time the blend is 0, which brings the original colours back if the
  // countdown gains time again.
  const float warning = secondsLeft > warningDuration ? 0 : Pulse(secondsLeft);
  if (timerText) timerText->color = Lerp(originalTextColor, warningColor, warning);
  if (fillImage) fillImage->color = Lerp(originalFillColor, warningColor, warning);
}

}  // namespace UI
