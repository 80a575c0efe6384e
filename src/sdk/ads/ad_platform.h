#pragma once

#include <string>

#include "engine/core/owner.h"
#include "sdk/ads/ad_events.h"

namespace SDK {

class MarketingSDK;
struct Settings;
struct UnifiedConsentStatus;

/// Where advertisements come from. Each is announced to the manager through the events, and whatever is asked to be
/// shown ends in one of three: `MissedOpportunity`, `ClosedFail` or `ClosedSuccess`. Built in with a
/// `ServiceModule`.
class AdPlatformBase : public Engine::Owner {
 public:
  AdPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~AdPlatformBase() = default;
  AdPlatformBase(const AdPlatformBase&) = delete;

  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;
  bool IsInitialized = false;

  Engine::Event<> OnInitializeFinished;
  BannerAdEvents Banner;
  FullScreenAdEvents Interstitial, Rewarded, AppOpen;

  virtual std::string PlatformID() const = 0;
  /// No touch reaches the game while an advertisement fills the screen.
  virtual bool IsOverGame() const { return true; }
  /// Answered with `InitializeFinished`.
  virtual void Initialize(const UnifiedConsentStatus& consentStatus) = 0;
  virtual void DataSharableChanged(const UnifiedConsentStatus& /*consentStatus*/) {}
  virtual void ApplicationPauseChanged(bool /*pause*/, bool /*fromSdk*/) {}
  virtual void OnRemoteConfigLoaded() {}
  virtual void SetUserId(const std::string& /*userId*/) {}
  virtual void SetSegment(const std::string& /*key*/, const std::string& /*value*/) {}
  virtual void SendEvent(const std::string& /*eventName*/, const std::string& /*eventValue*/) {}

  virtual void LoadBanner() = 0;
  virtual void ShowBanner() = 0;
  virtual void HideBanner() = 0;
  /// In pixels of the screen; 0 while none is seen.
  virtual float GetBannerHeight() const = 0;

  virtual void LoadInterstitial() = 0;
  virtual bool IsInterstitialAvailable() const = 0;
  virtual void ShowInterstitial() = 0;
  virtual void LoadRewarded() = 0;
  virtual bool IsRewardedAvailable() const = 0;
  /// Tells with `Rewarded.Earned`, before it is closed, that it was watched to its end.
  virtual void ShowRewarded() = 0;
  virtual void LoadAppOpen() = 0;
  virtual bool IsAppOpenAvailable() const = 0;
  virtual void ShowAppOpen() = 0;

 protected:
  void InitializeFinished() {
    IsInitialized = true;
    OnInitializeFinished();
  }
};

}  // namespace SDK
