#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/task.h"
#include "sdk/ads/ad_events.h"
#include "sdk/core/manager_base.h"

namespace SDK {

/// Advertisements as the game knows them. Every request is answered exactly once, also when nothing is shown. Who
/// has paid sees only rewarded ones.
class IAdManager {
 public:
  virtual ~IAdManager() = default;

  BannerAdEvents Banner;
  FullScreenAdEvents Interstitial, Rewarded, AppOpen;
  /// From now on there can be some.
  Engine::Event<> OnInitializeFinished;

  virtual std::string PlatformId() const = 0;
  virtual void SetUserId(const std::string& id) = 0;
  /// Something in the game that the network may want to know.
  virtual void SendEvent(const std::string& eventName, const std::string& eventValue) = 0;

  virtual void ShowBanner(std::string_view gameScreen) = 0;
  virtual void HideBanner() = 0;
  /// In pixels; 0 while none is seen.
  virtual float GetBannerHeight() const = 0;

  virtual bool IsInterstitialAvailable() const = 0;
  virtual void ShowInterstitial(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) = 0;
  /// In seconds; 0 or less when the next one may come.
  virtual float InterstitialCooldownLeft() const = 0;
  virtual void SetInterstitialCooldown(float seconds) = 0;
  virtual void ResetInterstitialCooldown() = 0;

  virtual bool IsRewardedAvailable() const = 0;
  /// True when the reward was earned.
  virtual void ShowRewarded(Engine::Completion<bool> onComplete, std::string adOrigin, std::string gameScreen) = 0;

  virtual bool IsAppOpenAvailable() const = 0;
  virtual void ShowAppOpen(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) = 0;
  virtual float AppOpenCooldownLeft() const = 0;
  virtual void ResetAppOpenCooldown() = 0;

  virtual void EnableBanner() = 0;
  virtual void DisableBanner() = 0;
  virtual void EnableInterstitial() = 0;
  virtual void DisableInterstitial() = 0;
  virtual void EnableAppOpen() = 0;
  virtual void DisableAppOpen() = 0;
};

/// Shows what the platform has that is built in: without another one, the advertisements of the town's own shops.
class AdManager : public ManagerBase, public IAdManager {
 public:
  /// Shows an advertisement of the house and answers whether it was watched to its end. Set by the user interface;
  /// without one every advertisement is over at once, and every reward earned.
  using Panel = std::function<void(AdType type, Engine::Completion<bool> watched)>;
  static inline Panel PlaceholderPanel;
  /// Shows the house's banner, or takes it away. Without one there are no banners.
  static inline std::function<void(bool shown)> BannerStrip;
  /// In pixels, while it is shown.
  static inline float BannerStripHeight = 0;

  AdManager(MarketingSDK& monoHandler, const SDK::Settings& settings);
  ~AdManager();

  std::string PlatformId() const override;
  void SetUserId(const std::string& id) override;
  void SendEvent(const std::string& eventName, const std::string& eventValue) override;
  void ShowBanner(std::string_view gameScreen) override;
  void HideBanner() override;
  float GetBannerHeight() const override;
  bool IsInterstitialAvailable() const override;
  void ShowInterstitial(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) override;
  float InterstitialCooldownLeft() const override;
  void SetInterstitialCooldown(float seconds) override;
  void ResetInterstitialCooldown() override;
  bool IsRewardedAvailable() const override;
  void ShowRewarded(Engine::Completion<bool> onComplete, std::string adOrigin, std::string gameScreen) override;
  bool IsAppOpenAvailable() const override;
  void ShowAppOpen(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) override;
  float AppOpenCooldownLeft() const override;
  void ResetAppOpenCooldown() override;
  void EnableBanner() override;
  void DisableBanner() override;
  void EnableInterstitial() override;
  void DisableInterstitial() override;
  void EnableAppOpen() override;
  void DisableAppOpen() override;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override;
  void OnRemoteConfigLoaded() override;
  void ApplicationPauseChanged(bool paused, bool fromSdk) override;
  void ApplicationFocusChanged(bool focused, bool fromSdk) override;

 private:
  struct Parts;
  void OnPlatformReady();

  std::unique_ptr<Parts> parts;
};

}  // namespace SDK
