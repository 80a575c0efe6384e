/*
 * Turns leftover tickets into a single consumable reward whose amount depends on how many limits
 * they reach, with the limits read from comma-separated text.
 */
#include "economy/conversion_reward_remote_config.h"

#include "engine/data/register.h"
#include "engine/data/text_parts.h"

namespace Game {

REMOTE_CLASS(ConversionRewardRemoteConfig)

namespace {

/// Pieces that are no number are passed over.
std::vector<int> ReadNumbers(std::string_view text) {
  std::vector<int> numbers;
  for (const std::string_view piece : Engine::Split(text, ','))
    if (const auto number = Engine::ParseNumber(piece)) numbers.push_back(*number);
  return numbers;
}

}  // namespace

const std::vector<int>& ConversionRewardRemoteConfig::ShortLimits() {
  // Read at the first call and then kept, so text that changes later has no effect on a running
  // program.
  static const std::vector<int> limits = ReadNumbers(ShortEventConversionLimits);
  return limits;
}

const std::vector<int>& ConversionRewardRemoteConfig::LongLimits() {
  static const std::vector<int> limits = ReadNumbers(LongEventConversionLimits);
  return limits;
}

RewardData ConversionRewardRemoteConfig::RewardFor(int tickets, bool isLongEvent) {
  int amount = 1;
  // With limits 10 and 20, 9 tickets give 1, 10 give 2 and 25 give 3. The limits must ascend:
  // written as 20, 10, they would give only 1 for 15 tickets.
  for (const int limit : isLongEvent ? LongLimits() : ShortLimits()) {
    if (tickets < limit) break;
    ++amount;
  }
  return ConsumableRewardData(
      static_cast<ConsumableItemType>(isLongEvent ? LongEventRewardType : ShortEventRewardType), amount);
}

}  // namespace Game
