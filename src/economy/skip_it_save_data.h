#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/data/ordered_map.h"

namespace Game {

struct SkipItSaveData {
  /// How often each pack was bought.
  static inline Engine::OrderedMap<std::string, int> purchasedSkipItIAPItems;
  /// The player was told what ziri-zas are.
  static inline bool infoPopupShown = false;
  BOOST_DESCRIBE_CLASS(SkipItSaveData, (), (purchasedSkipItIAPItems, infoPopupShown), (), ())
};

}  // namespace Game
