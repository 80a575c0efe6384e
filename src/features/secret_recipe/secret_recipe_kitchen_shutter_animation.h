#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/object.h"

namespace Engine {
class ClipPlayer;
class Text;
}  // namespace Engine

namespace Game {

/// The shutter that rolls down before the kitchen, with the number of the next recipe on its sign.
class SecretRecipeKitchenShutterAnimation : public Engine::Component {
 public:
  /// Nothing is seen of the kitchen.
  Engine::Event<> Closed;

  /// In world units.
  void Fit(float screenWidth);
  void PlayShutterAnimation(int nextStage);
  /// Faster from here on.
  void Hurry();
  void Halt();

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::ClipPlayer> player;
  Engine::Ref<Engine::Object> shutterVisualBase;
  Engine::Ref<Engine::Text> openText, recipeText;

  int soundId = -1;
  BOOST_DESCRIBE_CLASS(SecretRecipeKitchenShutterAnimation, (), (), (),
                       (player, shutterVisualBase, openText, recipeText))
};

}  // namespace Game
