/*
 * Supplies the shared tournament code with what makes a seat league different: its remote
 * settings, a save class of its own, and crowns as the score. Remote() and DefaultFinishRewards()
 * both pick the reward table by whether the multiplier booster is given for time, so the two
 * choices have to stay alike. Changes of score and the end of the league leave here as signals,
 * while Reset() clears the crowns along with the base's own state.
 */
#include "level/league/seat_league_tournament_manager.h"

#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"

namespace Game {

struct SeatLeagueTournamentRemoteConfig {
  static inline int SeatLeagueBotsAdvantageTimeInHours = 48;
  static inline std::string SeatLeagueTournamentBotRemoteJson, SeatLeagueTournamentBotCountsJson,
      SeatLeagueFinishRewardsJson, SeatLeagueFinishRewardsWithMultiplierJson, SeatLeagueTournamentHoursJson,
      SeatLeagueTournamentBotBoostersJson;
  BOOST_DESCRIBE_CLASS(SeatLeagueTournamentRemoteConfig, (),
                       (SeatLeagueBotsAdvantageTimeInHours, SeatLeagueTournamentBotRemoteJson,
                        SeatLeagueTournamentBotCountsJson, SeatLeagueFinishRewardsJson,
                        SeatLeagueFinishRewardsWithMultiplierJson, SeatLeagueTournamentHoursJson,
                        SeatLeagueTournamentBotBoostersJson),
                       (), ())
};

// Passing itself to the template gives this save its own instantiation of the base, so static
// fields there aren't shared with another tournament's save.
struct SeatLeagueTournamentSaveData : TournamentSaveData<SeatLeagueTournamentSaveData> {
  BOOST_DESCRIBE_CLASS(SeatLeagueTournamentSaveData, (), (CurrentRank, Bots, IsStarted), (), ())
};

REMOTE_CLASS(SeatLeagueTournamentRemoteConfig)
SAVED_CLASS(SeatLeagueTournamentSaveData)
COMPONENT(SeatLeagueTournamentManager)

using Config = SeatLeagueTournamentRemoteConfig;
using Engine::Dispatch;

SeatLeagueTournamentManager::SeatLeagueTournamentManager()
    : TournamentManagerBase(TournamentSave::Of<SeatLeagueTournamentSaveData>(), GlobalSaveData::Crown) {}

TournamentRemoteData SeatLeagueTournamentManager::Remote() const {
  // Matched by position: five of the seven values are strings, so two that are swapped would still
  // compile.
  return {Config::SeatLeagueBotsAdvantageTimeInHours,
          SeatLeagueRemoteConfig::SeatLeaguePeriodInDays,
          Config::SeatLeagueTournamentBotRemoteJson,
          Config::SeatLeagueTournamentBotCountsJson,
          Config::SeatLeagueTournamentHoursJson,
          Config::SeatLeagueTournamentBotBoostersJson,
          MultiplierBoosterManager::IsGivenForTime() ? Config::SeatLeagueFinishRewardsWithMultiplierJson
                                                     : Config::SeatLeagueFinishRewardsJson};
}

const std::vector<ChestData>& SeatLeagueTournamentManager::DefaultFinishRewards(
    const TournamentDefaultsSO& defaults) const {
  // The result refers into `defaults` and is valid only as long as that object.
  return MultiplierBoosterManager::IsGivenForTime() ? defaults.finishRewardsWithMultiplier : defaults.finishRewards;
}

void SeatLeagueTournamentManager::BroadCastPlayerScoreUpdated() {
  Dispatch<SeatLeagueTournamentAttendantScoresUpdated>();
}

// The rank travels in the signal, so listeners needn't ask for it once Reset() has emptied the
// crowns.
void SeatLeagueTournamentManager::Complete() { Dispatch<SeatLeagueTournamentCompleted>(GetPlayerRank()); }

void SeatLeagueTournamentManager::Reset() {
  TournamentManagerBase::Reset();
  // The same crowns that the constructor hands to the base as the score.
  GlobalSaveData::Crown.Reset({DiffReason::league_completed, DiffReasonAction::league_completed, {}, {}});
}

}  // namespace Game
