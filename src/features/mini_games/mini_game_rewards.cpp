/*
 * Chooses a mini-game's reward table and looks up the rewards of a stage in it. Remote data comes
 * first and the built-in defaults second, each with a variant for the time in which a multiplier
 * booster is given.
 */
#include "features/mini_games/mini_game_rewards.h"

#include "app/nullable_json_parser.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/data/register.h"

namespace Game {

RECORD(MiniGameStageRewardData)
RECORD(MiniGameRewardsData)
RECORD(MiniGameRewardsDataDefaults)

std::vector<RewardData> MiniGameRewardsData::OfStage(int stage) const {
  // Stages count from 0 here, and one out of range has no rewards.
  return stage >= 0 && stage < StageCount() ? stageRewards[static_cast<std::size_t>(stage)].rewards
                                            : std::vector<RewardData>();
}

const std::string& MiniGameRewardsDataDefaults::Config() const {
  return MultiplierBoosterManager::IsGivenForTime() ? configJsonWithMultiplier : configJson;
}

MiniGameRewardsData MiniGameRewardsData::Choose(std::string_view remoteJson,
                                                std::string_view remoteJsonWithMultiplier,
                                                const MiniGameRewardsDataDefaults& defaults) {
  using Parser = NullableJsonParser<MiniGameRewardsData>;
  const auto remote =
      Parser::Parse(MultiplierBoosterManager::IsGivenForTime() ? remoteJsonWithMultiplier : remoteJson);
  // Remote data that parses but lists no stages is passed over like data that doesn't parse.
  if (remote && !remote->stageRewards.empty()) return *remote;
  // If the defaults can't be parsed either, the caller gets an empty table and no error.
  return Parser::Parse(defaults.Config()).value_or(MiniGameRewardsData());
}

}  // namespace Game
