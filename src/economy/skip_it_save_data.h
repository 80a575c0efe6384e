#pragma once

#include <boost/describe/class.hpp>

namespace Game {

struct SkipItSaveData {
  /// The player was told what ziri-zas are.
  static inline bool infoPopupShown = false;
  BOOST_DESCRIBE_CLASS(SkipItSaveData, (), (infoPopupShown), (), ())
};

}  // namespace Game
