/*
 * Gives the gifts for watched advertisements and keeps, for each product, the time from which it
 * can be had again. UpdateClosestUnlockTime finds the earliest of these times among the products
 * on offer, and a routine waits for it and then signals. A gift and its new wait are saved
 * together, after which the earliest time is worked out anew. The static methods reach the
 * component through the instance set in OnCreate.
 */
#include "economy/store/store_rewarded_manager.h"

#include <algorithm>

#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/store_utils.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"

namespace Game {

REMOTE_CLASS(StoreRewardedRemoteConfig)
RECORD(RewardedProductSave)
SAVED_CLASS(StoreRewardedSaveData)
COMPONENT(StoreRewardedManager)

using Engine::DateTime;
using Engine::Dispatch;
using Engine::TimeSpan;
using SDK::RepeatType;
using Save = StoreRewardedSaveData;

namespace {

/// From one gift to the next. 0: nobody has to wait.
TimeSpan Cooldown(RepeatType type, int cooldown) {
  // Weekly with 2 gives 14 days. Types without a case, such as None, give zero.
  switch (type) {
    case RepeatType::Hourly:
      return TimeSpan::Hours(cooldown);
    case RepeatType::Daily:
      return TimeSpan::Days(cooldown);
    case RepeatType::Weekly:
      return TimeSpan::Days(7 * cooldown);
    default:
      return {};
  }
}

// Sets only the time, leaves usedCount alone and saves at once.
void Keep(const std::string& productId, DateTime availableFrom) {
  Save::rewardedProductSaves[productId].availableToUseTime = availableFrom;
  SDK::SaveManager::SaveClass<Save>();
}

}  // namespace

void StoreRewardedManager::OnCreate() {
  instance = Engine::Ref<StoreRewardedManager>(*this);
  // New remote values can change which products are offered, and new store information their
  // waits, so each of these events works out the earliest time again.
  Listen<RemoteConfigFetched>(&StoreRewardedManager::UpdateClosestUnlockTime);
  Listen<RemoteConfigRefetchApplied>(&StoreRewardedManager::UpdateClosestUnlockTime);
  if (auto* store = SDK::MarketingSDK::IAP())
    Listen(store->OnStoreInfoUpdated, &StoreRewardedManager::UpdateClosestUnlockTime);
}

bool StoreRewardedManager::IsProductAvailable(std::string_view productId) {
  using Availabilities = Engine::OrderedMap<std::string, bool>;
  // Parsed at each call, so a newly fetched value counts at once. Text that can't be parsed leaves
  // no product on offer.
  const auto all =
      NullableJsonParser<Availabilities>::Parse(StoreRewardedRemoteConfig::StoreRewardedItemAvailabilityJson);
  return all && all->Get(productId, false);
}

// Time

DateTime StoreRewardedManager::GetAvailableToUseTime(const std::string& productId, RepeatType type, int cooldown) {
  const RewardedProductSave* save = Save::rewardedProductSaves.Find(productId);
  // Never taken yet: the earliest possible date, so it can be had now.
  if (!save) return DateTime::Min;
  // Who sets the clock forward and back again doesn't wait for ever.
  const TimeSpan longest = type == RepeatType::Hourly ? Cooldown(type, 2 * cooldown) : Cooldown(type, cooldown);
  const DateTime now = TimeManager::GetSystemTime();
  // A saved time too far ahead is cut back. Daily with 1: five days ahead becomes one day from
  // now. Hourly allows double: with 3, five hours ahead stays, seven becomes six.
  if (type != RepeatType::None && save->availableToUseTime - now > longest) Keep(productId, now + longest);
  // Keep has written to the entry that this pointer refers to, so a shortened time is already in
  // it.
  return save->availableToUseTime;
}

bool StoreRewardedManager::GetEndDate(const std::string& productId, const SDK::RewardedConfig& config,
                                      DateTime& end) {
  end = GetAvailableToUseTime(productId, config.repeatType, config.repeatCooldown);
  return end <= TimeManager::GetSystemTime();
}

bool StoreRewardedManager::HasAnyPurchasableProduct() {
  // The earliest time is Max until the first update and also when nothing is offered, so the
  // answer is then no.
  return instance && instance->closestUnlockTime <= TimeManager::GetSystemTime();
}

void StoreRewardedManager::StartCooldown(const std::string& productId, const SDK::RewardedConfig& config) {
  // Without a repeat type no time is saved, and the product can be had again straight away.
  if (config.repeatType != RepeatType::None)
    Keep(productId, TimeManager::GetSystemTime() + Cooldown(config.repeatType, config.repeatCooldown));
}

void StoreRewardedManager::UpdateClosestUnlockTime() {
  DateTime closest = DateTime::Max;
  for (const std::string& placement : rewardedPlacementIds)
    for (const auto* item : IAPSDKBinding::TryGetStoreItemsWithPlacement(placement))
      if (IsProductAvailable(item->key))
        closest = std::min(closest, GetAvailableToUseTime(item->key, item->rewardedConfig.repeatType,
                                                          item->rewardedConfig.repeatCooldown));
  // With the same time, the routine is still waiting for it or has already signalled. Going on
  // would start it again and repeat the signal for a time already told.
  if (closest == closestUnlockTime) return;
  closestUnlockTime = closest;
  // The old routine must end first, or two would wait on the same member and both signal.
  waiting.Stop();
  if (closest != DateTime::Max) waiting = StartRoutine(TellWhenAvailable());
}

Engine::Task<> StoreRewardedManager::TellWhenAvailable() {
  // Waits a frame before the first check, so even a time already past is signalled only after the
  // update that started the routine is done.
  do co_await Engine::NextFrame();
  while (closestUnlockTime > TimeManager::GetSystemTime());
  Dispatch<StoreRewardedEnabled>();
}

// Gifts

void StoreRewardedManager::HandleSuccessfulPurchase(const std::string& productId, const DiffInfo& why,
                                                    const Completed& onComplete) {
  const auto* item = IAPSDKBinding::TryGetStoreItem(productId, true);  // paid is paid, also when its time has ended
  if (!item) return;
  const auto rewards = StoreUtils::GetIAPItemRewardsFromStoreItemInfo(*item);
  const RewardSignalMetas metas(rewards.begin(), rewards.end());
  // One save for both: otherwise a kill in between could leave a gift without its wait, or a wait
  // without its gift.
  SDK::SaveManager::SaveTogether([&] {
    GiveRewards(metas, why, false);
    StartCooldown(productId, item->rewardedConfig);
  });
  // Comes after the new wait is saved, as it reads that time; callback and signal follow, so
  // whoever asks HasAnyPurchasableProduct there gets the new answer.
  if (instance) instance->UpdateClosestUnlockTime();
  if (onComplete) onComplete(metas);
  Dispatch<StoreRewardedGiven>();
}

}  // namespace Game
