#pragma once

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_input.h"

namespace Engine {
class SpriteRenderer;
class Text;
}  // namespace Engine

namespace Game {

/// A button of the machine itself. It gives way under the finger and tells `Pressed`.
class CarnivalCatchMachineButton : public Engine::Component, public IMiniGameTappable {
 public:
  Engine::Event<> Pressed;

  void OnTapped() override;
  /// One of its own pictures, and what is written on it.
  void Show(int sprite, std::string_view style);
  Engine::Text& Label() const { return *buttonText; }

 private:
  std::vector<Engine::SpriteRef> sprites;
  Engine::Ref<Engine::SpriteRenderer> buttonRenderer;
  Engine::Ref<Engine::Text> buttonText;
  Engine::Tween pressAnimationTween;
  BOOST_DESCRIBE_CLASS(CarnivalCatchMachineButton, (), (), (), (sprites, buttonRenderer, buttonText))
};

}  // namespace Game
