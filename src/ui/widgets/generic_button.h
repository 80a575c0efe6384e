#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/button.h"
#include "engine/core/object.h"
#include "engine/core/signal.h"

namespace UI {

/// Which `GenericButton` was clicked, by its id.
struct OnGenericButtonClicked : Engine::Signal<std::string> {};

/// A plain button that tells everybody of its clicks, for screens that come from data and have no class of their
/// own. The game itself has none.
class GenericButton : public Engine::Button {
 protected:
  void OnAttach() override;
  void OnCreate() override { originalScale = Self().LocalScale(); }
  /// It has a movement of its own.
  void OnStateChanged(State) override {}

 private:
  void OnUpdate() override;

  std::string buttonId;
  /// How small it gets while it is held, and how fast: the part of the way that it would go in a second.
  float pressScaleFactor = 0.92f, scaleLerpTime = 20;

  Engine::Vec3 originalScale;
  float currentScaleFactor = 1;
  BOOST_DESCRIBE_CLASS(GenericButton, (Engine::Button), (), (), (buttonId, pressScaleFactor, scaleLerpTime))
};

}  // namespace UI
