#pragma once

#include <boost/describe/class.hpp>

#include "app/ads/banner_ad_controller.h"
#include "app/ads/interstitial_ad_controller.h"
#include "engine/core/component.h"

namespace Game {

/// The game's one gate to advertisements: decides where they come and whether one is due. Answers every request for
/// one exactly once, shown or not.
class AdManager : public Engine::Component, public IManager {
 public:
  /// The player sees advertisements that nobody asked for: there is something that "No Ads" takes away. Changes are
  /// told with `AdsVisibilityChanged` and `NoAdsPurchased`; whether the player has paid is for `LumoPremium`.
  static bool IsAnyAdActive() { return IsInterstitialActive() || IsBannerActive(); }
  /// … and hasn't paid to be rid of them.
  static bool PlayerSeesAds();
  static bool IsInterstitialActive();
  static bool IsBannerActive();
  /// A banner has its place on the screen that the player is on.
  static bool HasBannerPlace();
  /// … and enough time has passed since the last one.
  static bool IsInterstitialCooldownFinished();
  /// The rules of levels, purchases and places allow this one; nobody asks here whether there is one to show.
  static bool CanShowInterstitial(const InterstitialAdRequest& request);

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  void OnRemoteRefetchedAfterInitialize(RemoteFetchReason reason) override;

  BOOST_DESCRIBE_CLASS(AdManager, (), (), (), ())

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void OnPotentialInterstitialAd(const InterstitialAdRequest& request);
  void ShowInterstitial(const InterstitialAdRequest& request);
  void OnRewardedAd(const RewardedAdRequest& request);
  void OnAppStateChanged(AppState before, AppState now);
  void OnPreFocus(bool focused);
  void KeepPlayOnLimit();
  /// An advertisement may have taken the sound.
  void RefreshAudioLater();

  static inline AdManager* instance = nullptr;
  InterstitialAdController interstitials;
  BannerAdController banners;
  int playOnLimitBefore = 0;
  Engine::DelayedCall audioRefresh;
};

}  // namespace Game
