#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
class Slider;
}  // namespace Engine

namespace UI {

class CustomButton;

/// Brings the board nearer, from 0 for all of it to 1. Faint until it is used; where two fingers can do the same it
/// only comes to show what they did.
class ZoomSlide : public Engine::Component {
 public:
  void EnableSlider(float initialValue);
  void DisableSlider();

 protected:
  void OnCreate() override;

 private:
  /// The mouse wheel, over the board or the slider.
  void OnUpdate() override;
  void OnValueChanged(float value);
  void OnPinched(float value);
  void ZoomIn();
  void ZoomOut();
  void Flash();
  void FadeOutLater();
  /// The slider goes altogether.
  void HideLater();

  Engine::Ref<Engine::Slider> zoomSlider;
  Engine::Ref<Engine::CanvasGroup> canvasGroup, sliderRootCanvasGroup;
  Engine::Ref<CustomButton> zoomInButton, zoomOutButton;
  float fadeOutAlpha = 0.35f, fadeInAlpha = 0.65f;

  Engine::Tween fadeTween;
  bool isSliderUsed = false;
  BOOST_DESCRIBE_CLASS(ZoomSlide, (), (), (),
                       (zoomSlider, canvasGroup, sliderRootCanvasGroup, zoomInButton, zoomOutButton, fadeOutAlpha,
                        fadeInAlpha))
};

}  // namespace UI
