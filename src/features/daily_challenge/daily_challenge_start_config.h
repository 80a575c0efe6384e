/*
 * Carries the chosen day along with the common start options, so that whoever receives the config
 * can tell which day's level is meant.
 */
#pragma once

#include "engine/core/date_time.h"
#include "level/core/gameplay_start_config.h"

namespace Game {

class DailyChallengeGameplayStartConfig : public GameplayStartConfig {
 public:
  DailyChallengeGameplayStartConfig(Engine::DateTime selectedDate, const Options& options)
      : GameplayStartConfig(options), selectedDate(selectedDate) {}
  GameBaseType GetGameBaseType() const override { return GameBaseType::DailyChallenge; }
  Engine::DateTime selectedDate;
};

}  // namespace Game
