/*
 * Declares the Facebook platform and the port through which it reaches the vendor's library. The
 * platform owns its port and calls nothing of the library directly, so another port can stand in
 * for it. All three generic logging methods lead to the private Send, with or without a value.
 */
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "sdk/vendors/event_analytics_platform.h"

namespace SDK {

/// What is called of Facebook's library. It answers on the main thread.
class FacebookPort {
 public:
  // Virtual because the platform deletes its port through this base class.
  virtual ~FacebookPort() = default;
  /// Answered when it has ended, either way.
  virtual void Init(const std::string& appId, const std::string& clientToken, std::function<void()> done) = 0;
  // Tells success from failure once Init has answered, since the answer itself carries no result.
  virtual bool IsInitialized() const = 0;
  virtual void ActivateApp() = 0;
  // An empty valueToSum means the event has no value, which is not the same as a value of 0.
  virtual void LogAppEvent(const std::string& name, std::optional<float> valueToSum,
                           const AnalyticsParameters& parameters) = 0;
  virtual void SetAutoLogAppEventsEnabled(bool to) = 0;
  virtual void SetAdvertiserIDCollectionEnabled(bool to) = 0;
  virtual void SetAdvertiserTrackingEnabled(bool to) = 0;
};

class FacebookAnalyticsPlatform : public EventAnalyticsPlatform {
 public:
  FacebookAnalyticsPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                            std::unique_ptr<FacebookPort> port)
      : EventAnalyticsPlatform(monoHandler, settings), port(std::move(port)) {}

  AnalyticPlatform PlatformID() const override { return AnalyticPlatform::Facebook; }
  /// Without "FacebookAppId" and "FacebookClientToken" it never starts.
  void Initialize(const UnifiedConsentStatus& consent) override;
  void DataSharableChanged(const UnifiedConsentStatus& consent) override;
  void ApplicationPauseChanged(bool paused) override;
  void LogGenericEvent(const std::string& key) override { Send(key, {}, {}); }
  void LogGenericEventWithValue(const std::string& key, float value,
                                const AnalyticsParameters& parameters) override {
    Send(key, value, parameters);
  }
  void LogGenericEventWithParams(const std::string& key, const AnalyticsParameters& parameters) override;

 private:
  void OnStarted();
  void ApplyTracking();
  void Send(const std::string& key, std::optional<float> value, const AnalyticsParameters& parameters);

  std::unique_ptr<FacebookPort> port;
  // The latest consent told, kept because it can change before the library has started and is
  // needed again when the app resumes.
  UnifiedConsentStatus consent;
};

}  // namespace SDK
