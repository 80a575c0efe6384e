#include "sdk/analytics/crash_monitoring_manager.h"

#include "engine/core/log.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {

using Engine::Format;

const ManagerOf<CrashMonitoringManager> manager(ManagerSlot::CrashMonitoring);

}  // namespace

CrashMonitoringManager* MarketingSDK::CrashMonitoring() { return Find<CrashMonitoringManager>(); }

CrashMonitoringManager::CrashMonitoringManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  IsDummy = true;
  InitializeDelay = -4;
}

void CrashMonitoringManager::LogCustomException(const std::exception& exception) {
  SDKLog::Debug(Format("Log custom exception for DummyPlatform. exception message: {0}", exception.what()));
}

void CrashMonitoringManager::SetCustomKey(std::string_view key, std::string_view value) {
  SDKLog::Debug(Format("Set custom key for DummyPlatform. key: {0}, value: {1}", key, value));
}

void CrashMonitoringManager::SetCustomLog(std::string_view message) {
  SDKLog::Debug(Format("Set custom log for DummyPlatform crashes. message: {0}", message));
}

}  // namespace SDK
