/*
 * Fits the shared tournament base to the weekly leaderboard. The constructor hands it the saved
 * data and the item with the player's points, Remote gives it the tuning values, and the other
 * overrides turn its events into signals or clear the week. The ended week's rank has to be read
 * before Reset.
 */
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "engine/data/register.h"
#include "features/weekly_leaderboard/weekly_leaderboard_manager.h"
#include "features/weekly_leaderboard/weekly_leaderboard_signals.h"
#include "level/core/gameplay_signals.h"

namespace Game {

struct WeeklyLeaderboardTournamentRemoteConfig {
  static inline int WeeklyLeaderboardBotsAdvantageTimeInHours = 8;
  static inline std::string WeeklyLeaderboardTournamentBotRemoteJson, WeeklyLeaderboardTournamentBotCountsJson,
      WeeklyLeaderboardFinishRewardsJson, WeeklyLeaderboardTournamentHoursJson,
      WeeklyLeaderboardTournamentBotBoostersJson;
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardTournamentRemoteConfig, (),
                       (WeeklyLeaderboardBotsAdvantageTimeInHours, WeeklyLeaderboardTournamentBotRemoteJson,
                        WeeklyLeaderboardTournamentBotCountsJson, WeeklyLeaderboardFinishRewardsJson,
                        WeeklyLeaderboardTournamentHoursJson, WeeklyLeaderboardTournamentBotBoostersJson),
                       (), ())
};

// Passes itself as the template argument, so static fields of the base belong to this tournament
// alone. The described members are inherited ones, named here directly.
struct WeeklyLeaderboardTournamentSaveData : TournamentSaveData<WeeklyLeaderboardTournamentSaveData> {
  BOOST_DESCRIBE_CLASS(WeeklyLeaderboardTournamentSaveData, (), (CurrentRank, Bots, IsStarted), (), ())
};

REMOTE_CLASS(WeeklyLeaderboardTournamentRemoteConfig)
SAVED_CLASS(WeeklyLeaderboardTournamentSaveData)
COMPONENT(WeeklyLeaderboardTournamentManager)

using Config = WeeklyLeaderboardTournamentRemoteConfig;
using Engine::Dispatch;

// The same item is emptied in Reset; the two must stay in step if another one is ever used.
WeeklyLeaderboardTournamentManager::WeeklyLeaderboardTournamentManager()
    : TournamentManagerBase(TournamentSave::Of<WeeklyLeaderboardTournamentSaveData>(),
                            GlobalSaveData::WeeklyLeaderboardItem) {}

// Filled by position, and the order isn't that of the config struct: the finish rewards come last
// here. The strings share one type, so two swapped ones would still compile.
TournamentRemoteData WeeklyLeaderboardTournamentManager::Remote() const {
  return {Config::WeeklyLeaderboardBotsAdvantageTimeInHours, 7,
          Config::WeeklyLeaderboardTournamentBotRemoteJson,  Config::WeeklyLeaderboardTournamentBotCountsJson,
          Config::WeeklyLeaderboardTournamentHoursJson,      Config::WeeklyLeaderboardTournamentBotBoostersJson,
          Config::WeeklyLeaderboardFinishRewardsJson};
}

// The panel answers this by setting its timer to the saved end date again.
void WeeklyLeaderboardTournamentManager::BroadCastPlayerScoreUpdated() {
  Dispatch<WeeklyLeaderboardTournamentAttendantScoresUpdated>();
}

void WeeklyLeaderboardTournamentManager::Complete() {
  Dispatch<WeeklyLeaderboardTournamentCompleted>(GetPlayerRank());
}

// The points live in an item outside the tournament's save data, so both are cleared; otherwise
// the next week would begin with the old score.
void WeeklyLeaderboardTournamentManager::Reset() {
  TournamentManagerBase::Reset();
  GlobalSaveData::WeeklyLeaderboardItem.Reset(
      {DiffReason::weekly_leaderboard_completed, DiffReasonAction::weekly_leaderboard_completed, {}, {}});
}

}  // namespace Game
