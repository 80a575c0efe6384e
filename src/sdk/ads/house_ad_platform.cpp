/*
 * Serves advertisements from within the game, with `Supply` deciding whether they load, come late
 * or fail. `Load` notes in `readyAt` when a format will be ready, and `IsAvailable` looks at it
 * when supply is slow. `Show` tells the events in order and hands over to the panel in
 * `AdManager`, whose answer leads to `Close`. `isShowing` keeps a second one from opening
 * meanwhile.
 */
#include "sdk/ads/house_ad_platform.h"

#include "engine/core/task.h"
#include "engine/core/time.h"
#include "engine/motion/delayed_call.h"
#include "sdk/ads/ad_manager.h"

namespace SDK {
namespace {

constexpr double SlowSeconds = 8;
/// What the town's shops pay for a look, in US dollars.
constexpr double Revenue = 0.001;

template <class E>
E Told(std::string_view what, AdType type) {
  E event;
  event.AdEventName = what;
  event.AdType = type;
  event.Network = event.PlatformId = "House";
  return event;
}

AdInfo Worth(AdType type) {
  AdInfo info;
  info.AdPlatform = info.NetworkName = "House";
  info.Revenue = Revenue;
  info.RevenuePrecision = "exact";
  info.AdType = type;
  return info;
}

}  // namespace

// The banner

void HouseAdPlatform::LoadBanner() {
  Banner.LoadedSuccess(Told<AdSuccessEvent>("banner_ad_loaded", AdType::Banner));
}

void HouseAdPlatform::ShowBanner() {
  // A repeated call ends here, so one showing counts as one impression.
  if (isBannerShown || Supply == HouseAdSupply::None || !AdManager::BannerStrip) return;
  isBannerShown = true;
  AdManager::BannerStrip(true);
  Banner.Showed("house_strip", "");
  Banner.Impression("house_strip", "", Worth(AdType::Banner));
}

void HouseAdPlatform::HideBanner() {
  // The flag is cleared even if the strip is gone; a call with no banner shown leaves the strip
  // alone.
  if (std::exchange(isBannerShown, false) && AdManager::BannerStrip) AdManager::BannerStrip(false);
}

float HouseAdPlatform::GetBannerHeight() const { return isBannerShown ? AdManager::BannerStripHeight : 0; }

// What fills the screen

void HouseAdPlatform::Load(AdType type, FullScreenAdEvents& tell) {
  // Without supply the method returns before a new time is set, and the old one must not outlive
  // this request.
  readyAt.erase(type);
  tell.LoadRequested();
  if (Supply == HouseAdSupply::None) return tell.LoadedFail(Told<AdErrorEvent>("ad_load_failed", type));
  const double wait = Supply == HouseAdSupply::Slow ? SlowSeconds : 0;
  readyAt[type] = Engine::Time::UnscaledNow() + wait;
  Engine::CallLater(wait, [type, &tell] { tell.LoadedSuccess(Told<AdSuccessEvent>("ad_ready", type)); },
                    {.unscaled = true, .owner = this});
}

bool HouseAdPlatform::IsAvailable(AdType type) const {
  if (isShowing || Supply == HouseAdSupply::None) return false;
  const auto at = readyAt.find(type);
  // Only `Slow` looks at the time: loaded at second 100, it is ready from 108. Otherwise a format
  // is available even if it was never loaded.
  return Supply != HouseAdSupply::Slow || (at != readyAt.end() && at->second <= Engine::Time::UnscaledNow());
}

void HouseAdPlatform::Show(AdType type, FullScreenAdEvents& tell) {
  if (Supply == HouseAdSupply::Silent) return;
  if (!IsAvailable(type)) return tell.MissedOpportunity(Told<AdErrorEvent>("ad_missed_opportunity", type));
  tell.Show("house_screen");
  // Returns before `isShowing` is set, so a failed one doesn't block the next.
  if (Supply == HouseAdSupply::Fails) return tell.ClosedFail(Told<AdErrorEvent>("ad_show_failed", type));
  isShowing = true;
  tell.Opened(Told<AdSuccessEvent>("ad_opened", type));
  tell.Showed(Told<AdSuccessEvent>("ad_showed", type));
  tell.Impression(Told<AdSuccessEvent>("ad_impression", type), Worth(type));
  // The panel may answer after the platform is gone. The check of `self` then drops the answer
  // before `tell` is touched.
  const Engine::Ref<HouseAdPlatform> self(this);
  const Engine::Completion<bool> watched([self, type, &tell](bool isWatched) {
    if (self) self->Close(type, tell, isWatched);
  });
  // Without a panel it counts as watched to the end at once, so a rewarded one is still earned.
  if (AdManager::PlaceholderPanel)
    AdManager::PlaceholderPanel(type, watched);
  else
    watched(true);
}

void HouseAdPlatform::Close(AdType type, FullScreenAdEvents& tell, bool isWatched) {
  // Cleared first, since `IsAvailable` is false while it is set and a listener to the events below
  // couldn't show another.
  isShowing = false;
  if (isWatched && type == AdType::Rewarded) tell.Earned(Told<AdSuccessEvent>("rewarded_ad_earned", type));
  tell.ClosedSuccess(Told<AdSuccessEvent>("ad_closed", type));
}

}  // namespace SDK
