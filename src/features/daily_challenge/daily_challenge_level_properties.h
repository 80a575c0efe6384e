/*
 * Carries what a daily level has beyond the question-based properties: its level info, the coins
 * for a win with their multiplier, and its day.
 */
#pragma once

#include "engine/core/date_time.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "level/core/level_data.h"

namespace Game {

struct DailyChallengeLevelProperties : QuestionBasedLevelProperties {
  GameBaseType GetGameBaseType() const override { return GameBaseType::DailyChallenge; }
  DailyLevelInfo levelInfo;
  int coinRewardAmount = 10, coinRewardAmountMultiplier = 2;
  /// The day whose challenge is played.
  Engine::DateTime currentLevelDate;
};

}  // namespace Game
