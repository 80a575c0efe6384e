#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/geometry.h"

namespace UI {

/// Rows of items, each bent like an arc, the next row above the one before. Angles are degrees, lengths canvas
/// units.
struct FormationData {
  /// How many items each row has.
  std::vector<int> columns;
  float angleBetweenItems = 15, horizontalRadius = 200, verticalRadius = 200, verticalRadiusDistanceOnLines = 150;
  float itemScale = 1;

  /// 0, 0 for an item beyond the last row.
  Engine::Vec2 GetPosition(int index) const;

  BOOST_DESCRIBE_CLASS(FormationData, (),
                       (columns, angleBetweenItems, horizontalRadius, verticalRadius, verticalRadiusDistanceOnLines,
                        itemScale),
                       (), ())
};

/// One formation for each number of rewards.
struct FormationProvider {
  std::vector<FormationData> formations;

  /// Counts from 0, for one reward. None when there is no such formation.
  const FormationData* GetFormationDataByRewardCount(int rewardCount) const;

  BOOST_DESCRIBE_CLASS(FormationProvider, (), (formations), (), ())
};

}  // namespace UI
