#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/date_time.h"
#include "engine/graphics/look.h"
#include "engine/graphics/sprite.h"

namespace Game {

/// A day of every year.
struct TinyDate {
  int m = 1, d = 1;
  int Key() const { return m * 100 + d; }
  BOOST_DESCRIBE_CLASS(TinyDate, (), (m, d), (), ())
};

/// When a season runs, both days included. It may go over New Year. Like those of all live events, its days begin
/// at 08:00 UTC.
struct SeasonInfo {
  TinyDate startDate, endDate;
  SeasonType season = SeasonType::Default;
  BOOST_DESCRIBE_CLASS(SeasonInfo, (), (startDate, endDate, season), (), ())

  bool IsDateInRange(Engine::DateTime utc) const;
  /// The year in which the season ends that runs at this time.
  int YearOf(Engine::DateTime utc) const;
  /// Its last second, UTC; `Min` when it doesn't run at this time.
  Engine::DateTime EndDateIfInRange(Engine::DateTime utc) const;

 private:
  bool IsOverNewYear() const { return endDate.Key() < startDate.Key(); }
};

/// The first that runs counts.
struct SeasonalEventConfig {
  std::vector<SeasonInfo> seasons;
  /// None outside of all seasons.
  const SeasonInfo* FindRunning(Engine::DateTime utc) const;
  BOOST_DESCRIBE_CLASS(SeasonalEventConfig, (), (seasons), (), ())
};

/// assets/data/seasons/calendar.json
struct SeasonalEventDefaultSO {
  SeasonalEventConfig config;
  BOOST_DESCRIBE_CLASS(SeasonalEventDefaultSO, (), (config), (), ())
};

/// How the menu looks in a season, a file beside the calendar.
struct SeasonalEventAssetDataBase {
  /// The sky: its colours from the top, and what is strewn over it.
  Engine::Look::Gradient bgGradientType = Engine::Look::Gradient::None;
  std::vector<Engine::Color> bgGradientColors;
  Engine::SpriteRef tileSprite = nullptr;
  Engine::Color scrollingTilledBgColor;
  Engine::Vec2 pixelPerUnitMultiplier{1, 1};
  BOOST_DESCRIBE_CLASS(SeasonalEventAssetDataBase, (),
                       (bgGradientType, bgGradientColors, tileSprite, scrollingTilledBgColor,
                        pixelPerUnitMultiplier),
                       (), ())
};

}  // namespace Game
