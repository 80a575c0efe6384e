/*
 * Fills an image to a share of the whole, at once or at a steady speed. SetFill stores the target,
 * OnLateUpdate moves towards it, and UpdateFill changes picture, text and colour together. The
 * event is raised only by the timed way.
 */
#include "ui/widgets/generic_progress_bar.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(GenericProgressBar)

namespace {

// The tolerance is relative to the larger value, so next to 0 only 0 itself is near.
bool IsNear(float a, float b) { return std::abs(a - b) <= 1e-6f * std::max(std::abs(a), std::abs(b)); }

}  // namespace

void GenericProgressBar::OnCreate() {
  target = FillAmount();
  UpdateFill(target);
}

float GenericProgressBar::FillAmount() const { return fillImage->fillAmount; }

void GenericProgressBar::SetFill(float fillAmount, bool instant, std::string_view percentageText) {
  // Both must match: a moving bar may just be passing the wanted value on its way to another
  // target.
  if (IsNear(fillAmount, FillAmount()) && IsNear(fillAmount, target)) return;
  target = std::clamp(fillAmount, 0.f, 1.f);
  customText = percentageText;
  if (!useTimedFill || instant) UpdateFill(target);
}

void GenericProgressBar::UpdateFill(float to) {
  fillImage->fillAmount = std::clamp(to, 0.f, 1.f);
  // What was rounded on its way here must not lose a percent.
  const int percent = static_cast<int>(FillAmount() * 100 + 1e-4f);
  if (progressText) progressText->SetText(customText.empty() ? std::to_string(percent) + "%" : customText);
  if (useDynamicColoring) fillImage->color = Lerp(startDynamicColor, endDynamicColor, FillAmount());
}

void GenericProgressBar::OnLateUpdate() {
  const float way = target - FillAmount();
  if (!useTimedFill || IsNear(target, FillAmount())) return;
  const float step = timedFillSpeed * Engine::Time::Delta();
  // At speed 1 and 0.016 seconds a frame, 0.4 becomes 0.416 on the way to 0.6. The last step lands
  // on the target itself, so the event comes once.
  UpdateFill(std::abs(way) <= step ? target : FillAmount() + std::copysign(step, way));
  if (IsNear(target, FillAmount())) OnTimedFillFinished();
}

}  // namespace UI
