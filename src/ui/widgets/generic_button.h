#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/button.h"
#include "engine/core/signal.h"

namespace UI {

/// Which `GenericButton` was clicked, by its id.
struct OnGenericButtonClicked : Engine::Signal<std::string> {};

/// A plain button that tells everybody of its clicks, for screens that come from data and have no class of their
/// own.
class GenericButton : public Engine::Button {
 protected:
  void OnAttach() override;

 private:
  std::string buttonId;
  BOOST_DESCRIBE_CLASS(GenericButton, (Engine::Button), (), (), (buttonId))
};

}  // namespace UI
