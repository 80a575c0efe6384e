#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/task.h"
#include "sdk/core/manager_base.h"

namespace SDK {

enum class AdType { Banner, Interstitial, Offerwall, Rewarded, AppOpen, Audio };

struct AdEvent {
  std::string AdEventName, Network;
  SDK::AdType AdType = SDK::AdType::Banner;
  std::string AdName = "default", InstanceId, InstanceName, ScreenName, PlatformId;
};
struct AdSuccessEvent : AdEvent {
  double Revenue = 0;
  std::string RevenueCurrency = "usd";
};

/// Advertisements as the game knows them. Every request is answered exactly once, also when nothing is shown.
class IAdManager {
 public:
  virtual ~IAdManager() = default;

  Engine::Event<AdSuccessEvent> OnInterstitialClosedSuccess;
  Engine::Event<AdSuccessEvent> OnRewardedClosedSuccess;

  virtual bool IsInterstitialAvailable() const = 0;
  virtual void ShowInterstitial(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) = 0;
  virtual bool IsRewardedAvailable() const = 0;
  /// True when the reward was earned.
  virtual void ShowRewarded(Engine::Completion<bool> onComplete, std::string adOrigin, std::string gameScreen) = 0;
  virtual void ShowBanner(std::string_view gameScreen) = 0;
  virtual void HideBanner() = 0;
  virtual float GetBannerHeight() const = 0;
};

/// No network is built in: an interstitial is never due, and a rewarded advertisement is the placeholder panel.
class AdManager : public ManagerBase, public IAdManager {
 public:
  /// Shows a panel in the place of an advertisement and answers whether it was watched to its end. Set by the
  /// user interface; without one every reward is earned at once.
  using Panel = std::function<void(AdType type, Engine::Completion<bool> watched)>;
  static inline Panel PlaceholderPanel;

  AdManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  bool IsInterstitialAvailable() const override { return false; }
  void ShowInterstitial(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) override;
  bool IsRewardedAvailable() const override;
  void ShowRewarded(Engine::Completion<bool> onComplete, std::string adOrigin, std::string gameScreen) override;
  void ShowBanner(std::string_view) override {}
  void HideBanner() override {}
  float GetBannerHeight() const override { return 0; }

 private:
  bool isShowing = false;
};

}  // namespace SDK
