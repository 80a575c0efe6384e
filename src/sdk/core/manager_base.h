#pragma once

#include <functional>
#include <string>

#include "engine/core/date_time.h"
#include "engine/core/owner.h"
#include "engine/net/network.h"
#include "sdk/core/consent.h"

namespace SDK {

class MarketingSDK;
struct Settings;

/// What the start of a manager waits for.
enum class ManagerInitializeTime { SDKInitialize, InternetConnected, ConsentResult };

/// One service of the SDK. The SDK object makes it, starts it when its time has come and tells it what happens
/// to the application.
class ManagerBase : public Engine::Owner {
 public:
  ManagerBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~ManagerBase() = default;

  ManagerInitializeTime InitializeTime = ManagerInitializeTime::SDKInitialize;
  /// Seconds of real time; below 0 so many ends of a frame.
  float InitializeDelay = 0;
  /// Nothing is installed that could do the work.
  bool IsDummy = false;
  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;
  UnifiedConsentStatus ConsentStatus;

  /// A text for the SDK's information dialog.
  Engine::Event<std::string> OnShowUserMessage;
  /// Something to run in a later frame.
  Engine::Event<std::function<void()>> OnAddActionToQueueRequested;
  /// This manager is about to cause a pause or a loss of focus.
  Engine::Event<const ManagerBase*> OnPauseReasonProvided;

  virtual void Initialize(const UnifiedConsentStatus& /*consent*/, bool /*isFirstSession*/,
                          Engine::DateTime /*firstSessionDateTime*/) {}
  virtual void OnDataSharableChanged(const UnifiedConsentStatus& /*consent*/) {}
  /// The values of the remote configuration stand; once, also for a manager that starts later.
  virtual void OnRemoteConfigLoaded() {}
  virtual void OnNetworkReachabilityChanged(Engine::NetworkReachability /*before*/,
                                            Engine::NetworkReachability /*now*/) {}
  /// `fromSdk`: a manager of the SDK said that it would cause this.
  virtual void ApplicationPauseChanged(bool /*paused*/, bool /*fromSdk*/) {}
  virtual void ApplicationFocusChanged(bool /*focused*/, bool /*fromSdk*/) {}
  virtual void OnTeardown() {}

  void SendPauseReason() { OnPauseReasonProvided(this); }
  void ShowUserMessage(const std::string& text) { OnShowUserMessage(text); }
};

}  // namespace SDK
