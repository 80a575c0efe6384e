/*
 * Sets the contract between the crash manager and a service that takes its reports. The manager
 * listens to OnInitializeFinished, calls Initialize when consent permits, and may hand over ids,
 * keys, logs and exceptions earlier than that. An implementation calls InitializeFinished when it
 * is ready.
 */
#pragma once

#include <string>

#include "engine/core/owner.h"
#include "engine/data/named_enum.h"
#include "sdk/core/consent.h"

namespace SDK {

class MarketingSDK;
struct Settings;

NAMED_ENUM(CrashesPlatform, Firebase = 0, File = 1)

/// Where crash reports go. What is told before it has started it keeps. Built in with a `ServiceModule`.
class CrashMonitoringPlatformBase : public Engine::Owner {
 public:
  CrashMonitoringPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~CrashMonitoringPlatformBase() = default;
  CrashMonitoringPlatformBase(const CrashMonitoringPlatformBase&) = delete;

  // Held by reference, like the settings, so both must outlive the platform.
  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;
  bool IsInitialized = false;
  Engine::Event<> OnInitializeFinished;

  virtual CrashesPlatform PlatformID() const = 0;
  /// Answered with `InitializeFinished`.
  virtual void Initialize(const UnifiedConsentStatus& consent) = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void LogCustomException(const std::string& exception) = 0;
  virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
  virtual void SetCustomLog(const std::string& message) = 0;

 protected:
  // The flag is set before the event is raised, so listeners already find the platform
  // initialized.
  void InitializeFinished() {
    IsInitialized = true;
    OnInitializeFinished();
  }
};

}  // namespace SDK
