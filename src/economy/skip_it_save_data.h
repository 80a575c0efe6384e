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
  /// The player has had the choice to watch an advertisement, and can see what ziri-zas are good for.
  static inline bool isVideoKnown = false;
  BOOST_DESCRIBE_CLASS(SkipItSaveData, (), (purchasedSkipItIAPItems, infoPopupShown, isVideoKnown), (), ())
};

}  // namespace Game
