#pragma once

#include <boost/describe/class.hpp>

#include "engine/data/ordered_map.h"
#include "engine/motion/ease.h"
#include "events/tournament/tournament_bots.h"
#include "features/race/race_data.h"

namespace Game {

/// Between which numbers something is drawn, for each type of opponent.
struct RandomizedFactors {
  float winnerMin = 0, winnerMax = 0, rRunnerMin = 0, rRunnerMax = 0, casualMin = 0, casualMax = 0, lBoomerMin = 0,
        lBoomerMax = 0, loserMin = 0, loserMax = 0;

  RandomFactors GetRandomFactors(RaceBotType type) const;
  BOOST_DESCRIBE_CLASS(RandomizedFactors, (),
                       (winnerMin, winnerMax, rRunnerMin, rRunnerMax, casualMin, casualMax, lBoomerMin, lBoomerMax,
                        loserMin, loserMax),
                       (), ())
};

/// How each type spreads its points over the race: the share of the time, and of the way.
struct RaceBotEaseSettings {
  Engine::OrderedMap<RaceBotType, Engine::AnimationCurve> RaceBotTypeEasePairs;
  BOOST_DESCRIBE_CLASS(RaceBotEaseSettings, (), (RaceBotTypeEasePairs), (), ())
};

/// The opponents: what they have won follows from the clock alone.
class RaceBotManager {
 public:
  explicit RaceBotManager(const RaceBotEaseSettings& curves) : curves(curves) {}

  /// One of each type, from the slowest to the fastest.
  static std::vector<RaceBotInfo> CreateBots(int firstId, const RandomizedFactors& initialPoints,
                                             const RandomizedFactors& targetPercents, int target);
  /// Moves all of the saved race to this moment.
  void UpdateBotScores(Engine::DateTime now) const;

 private:
  void UpdateScore(RaceBotInfo& bot, Engine::DateTime now) const;
  const RaceBotEaseSettings& curves;
};

}  // namespace Game
