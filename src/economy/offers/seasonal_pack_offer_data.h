#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "app/reward_data.h"
#include "engine/core/date_time.h"
#include "engine/data/ordered_map.h"

namespace Game {

/// What the pack of each season holds: the first time that a player buys it, the second time, and so on.
struct SeasonalPackOfferSeasonRewardBundle {
  using Tiers = std::vector<std::vector<RewardData>>;
  Engine::OrderedMap<SeasonType, Tiers> seasons;
  BOOST_DESCRIBE_CLASS(SeasonalPackOfferSeasonRewardBundle, (), (seasons), (), ())

  /// Empty for a season without a pack.
  const Tiers& GetSeasonReward(SeasonType season) const;
  /// Takes over the seasons that are named there; an empty one changes nothing.
  void Override(const SeasonalPackOfferSeasonRewardBundle& by);
};

/// assets/data/seasons/packs.json
struct SeasonalPackOfferDefaults {
  SeasonalPackOfferSeasonRewardBundle seasonRewardBundle;
  BOOST_DESCRIBE_CLASS(SeasonalPackOfferDefaults, (), (seasonRewardBundle), (), ())
};

struct SeasonalPackOfferRemoteConfig {
  static inline std::string SeasonalPackOfferUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":18}]}]})";
  static inline bool SeasonalPackOfferAvailable = true;
  /// When the popup opens by itself, see `OfferOpenings`.
  static inline bool SeasonalPackOfferAutoPopActive = true;
  static inline int SeasonalPackOfferFirstAutoPopLevel = 15, SeasonalPackOfferAutoPopLevelCount = 15;
  static inline int SeasonalPackOfferSessionStartEnforce = -1, SeasonalPackOfferDailyMaxSessionStartEnforce = 2;
  /// Other contents for some seasons, as JSON.
  static inline std::string SeasonalPackOfferRewardBundleOverridesJson;
  /// Who has bought the pack may buy the next one in the same year.
  static inline bool InstantSeasonPackUpsell = false;
  BOOST_DESCRIBE_CLASS(SeasonalPackOfferRemoteConfig, (),
                       (SeasonalPackOfferUnlockConditionsJson, SeasonalPackOfferAvailable,
                        SeasonalPackOfferAutoPopActive, SeasonalPackOfferFirstAutoPopLevel,
                        SeasonalPackOfferAutoPopLevelCount, SeasonalPackOfferSessionStartEnforce,
                        SeasonalPackOfferDailyMaxSessionStartEnforce, SeasonalPackOfferRewardBundleOverridesJson,
                        InstantSeasonPackUpsell),
                       (), ())
};

struct PurchasedSeasonalPackData {
  int year = 0, count = 0;
  BOOST_DESCRIBE_CLASS(PurchasedSeasonalPackData, (), (year, count), (), ())
};

struct SeasonalPurchaseStartInfo {
  SeasonType season = SeasonType::Default;
  Engine::DateTime time = Engine::DateTime::Min;  // UTC
  BOOST_DESCRIBE_CLASS(SeasonalPurchaseStartInfo, (), (season, time), (), ())
};

struct SeasonalPackOfferSaveData {
  static inline bool Unlocked = false;
  static inline int LastOpenedLevel = 0, LastNewSessionAutoPopCount = 0;
  static inline Engine::DateTime LastNewSessionAutoPopCycleTime = Engine::DateTime::Unset;  // UTC
  static inline int NewSessionAutoPopsLastAppSessionCount = 0;
  /// A purchase belongs to the season in which it began.
  static inline SeasonalPurchaseStartInfo LastPurchaseStartInfo;
  static inline Engine::OrderedMap<SeasonType, std::vector<PurchasedSeasonalPackData>> PurchasedPacks;
  BOOST_DESCRIBE_CLASS(SeasonalPackOfferSaveData, (),
                       (Unlocked, LastOpenedLevel, LastNewSessionAutoPopCount, LastNewSessionAutoPopCycleTime,
                        NewSessionAutoPopsLastAppSessionCount, LastPurchaseStartInfo, PurchasedPacks),
                       (), ())

  static void AddPackPurchasedAtYear(SeasonType season, int year);
  static bool IsPackPurchasedAtYear(SeasonType season, int year);
  /// In all years.
  static int GetTotalPurchaseCount(SeasonType season);
};

}  // namespace Game
