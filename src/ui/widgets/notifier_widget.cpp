/*
 * Swings the object to both sides and upright again, then waits and repeats until it is stopped or
 * disabled.
 */
#include "ui/widgets/notifier_widget.h"

#include "engine/core/random.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(NotifierWidget)

using Engine::Ease;
using Engine::RotateTo;

void NotifierWidget::OnEnable() {
  if (autoPlayOnEnable) Play();
}

void NotifierWidget::Play() {
  // A second call lets the running wobble go on undisturbed.
  if (wobble.IsRunning()) return;
  Engine::Sequence swings;
  swings.Append(RotateTo(Self(), rotationAngle, duration).SetEase(Ease::InOutSine));
  // Three loops there and back go to -15, 15 and -15 degrees. With the first swing and the last
  // that makes five, or 0.5 seconds by default.
  swings.Append(
      RotateTo(Self(), -rotationAngle, duration).SetEase(Ease::InOutSine).SetLoops(3, Engine::Loop::Yoyo));
  swings.Append(RotateTo(Self(), 0, duration).SetEase(Ease::InOutSine));
  swings.SetEase(Ease::OutSine);
  Engine::Sequence all;
  all.Append(swings).Wait(loopDelay).SetLoops(-1).SetDelay(Engine::Random::Shared().Range(0.f, loopDelay));
  wobble = all;
}

void NotifierWidget::Stop() {
  // Without a running wobble the rotation is left alone, whoever set it.
  if (!wobble.IsRunning()) return;
  wobble.Kill();
  Self().SetRotation(0);
}

}  // namespace UI
