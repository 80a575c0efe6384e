#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/graphics/sprite.h"

namespace Game {

/// An effect of the board: a picture, particles, or both.
struct VfxDataSO {
  int vfxID = 0;
  Engine::SpriteRef vfxSprite = nullptr;
  std::string particle, sortingLayerName = "Characters";
  int overrideLayerOrder = -1;
  BOOST_DESCRIBE_CLASS(VfxDataSO, (), (vfxID, vfxSprite, particle, sortingLayerName, overrideLayerOrder), (), ())
};

}  // namespace Game
