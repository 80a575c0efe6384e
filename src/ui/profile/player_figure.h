#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// The player out in the town: the person whose portrait they wear, from head to lap. Cats, ducks and the like are
/// only known by their portrait. Stands beside the `Image` that shows it.
class PlayerFigure : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void Dress();
  BOOST_DESCRIBE_CLASS(PlayerFigure, (), (), (), ())
};

}  // namespace UI
