#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/signal.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
}

namespace UI {

/// The level grows dark, or clears again.
struct OnBlackScreenStatusChange : Engine::Signal<bool> {};

/// Veils what can't be used while a booster waits for its target, and holds touches back from it.
class BlackScreenUI : public Engine::Component {
 public:
  void Open();
  void Close();

 protected:
  void OnCreate() override;

 private:
  void Fade(float alpha);

  Engine::Ref<Engine::Image> blackScreen;
  /// The template's.
  float openAlpha = 0;
  Engine::Tween fade;
  BOOST_DESCRIBE_CLASS(BlackScreenUI, (), (), (), (blackScreen))
};

}  // namespace UI
