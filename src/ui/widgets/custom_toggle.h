#pragma once

#include "app/sounds.h"
#include "engine/canvas/toggle.h"

namespace Engine {
class Image;
}

namespace UI {

/// The game's toggle: it is heard and felt, and its knob slides over.
class CustomToggle : public Engine::Toggle {
 protected:
  void OnAttach() override;
  void ShowState() override;

 private:
  void OnToggleChanged(bool isOn);
  Engine::Vec2 KnobPlace(bool isOn) const;

  Game::AudioEnum toggleOnSound = Game::AudioEnum::Click, toggleOffSound = Game::AudioEnum::Unclick;
  bool shouldPlayHaptic = true;
  /// Fades in over what lies behind it.
  Engine::Ref<Engine::Image> backgroundImage;
  Engine::Ref<Engine::Object> circleTransform;
  float circleOffPositionX = 0, circleOnPositionX = 0;

  Engine::Tween circleMovement;
  BOOST_DESCRIBE_CLASS(CustomToggle, (Engine::Toggle), (), (),
                       (toggleOnSound, toggleOffSound, shouldPlayHaptic, backgroundImage, circleTransform,
                        circleOffPositionX, circleOnPositionX))
};

}  // namespace UI
