#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace UI {

/// Drifts evenly, for ever.
class Movement : public Engine::Component {
 private:
  void OnUpdate() override;

  /// Units of the world a second.
  Engine::Vec2 movementVector;
  BOOST_DESCRIBE_CLASS(Movement, (), (), (), (movementVector))
};

}  // namespace UI
