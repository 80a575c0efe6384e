/*
 * Turns comma-separated settings into checked lists of numbers and decides which copy of a list
 * counts. Points, thresholds and multipliers come from what was saved with the cycle, or from the
 * remote values while that is empty; the super press weights and golden limits come straight from
 * the remote values. An unfit list is replaced as a whole, so callers can rely on its length and
 * range.
 */
#include "features/carnival_catch/carnival_catch_event_data.h"

#include <algorithm>

#include "engine/data/register.h"
#include "engine/data/text_parts.h"

namespace Game {

SAVED_CLASS(CarnivalCatchEventSaveData)
SAVED_CLASS(CarnivalCatchEventBotManagementSaveData)
REMOTE_CLASS(CarnivalCatchEventRemoteConfig)
REMOTE_CLASS(CarnivalCatchEventBotRemoteConfig)
RECORD(CarnivalCatchEventRewardsData)
DATA_ASSET(CarnivalCatchRewardsDataDefaults)
RECORD(CarnivalCatchBotColorVisuals)
DATA_ASSET(CarnivalCatchVisualDatabase)
RECORD(CarnivalCatchShownToy)
DATA_ASSET(CarnivalCatchToyVisualDictionary)

using Config = CarnivalCatchEventRemoteConfig;
using Numbers = std::vector<int>;
using Save = CarnivalCatchEventSaveData;

namespace {

// Pieces that aren't numbers are left out: "5,x,20" gives 5 and 20. A caller notices the gap if
// its check counts the numbers.
Numbers Parse(std::string_view text) {
  Numbers numbers;
  for (const std::string_view part : Engine::Split(text, ','))
    if (const auto number = Engine::ParseNumber(Engine::Trimmed(part))) numbers.push_back(*number);
  return numbers;
}

bool AreAbove(const Numbers& numbers, int least) {
  return std::all_of(numbers.begin(), numbers.end(), [least](int number) { return number > least; });
}
bool Rises(const Numbers& numbers) {
  // Equal neighbours are refused like falling ones, so 5,10,10 doesn't rise. An empty list passes,
  // hence the size checks of the callers.
  return AreAbove(numbers, 0) &&
         std::adjacent_find(numbers.begin(), numbers.end(), std::greater_equal<>()) == numbers.end();
}

/// What the cycle began with; before the first cycle what the next one would begin with.
std::string_view Snapshot(const std::string& saved, const std::string& remote) {
  return saved.empty() ? remote : saved;
}

}  // namespace

Numbers ReadNumbers(std::string_view text, std::string_view otherwise, bool (*fits)(const Numbers&)) {
  const Numbers numbers = Parse(text);
  return fits(numbers) ? numbers : Parse(otherwise);
}

Numbers Save::PointThresholds() {
  // Exactly three, because CheckPrizeWon uses the count of collected prizes, 0 to 2, as an index
  // into this list.
  return ReadNumbers(Snapshot(CarnivalCatchPointThresholds, Config::CarnivalCatchPointThresholds),
                     "5000,10000,20000", [](const Numbers& list) { return list.size() == 3 && Rises(list); });
}

Numbers Save::Multipliers() {
  return ReadNumbers(Snapshot(CarnivalCatchMultipliers, Config::CarnivalCatchMultipliers), "1,5,10,20,50",
                     [](const Numbers& list) { return !list.empty() && Rises(list) && list.back() <= 1000; });
}

Numbers Save::ToyPoints() {
  return ReadNumbers(Snapshot(CarnivalCatchToyPoints, Config::CarnivalCatchToyPoints), "5,10,20,30,100,200",
                     [](const Numbers& list) { return list.size() >= 6 && AreAbove(list, 0); });
}

Numbers Config::ToyPossibilityBonus() {
  // One weight may be zero, but not both: "0,1" stands, "0,0" becomes 4,1.
  return ReadNumbers(CarnivalCatchToyPossibilityBonusSpin, "4,1", [](const Numbers& list) {
    return list.size() == 2 && AreAbove(list, -1) && list[0] + list[1] > 0;
  });
}

Numbers Config::GoldMaxLimit() {
  // Limits 10,11 with five multipliers in this cycle become 10,11,11,11,11; a longer list keeps
  // its length.
  Numbers limits = ReadNumbers(CarnivalCatchGoldMaxLimit, "10,11,12,13,14",
                               [](const Numbers& list) { return !list.empty() && AreAbove(list, 0); });
  // More multipliers than limits: the last one counts for all the others.
  limits.resize(std::max(limits.size(), Save::Multipliers().size()), limits.back());
  return limits;
}

bool CarnivalCatchEventRewardsData::IsWhole() const {
  // The great chest isn't asked for, since FinalChest takes it from the defaults.
  return _singleRewards.size() >= 2 && !_singleRewards[0].rewards.empty() && !_singleRewards[1].rewards.empty() &&
         !_chestReward.slots.empty();
}

const CarnivalCatchBotColorVisuals& CarnivalCatchVisualDatabase::Of(int colorIndex) const {
  const auto* visuals = botColorVisuals.Find(colorIndex);
  // Needs at least one colour in the database, as an empty map has no first entry.
  return visuals ? *visuals : botColorVisuals.begin()->second;
}

}  // namespace Game
