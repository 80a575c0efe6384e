/*
 * Declares the Firebase Analytics platform, which shares one controller with the other Firebase
 * platforms and owns a port for its own calls. The controller sees to the start, the collection
 * switch and the installation id; the port takes events, user id and user properties. Simple
 * events go straight to the port, while those with parameters are converted first in the source
 * file.
 */
#pragma once

#include <memory>

#include "engine/data/ordered_map.h"
#include "sdk/vendors/event_analytics_platform.h"
#include "sdk/vendors/firebase_sdk_controller.h"

namespace SDK {

class FirebaseAnalyticsPlatform : public EventAnalyticsPlatform {
 public:
  FirebaseAnalyticsPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                            std::shared_ptr<FirebaseSDKController> firebase,
                            std::unique_ptr<FirebaseAnalyticsPort> port)
      : EventAnalyticsPlatform(monoHandler, settings), firebase(std::move(firebase)), port(std::move(port)) {}

  AnalyticPlatform PlatformID() const override { return AnalyticPlatform::Firebase; }
  // This is the id of the installation, not the one given to SetUserId. The controller fills it in
  // when Firebase answers, which can be after the platform has started.
  std::string UserId() const override { return firebase->InstallationsId; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void DataSharableChanged(const UnifiedConsentStatus& consent) override {
    // Goes to the controller, not to the port, because collection is a switch of Firebase's core.
    firebase->SetAnalyticsCollectionEnabled(consent.dataSharable);
  }
  void SetUserId(const std::string& id) override;
  void SetUserProperty(const std::string& name, const std::string& value) override;

  void LogGenericEvent(const std::string& key) override { port->LogEvent(key, {}); }
  void LogGenericEventWithValue(const std::string& key, float value,
                                const AnalyticsParameters& parameters) override;
  void LogGenericEventWithParams(const std::string& key, const AnalyticsParameters& parameters) override;
  void LogPurchaseEvent(const PurchaseRecord& purchase) override;

  void LogAdEvent(AdStep step, const AdSuccessEvent& event) override;
  void LogAdImpressionEvent(const AdSuccessEvent& event, const AdInfo& info) override;
  void LogBannerAdImpressionEvent(const std::string& gameScreen, const AdInfo& info) override;
  void LogAudioAdMissedOpportunityEvent(const AudioAdRecord& ad, const std::string& reason) override;
  void LogAudioAdImpressionEvent(const AdSuccessEvent& event, const AudioAdInfo& info) override;
  void LogAudioAdCompletedSuccess(const AudioAdRecord& ad, const AudioAdInfo& info) override;
  void LogAudioAdCompletedFail(const AudioAdRecord& ad, AudioAdPlaybackResult result) override;
  void LogAudioAdMediationProfit(const AudioAdProfit& profit) override;

 private:
  void OnFirebaseReady();
  void SendImpression(const AnalyticsParameters& parameters);

  std::shared_ptr<FirebaseSDKController> firebase;
  std::unique_ptr<FirebaseAnalyticsPort> port;
  // What SetUserId was last given; empty means there is nothing to send at the start.
  std::string userId;
  // Properties set before the start, one value for each name. OnFirebaseReady empties it.
  Engine::OrderedMap<std::string, std::string> cachedUserProperties;
};

}  // namespace SDK
