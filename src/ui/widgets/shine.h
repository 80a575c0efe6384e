#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Engine {
class Image;
class Selectable;
}  // namespace Engine

namespace UI {

/// A band of light that crosses the image beside it again and again. On a button it rests while that can't be used.
class Shine : public Engine::Component {
 public:
  void StartShine();
  void StopShine();
  /// Whether it may shine at all.
  void ToggleShine(bool on);

 protected:
  void OnEnable() override;
  void OnDisable() override { StopShine(); }

 private:
  void OnUpdate() override;

  bool shineEnabled = true, playOnEnable = true;
  /// Crossings a second.
  float shinyEffectSpeed = 0.5f;

  Engine::Ref<Engine::Image> image;
  Engine::Ref<Engine::Selectable> control;
  float location = 0;
  bool isShining = false;
  BOOST_DESCRIBE_CLASS(Shine, (), (), (), (shineEnabled, playOnEnable, shinyEffectSpeed))
};

}  // namespace UI
