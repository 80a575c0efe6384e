#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/data/named_enum.h"

namespace Game {

/// A place in a scene that has two sides, such as the pages of a book.
NAMED_ENUM(MiniGameObjectPosition, Left1 = 0, Left2 = 1, Left3 = 2, Left4 = 3, Right1 = 4, Right2 = 5, Right3 = 6)
inline bool IsOnTheRight(MiniGameObjectPosition position) { return position >= MiniGameObjectPosition::Right1; }

struct ObjectPlacement {
  MiniGameObjectPosition PositionType = MiniGameObjectPosition::Right1;
  std::string ItemId;
  BOOST_DESCRIBE_CLASS(ObjectPlacement, (), (PositionType, ItemId), (), ())
};

/// What a stage can have, where that stands, and the skin of its animation.
struct MiniGameStageMapping {
  std::vector<ObjectPlacement> placements;
  std::string animationSkinName;
  BOOST_DESCRIBE_CLASS(MiniGameStageMapping, (), (placements, animationSkinName), (), ())

  std::vector<std::string> GetPossibleIds() const;
};

struct MiniGamePlacementMapping {
  std::vector<MiniGameStageMapping> stagePlacements;
  BOOST_DESCRIBE_CLASS(MiniGamePlacementMapping, (), (stagePlacements), (), ())

  /// Beyond the last stage: the last one's.
  const MiniGameStageMapping& GetStageMapping(int stage) const;
};

}  // namespace Game
