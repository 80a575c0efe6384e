#pragma once

#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/date_time.h"
#include "sdk/core/utils.h"

namespace Game {

/// A name as analytics write it: `ToSnakeCaseString(GameBaseType::SeatLeague)` gives "seat_league".
template <class E>
std::string ToSnakeCaseString(E value) {
  return SDK::Utils::ToSnakeCase(Engine::NameOf(value));
}

inline std::int64_t ConvertToUnixTimeSeconds(Engine::DateTime time) { return time.UnixSeconds(); }

/// How much more a hard level counts.
constexpr int DifficultyMultiplier(LevelDifficulty difficulty) {
  return difficulty == LevelDifficulty::VeryHard ? 3 : difficulty == LevelDifficulty::Hard ? 2 : 1;
}

/// Scales the parts so that they add up to 100; nothing when they add up to 0.
inline void SetNormalizedPercentages(std::vector<float>& parts) {
  float sum = 0;
  for (const float part : parts) sum += part;
  if (sum == 0) return;
  for (float& part : parts) part = part / sum * 100;
}

}  // namespace Game
