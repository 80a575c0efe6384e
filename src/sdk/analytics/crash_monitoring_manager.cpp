/*
 * Passes exceptions, keys, log lines and the user's id on to the crash services that are built in.
 * The constructor creates the services and hooks the engine's exception reader, but starts none of
 * them. They start once Initialize has brought the consent answer and data may be shared, at that
 * moment or at a later change of consent. Keys and logs are handed over even before that, so a
 * platform has to keep what it hears early.
 */
#include "sdk/analytics/crash_monitoring_manager.h"

#include "engine/core/exception_reader.h"
#include "engine/core/log.h"
#include "sdk/core/device_utils.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"

namespace SDK {
namespace {

const ManagerOf<CrashMonitoringManager> manager(ManagerSlot::CrashMonitoring);

std::string GetNetworkStatus(Engine::NetworkReachability reachability) {
  switch (reachability) {
    case Engine::NetworkReachability::NotReachable:
      return "NoInternet";
    case Engine::NetworkReachability::CarrierData:
      return "Carrier";
    case Engine::NetworkReachability::LocalNetwork:
      return "Wifi";
  }
  return "Unknown";
}

}  // namespace

CrashMonitoringManager* MarketingSDK::CrashMonitoring() { return Find<CrashMonitoringManager>(); }

CrashMonitoringManager::CrashMonitoringManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  InitializeTime = ManagerInitializeTime::ConsentResult;
  InitializeDelay = -4;
  for (const auto* module : ServiceModule<CrashMonitoringPlatformBase>::Installed()) {
    SDKLog::Info(Engine::Format("Creating crash monitoring platform with name {0}.", module->ClassName), ".ctor");
    services.push_back({module->Create(monoHandler, settings)});
    CrashMonitoringPlatformBase& platform = *services.back().platform;
    // Listens before the platform is started, since one may finish inside its own Initialize call.
    // The captured reference stays good while the vector grows: that moves the unique_ptr, not the
    // platform it owns.
    Listen(platform.OnInitializeFinished, [&platform] { SetDefaultKeys(platform); });
  }
  IsDummy = services.empty();
  // The hook captures no manager. It queues the finished text, and the manager is looked up when
  // the main thread gets to it, as it may be gone by then.
  Engine::ExceptionReader = [](const std::string& place, const std::string& what) {
    EngineMainThreadDispatcher::Enqueue([text = place + ": " + what] {
      if (auto* self = MarketingSDK::CrashMonitoring()) self->LogCustomException(text);
    });
  };
}

CrashMonitoringManager::~CrashMonitoringManager() { Engine::ExceptionReader = nullptr; }

void CrashMonitoringManager::Initialize(const UnifiedConsentStatus& consent, bool, Engine::DateTime) {
  isAnswered = true;
  OnDataSharableChanged(consent);
}

void CrashMonitoringManager::OnDataSharableChanged(const UnifiedConsentStatus& consent) {
  // The exchange returns the old flag, so a platform is initialized at the first permission and
  // passed over at later ones.
  if (!isAnswered || !consent.dataSharable) return;
  for (Service& service : services)
    if (!std::exchange(service.isStarting, true)) service.platform->Initialize(consent);
}

void CrashMonitoringManager::SetDefaultKeys(CrashMonitoringPlatformBase& platform) {
  platform.SetCustomKey("NetworkReachability", GetNetworkStatus(Engine::Network::Reachability()));
  platform.SetCustomKey("StoreName", DeviceUtils::StoreName);
}

void CrashMonitoringManager::OnNetworkReachabilityChanged(Engine::NetworkReachability,
                                                          Engine::NetworkReachability now) {
  SetCustomKey("NetworkReachability", GetNetworkStatus(now));
}

void CrashMonitoringManager::SetUserId(const std::string& id) {
  for (const Service& service : services) service.platform->SetUserId(id);
}

void CrashMonitoringManager::LogCustomException(const std::string& exception) {
  // Before the answer is known, exceptions go through to the platforms; after a refusal they are
  // dropped here.
  if (isAnswered && !ConsentStatus.dataSharable) return;
  for (const Service& service : services) service.platform->LogCustomException(exception);
}

void CrashMonitoringManager::SetCustomKey(std::string_view key, std::string_view value) {
  for (const Service& service : services) service.platform->SetCustomKey(std::string(key), std::string(value));
}

void CrashMonitoringManager::SetCustomLog(std::string_view message) {
  for (const Service& service : services) service.platform->SetCustomLog(std::string(message));
}

}  // namespace SDK
