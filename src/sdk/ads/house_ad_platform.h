#pragma once

#include <map>

#include "engine/data/named_enum.h"
#include "sdk/ads/ad_platform.h"

namespace SDK {

/// What the house network does when it is asked, to try how the game takes it: it has an advertisement, has none,
/// has one only after a while, fails to show it, or never answers.
NAMED_ENUM(HouseAdSupply, Ready, None, Slow, Fails, Silent)

/// The town's own shops advertise here, where no other network is built in. There is nothing to fetch.
class HouseAdPlatform : public AdPlatformBase {
 public:
  using AdPlatformBase::AdPlatformBase;

  static inline HouseAdSupply Supply = HouseAdSupply::Ready;

  std::string PlatformID() const override { return "House"; }
  bool IsOverGame() const override { return false; }
  void Initialize(const UnifiedConsentStatus&) override { InitializeFinished(); }

  void LoadBanner() override;
  void ShowBanner() override;
  void HideBanner() override;
  float GetBannerHeight() const override;

  void LoadInterstitial() override { Load(AdType::Interstitial, Interstitial); }
  bool IsInterstitialAvailable() const override { return IsAvailable(AdType::Interstitial); }
  void ShowInterstitial() override { Show(AdType::Interstitial, Interstitial); }
  void LoadRewarded() override { Load(AdType::Rewarded, Rewarded); }
  bool IsRewardedAvailable() const override { return IsAvailable(AdType::Rewarded); }
  void ShowRewarded() override { Show(AdType::Rewarded, Rewarded); }
  void LoadAppOpen() override { Load(AdType::AppOpen, AppOpen); }
  bool IsAppOpenAvailable() const override { return IsAvailable(AdType::AppOpen); }
  void ShowAppOpen() override { Show(AdType::AppOpen, AppOpen); }

 private:
  void Load(AdType type, FullScreenAdEvents& tell);
  bool IsAvailable(AdType type) const;
  void Show(AdType type, FullScreenAdEvents& tell);
  void Close(AdType type, FullScreenAdEvents& tell, bool isWatched);

  bool isShowing = false, isBannerShown = false;
  /// From when on a slow one is there, in seconds since the start.
  std::map<AdType, double> readyAt;
};

}  // namespace SDK
