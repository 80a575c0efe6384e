#include "sdk/analytics/tallybird/tallybird_manager.h"

#include "engine/core/log.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {
const ManagerOf<TallybirdManager> manager(ManagerSlot::Tallybird);
}

TallybirdManager* MarketingSDK::Tallybird() { return Find<TallybirdManager>(); }

TallybirdManager::TallybirdManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  IsDummy = true;
  SDKLog::Info("Tallybird Manager created.");
}

void TallybirdManager::SendEvent(const IAnalyticData& data) {
  SDKLog::Debug(Engine::Format("Dummy SendEvent triggered with {0} params.", data.ToText()));
}

void TallybirdManager::SetUsername(std::string_view name) {
  SDKLog::Debug(Engine::Format("Dummy SetUsername triggered with {0} params.", name));
}

}  // namespace SDK
