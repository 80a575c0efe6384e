#pragma once

#include <string>

#include "level/core/level_data.h"

namespace Game {

/// An episode of a series.
struct EpisodeBasedLevelProperties : QuestionBasedLevelProperties {
  GameBaseType GetGameBaseType() const override { return GameBaseType::SeriesBased; }
  std::string serieId;
  /// Its place in the series, from 0.
  int episodeIndex = 0;
};

}  // namespace Game
