/*
 * Decides when advertisements may come: whether enough time has passed, whether this player may
 * see a format at all, and how long to wait before loading again. A cooldown is a length and the
 * moment of its last reset, so what is left is worked out at each call and nothing ticks. Retries
 * keep a count and one waiting call.
 */
#include "sdk/ads/ad_services.h"

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/settings.h"

namespace SDK {

// Cooldowns

namespace {

double Now() { return Engine::Time::UnscaledNow(); }

void SetCooldown(float& cooldown, float to, std::string_view what) {
  // Written as a negation so that NaN, which fails the comparison, is refused too.
  if (!(to >= 0)) {
    SDKLog::Error(Engine::Format("{0} cooldown tried to be set as {1} but must be >= 0.", what, to), "SetCooldown");
    return;
  }
  cooldown = to;
  SDKLog::Info(Engine::Format("{0} cooldown set to {1}", what, to), "SetCooldown");
}

}  // namespace

float AdCooldownService::InterstitialCooldownLeft() const {
  // Goes below 0 once it is over: a cooldown of 30, asked 42 seconds after the reset, gives -12.
  return interstitialCooldown - static_cast<float>(Now() - interstitialLastShowTime);
}
float AdCooldownService::AppOpenCooldownLeft() const {
  return appOpenCooldown - static_cast<float>(Now() - appOpenLastShowTime);
}
void AdCooldownService::SetInterstitialCooldown(float seconds) {
  SetCooldown(interstitialCooldown, seconds, "Interstitial");
}
void AdCooldownService::SetAppOpenCooldown(float seconds) { SetCooldown(appOpenCooldown, seconds, "App Open"); }
void AdCooldownService::ResetInterstitialCooldown() { interstitialLastShowTime = Now(); }
void AdCooldownService::ResetAppOpenCooldown() { appOpenLastShowTime = Now(); }

// Availability

bool AdAvailabilityService::HasPaid() { return LumoPremium::IsPremium() || IAPManager::HasSubscription(); }
bool AdAvailabilityService::IsBannerEnabled() const {
  return bannerEnabled && settings.IsBannerActive && !HasPaid();
}
bool AdAvailabilityService::IsInterstitialEnabled() const {
  return interstitialEnabled && settings.IsInterstitialActive && !HasPaid();
}
bool AdAvailabilityService::IsAppOpenEnabled() const {
  return appOpenEnabled && settings.IsAppOpenAdActive && !HasPaid();
}
// Neither payment nor a switch counts here, unlike for the other three.
bool AdAvailabilityService::IsRewardedEnabled() const { return settings.IsRewardedAdActive; }

// Retry

void AdRetryService::ScheduleRetry(std::function<void()> load) {
  ++attempt;
  if (waiting.IsWaiting()) return;
  // Attempt 1 waits 2 seconds and attempt 3 waits 8. From attempt 6 on it stays at 64, though
  // `attempt` goes on counting until `ResetRetry`.
  const double seconds = std::exp2(std::min(attempt, MaxRetryAttempt));
  SDKLog::Warning(Engine::Format("Retrying to load in {0} seconds. Retry attempt no {1}.", seconds, attempt),
                  "ScheduleRetry");
  waiting = Engine::CallLater(seconds, std::move(load), {.unscaled = true, .owner = this});
}

}  // namespace SDK
