/*
 * Fades a canvas group in after a delay, and makes it interactable only when the fade completes.
 */
#include "ui/widgets/no_thanks_button.h"

#include "engine/canvas/canvas_group.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(NoThanksButton)

void NoThanksButton::OnEnable() {
  if (playFadeInOnEnable) PlayFadeIn();
}

void NoThanksButton::Hide() {
  // Goes by the component's own duration, not by one given to PlayFadeIn; at 0 or less the group
  // keeps its alpha and can be used at once.
  if (fadeInDuration <= 0) return;
  parentCanvasGroup->alpha = 0;
  parentCanvasGroup->SetInteractable(false);
}

void NoThanksButton::PlayFadeIn(float delay, float duration) {
  // An earlier fade must not complete during the new one, or the group would be interactable too
  // soon.
  fadeIn.Kill();
  Hide();
  fadeIn = Engine::FadeTo(*parentCanvasGroup, 1, duration);
  fadeIn.SetEase(Engine::Ease::Linear).SetDelay(delay).OnComplete([group = parentCanvasGroup] {
    group->SetInteractable(true);
  });
}

}  // namespace UI
