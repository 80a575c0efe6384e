/*
 * Builds the offer of series from shipped defaults and remote settings, and answers questions
 * about it. SetSeriesBasedConfigs copies the defaults, then settles the order, the episodes and
 * finally prices with rewards, all in static state that the queries read. Saved purchases matter
 * too: they keep a bought series in the order and steer the price of the next one. The shipped
 * asset is kept by pointer and read again for the rewards, so it has to live until Dispose.
 */
#include "features/series/multiple_series_config.h"

#include <algorithm>
#include <optional>
#include <string_view>

#include "app/app_log.h"
#include "app/chest_type.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/nullable_json_parser.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "features/series/multiple_series_save_data.h"

namespace Game {

RECORD(EpisodeConfig)
RECORD(SerieConfig)
RECORD(MultipleSeriesConfig)
DATA_ASSET(MultipleSeriesConfigDefaultsSO)
REMOTE_CLASS(MultipleSeriesRemoteConfig)
REMOTE_CLASS(SerieRemoteConfig)

using Helper = MultipleSeriesConfigHelper;
using Remote = MultipleSeriesRemoteConfig;
using Prices = SerieRemoteConfig;
using Ids = std::vector<std::string>;

// An entry of a JSON list that sets the price of one series by its id. The two structs below do
// the same for rewards and for lists of episode ids.
struct SeriePriceOverride {
  std::string id;
  int value = 0;
  BOOST_DESCRIBE_CLASS(SeriePriceOverride, (), (id, value), (), ())
};
struct SerieRewardsOverride {
  std::string id;
  std::vector<RewardData> value;
  BOOST_DESCRIBE_CLASS(SerieRewardsOverride, (), (id, value), (), ())
};
// The id names a series in the list of episode orders, but an episode in the list of blocking
// episodes.
struct EpisodeIdsOverride {
  std::string id;
  Ids value;
  BOOST_DESCRIBE_CLASS(EpisodeIdsOverride, (), (id, value), (), ())
};
RECORD(SeriePriceOverride)
RECORD(SerieRewardsOverride)
RECORD(EpisodeIdsOverride)

namespace {

template <class T>
std::vector<T> ReadList(const std::string& json) {
  // Text that gives no list counts as an empty one, so the callers' loops change nothing.
  return NullableJsonParser<std::vector<T>>::Parse(json).value_or(std::vector<T>());
}

bool Contains(const Ids& ids, const std::string& id) { return std::find(ids.begin(), ids.end(), id) != ids.end(); }

// Each full 70 brings 10, and the division comes first: 200 / 70 * 10 gives 20, not 28. A negative
// price counts as 0.
int GoldFor(int price) { return std::max(price, 0) / 70 * 10; }

/// What was bought brings what was paid for it.
int PriceBehindReward(const SerieConfig& serie) {
  const SeriesBasedSave* save = MultipleSeriesSaveHelper::Find(serie.id);
  if (!save) return Prices::SerieDefaultCost;
  // Not bought yet: the reward follows the price now asked, so purchaseAmount has to be set before
  // this is called.
  if (save->LockStatus <= UnlockableStatus::Purchasable) return serie.purchaseAmount;
  // A purchase without a recorded amount counts at the default cost.
  return save->PurchasedAmount > 0 ? save->PurchasedAmount : Prices::SerieDefaultCost;
}

void SetGold(std::vector<RewardData>& rewards, int amount) {
  for (RewardData& reward : rewards)
    if (reward.Is(ConsumableItemType::Gold)) reward.amount = amount;
}

}  // namespace

int SerieConfig::IndexOf(const std::string& episodeId) const {
  const auto it =
      std::find_if(episodes.begin(), episodes.end(), [&](const EpisodeConfig& e) { return e.id == episodeId; });
  return it == episodes.end() ? -1 : static_cast<int>(it - episodes.begin());
}

// Swaps the listed episodes to the front one by one: A B C with the order C, A becomes C B A and
// then C A B. Unknown ids take no place, and the swaps decide how the unlisted ones end up behind.
void SerieConfig::SetEpisodeOrder(const Ids& ids) {
  std::size_t place = 0;
  for (const std::string& id : ids) {
    const int now = IndexOf(id);
    if (now >= 0 && place < episodes.size()) std::swap(episodes[place++], episodes[static_cast<std::size_t>(now)]);
  }
}

// What is offered

void Helper::SetSeriesBasedConfigs(const MultipleSeriesConfigDefaultsSO& shipped) {
  defaults = &shipped;
  config = shipped.multipleSeriesConfig;
  series.Clear();
  for (const SerieConfig& serie : shipped.serieConfigs) {
    // Of two series with the same id the first stays, and the later one is only logged.
    if (series.Contains(serie.id))
      AppLog::Error("SerieConfig with ID: " + serie.id + " already exists", "SetSeriesBasedConfigs");
    else
      series.Set(serie.id, serie);
  }
  SetOrder();
  config.isActive = Remote::MultipleSeriesActive;
  // Has to be set before SetEpisodes, which copies it to each series.
  config.unlockCondition = UnlockConditionsToBeOrd::FromJson(Remote::MultipleSeriesUnlockConditionJson);
  config.discountPercentage = Remote::MultipleSeriesDiscountPercentage;
  SetEpisodes();
  SetPurchaseCostAndRewards();
}

void Helper::SetOrder() {
  const Ids own = ReadList<std::string>(Remote::MultipleSeriesOrderJson);
  Ids order = Remote::SerieOrderOverrideActive ? ReadList<std::string>(Remote::SerieOrderOverrideJson) : Ids();
  // The override leads, and the plain list fills in what it lacks, but only if it is the longer
  // one: override B with the list A, B, C gives B, A, C.
  if (own.size() > order.size())
    for (const std::string& id : own)
      if (!Contains(order, id)) order.push_back(id);
  std::erase_if(order, [](const std::string& id) { return !series.Contains(id); });
  // If nothing usable is left, the shipped order stands.
  if (!order.empty()) config.seriesOrder = std::move(order);
  // Cleared before the bought series are added below, so with the feature off those alone remain.
  if (!Remote::MultipleSeriesActive) config.seriesOrder.clear();
  // What was bought stays.
  for (const auto& [id, serie] : MultipleSeriesSaveData::UnlockedSeries)
    if (serie.LockStatus >= UnlockableStatus::Purchased && !Contains(config.seriesOrder, id))
      config.seriesOrder.push_back(id);
  // The shipped order and the save haven't been filtered yet and may name ids that have no series.
  std::erase_if(config.seriesOrder, [](const std::string& id) { return !series.Contains(id); });
}

void Helper::SetEpisodes() {
  for (const auto& order : ReadList<EpisodeIdsOverride>(Prices::EpisodeOrderOverrideJson))
    if (SerieConfig* serie = series.Find(order.id)) serie->SetEpisodeOrder(order.value);
  const auto blocking = ReadList<EpisodeIdsOverride>(Prices::EpisodeBlockingEpisodeIdsOverrideJson);
  for (auto& [id, serie] : series) {
    serie.unlockCondition = config.unlockCondition;
    for (const auto& change : blocking)
      if (const int index = serie.IndexOf(change.id); index >= 0)
        serie.episodes[static_cast<std::size_t>(index)].blockingEpisodeIds = change.value;
  }
}

// After this, SetPurchaseCostAndRewards returns at once until new defaults are set.
void Helper::Dispose() {
  defaults = nullptr;
  config = {};
  series.Clear();
}

// Prices

int Helper::GetSerieCostBySequenceConfig() {
  // Walks steps of "price|count", parted by commas, each price holding for that many purchases.
  // With "100|2,200|-1" and one series bought, 1 < 2 gives 100. With three bought, the first step
  // takes off 2, and the second, whose -1 means no end, gives 200.
  int bought = MultipleSeriesSaveHelper::GetPurchasedSerieCount(), cost = Prices::SerieDefaultCost;
  std::string_view rest = Prices::SerieCoinCostSequence;
  while (true) {
    const std::string_view step = rest.substr(0, rest.find(','));
    const auto bar = step.find('|');
    const auto price = bar == step.npos ? std::nullopt : Engine::ParseNumber(step.substr(0, bar));
    const auto count = price ? Engine::ParseNumber(step.substr(bar + 1)) : std::nullopt;
    // A step that can't be read ends the walk with the default cost, and so does an empty
    // sequence.
    if (!count) return Prices::SerieDefaultCost;
    if (*count == -1 || bought < *count) return *price;
    // A count of 0 is passed over and leaves the price as it was.
    if (*count > 0) bought -= *count, cost = *price;
    // After the last step its price holds on: "100|2" with five bought still gives 100.
    if (step.size() == rest.size()) return cost;
    rest.remove_prefix(step.size() + 1);
  }
}

void Helper::SetPurchaseCostAndRewards() {
  if (!defaults) return;
  const int next = Prices::SerieCostSequenceActive ? GetSerieCostBySequenceConfig() : Prices::SerieDefaultCost;
  // The sequence shuts out the single overrides: while it is on, each series costs the same next
  // price, gold follows from PriceBehindReward, and the remote price and reward lists aren't read.
  const bool ownPrices = !Prices::SerieCostSequenceActive;
  for (auto& [id, serie] : series) serie.purchaseAmount = next;
  if (ownPrices && Prices::SeriePurchaseOverrideActive)
    for (const auto& price : ReadList<SeriePriceOverride>(Prices::SeriePurchaseOverrideJson))
      if (SerieConfig* serie = series.Find(price.id)) serie->purchaseAmount = price.value;

  // Rewards start from the shipped ones on each run, so gold set by an earlier run doesn't carry
  // over. The first of a repeated id counts, as in SetSeriesBasedConfigs.
  Engine::OrderedMap<std::string, std::vector<RewardData>> rewards;
  for (const SerieConfig& serie : defaults->serieConfigs)
    if (!rewards.Contains(serie.id)) rewards.Set(serie.id, serie.rewards);
  for (auto& [id, serie] : series) {
    serie.rewards = rewards.Get(id);
    if (!ownPrices)
      SetGold(serie.rewards, GoldFor(PriceBehindReward(serie)));
    else if (Remote::IsFinishCoinRewardActive > 0)
      SetGold(serie.rewards, Remote::IsFinishCoinRewardActive);
  }
  // Comes last, because a list given here replaces all rewards of its series, with the gold set
  // just above.
  if (ownPrices && Prices::SerieRewardsOverrideActive)
    for (const auto& change : ReadList<SerieRewardsOverride>(Prices::SerieRewardsOverrideJson))
      if (SerieConfig* serie = series.Find(change.id)) serie->rewards = change.value;
}

// Questions

bool Helper::IsSerieActiveInQueue(const std::string& serieId) { return Contains(config.seriesOrder, serieId); }

int Helper::GetEpisodeIndexInSerie(const std::string& serieId, const std::string& episodeId) {
  const SerieConfig* serie = FindSerie(serieId);
  // An unknown series and an unknown episode both give -1, so callers that add 1 for display get
  // 0.
  return serie ? serie->IndexOf(episodeId) : -1;
}

int Helper::EpisodeCount(const std::string& serieId) {
  const SerieConfig* serie = FindSerie(serieId);
  return serie ? static_cast<int>(serie->episodes.size()) : 0;
}

std::string Helper::GetNextAfterGivenId(const std::string& serieId, const std::string& episodeId) {
  const int index = GetEpisodeIndexInSerie(serieId, episodeId);
  // The last episode and ids that aren't found both lead to an empty string, which callers test
  // for.
  const bool hasNext = index >= 0 && index + 1 < EpisodeCount(serieId);
  return hasNext ? FindSerie(serieId)->episodes[static_cast<std::size_t>(index) + 1].id : std::string();
}

std::string Helper::GetSerieIdFromEpisodeId(const std::string& episodeId) {
  // Looks through all series, also those not on offer; the first that holds the episode is taken.
  for (const auto& [id, serie] : series)
    if (serie.IndexOf(episodeId) >= 0) return id;
  return {};
}

int Helper::GetTotalEpisodeCount() {
  int count = 0;
  // Goes by the order, so series that aren't on offer don't count.
  for (const std::string& id : config.seriesOrder) count += EpisodeCount(id);
  return count;
}

int Helper::UnlockLevel() {
  constexpr int WithoutConditions = 10;
  // Read from the remote text on each call, so the answer doesn't depend on SetSeriesBasedConfigs
  // having run.
  const auto conditions = UnlockConditionsToBeOrd::FromJson(Remote::MultipleSeriesUnlockConditionJson);
  return conditions ? conditions.AmountOf(UnlockConditionType::StoryLevel) : WithoutConditions;
}

// True while the unlock level still lies ahead: with 10 to reach, level 9 gives true and level 10
// false.
bool Helper::UnlocksAtLevel() { return GlobalSaveData::Level.Amount() < UnlockLevel(); }

}  // namespace Game
