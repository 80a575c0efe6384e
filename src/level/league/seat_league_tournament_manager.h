#pragma once

#include "events/tournament/tournament_manager.h"

namespace Game {

/// The ranking of a league, by crowns. Its bots grow with the player.
class SeatLeagueTournamentManager : public TournamentManagerBase {
 public:
  SeatLeagueTournamentManager();
  void Complete() override;
  void Reset() override;
  float MultiplierBoosterEffect(BotType type) const override { return BoosterOf(type); }

 protected:
  TournamentRemoteData Remote() const override;
  const std::vector<ChestData>& DefaultFinishRewards(const TournamentDefaultsSO& defaults) const override;
  void BroadCastPlayerScoreUpdated() override;
  BOOST_DESCRIBE_CLASS(SeatLeagueTournamentManager, (TournamentManagerBase), (), (), ())
};

}  // namespace Game
