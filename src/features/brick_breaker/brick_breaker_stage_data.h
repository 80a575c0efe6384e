#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/named_enum.h"
#include "engine/data/record.h"

namespace Game {

NAMED_ENUM(BrickBreakerEnemyItemType, None = 0, Box = 1, Turtle = 2, Tangled = 3, Starfish = 4, Boot = 5,
           Moving = 6, Connected = 7, Horizontal = 8, Vertical = 9, Boss = 10, BossMinion = 11, ExtraBall = 12)

/// Something that lies in the sand.
struct BrickBreakerEnemyItemData {
  /// Its cell, from the upper left. What is larger than a cell reaches right and down from there.
  int x = 0, y = 0;
  BrickBreakerEnemyItemType type = BrickBreakerEnemyItemType::None;
  /// Every hit takes 10.
  int maxHealth = 0;
  /// Of the boss's crabs: how strong they come back when it calls, the first time and the second.
  int resurrectHealth = 0, resurrect2Health = 0;
  /// Of a crab that walks: cells to the right.
  int moveSize = 0;
  /// Barrels of one group burst together.
  int connectGroup = 0;
  /// 0: as much as at the beginning.
  int remainingHealth = 0;

  BOOST_DESCRIBE_CLASS(BrickBreakerEnemyItemData, (),
                       (x, y, type, maxHealth, resurrectHealth, resurrect2Health, moveSize, connectGroup,
                        remainingHealth),
                       (), ())
};
JSON_NAMES(BrickBreakerEnemyItemData, "x", "y", "t", "h", "h2", "h3", "ms", "cG", "rH")

/// What a stage begins with, a file of assets/bricks; or what is left of it.
struct BrickBreakerStageData {
  static constexpr int Columns = 6, Rows = 6;

  std::string stageId;
  std::vector<BrickBreakerEnemyItemData> enemies;
  /// A smaller map lies in the middle of the field.
  int width = Columns, height = Rows;

  /// None when there is no such stage, or nothing in it to play with. Ids come from outside, too.
  static std::optional<BrickBreakerStageData> Load(const std::string& stageId);
  /// Without what can't stand on the field.
  BrickBreakerStageData Cleaned() const;

  BOOST_DESCRIBE_CLASS(BrickBreakerStageData, (), (stageId, enemies, width, height), (), ())
};
JSON_NAMES(BrickBreakerStageData, "id", "e", "w", "h")

}  // namespace Game
