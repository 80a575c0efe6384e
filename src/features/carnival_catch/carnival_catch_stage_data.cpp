/*
 * Registers the funfair's saved records and keeps the statistics of a machine, nested by prize,
 * then multiplier, then toy. The constructor and `AddCatch` make their keys with the same two
 * helpers, so a catch lands in the entry that was prepared for it. Totals aren't stored but summed
 * when asked for.
 */
#include "features/carnival_catch/carnival_catch_stage_data.h"

#include "engine/data/register.h"

namespace Game {

RECORD(CarnivalCatchBotInfo)
RECORD(CarnivalCatchCoopBotInfo)
RECORD(CarnivalCatchBotInviteData)
RECORD(CarnivalCatchBotPointUpdateData)
RECORD(PerMultiplierStats)
RECORD(CarnivalCatchStatsPerMultiplierData)
RECORD(CarnivalCatchSingleStageEventData)
RECORD(CarnivalCatchSingleStageData)
RECORD(CarnivalCatchStageData)

using EventData = CarnivalCatchSingleStageEventData;

namespace {

std::string MultiplierKey(int multiplier) { return "x" + std::to_string(multiplier); }
std::string PrizeKey(int prize) { return "reward_" + std::to_string(prize); }

// `count` picks the counter to add up, so one loop serves both totals.
int Sum(const EventData& data, int PerMultiplierStats::*count) {
  int sum = 0;
  for (const auto& [prize, stats] : data.Rewards)
    for (const auto& [multiplier, one] : stats.Multipliers) sum += one.*count;
  return sum;
}

}  // namespace

// Creates the entries in advance, so that toys never caught still appear with a zero. Two
// multipliers give 3 * 2 = 6 blocks of counters.
EventData::CarnivalCatchSingleStageEventData(const std::vector<int>& multipliers) {
  for (int prize = 1; prize <= 3; ++prize)
    for (const int multiplier : multipliers)
      for (const Engine::EnumName& toy : LargeEnumNames(ToyTypes::Free))
        Rewards[PrizeKey(prize)].Multipliers[MultiplierKey(multiplier)].CollectedItemDetail[toy.name] = 0;
}

// `prizesWon` counts the prizes already won, and the catch belongs to the next: with 1 won and
// multiplier 5 it goes to "reward_2", "x5".
void EventData::AddCatch(int prizesWon, int multiplier, ToyTypes toy, int clicks, int tickets) {
  PerMultiplierStats& stats = Rewards[PrizeKey(prizesWon + 1)].Multipliers[MultiplierKey(multiplier)];
  ++stats.CollectedItemDetail[Engine::NameOf(toy)];
  stats.TotalButtonClicks += clicks;
  stats.TotalUsedToken += tickets;
}

int EventData::TotalButtonClicked() const { return Sum(*this, &PerMultiplierStats::TotalButtonClicks); }
int EventData::TotalTokensUsed() const { return Sum(*this, &PerMultiplierStats::TotalUsedToken); }

}  // namespace Game
