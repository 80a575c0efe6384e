/*
 * Turns a JSON text that can be set remotely into reward priorities, falling back on the built-in
 * text.
 */
#include "economy/rewards/reward_priorities.h"

#include "app/nullable_json_parser.h"
#include "engine/data/register.h"

namespace UI {

RECORD(RewardPriorities)
REMOTE_CLASS(RewardPrioritiesRemoteConfig)

const char* const RewardPrioritiesRemoteConfig::Default =
    R"({"LevelEndLevelProgress":0,"LevelEndStarProgress":0,"LevelEndTournamentRank":0,"LevelEndGold":4,)"
    R"("LevelEndHealth":5,"LevelEndPiggyBank":0,"LevelEndSeatPassKey":4,"ProgressiveEventFillBar":6,)"
    R"("ProgressiveEventGold":7,"ProgressiveEventHealth":8,"OtherSourceGold":9,"OtherSourceHealth":10,)"
    R"("SeatLeagueCrown":4,"CauldronTicket":4,"ClueHuntTicket":4,"BrickBreakerTicket":4,"SecretRecipeTicket":4,)"
    R"("CarnivalCatchTicket":4,"BadgeRaceProgress":4,"BalloonRiseProgress":4,"SeatRaceProgress":4,)"
    R"("OtherSourceSkipIt":11,"MultiplierBoosterReward":5})";

// Begins as the default, so Get gives the built-in order until another text is put here.
std::string RewardPrioritiesRemoteConfig::RewardPrioritiesConfigJson = Default;

RewardPriorities RewardPrioritiesRemoteConfig::Get() {
  using Parser = Game::NullableJsonParser<RewardPriorities>;
  if (const auto configured = Parser::Parse(RewardPrioritiesConfigJson)) return *configured;
  // Nothing is left to fall back on here, so whoever edits the default must keep it readable for
  // the parser.
  return Parser::Parse(Default).value();
}

}  // namespace UI
