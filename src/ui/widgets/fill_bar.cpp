/*
 * Shows finished steps by the width of an object, with a text that is worked out again from that
 * width. Init must come first, since it sets the width per step on which the other calls rely.
 * Instant and animated changes both end in SetWidth, so the text counts along while the bar moves.
 */
#include "ui/widgets/fill_bar.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(FillBar)

void FillBar::Init(int steps) {
  filling.Kill();
  unitCount = std::max(0, steps);
  // A later Init may find the bar partly filled, so the largest width seen so far counts as full.
  fullWidth = std::max(fullWidth, fillBar->Size().x);
  // A full width of 300 and an empty one of 50 leave 50 for each of 5 steps; 3 steps are then 200
  // wide.
  widthPerUnit = unitCount > 0 ? (fullWidth - minFillBarWidth) / static_cast<float>(unitCount) : 0;
  SetWidth(minFillBarWidth);
}

int FillBar::CurrentFillUnit() const {
  if (widthPerUnit <= 0) return 0;
  // Rounds to the nearest step: in that example a width of 170 is 2.4 steps and counts as 2.
  return static_cast<int>(std::nearbyint((fillBar->Size().x - minFillBarWidth) / widthPerUnit));
}

void FillBar::SetWidth(float to) {
  fillBar->SetSize({to, fillBar->Size().y});
  if (!progressText) return;
  const int units = CurrentFillUnit();
  if (displayMode == ProgressDisplayMode::Fraction)
    return progressText->SetText(std::to_string(units) + "/" + std::to_string(unitCount));
  const double part = unitCount > 0 ? 100.0 * units / unitCount : 0;
  progressText->SetText(std::to_string(static_cast<int>(std::nearbyint(part))) + "%");
}

void FillBar::SetDisplayMode(ProgressDisplayMode to) {
  displayMode = to;
  SetWidth(fillBar->Size().x);
}

void FillBar::InstantFillBar(int units) {
  // For 0 or less, neither the width nor a running animation is touched.
  if (units <= 0) return;
  filling.Kill();
  SetWidth(WidthFor(units));
}

void FillBar::AnimateFillBar(int units, float delay, Engine::Ease ease, std::function<void()> completed) {
  if (units > 0) filling.Kill();
  Animate(units, delay, ease, std::move(completed));
}

void FillBar::AnimateFillBarFromTo(int from, int to, float delay, Engine::Ease ease,
                                   std::function<void()> completed) {
  InstantFillBar(from);
  Animate(to, delay, ease, std::move(completed));
}

void FillBar::Animate(int to, float delay, Engine::Ease ease, std::function<void()> completed) {
  filling = Engine::Animate(*this, fillBar->Size().x, WidthFor(to), duration,
                            [this](double width) { SetWidth(static_cast<float>(width)); });
  filling.SetEase(ease).SetDelay(delay);
  if (completed) filling.OnComplete(std::move(completed));
}

}  // namespace UI
