#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"

namespace UI {

/// The person of a portrait, from head to lap; the portrait itself for cats, ducks and the like, who have no more.
/// Empty when there is no such portrait.
Engine::SpriteRef FigureOf(int avatarId);

/// The player out in the town: the person whose portrait they wear. Stands beside the `Image` that shows it.
class PlayerFigure : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void Dress();
  BOOST_DESCRIBE_CLASS(PlayerFigure, (), (), (), ())
};

}  // namespace UI
