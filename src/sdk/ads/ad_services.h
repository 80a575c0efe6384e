#pragma once

#include <functional>

#include "engine/core/owner.h"
#include "engine/motion/delayed_call.h"

namespace SDK {

struct Settings;

/// Keeps interstitials, and advertisements at the opening of the app, apart. All in seconds since the start,
/// whatever the time scale is. At a start the first interstitial waits as long as after another.
class AdCooldownService {
 public:
  AdCooldownService() { ResetInterstitialCooldown(); }

  float InterstitialCooldown() const { return interstitialCooldown; }
  float AppOpenCooldown() const { return appOpenCooldown; }
  /// 0 or less: it is over.
  float InterstitialCooldownLeft() const;
  float AppOpenCooldownLeft() const;

  /// Below 0 it stays as it is.
  void SetInterstitialCooldown(float seconds);
  void SetAppOpenCooldown(float seconds);
  /// They begin anew.
  void ResetInterstitialCooldown();
  void ResetAppOpenCooldown();

 private:
  float interstitialCooldown = 30, appOpenCooldown = 15;
  double interstitialLastShowTime = 0, appOpenLastShowTime = 0;
};

/// Which formats may be shown to this player at all. Who has paid sees none that wasn't asked for.
class AdAvailabilityService {
 public:
  explicit AdAvailabilityService(const SDK::Settings& settings) : settings(settings) {}

  static bool HasPaid();
  bool IsBannerEnabled() const;
  bool IsInterstitialEnabled() const;
  bool IsAppOpenEnabled() const;
  bool IsRewardedEnabled() const;

  bool bannerEnabled = true, interstitialEnabled = true, appOpenEnabled = true;

 private:
  const SDK::Settings& settings;
};

/// Loads again what couldn't be loaded: after 2 seconds, then after 4, up to 64. One for each format.
class AdRetryService : public Engine::Owner {
 public:
  /// While one waits for its time, another failure only makes the next wait longer.
  void ScheduleRetry(std::function<void()> load);
  void ResetRetry() { attempt = 0; }

 private:
  static constexpr int MaxRetryAttempt = 6;
  int attempt = 0;
  Engine::DelayedCall waiting;
};

}  // namespace SDK
