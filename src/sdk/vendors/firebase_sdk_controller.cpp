/*
 * Starts Firebase once on behalf of several platforms and calls each of them back when it is
 * ready. The first accepted request checks the dependencies, creates the app and switches
 * collection on; requests made meanwhile only add their callbacks to the waiting list.
 * InitializeFinished marks the start as done, asks for the installation id and then runs the list.
 */
#include "sdk/vendors/firebase_sdk_controller.h"

#include "engine/core/log.h"
#include "sdk/core/admin_panel.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"

namespace SDK {
namespace {

FirebaseLogLevel ToFirebase(int level) {
  switch (static_cast<LogLevel>(level)) {
    case LogLevel::Warning:
      return FirebaseLogLevel::Warning;
    case LogLevel::Info:
      return FirebaseLogLevel::Info;
    case LogLevel::Debug:
      return FirebaseLogLevel::Debug;
    default:
      // Any other level, known or not, logs errors only.
      return FirebaseLogLevel::Error;
  }
}

FirebaseConfig ReadConfig() {
  const auto get = &ServiceSettings::Get;
  return {get("FirebaseApiKey"), get("FirebaseAppId"), get("FirebaseProjectId"), get("FirebaseMessageSenderId"),
          get("FirebaseStorageBucket")};
}

}  // namespace

void FirebaseSDKController::Initialize(bool dataSharable, const SDK::Settings& settings,
                                       std::function<void()> completeCallback) {
  if (IsInitialized()) return completeCallback();
  if (status == InitializeStatus::None) {
    const FirebaseConfig config = ReadConfig();
    // Consent and these three settings are required; sender id and storage bucket may be empty.
    // The status stays None and the callback is not kept, so the caller has to ask again later.
    if (!dataSharable || config.ApiKey.empty() || config.AppId.empty() || config.ProjectId.empty()) return;
    // Set before the port is called, so that a further request joins the list instead of starting
    // Firebase twice.
    status = InitializeStatus::InitializeWorking;
    waiting.push_back(std::move(completeCallback));
    port->SetLogLevel(ToFirebase(settings.LogLevel));
    port->CheckAndFixDependenciesAsync(
        [self = Engine::Ref<FirebaseSDKController>(*this), config](const std::string& answer) {
          if (!self) return;
          if (answer == "Available") return self->InitializeFirebase(config);
          SDKLog::Error("Could not resolve all Firebase dependencies: " + answer, "Initialize");
        });
  } else {
    waiting.push_back(std::move(completeCallback));
  }
}

void FirebaseSDKController::InitializeFirebase(const FirebaseConfig& config) {
  SDKLog::Info("Manual Init Complete: " + port->CreateApp(config), "InitializeFirebase");
  port->SetAnalyticsCollectionEnabled(true);
  InitializeFinished();
}

void FirebaseSDKController::InitializeFinished() {
  SDKLog::Info("Firebase Initialize Finished", "InitializeFinished");
  // Comes before the callbacks, because they may ask IsInitialized, as the notification platform's
  // OnAuthorized does.
  status = InitializeStatus::Initialized;
  // The id may arrive after the callbacks have run, so they cannot count on InstallationsId.
  port->GetInstallationId([self = Engine::Ref<FirebaseSDKController>(*this)](const std::string& id) {
    if (!self) return;
    self->InstallationsId = id;
    AdminPanel::AddAdminPanelItemWithLineItem("Firebase Installations Id", id);
  });
  // The list is moved out first, so the loop does not walk a list that a callback could change.
  for (const auto& callback : std::exchange(waiting, {})) callback();
}

}  // namespace SDK
