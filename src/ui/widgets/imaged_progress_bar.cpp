/*
 * Sets how much of an image is filled, at once or by a tween that starts from the amount shown
 * now; a new call replaces a running tween.
 */
#include "ui/widgets/imaged_progress_bar.h"

#include <algorithm>

#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ImagedProgressBar)

void ImagedProgressBar::SetFill(float fillTarget, bool isInstant) {
  filling.Kill();
  fillTarget = std::clamp(fillTarget, 0.f, 1.f);
  if (isInstant) {
    image->fillAmount = fillTarget;
    return;
  }
  filling = Engine::Animate(*image, image->fillAmount, fillTarget, duration);
  filling.SetEase(ease);
}

}  // namespace UI
