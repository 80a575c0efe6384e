#pragma once

#include "events/tournament/tournament_manager.h"

namespace Game {

/// Races at the weekend pay more. Each set has another one for players who can't see the multiplier before a level.
struct BadgeRaceTournamentDefaultsSO : TournamentDefaultsSO {
  std::vector<ChestData> weekendFinishRewards, weekdayFinishRewardsWithMultiplierBooster,
      weekendFinishRewardsWithMultiplierBooster;
  BOOST_DESCRIBE_CLASS(BadgeRaceTournamentDefaultsSO, (TournamentDefaultsSO),
                       (weekendFinishRewards, weekdayFinishRewardsWithMultiplierBooster,
                        weekendFinishRewardsWithMultiplierBooster),
                       (), ())
};

/// The ranking of a badge race. Its length, its rewards and the steps of its multiplier are those of the race that
/// runs.
class BadgeRaceTournamentManager : public TournamentManagerBase {
 public:
  BadgeRaceTournamentManager();
  void Complete() override;
  void Reset() override;

  // What bots earn at which step
  float GetRandomizedMultiplier(BotType type) const override;
  float MultiplierBoosterEffect(BotType type) const override { return BoosterOf(type); }

 protected:
  TournamentRemoteData Remote() const override;
  const TournamentDefaultsSO* Defaults() const override { return badgeRaceDefaults; }
  const std::vector<ChestData>& DefaultFinishRewards(const TournamentDefaultsSO& defaults) const override;
  int TournamentBotStartScore() const override { return 1; }
  void BroadCastPlayerScoreUpdated() override;

 private:
  const BadgeRaceTournamentDefaultsSO* badgeRaceDefaults = nullptr;
  BOOST_DESCRIBE_CLASS(BadgeRaceTournamentManager, (TournamentManagerBase), (), (), (badgeRaceDefaults))
};

}  // namespace Game
