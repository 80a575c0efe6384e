#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/named_enum.h"

namespace Game {

/// How eagerly a simulated player plays.
NAMED_ENUM(BotType, Zombie = 0, Easy = 1, Medium = 2, Hard = 3, SuperHard = 4)

/// A range to draw from, both ends included.
struct RandomFactors {
  float min = 0, max = 0;

  float GetRandomized() const;
  BOOST_DESCRIBE_CLASS(RandomFactors, (), (min, max), (), ())
};

/// How bots of one type spend a day, by UTC.
struct TournamentBotSessionData {
  Game::BotType botType = Game::BotType::Zombie;
  /// Between which hours they sit down to play; minutes don't count.
  Engine::TimeSpan startTime, endTime;
  int sessionDuration = 0;  // minutes, fewer than 58
  int sessionPerDay = 0;
  /// Points of a whole day.
  RandomFactors totalEarnings;
  /// Where a race multiplies points: how often they play at each of its steps, "0.5, 0.2, 0.3".
  std::string multiplierWeights;
  BOOST_DESCRIBE_CLASS(TournamentBotSessionData, (),
                       (botType, startTime, endTime, sessionDuration, sessionPerDay, totalEarnings,
                        multiplierWeights),
                       (), ())
};

struct TournamentBotBooster {
  Game::BotType botType = Game::BotType::Zombie;
  float multBooster = 1;
  BOOST_DESCRIBE_CLASS(TournamentBotBooster, (), (botType, multBooster), (), ())
};

/// What makes bots stronger for players who have come to that level.
struct TournamentBotBoosterData {
  std::vector<TournamentBotBooster> botsBoostersInfo;
  int activeLevel = 0;
  BOOST_DESCRIBE_CLASS(TournamentBotBoosterData, (), (botsBoostersInfo, activeLevel), (), ())
};

struct TournamentBotSaveData {
  int id = 0, rank = 0;
  int frameId = 0, avatarId = 0;
  std::string name;
  float score = 0;
  Game::BotType botType = Game::BotType::Zombie;
  /// Up to when the score was counted.
  Engine::DateTime lastUpdateDate;
  /// When today's sessions begin, in seconds of the day.
  std::vector<int> botStartTimes;
  BOOST_DESCRIBE_CLASS(TournamentBotSaveData, (),
                       (id, rank, frameId, avatarId, name, score, botType, lastUpdateDate, botStartTimes), (), ())
};

struct TournamentCommonRemoteConfig {
  static inline bool TournamentBotScoreMultiplierActive = false;
  BOOST_DESCRIBE_CLASS(TournamentCommonRemoteConfig, (), (TournamentBotScoreMultiplierActive), (), ())
};

/// What a tournament multiplies the sessions of its bots with.
class IBotMultiplierRandomizer {
 public:
  virtual ~IBotMultiplierRandomizer() = default;
  virtual float GetRandomizedMultiplier(BotType) const { return 1; }
  /// In the place of the multiplier that players have, where the remote values say so.
  virtual float MultiplierBoosterEffect(BotType) const { return 1; }
};

/// Lets one bot play: its score follows from the clock and its saved record. Days that nobody watched are drawn by
/// the bot and the date, so that each comes out the same whenever it is asked for.
class TournamentBotScoreController {
 public:
  /// `hourWeights` says how busy each hour of a day is. All of them have to outlive this.
  TournamentBotScoreController(TournamentBotSaveData& save, const TournamentBotSessionData& day,
                               const std::vector<int>& hourWeights, const IBotMultiplierRandomizer& multipliers);
  /// A clock that was set back changes nothing.
  void CalculateScoreSinceLastUpdate(Engine::DateTime now);

 private:
  void CalculateSessionScore();
  std::vector<float> DrawMultipliers() const;
  float GetSessionMultiplier() const;
  std::vector<int> GetRandomStartTimes() const;
  /// Of one day's part.
  float CalculateScoreForTimeRange(Engine::DateTime from, Engine::DateTime to,
                                   const std::vector<int>& sessions) const;
  float ScoreOfPastDay(Engine::DateTime from, Engine::DateTime to);

  TournamentBotSaveData& save;
  const TournamentBotSessionData& day;
  const std::vector<int>& hourWeights;
  const IBotMultiplierRandomizer& multipliers;
  float scorePerSession = 0;
  std::vector<float> sessionMultipliers;
};

}  // namespace Game
