#pragma once

#include <string>

#include "app/i_manager.h"
#include "app/season_info.h"
#include "engine/core/component.h"

namespace Game {

struct SeasonalEventRemoteConfig {
  /// Another calendar, as JSON.
  static inline std::string SeasonalEventConfigJson;
  BOOST_DESCRIBE_CLASS(SeasonalEventRemoteConfig, (), (SeasonalEventConfigJson), (), ())
};

/// Knows which season it is, and tells whoever dresses for it: at the start, and at 08:00 UTC.
class SeasonalEventManager : public Engine::Component, public IManager {
 public:
  SeasonType CurrentSeason() const { return currentSeason; }
  /// The year of that season; one that goes over New Year belongs to the new one.
  int CurrentYear() const { return currentYear; }
  /// None for one that isn't in the calendar.
  const SeasonInfo* GetSeasonInfo(SeasonType season) const;
  bool IsDateInSeasonRange(SeasonType season, Engine::DateTime utc) const;
  /// `Min` while it doesn't run.
  Engine::DateTime GetSeasonalEventEndDate(SeasonType season) const;
  /// None before the season is known.
  static const SeasonalEventAssetDataBase* LookOf(SeasonType season);

  /// While the very first start loads, nobody knows it yet: then it is what the shipped calendar says.
  static void GuessFirstSeason();

  /// Until the next morning, whatever the calendar says. False for a season without a look.
  bool SetSeason(SeasonType to);

  void OnRemoteConfigLoaded() override;

 protected:
  void OnCreate() override;

 private:
  void DetectCurrentSeason();

  const SeasonalEventDefaultSO* seasonalEventDefaultSO = nullptr;
  SeasonalEventConfig calendar;
  SeasonType currentSeason = SeasonType::Default;
  int currentYear = 0;
  BOOST_DESCRIBE_CLASS(SeasonalEventManager, (), (), (), (seasonalEventDefaultSO))
};

}  // namespace Game
