#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/graphics/sprite.h"

namespace UI {

/// The picture of the pack that the player is offered. Its template is `offers/pack_picture`.
class MediumPackPicture : public Engine::Component {
 public:
  void ShowCurrent();

 private:
  /// One for each pack, the cheapest first.
  std::vector<Engine::SpriteRef> packs;
  BOOST_DESCRIBE_CLASS(MediumPackPicture, (), (), (), (packs))
};

}  // namespace UI
