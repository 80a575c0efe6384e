#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
}

namespace UI {

/// Lets the way out of an offer appear late, so that the offer is read first. It can't be used before it is wholly
/// there. Its template is `widgets/no_thanks_button`.
class NoThanksButton : public Engine::Component {
 public:
  void PlayFadeIn() { PlayFadeIn(fadeInDelay, fadeInDuration); }
  void PlayFadeIn(float delay, float duration);

 protected:
  void OnCreate() override { Hide(); }
  void OnEnable() override;

 private:
  void Hide();

  Engine::Ref<Engine::CanvasGroup> parentCanvasGroup;
  bool playFadeInOnEnable = false;
  float fadeInDelay = 1, fadeInDuration = 1;

  Engine::Tween fadeIn;
  BOOST_DESCRIBE_CLASS(NoThanksButton, (), (), (),
                       (parentCanvasGroup, playFadeInOnEnable, fadeInDelay, fadeInDuration))
};

}  // namespace UI
