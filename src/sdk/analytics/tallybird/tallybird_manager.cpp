/*
 * Builds the analytics client and its adapter when the settings switch them on and passes notices
 * on to them; with the switch off both pointers stay null and the notices are dropped.
 */
#include "sdk/analytics/tallybird/tallybird_manager.h"

#include "sdk/analytics/tallybird/tallybird.h"
#include "sdk/analytics/tallybird/tallybird_adapter.h"
#include "sdk/core/marketing_sdk.h"

namespace SDK {
namespace {
const ManagerOf<TallybirdManager> manager(ManagerSlot::Tallybird);
}

TallybirdManager* MarketingSDK::Tallybird() { return Find<TallybirdManager>(); }

TallybirdManager::TallybirdManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  if (!settings.isActiveTallybird) return;
  // The adapter is given a reference to the client, so the client has to exist first.
  client = std::make_unique<SDK::Tallybird>(AnalyticsService::Find());
  adapter = std::make_unique<TallybirdAdapter>(*client);
}

// Defined here, where both types held by `unique_ptr` are complete.
TallybirdManager::~TallybirdManager() = default;

void TallybirdManager::OnRemoteConfigLoaded() {
  if (adapter) adapter->SendSessionEvent();
}

void TallybirdManager::ApplicationPauseChanged(bool paused, bool) {
  if (client) client->PauseChanged(paused);
}

}  // namespace SDK
