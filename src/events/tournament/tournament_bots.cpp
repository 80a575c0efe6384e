/*
 * Simulates the play of tournament bots by working out, whenever asked, what they earned since the
 * last update. A day consists of sessions with start times and multipliers, and a session pays in
 * proportion to the minutes that fall into the counted range. Past days draw theirs from a seed;
 * today's start times are kept in the saved record, while today's multipliers and points per
 * session live only in the controller.
 */
#include "events/tournament/tournament_bots.h"

#include <algorithm>

#include "economy/multiplier_booster_manager.h"
#include "engine/core/random.h"
#include "engine/data/register.h"

namespace Game {

RECORD(RandomFactors)
RECORD(TournamentBotSessionData)
RECORD(TournamentBotBooster)
RECORD(TournamentBotBoosterData)
RECORD(TournamentBotSaveData)
REMOTE_CLASS(TournamentCommonRemoteConfig)

using Engine::DateTime;
using Engine::Random;
using Engine::TimeSpan;

namespace {

constexpr int MinutesForSessions = 58, SecondsPerHour = 3600;

/// Draws from the game's generator by a seed, and leaves other draws as they would have been.
class SeededDraws {
 public:
  // The state is read in the initializer, before the body seeds the generator; the other way round
  // the destructor would restore the seed.
  explicit SeededDraws(int seed) : before(Random::Shared().State()) { Random::Shared().Seed(seed); }
  ~SeededDraws() { Random::Shared().Restore(before); }
  // A copy would put the old state back a second time and undo draws made in between.
  SeededDraws(const SeededDraws&) = delete;
  SeededDraws& operator=(const SeededDraws&) = delete;

 private:
  std::uint64_t before;
};

// The date as digits: 5 March 2024 gives 20240305.
int SeedOf(DateTime date) { return date.Year() * 10000 + date.Month() * 100 + date.Day(); }

}  // namespace

float RandomFactors::GetRandomized() const { return Random::Shared().Range(min, max); }

TournamentBotScoreController::TournamentBotScoreController(TournamentBotSaveData& save,
                                                           const TournamentBotSessionData& day,
                                                           const std::vector<int>& hourWeights,
                                                           const IBotMultiplierRandomizer& multipliers)
    : save(save), day(day), hourWeights(hourWeights), multipliers(multipliers) {
  // Start times already saved are kept, so a new controller on the same day doesn't move the
  // sessions.
  if (save.botStartTimes.empty()) save.botStartTimes = GetRandomStartTimes();
  CalculateSessionScore();
}

// A day's draws

void TournamentBotScoreController::CalculateSessionScore() {
  // 900 points over 3 sessions make 300 each; a bot without sessions gets 0 instead of a division
  // by zero.
  scorePerSession = day.sessionPerDay > 0 ? day.totalEarnings.GetRandomized() / day.sessionPerDay : 0;
  sessionMultipliers = DrawMultipliers();
}

std::vector<float> TournamentBotScoreController::DrawMultipliers() const {
  std::vector<float> drawn;
  for (int i = 0; i < day.sessionPerDay; ++i) drawn.push_back(GetSessionMultiplier());
  return drawn;
}

float TournamentBotScoreController::GetSessionMultiplier() const {
  // Both remote switches must be on; otherwise the booster counts as 1 and only the drawn
  // multiplier remains.
  const bool boosted = MultiplierBoosterRemoteConfig::IsMultiplierAvailable &&
                       TournamentCommonRemoteConfig::TournamentBotScoreMultiplierActive;
  const float effect = boosted ? multipliers.MultiplierBoosterEffect(day.botType) : 1;
  return effect * multipliers.GetRandomizedMultiplier(day.botType);
}

std::vector<int> TournamentBotScoreController::GetRandomStartTimes() const {
  const int firstHour = day.startTime.HoursPart(), endHour = day.endTime.HoursPart();
  std::vector<float> weights;
  // The end hour is left out: 9 to 12 gives the hours 9, 10 and 11. Hours beyond the table weigh
  // nothing.
  for (int hour = firstHour; hour < endHour; ++hour)
    weights.push_back(hour < static_cast<int>(hourWeights.size()) ? static_cast<float>(hourWeights[hour]) : 0);
  std::vector<int> starts;
  for (int i = 0; i < day.sessionPerDay; ++i) {
    const int drawn = Random::Shared().Weighted(weights);
    // Keeps a session within its hour: one of 20 minutes begins by minute 38 and is over by minute
    // 58.
    const int minute = Random::Shared().Range(0, MinutesForSessions - day.sessionDuration);
    // `drawn` counts from the first hour: with 9 as the first, 2 drawn and minute 15 it is 11 *
    // 3600 + 900 = 40500. A negative draw falls back to the first hour.
    starts.push_back((firstHour + std::max(drawn, 0)) * SecondsPerHour + minute * 60);
    // One session an hour, while there are hours left.
    if (drawn >= 0) weights[drawn] = 0;
  }
  std::sort(starts.begin(), starts.end());
  return starts;
}

// The score

void TournamentBotScoreController::CalculateScoreSinceLastUpdate(DateTime now) {
  const DateTime last = save.lastUpdateDate;
  // Leaves the date of the last update alone too, so time already counted isn't paid again when
  // the clock catches up.
  if (last > now) return;
  const TimeSpan wholeDay = TimeSpan::Days(1), second = TimeSpan::Seconds(1);
  float total = save.score;
  for (DateTime date = last.Date(); date < now.Date(); date = date + wholeDay)
    total += ScoreOfPastDay(std::max(date, last), date + wholeDay - second);
  // The past days have overwritten `sessionMultipliers`, so today's must be drawn again before
  // today is counted. From Monday 20:00 to Wednesday 10:00, the loop counts the rest of Monday and
  // all of Tuesday, and the call below counts Wednesday from midnight.
  if (now.Date() > last.Date()) {
    save.botStartTimes = GetRandomStartTimes();
    CalculateSessionScore();
  }
  total += CalculateScoreForTimeRange(std::max(now.Date(), last), now, save.botStartTimes);
  // The score never falls through an update.
  save.score = std::max(save.score, total);
  save.lastUpdateDate = now;
}

float TournamentBotScoreController::ScoreOfPastDay(DateTime from, DateTime to) {
  std::vector<int> sessions;
  {
    // Bot and date make the seed, with another factor for the multipliers below. The end of each
    // block puts the generator back, so today's draws aren't tied to the seed.
    const SeededDraws draws(save.id * 1000 + SeedOf(from));
    sessions = GetRandomStartTimes();
  }
  {
    const SeededDraws draws(save.id * 2000 + SeedOf(from));
    sessionMultipliers = DrawMultipliers();
  }
  return CalculateScoreForTimeRange(from, to, sessions);
}

// The range must lie within one day, as session times are laid on the date of `from`.
float TournamentBotScoreController::CalculateScoreForTimeRange(DateTime from, DateTime to,
                                                               const std::vector<int>& sessions) const {
  float score = 0;
  for (std::size_t i = 0; i < sessions.size(); ++i) {
    const DateTime start = from.Date() + TimeSpan::Seconds(sessions[i]);
    const DateTime end = start + TimeSpan::Minutes(day.sessionDuration);
    // The overlap of session and range: for 10:00 to 10:20 counted from 10:05 on, 15 of 20
    // minutes, so 0.75 * multiplier 2 * 100 points = 150. The first 5 minutes belonged to an
    // earlier update.
    const double minutes = (std::min(end, to) - std::max(start, from)).TotalMinutes();
    // Skips sessions outside the range, and also those of no length, which would divide by zero
    // below.
    if (minutes <= 0) continue;
    // Saved start times can outnumber the multipliers when the sessions per day were reduced
    // since; the extra ones draw their own.
    const float multiplier = i < sessionMultipliers.size() ? sessionMultipliers[i] : GetSessionMultiplier();
    score += static_cast<float>(minutes / day.sessionDuration) * multiplier * scorePerSession;
  }
  return score;
}

}  // namespace Game
