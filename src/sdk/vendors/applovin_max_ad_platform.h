#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "sdk/ads/ad_platform.h"
#include "sdk/core/consent.h"

namespace SDK {

/// An advertisement as the mediation describes it.
struct MaxAd {
  std::string AdUnitIdentifier, AdFormat, NetworkName, NetworkPlacement, Placement, CreativeIdentifier;
  double Revenue = 0;
  std::string RevenuePrecision;
};
struct MaxError {
  int MediatedNetworkErrorCode = 0;
  std::string Message, NetworkName;
};

/// What is called of the mediation's library. It answers on the main thread.
class ApplovinMaxPort {
 public:
  struct Events {
    Engine::Event<MaxAd> Loaded, Displayed, Hidden, Clicked, ReceivedReward, RevenuePaid;
    /// With its unit.
    Engine::Event<std::string, MaxError> LoadFailed, DisplayFailed;
  };

  virtual ~ApplovinMaxPort() = default;
  Engine::Event<> OnSdkInitialized;
  Events Banner, Interstitial, Rewarded, AppOpen;

  virtual void InitializeSdk(const std::string& key) = 0;
  virtual void SetHasUserConsent(bool to) = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void TrackEvent(const std::string& name, const std::map<std::string, std::string>& parameters) = 0;

  /// Positions from 0 to 8, from the upper left to the lower right.
  virtual void CreateBanner(const std::string& unit, int position, const Engine::Color& background) = 0;
  virtual void ShowBanner(const std::string& unit) = 0;
  virtual void HideBanner(const std::string& unit) = 0;
  virtual bool IsTablet() const = 0;
  virtual float GetScreenDensity() const = 0;
  /// What the device keeps free at the screen's lower edge, in pixels.
  virtual float GetLowerInset() const = 0;

  virtual void Load(AdType format, const std::string& unit) = 0;
  virtual bool IsReady(AdType format, const std::string& unit) const = 0;
  virtual void Show(AdType format, const std::string& unit) = 0;
  virtual void SetLocalExtraParameter(AdType format, const std::string& unit, const std::string& key,
                                      const std::string& data) = 0;
};

/// What is called of Amazon's library, which bids for the first advertisement of each format.
class AmazonPort {
 public:
  virtual ~AmazonPort() = default;
  virtual void Initialize(const std::string& appId) = 0;
  /// Answered with whether there was a bid, and with the bid or the error.
  virtual void LoadAd(AdType format, const std::string& slotId,
                      std::function<void(bool success, const std::string& data)> done) = 0;
};

/// What is called of the library that looks at what advertisements show.
class AdQualityPort {
 public:
  virtual ~AdQualityPort() = default;
  virtual void Initialize(const std::string& appKey, const std::string& userId) = 0;
};

/// The units of one format. Several are loaded at once, and the one that pays most is shown.
class AdUnitManager {
 public:
  /// Ids with commas between them.
  explicit AdUnitManager(std::string_view ids);
  void UpdateIsLoaded(const std::string& id, bool isLoaded, double ecpm);
  std::vector<std::string> GetUnloaded() const;
  /// Empty without one.
  std::string GetBestLoaded() const;

 private:
  struct AdUnit {
    std::string id;
    bool isLoaded = false;
    double ecpm = 0;
  };
  std::vector<AdUnit> adUnits;
};

/// Advertisements of many networks, by way of a mediation. Its keys and units stand in the services' settings; a
/// format without a unit has none to show.
class ApplovinMaxAdPlatform : public AdPlatformBase {
 public:
  struct Ports {
    std::unique_ptr<ApplovinMaxPort> max;
    std::unique_ptr<AmazonPort> amazon;
    std::unique_ptr<AdQualityPort> quality;
  };
  ApplovinMaxAdPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings, Ports ports);

  std::string PlatformID() const override { return "Applovin MAX"; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void DataSharableChanged(const UnifiedConsentStatus& consent) override;
  void ApplicationPauseChanged(bool pause, bool fromSdk) override {
    if (pause) isPausedBySdk = fromSdk;
  }
  void SetUserId(const std::string& id) override;
  void SendEvent(const std::string& name, const std::string& value) override;

  void LoadBanner() override;
  void ShowBanner() override;
  void HideBanner() override;
  float GetBannerHeight() const override;

  void LoadInterstitial() override { Load(AdType::Interstitial); }
  bool IsInterstitialAvailable() const override { return IsReady(AdType::Interstitial); }
  void ShowInterstitial() override { Show(AdType::Interstitial); }
  void LoadRewarded() override { Load(AdType::Rewarded); }
  bool IsRewardedAvailable() const override { return IsReady(AdType::Rewarded); }
  void ShowRewarded() override { Show(AdType::Rewarded); }
  void LoadAppOpen() override { Load(AdType::AppOpen); }
  bool IsAppOpenAvailable() const override { return !isPausedBySdk && IsReady(AdType::AppOpen); }
  void ShowAppOpen() override { Show(AdType::AppOpen); }

 private:
  struct Format {
    AdType type;
    std::string name;  // begins the names of its events
    ApplovinMaxPort::Events& heard;
    FullScreenAdEvents& told;
    AdUnitManager units;
    std::string amazonSlot;
    bool wasAmazonAsked = false;
  };

  void StartHelpers();
  void HearBanner();
  void Hear(Format& format);
  Format& Of(AdType type);
  const Format& Of(AdType type) const { return const_cast<ApplovinMaxAdPlatform*>(this)->Of(type); }
  void Load(AdType type);
  bool IsReady(AdType type) const;
  void Show(AdType type);
  /// Calls `load` when Amazon has had its say, or at once.
  void AskAmazon(AdType type, const std::string& slot, bool& wasAsked, const std::string& unit,
                 std::function<void()> load);

  Ports ports;
  std::string userId, bannerUnit, amazonAppId, amazonBannerSlot;
  bool isPausedBySdk = false, wasAmazonAskedForBanner = false;
  std::vector<Format> formats;
};

}  // namespace SDK
