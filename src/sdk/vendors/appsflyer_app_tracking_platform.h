/*
 * Divides the work with AppsFlyer between an abstract port, which stands for the library, and a
 * platform that owns the port and fits it to the SDK's tracking interface. Calls go down through
 * the port's virtual methods and answers come back through its events, which the platform listens
 * to from its construction on. The platform names no type of the library itself, so another port
 * can be put in without changing it.
 */
#pragma once

#include <memory>

#include "sdk/analytics/app_tracking_platform.h"

namespace SDK {

/// What is called of AppsFlyer's library. It answers on the main thread.
class AppsflyerPort {
 public:
  using Values = std::map<std::string, std::string>;
  // Only Found leads to a link; the platform treats the other two alike.
  enum class DeepLinkStatus { Found, NotFound, Error };

  // Virtual because the platform destroys the implementation through a pointer to this class.
  virtual ~AppsflyerPort() = default;
  Engine::Event<Values> OnConversionDataSuccess;
  Engine::Event<std::string> OnConversionDataFail;
  /// Whether it was kept over the installation, and its parts.
  Engine::Event<DeepLinkStatus, bool, Values> OnDeepLink;

  virtual void InitSDK(const std::string& devKey, const std::string& appId, bool isDebug) = 0;
  /// Purchases are told by the library itself.
  virtual void StartObservingTransactions(bool isSandbox) = 0;
  // Comes after InitSDK, the user id and the consent, so that what is sent at the start already
  // respects them.
  virtual void StartSDK() = 0;
  // CheckAndFetchConversionDataFromAPI calls this without looking at IsInitialized, so an
  // implementation has to expect it before InitSDK.
  virtual std::string GetAppsFlyerId() const = 0;
  virtual void SetCustomerUserId(const std::string& id) = 0;
  virtual void SetConsentData(bool isUserSubjectToGDPR, bool hasConsentForDataUsage,
                              bool hasConsentForAdsPersonalization) = 0;
  virtual void SendEvent(const std::string& name, const Values& values) = 0;
  virtual void LogAdRevenue(const std::string& monetizationNetwork, const std::string& mediationNetwork,
                            const std::string& currency, double revenue, const Values& extra) = 0;
};

class AppsflyerAppTrackingPlatform : public AppTrackingPlatformBase {
 public:
  AppsflyerAppTrackingPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                               std::unique_ptr<AppsflyerPort> port);

  std::string PlatformID() const override { return "Appsflyer"; }
  // Empty until Initialize has run to its end, also when a key is missing.
  std::string AppTrackingUserId() const override { return IsInitialized ? port->GetAppsFlyerId() : std::string(); }
  /// Without "AppsflyerDevKey" and "AppsflyerAppID" it never starts.
  void Initialize(const UnifiedConsentStatus& consent) override;
  void DataSharableChanged(const UnifiedConsentStatus& consent) override;
  void SetCustomerUserId(const std::string& id) override;
  std::string DeepLinkReferrerIdKey() const override;
  // What token held before is overwritten; it receives the user's id that the link carries under
  // DeepLinkReferrerIdKey.
  std::string GenerateInviteLink(const Values& parameters, std::string& token) override;

  void TrackEvent(const std::string& name, const Values& values) override;
  void TrackAdEvent(AdType format, AdTrack what) override;
  void TrackAdCountEvent(AdType format, int count) override;
  // Here mediation is the advertising platform's PlatformID, such as "Applovin MAX", and not the
  // service's name for it.
  void TrackAdRevenueEvent(const std::string& mediation, const AdInfo& info) override;
  void TrackAudioAdEvent(AudioAdFormat format, AdTrack what) override;
  void TrackAudioAdRevenueEvent(AudioAdPlatform platform, double revenue, AudioAdFormat format) override;
  /// At "SegmentFetchEndpoint", with "SegmentFetchAuthSecret".
  void CheckAndFetchConversionDataFromAPI(
      Engine::Completion<std::optional<AppTrackingConversionData>> completion) override;

  /// The second part of "spring|high|video", or of "spring__high".
  static std::string SegmentOf(const std::string& campaignName);

 private:
  void OnConversionData(const Values& data);
  void OnConversionDataFail(const std::string& error);
  void OnDeepLink(AppsflyerPort::DeepLinkStatus status, bool isDeferred, const Values& parameters);

  std::unique_ptr<AppsflyerPort> port;
  // Stays true once a deferred link was found, and keeps OnConversionData from handing on a link
  // of its own.
  bool isDeferredDeepLinkProcessed = false;
};

}  // namespace SDK
