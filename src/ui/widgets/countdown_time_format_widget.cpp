/*
 * Rewrites the time left on every late update and tells once when the end has passed. Starting
 * sets the end and lifts the pause; passing the end sets the pause again, so each start gives at
 * most one event.
 */
#include "ui/widgets/countdown_time_format_widget.h"

#include <algorithm>

#include "engine/canvas/text.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "sdk/core/store_info.h"

namespace UI {

using namespace Engine;
using SDK::RepeatType;

COMPONENT(CountdownTimeFormatWidget)

void CountdownTimeFormatWidget::StartCountdown(DateTime end, RepeatType unit) {
  endTime = end;
  realTimeUnit = unit;
  isPaused = false;
}

void CountdownTimeFormatWidget::OnLateUpdate() {
  if (isPaused) return;
  const TimeSpan left = endTime - Clock::Now();
  // Held at zero for the text only; the real value below tells that the end has passed.
  const std::string text = BuildCountDownString(std::max(left, TimeSpan()), realTimeUnit);
  if (countdownText) countdownText->SetText(text);
  if (left.ticks >= 0) return;
  // Set before the event, so that a listener can start the next countdown from it.
  isPaused = true;
  OnCountdownFinished();
}

std::string CountdownTimeFormatWidget::BuildCountDownString(TimeSpan left, RepeatType unit) {
  if (unit == RepeatType::None) return {};
  std::string text;
  int days = left.WholeDays(), hours = left.HoursPart();
  const auto add = [&](int number) { text += Format("{0:D2}:", number); };
  // Relies on the order of `RepeatType`. Ten days, 3:12:05 read 01:03:03:12:05 by weeks,
  // 10:03:12:05 by days, and 243:12:05 for a unit below `Daily`.
  if (unit >= RepeatType::Weekly && days >= 7) {
    add(days / 7);
    days %= 7;
  }
  if (unit >= RepeatType::Daily && days >= 1)
    add(days);
  else
    hours += days * 24;
  // Zero hours are written only after a larger number: by days, one day and five minutes read
  // 01:00:05:00, five minutes alone 05:00.
  if (hours > 0 || !text.empty()) add(hours);
  return text + Format("{0:D2}:{1:D2}", left.MinutesPart(), left.SecondsPart());
}

}  // namespace UI
