#pragma once

#include <vector>

#include "engine/data/ordered_map.h"
#include "sdk/analytics/crash_monitoring_platform.h"

namespace SDK {

/// Keeps crash reports on the device, one in each line, for whoever looks after this game there. Nothing leaves it.
class FileCrashMonitoringPlatform : public CrashMonitoringPlatformBase {
 public:
  static constexpr std::string_view FileName = "crash_reports.log", OldFileName = "crash_reports.old.log";

  using CrashMonitoringPlatformBase::CrashMonitoringPlatformBase;

  CrashesPlatform PlatformID() const override { return CrashesPlatform::File; }
  void Initialize(const UnifiedConsentStatus&) override { InitializeFinished(); }
  void SetUserId(const std::string&) override {}
  /// What fails in every frame is written once.
  void LogCustomException(const std::string& exception) override;
  void SetCustomKey(const std::string& key, const std::string& value) override { keys[key] = value; }
  void SetCustomLog(const std::string& message) override;

 private:
  Engine::OrderedMap<std::string, std::string> keys;
  std::vector<std::string> log;
  std::string last;
};

}  // namespace SDK
