/*
 * Shows progress as a filled image with dash marks laid over it. SetDashBar scales the dash tile
 * so that the marks fit the step count and keeps that count, which UpdateProgressBar later divides
 * by. Both fill setters kill a running fill first, so that an old tween can't overwrite the new
 * amount.
 */
#include "ui/widgets/dashed_progress_bar.h"

#include <algorithm>

#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(DashedProgressBar)

float DashedProgressBar::ShareOf(int progress, int count) const {
  return count > 0 ? std::clamp(static_cast<float>(progress) / static_cast<float>(count), 0.f, 1.f) : 0;
}

void DashedProgressBar::SetDashBar(int count, int progressIndex) {
  dashCount = count;
  if (const Engine::SpriteRef dash = dashedLineImage->GetSprite()) {
    const Engine::Vec2 whole = fillImage->Self().Size() / dash->Size();
    // With 5 steps the bar is 4.85 tiles long, so the dash at the last tile's end falls outside.
    // The floor of 0.5 keeps the divisor above zero for a count of 0.
    const float shown = std::max(static_cast<float>(count) - multiplierOffsetToNotShowLastDash, 0.5f);
    (isHorizontal ? dashedLineImage->tileScale.x : dashedLineImage->tileScale.y) =
        (isHorizontal ? whole.x : whole.y) / shown;
  }
  UpdateProgressBar(progressIndex);
}

void DashedProgressBar::UpdateProgressBar(int progressIndex) {
  filling.Kill();
  fillImage->fillAmount = ShareOf(progressIndex, dashCount);
}

void DashedProgressBar::SetDashBarWithAnimation(int stageCountToComplete, int currentCompletedProgress) {
  filling.Kill();
  const float share = ShareOf(currentCompletedProgress, stageCountToComplete);
  filling = Engine::Animate(*fillImage, fillImage->fillAmount, share, 0.35f);
  filling.SetEase(Engine::Ease::InOutSine);
}

}  // namespace UI
