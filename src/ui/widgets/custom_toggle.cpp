/*
 * Gives the engine's toggle a knob that slides, a sound and a haptic. `ShowState` puts the knob in
 * place at once, while a change slides it over from the opposite side. Both share one tween, which
 * `ShowState` kills so that it can't carry the knob away again.
 */
#include "ui/widgets/custom_toggle.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(CustomToggle)

void CustomToggle::OnAttach() { Listen(Changed, &CustomToggle::OnToggleChanged); }

Engine::Vec2 CustomToggle::KnobPlace(bool isOn) const {
  // Only x depends on the state; y is the knob's own. Callers check first that there is a knob.
  return {isOn ? circleOnPositionX : circleOffPositionX, circleTransform->AnchoredPosition().y};
}

void CustomToggle::ShowState() {
  Toggle::ShowState();
  circleMovement.Kill();
  if (circleTransform) circleTransform->SetAnchoredPosition(KnobPlace(IsOn()));
}

void CustomToggle::OnToggleChanged(bool isOn) {
  Game::PlaySound(isOn ? toggleOnSound : toggleOffSound);
  if (shouldPlayHaptic) Game::HapticHelper::Play(Game::HapticType::SoftImpact);
  constexpr float Seconds = 0.2f;
  if (backgroundImage && backgroundImage->Self().IsActive()) Engine::FadeTo(*backgroundImage, 1, Seconds).From(0);
  if (!circleTransform) return;
  circleMovement = Engine::AnchorTo(*circleTransform, KnobPlace(isOn), Seconds);
  // Starts from the opposite place whatever the knob's position, so the slide is seen even if the
  // knob already stands at its goal.
  circleMovement.From(KnobPlace(!isOn)).SetEase(Engine::Ease::OutSine);
}

}  // namespace UI
