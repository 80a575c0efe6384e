#include "sdk/analytics/tallybird/tallybird_manager.h"

#include "sdk/analytics/tallybird/tallybird.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {
const ManagerOf<TallybirdManager> manager(ManagerSlot::Tallybird);
}

TallybirdManager* MarketingSDK::Tallybird() { return Find<TallybirdManager>(); }

TallybirdManager::TallybirdManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  if (settings.isActiveTallybird) client = std::make_unique<SDK::Tallybird>();
  SDKLog::Info("Tallybird Manager created.");
}

TallybirdManager::~TallybirdManager() = default;

}  // namespace SDK
