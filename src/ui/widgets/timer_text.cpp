/*
 * Counts down to a moment in a text label and tells listeners of each tick and of the end.
 * SetWaitUntil and the routine started in OnEnable both go through CheckComplete, which keeps the
 * completed flag and picks between the two texts and events. TimerWidget only hands calls down to
 * a TimerText and its events up.
 */
#include "ui/widgets/timer_text.h"

#include "app/localization_helper.h"
#include "engine/canvas/text.h"
#include "engine/core/clock.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"

namespace UI {

using namespace Engine;

COMPONENT(TimerText)
COMPONENT(TimerWidget)

void TimerText::OnCreate() { Listen<LocalizationUpdated>(&TimerText::OnLanguageChanged); }

void TimerText::OnEnable() { StartRoutine(Refresh()); }

Task<> TimerText::Refresh() {
  for (;;) {
    // Skipping a completed timer keeps OnComplete from being raised again every second; a later
    // moment given to SetWaitUntil clears the flag and the ticks resume.
    if (!completed) CheckComplete(IsTimeUp());
    co_await Seconds(1);
  }
}

void TimerText::SetWaitUntil(DateTime to) {
  waitUntil = to;
  CheckComplete(IsTimeUp());
}

TimeSpan TimerText::RemainingWaitTime() const {
  const DateTime::Kind kind = waitUntil.GetKind();
  const bool isUTC = kind == DateTime::Kind::Unspecified ? isUTCTimer : kind == DateTime::Kind::Utc;
  return waitUntil - (isUTC ? Clock::UtcNow() : Clock::Now());
}

void TimerText::ApplyColor(Color color) {
  if (Text* label = Label()) label->color = color;
}

void TimerText::CheckComplete(bool nowComplete) {
  completed = nowComplete;
  if (completed) {
    SetCompleteText();
    OnComplete();
    return;
  }
  if (Text* label = Label()) label->SetText(Game::ToTimerText(RemainingWaitTime()));
  OnTick();
}

void TimerText::SetCompleteText() {
  if (Text* label = Label())
    label->SetText(timerCompleteText.empty() ? Game::ToTimerText({}) : Localise(timerCompleteText));
}

void TimerText::OnLanguageChanged() {
  if (completed && useCompleteText) SetCompleteText();
}

Text* TimerText::Label() const { return Self().Get<Text>(); }

void TimerWidget::OnCreate() {
  if (!timerText) return;
  Listen(timerText->OnTick, [this] { OnTimerTick(); });
  Listen(timerText->OnComplete, [this] { OnTimerEnd(); });
}

void TimerWidget::SetWaitUntil(DateTime to) {
  if (timerText) timerText->SetWaitUntil(to);
}

// Belongs before SetWaitUntil, which shows the time at once; this alone doesn't redraw the label.
void TimerWidget::UseUTC() {
  if (timerText) timerText->SetIsUTCTimer(true);
}

}  // namespace UI
