#include "ui/widgets/custom_toggle.h"

#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(CustomToggle)

void CustomToggle::OnAttach() { Listen(Changed, &CustomToggle::OnToggleChanged); }

void CustomToggle::OnEnable() {
  Toggle::OnEnable();
  // It may have been switched silently meanwhile.
  if (circleTransform) circleTransform->SetAnchoredPosition({KnobX(), circleTransform->AnchoredPosition().y});
}

void CustomToggle::OnToggleChanged(bool isOn) {
  Game::PlaySound(isOn ? toggleOnSound : toggleOffSound);
  if (shouldPlayHaptic) Game::HapticHelper::Play(Game::HapticType::SoftImpact);
  if (!circleTransform) return;
  circleMovement.Complete();
  circleMovement = Engine::AnchorTo(*circleTransform, {KnobX(), circleTransform->AnchoredPosition().y}, 0.2f);
  circleMovement.SetEase(Engine::Ease::OutSine);
}

}  // namespace UI
