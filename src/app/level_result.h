#pragma once

#include <string>

#include "app/game_types.h"

namespace Game {

/// How the last level ended.
struct LevelResultDataContainer {
  GameBaseType gameBaseType = GameBaseType::StoryBased;
  bool isSuccess = false;
  LevelDifficulty levelDifficulty = LevelDifficulty::Normal;
  std::string levelId;
  int levelIndex = 0;
  /// An episode that had been completed before.
  bool wasAlreadyCompleted = false;
};

}  // namespace Game
