/*
 * Looks up and overrides the reward tiers of the seasons' packs, and keeps the saved record of who
 * bought what: per season, one entry for a year with its count. The manager derives the next tier
 * and product from these counts, so a purchase is saved as soon as it is added.
 */
#include "economy/offers/seasonal_pack_offer_data.h"

#include <algorithm>

#include "app/chest_type.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(SeasonalPackOfferSeasonRewardBundle)
DATA_ASSET(SeasonalPackOfferDefaults)
REMOTE_CLASS(SeasonalPackOfferRemoteConfig)
RECORD(PurchasedSeasonalPackData)
RECORD(SeasonalPurchaseStartInfo)
SAVED_CLASS(SeasonalPackOfferSaveData)

using Save = SeasonalPackOfferSaveData;

auto SeasonalPackOfferSeasonRewardBundle::GetSeasonReward(SeasonType season) const -> const Tiers& {
  // Has to be static, since the method returns a reference that outlives the call.
  static const Tiers none;
  const Tiers* tiers = seasons.Find(season);
  return tiers ? *tiers : none;
}

void SeasonalPackOfferSeasonRewardBundle::Override(const SeasonalPackOfferSeasonRewardBundle& by) {
  // Replaces a season's whole list and doesn't merge it: three shipped tiers overridden by one
  // leave one.
  for (const auto& [season, tiers] : by.seasons)
    if (!tiers.empty()) seasons.Set(season, tiers);
}

void Save::AddPackPurchasedAtYear(SeasonType season, int year) {
  auto& packs = PurchasedPacks[season];
  const auto known =
      std::find_if(packs.begin(), packs.end(), [year](const auto& pack) { return pack.year == year; });
  // A year stays a single entry: a second purchase in 2024 turns {2024, 1} into {2024, 2}.
  if (known == packs.end())
    packs.push_back({year, 1});
  else
    ++known->count;
  SDK::SaveManager::SaveField(&PurchasedPacks);
}

bool Save::IsPackPurchasedAtYear(SeasonType season, int year) {
  const auto* packs = PurchasedPacks.Find(season);
  return packs && std::any_of(packs->begin(), packs->end(), [year](const auto& pack) { return pack.year == year; });
}

int Save::GetTotalPurchaseCount(SeasonType season) {
  // Entries of {2023, 1} and {2024, 2} give 3.
  int count = 0;
  if (const auto* packs = PurchasedPacks.Find(season))
    for (const PurchasedSeasonalPackData& pack : *packs) count += pack.count;
  return count;
}

}  // namespace Game
