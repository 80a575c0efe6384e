/*
 * Passes exceptions, log lines, keys and the user id to Crashlytics, and keeps them while Firebase
 * is not ready. The shared controller calls FirebaseSDKPostInitialize, which sends on what has
 * gathered; after that the setters and loggers go straight to the port.
 */
#include "sdk/vendors/firebase_crash_monitoring_platform.h"

#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {
void Keep(std::vector<std::string>& waiting, const std::string& text) {
  // The earliest texts are kept: with 200 waiting, the next one is dropped.
  if (waiting.size() < FirebaseCrashMonitoringPlatform::MostWaiting) waiting.push_back(text);
}
}  // namespace

void FirebaseCrashMonitoringPlatform::Initialize(const UnifiedConsentStatus& consent) {
  firebase->Initialize(consent.dataSharable, Settings,
                       [self = Engine::Ref<FirebaseCrashMonitoringPlatform>(*this)] {
                         if (self) self->FirebaseSDKPostInitialize();
                       });
}

void FirebaseCrashMonitoringPlatform::FirebaseSDKPostInitialize() {
  InitializeFinished();
  SDKLog::Info("Firebase, crashlytics initialized.", "FirebaseSDKPostInitialize");
  // User id and keys go before the exceptions, so that the waiting exceptions are reported with
  // them.
  if (!userId.empty()) port->SetUserId(userId);
  for (const auto& [key, value] : std::exchange(keys, {})) port->SetCustomKey(key, value);
  for (const std::string& exception : std::exchange(exceptions, {})) port->LogException(exception);
  for (const std::string& line : std::exchange(lines, {})) port->Log(line);
}

void FirebaseCrashMonitoringPlatform::SetUserId(const std::string& id) {
  userId = id;
  if (IsInitialized) port->SetUserId(id);
}

void FirebaseCrashMonitoringPlatform::LogCustomException(const std::string& exception) {
  IsInitialized ? port->LogException(exception) : Keep(exceptions, exception);
}

// Keys have no limit like that of Keep, but a repeated key only replaces its value.
void FirebaseCrashMonitoringPlatform::SetCustomKey(const std::string& key, const std::string& value) {
  if (IsInitialized)
    port->SetCustomKey(key, value);
  else
    keys[key] = value;
}

void FirebaseCrashMonitoringPlatform::SetCustomLog(const std::string& message) {
  IsInitialized ? port->Log(message) : Keep(lines, message);
}

}  // namespace SDK
