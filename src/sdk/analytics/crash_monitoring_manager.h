#pragma once

#include <exception>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "sdk/analytics/crash_monitoring_platform.h"
#include "sdk/core/manager_base.h"

namespace SDK {

/// Crash reports: every exception that is caught at the border of the game's code, with what the game was doing.
class CrashMonitoringManager : public ManagerBase {
 public:
  CrashMonitoringManager(MarketingSDK& monoHandler, const SDK::Settings& settings);
  ~CrashMonitoringManager() override;

  void SetUserId(const std::string& id);
  void LogCustomException(const std::exception& exception) { LogCustomException(std::string(exception.what())); }
  /// Stands in every report from now on.
  void SetCustomKey(std::string_view key, std::string_view value);
  void SetCustomLog(std::string_view message);

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override;
  void OnNetworkReachabilityChanged(Engine::NetworkReachability before, Engine::NetworkReachability now) override;

 private:
  struct Service {
    std::unique_ptr<CrashMonitoringPlatformBase> platform;
    bool isStarting = false;
  };

  void LogCustomException(const std::string& exception);
  static void SetDefaultKeys(CrashMonitoringPlatformBase& platform);

  std::vector<Service> services;
  bool isAnswered = false;
};

}  // namespace SDK
