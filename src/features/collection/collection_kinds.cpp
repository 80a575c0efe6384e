/*
 * Holds the table that says for each kind of achievement how it is counted, when it is shown, who
 * gives its pictures and which signal finishes it. The manager and the controllers look a kind up
 * through CollectionKind::Of and branch on its fields. The helpers turn signals of different
 * shapes into the one Finished callback.
 */
#include "features/collection/collection_kinds.h"

#include <algorithm>
#include <iterator>

#include "features/race/race_signals.h"
#include "features/series/series_signals.h"
#include "features/weekly_leaderboard/weekly_leaderboard_signals.h"
#include "features/win_streak/win_streak_signals.h"
#include "level/core/gameplay_signals.h"

namespace Game {
namespace {

using T = CollectionElementUnlockType;
using enum CollectionKind::Counted;
using enum CollectionKind::Earned;
using enum CollectionKind::Given;

/// A signal that tells the rank.
template <class Signal>
void Ranks(Engine::Owner& album, CollectionKind::Finished finished) {
  album.Listen<Signal>([finished](int rank) { finished(rank); });
}

auto Phase(int wanted) {
  // Gives back the listener itself, so that one signal can serve three rows: Phase(2) ignores
  // phases 1 and 3. The 0 only fills the place of the rank, as these kinds are counted by times.
  return [wanted](Engine::Owner& album, CollectionKind::Finished finished) {
    album.Listen<WinStreakFinishSuccess>([=](int phase) {
      if (phase == wanted) finished(0);
    });
  };
}

void Series(Engine::Owner& album, CollectionKind::Finished finished) {
  album.Listen<NewSerieCompleted>([finished](const std::string&) { finished(0); });
}

// The columns follow the order of the fields in CollectionKind, so a change of that order has to
// be made here too. A row that ends after the fourth leaves listen empty, and the manager then
// adds no listener of its own for that kind.
const CollectionKind Kinds[] = {
    {T::Level, Times, Always, ByAlbum},
    {T::Serie, ByName, WithItsFeature, ByItsFeature},
    {T::CompletedSerieCount, Times, WithItsFeature, ByAlbum, Series},
    {T::WinStreakCount, ByName, Always, ByAlbum},
    {T::WinStreakFinish, Times, Always, ByAlbum, Phase(1)},
    {T::WinStreakPhaseTwoFinish, Times, WithItsFeature, ByAlbum, Phase(2)},
    {T::WinStreakPhaseThreeFinish, Times, WithItsFeature, ByAlbum, Phase(3)},
    {T::SeatLeagueFinish, ByRank, Always, ByAlbum, Ranks<SeatLeagueTournamentCompleted>},
    {T::WeeklyFinish, ByRank, Always, ByAlbum, Ranks<WeeklyLeaderboardTournamentFinished>},
    {T::LevelRaceFinish, ByRank, WithItsFeature, ByAlbum, Ranks<RaceFinishedWithRank>},
    {T::BadgeRaceFinish, ByRank, WithItsFeature, ByAlbum},
    {T::BalloonRiseFinish, Times, WithItsFeature, ByAlbum},
    {T::CauldronFinish, Times, WithItsFeature, ByAlbum},
    {T::ClueHuntFinish, Times, WithItsFeature, ByAlbum},
    {T::BrickBreakerFinish, Times, WithItsFeature, ByAlbum},
    {T::SecretRecipeFinish, Times, WithItsFeature, ByAlbum},
    {T::CarnivalCatchFinish, OneARound, WithItsFeature, ByAlbum},
    {T::DailyChallenge, ByName, WithItsFeature, ByItsFeature},
    {T::DailyChallengeFinish, ByName, WithItsFeature, ByItsFeature},
    {T::MissionEvent, Times, WithItsFeature, ByAlbum},
    {T::Store, ByName, Always, ByItsFeature},
    {T::SeatPass, ByName, WithItsFeature, ByItsFeature},
    {T::SeasonalPack, ByName, WithItsFeature, ByItsFeature},
    {T::BrightData, ByName, WithItsFeature, ByItsFeature},
    {T::Almedia, ByName, WithItsFeature, ByItsFeature},
};

}  // namespace

const CollectionKind* CollectionKind::Of(CollectionElementUnlockType type) {
  const auto found =
      std::find_if(std::begin(Kinds), std::end(Kinds), [type](const auto& kind) { return kind.type == type; });
  // Points into a constant table, so callers may keep the result. A type without a row gives null.
  return found == std::end(Kinds) ? nullptr : found;
}

}  // namespace Game
