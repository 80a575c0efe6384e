/*
 * Adds a scenario word that turns leftover event tickets into a reward and then sends the signal
 * which brings up the conversion popup.
 */
#include <cstdlib>

#include "app/diff_reason.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/conversion_reward_remote_config.h"
#include "engine/shell/scenario.h"

namespace Game {
namespace {

SCENARIO_WORD(tickets_left, "EVENT AMOUNT",
              "Changes so many tickets of an event that is over into helpers: `tickets_left cauldron 5`.") {
  const int tickets = std::atoi(line[2].c_str());
  const RewardSignalMeta reward(ConversionRewardRemoteConfig::RewardFor(tickets, false));
  const DiffInfo why{DiffReason::carnival_catch_event, DiffReasonAction::carnival_catch_event_completed};
  // Given before the signal, because the popup only announces the reward and doesn't add it to
  // what the player has.
  GiveReward(reward, why, false);
  Engine::Dispatch<TicketToBoosterConversionGiven>(
      {.eventName = line[1], .tickets = tickets, .reward = reward, .why = why});
}

}  // namespace
}  // namespace Game
