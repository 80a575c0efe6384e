/*
 * Declares the crash platform, which starts through the controller it shares with the other
 * Firebase platforms and reports through a port it owns. Its private fields hold what arrives too
 * early, and FirebaseSDKPostInitialize empties them, all but the user id.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/data/ordered_map.h"
#include "sdk/analytics/crash_monitoring_platform.h"
#include "sdk/vendors/firebase_sdk_controller.h"

namespace SDK {

/// What is told before Firebase is ready follows when it is.
class FirebaseCrashMonitoringPlatform : public CrashMonitoringPlatformBase {
 public:
  /// Of exceptions, and of lines, that wait.
  static constexpr std::size_t MostWaiting = 200;

  FirebaseCrashMonitoringPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                                  std::shared_ptr<FirebaseSDKController> firebase,
                                  std::unique_ptr<CrashlyticsPort> port)
      : CrashMonitoringPlatformBase(monoHandler, settings), firebase(std::move(firebase)), port(std::move(port)) {}

  CrashesPlatform PlatformID() const override { return CrashesPlatform::Firebase; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void SetUserId(const std::string& id) override;
  void LogCustomException(const std::string& exception) override;
  void SetCustomKey(const std::string& key, const std::string& value) override;
  void SetCustomLog(const std::string& message) override;

 private:
  void FirebaseSDKPostInitialize();

  std::shared_ptr<FirebaseSDKController> firebase;
  std::unique_ptr<CrashlyticsPort> port;
  std::string userId;
  // Waiting keys with their latest values.
  Engine::OrderedMap<std::string, std::string> keys;
  // Two separate lists, each with its own limit of MostWaiting, so many log lines cannot crowd out
  // exceptions. The order between a line and an exception is not kept.
  std::vector<std::string> exceptions, lines;
};

}  // namespace SDK
