#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/graphics/sprite.h"

namespace Game {

enum class Gender { Woman, Man };
BOOST_DESCRIBE_ENUM(Gender, Woman, Man)

/// A person of the town, whatever level they sit in.
struct CharacterDataSO {
  int characterID = 0;
  Gender gender = Gender::Woman;
  /// Theirs in levels that keep names.
  std::string customName;
  Engine::SpriteRef characterImage = nullptr;
  BOOST_DESCRIBE_CLASS(CharacterDataSO, (), (characterID, gender, customName, characterImage), (), ())
};

}  // namespace Game
