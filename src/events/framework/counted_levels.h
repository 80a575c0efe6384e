#pragma once

#include <initializer_list>

#include "app/game_types.h"

namespace Game {

struct LevelResultDataContainer;

/// Which levels an event counts, won or lost. An episode that had been completed before never counts, the tutorial
/// neither.
///
///   if (CountedLevels::StoryAndLeague.Contain(result)) …
class CountedLevels {
 public:
  constexpr CountedLevels(std::initializer_list<GameBaseType> types) {
    for (const GameBaseType type : types) mask |= Bit(type);
  }
  bool Contain(const LevelResultDataContainer& result) const;
  constexpr bool Contain(GameBaseType type) const { return (mask & Bit(type)) != 0; }
  /// The level that was played last, for who hears only that it was lost.
  bool ContainLast() const;

  static const CountedLevels StoryAndLeague, StoryLeagueAndSeries, StoryLeagueSeriesAndDaily;

 private:
  static constexpr unsigned Bit(GameBaseType type) { return 1u << static_cast<unsigned>(type); }

  unsigned mask = 0;
};

inline constexpr CountedLevels CountedLevels::StoryAndLeague{GameBaseType::StoryBased, GameBaseType::SeatLeague};
inline constexpr CountedLevels CountedLevels::StoryLeagueAndSeries{
    GameBaseType::StoryBased, GameBaseType::SeatLeague, GameBaseType::SeriesBased};
inline constexpr CountedLevels CountedLevels::StoryLeagueSeriesAndDaily{
    GameBaseType::StoryBased, GameBaseType::SeatLeague, GameBaseType::SeriesBased, GameBaseType::DailyChallenge};

}  // namespace Game
