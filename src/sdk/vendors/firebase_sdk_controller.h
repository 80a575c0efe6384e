#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "sdk/vendors/firebase_ports.h"

namespace SDK {

/// Starts Firebase once for all services that stand on it. They share one of these.
class FirebaseSDKController : public Engine::Owner {
 public:
  explicit FirebaseSDKController(std::unique_ptr<FirebaseCorePort> port) : port(std::move(port)) {}

  /// The first call does the work. `completeCallback` is called when all is ready, at once when it is already.
  /// Without consent, or without a project in the services' settings, nothing starts.
  void Initialize(bool dataSharable, const SDK::Settings& settings, std::function<void()> completeCallback);
  bool IsInitialized() const { return status == InitializeStatus::Initialized; }
  void SetAnalyticsCollectionEnabled(bool to) {
    if (IsInitialized()) port->SetAnalyticsCollectionEnabled(to);
  }
  std::string InstallationsId;

 private:
  enum class InitializeStatus { None, InitializeWorking, Initialized };

  void InitializeFirebase(const FirebaseConfig& config);
  void InitializeFinished();

  std::unique_ptr<FirebaseCorePort> port;
  InitializeStatus status = InitializeStatus::None;
  std::vector<std::function<void()>> waiting;
};

}  // namespace SDK
