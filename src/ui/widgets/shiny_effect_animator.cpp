/*
 * Sweeps the image's shine from 0 to 1 in a sequence, once or in a loop with rests; stopping it
 * writes -1.
 */
#include "ui/widgets/shiny_effect_animator.h"

#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(ShinyEffectAnimator)

void ShinyEffectAnimator::OnEnable() {
  if (playOnEnable) Play();
}

void ShinyEffectAnimator::Play(bool forceRestart) {
  auto* image = Self().Get<Engine::Image>();
  // Unless forced, a call during the sequence is ignored, rests included, so its delay doesn't
  // begin anew.
  if (!image || (IsPlaying() && !forceRestart)) return;
  Stop();
  Engine::Sequence all;
  all.Append(Engine::Animate(*image, image->look.shine, 1, duration).From(0).SetEase(Engine::Ease::Linear));
  // By default a round takes 1.5 + 2 = 3.5 seconds, after a first delay of 1.
  all.Wait(loop ? loopDelay : 0).SetLoops(loop ? -1 : 1).SetDelay(delay);
  sweeps = all;
}

void ShinyEffectAnimator::Stop() {
  sweeps.Kill();
  if (auto* image = Self().Get<Engine::Image>()) image->look.shine = -1;
}

}  // namespace UI
