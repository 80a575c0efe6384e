#pragma once

#include <exception>
#include <string_view>

#include "sdk/core/manager_base.h"

namespace SDK {

/// Crash reports. No service is built in, so what is reported ends in the log.
class CrashMonitoringManager : public ManagerBase {
 public:
  CrashMonitoringManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  void LogCustomException(const std::exception& exception);
  void SetCustomKey(std::string_view key, std::string_view value);
  void SetCustomLog(std::string_view message);
};

}  // namespace SDK
