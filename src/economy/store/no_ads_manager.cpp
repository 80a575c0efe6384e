/*
 * Runs the offer that removes advertisements as a special case of IAPOfferManager. It hands over
 * its own remote settings and saved state, and withholds the offer from players who are already
 * premium.
 */
#include "economy/store/no_ads_manager.h"

#include "app/signals.h"
#include "economy/store_signals.h"
#include "engine/data/register.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/save_manager.h"

namespace Game {

REMOTE_CLASS(NoAdsRemoteConfig)
SAVED_CLASS(NoAdsSaveData)
COMPONENT(NoAdsManager)

using Engine::Dispatch;

FeatureUnlock NoAdsManager::Unlocking() const {
  return {NoAdsSaveData::isUnlocked, NoAdsRemoteConfig::NoAdsAvailable,
          NoAdsRemoteConfig::NoAdsUnlockConditionsJson};
}

void NoAdsManager::Unlock() {
  IAPOfferManager::Unlock();
  // Sent after the base class has done its part, so listeners find the offer unlocked.
  Dispatch<NoAdsUnlocked>();
}

void NoAdsManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  // Fetched settings may bring other unlock conditions, so the status has to be worked out again.
  Dispatch<RequestUpdateUnlockableStatus>(this);
}

std::optional<OfferOpenings> NoAdsManager::Openings() const {
  using Remote = NoAdsRemoteConfig;
  // The settings are matched by position, so their order matters.
  return OfferOpenings::Of<NoAdsSaveData>({Remote::NoAdsAutoPopActive, Remote::NoAdsFirstAutoPopLevel,
                                           Remote::NoAdsAutoPopLevelCount, Remote::NoAdsSessionStartEnforce,
                                           Remote::NoAdsDailyMaxSessionStartEnforce});
}

bool NoAdsManager::PurchasableWithoutLock() const {
  // Premium is asked at each call and not remembered, so the offer ends as soon as the player
  // becomes premium. CheckPrerequisites repeats the test because it can be asked on its own.
  return IAPOfferManager::PurchasableWithoutLock() && !SDK::LumoPremium::IsPremium();
}

bool NoAdsManager::CheckPrerequisites() const {
  return IAPOfferManager::CheckPrerequisites() && !SDK::LumoPremium::IsPremium();
}

}  // namespace Game
