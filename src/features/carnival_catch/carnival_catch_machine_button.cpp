/*
 * Answers a tap with a light haptic and a short squeeze, then tells whoever listens to Pressed.
 */
#include "features/carnival_catch/carnival_catch_machine_button.h"

#include "app/haptic_helper.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"

namespace Game {

COMPONENT(CarnivalCatchMachineButton)

void CarnivalCatchMachineButton::OnTapped() {
  HapticHelper::Play(HapticType::LightImpact);
  // A tap can come in the middle of the last squeeze. Without the reset, the way back would end at
  // that squeezed size.
  pressAnimationTween.Kill();
  Self().SetLocalScale({1, 1, 1});
  pressAnimationTween = Engine::ScaleTo(Self(), {0.97f, 0.9f, 1}, 0.08f)
                            .SetEase(Engine::Ease::OutSine)
                            .SetLoops(2, Engine::Loop::Yoyo);
  Pressed();
}

void CarnivalCatchMachineButton::Show(int sprite, std::string_view style) {
  buttonRenderer->sprite = sprites.at(static_cast<std::size_t>(sprite));
  buttonText->SetStyle(style);
}

}  // namespace Game
