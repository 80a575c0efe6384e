/*
 * Puts the game's requests through an availability check and hands them to one handler for each
 * format, all working on a single platform. The platform is created with the manager, started by
 * Initialize, and first asked for advertisements in OnPlatformReady, after which the game is told
 * that the manager is ready. Requests for a format that is switched off are answered here at once;
 * the others are answered by the handler. The handlers for full-screen formats share one cooldown
 * service, which the game and the remote configuration also adjust.
 */
#include "sdk/ads/ad_manager.h"

#include "sdk/ads/ad_handlers.h"
#include "sdk/ads/house_ad_platform.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/settings.h"

namespace SDK {
namespace {

const ManagerOf<AdManager> manager(ManagerSlot::Ads);

/// Who only wants to know when it is over.
Engine::Completion<bool> AnyEnd(Engine::Completion<> onComplete) {
  // Drops the result, so a refused advertisement and one that was watched look the same to the
  // caller, who simply goes on.
  return Engine::Completion<bool>([onComplete](bool) { onComplete(); });
}

}  // namespace

IAdManager* MarketingSDK::Ads() { return Find<IAdManager>(); }

// The order of the members matters. The handlers keep references to the platform and the
// cooldowns, so both must be constructed before them and destroyed after them.
struct AdManager::Parts {
  // Runs while AdManager is still being constructed. It may use the settings and the event members
  // because the base classes are complete by then.
  explicit Parts(AdManager& of)
      : platform(CreatePlatform<AdPlatformBase, HouseAdPlatform>(of.MonoHandler, of.Settings, of.IsDummy)),
        availability(of.Settings),
        banner(*platform, of.Banner),
        interstitial(*platform, of.Interstitial, cooldowns),
        rewarded(*platform, of.Rewarded, cooldowns),
        appOpen(*platform, of.AppOpen, cooldowns) {}

  std::unique_ptr<AdPlatformBase> platform;
  // Shared, so that closing an interstitial can also delay the next app open advertisement.
  AdCooldownService cooldowns;
  AdAvailabilityService availability;
  BannerAdHandler banner;
  InterstitialAdHandler interstitial;
  RewardedAdHandler rewarded;
  AppOpenAdHandler appOpen;
};

AdManager::AdManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings), parts(std::make_unique<Parts>(*this)) {
  InitializeTime = ManagerInitializeTime::ConsentResult;
  InitializeDelay = -1;
  // Subscribed before Initialize can be called, so a platform that finishes within that call is
  // heard too.
  Listen(parts->platform->OnInitializeFinished, &AdManager::OnPlatformReady);
  Listen(parts->rewarded.OnShowUserMessage, [this](const std::string& text) { ShowUserMessage(text); });
}

// Defined here because destroying the unique_ptr needs the complete type of Parts, which the
// header only declares.
AdManager::~AdManager() = default;

// Its life

void AdManager::Initialize(const UnifiedConsentStatus& consent, bool, Engine::DateTime) {
  parts->platform->Initialize(consent);
}

void AdManager::OnPlatformReady() {
  // Governs three formats. With it off, they are first loaded when they are enabled by a call or
  // after a show has ended; app open is loaded here either way.
  if (Settings.LoadAdsOnStart) {
    if (parts->availability.IsBannerEnabled()) parts->banner.Load();
    if (parts->availability.IsInterstitialEnabled()) parts->interstitial.Load();
    if (parts->availability.IsRewardedEnabled()) parts->rewarded.Load();
  }
  if (parts->availability.IsAppOpenEnabled()) parts->appOpen.Load();
  // Told last, so the first loads have been requested before listeners react.
  OnInitializeFinished();
}

void AdManager::OnDataSharableChanged(const UnifiedConsentStatus& consent) {
  if (parts->platform->IsInitialized) parts->platform->DataSharableChanged(consent);
}

void AdManager::OnRemoteConfigLoaded() {
  parts->platform->OnRemoteConfigLoaded();
  // Uses the same setter as the game's own SetInterstitialCooldown, so a value given earlier by
  // the game doesn't outlast this one.
  parts->cooldowns.SetInterstitialCooldown(static_cast<float>(MarketingSDKRemoteConfigs::InterstitialCooldown));
  parts->cooldowns.SetAppOpenCooldown(MarketingSDKRemoteConfigs::AppOpenCooldown);
}

void AdManager::ApplicationPauseChanged(bool paused, bool fromSdk) {
  // Written on leaving only, because it is needed on return. After a pause caused by the SDK,
  // coming back keeps the flag and app open stays unavailable; the next pause of another origin
  // clears it.
  if (paused) parts->appOpen.SetPausedBySdk(fromSdk);
  parts->platform->ApplicationPauseChanged(paused, fromSdk);
}

void AdManager::ApplicationFocusChanged(bool focused, bool fromSdk) {
  // Losing focus sets the same flag as a pause. If both happen, the later one decides.
  if (!focused) parts->appOpen.SetPausedBySdk(fromSdk);
}

std::string AdManager::PlatformId() const { return parts->platform->PlatformID(); }

void AdManager::SetUserId(const std::string& id) { parts->platform->SetUserId(id); }

void AdManager::SendEvent(const std::string& eventName, const std::string& eventValue) {
  parts->platform->SendEvent(eventName, eventValue);
}

// Banners

void AdManager::ShowBanner(std::string_view gameScreen) {
  if (parts->availability.IsBannerEnabled()) parts->banner.Show(std::string(gameScreen));
}
// Asks for no availability, because DisableBanner has already cleared its flag when it comes here.
void AdManager::HideBanner() { parts->banner.Hide(); }
float AdManager::GetBannerHeight() const { return parts->platform->GetBannerHeight(); }
void AdManager::EnableBanner() {
  parts->availability.bannerEnabled = true;
  // The load depends on the service's answer and not on the flag alone.
  if (parts->availability.IsBannerEnabled()) parts->banner.Load();
}
void AdManager::DisableBanner() {
  parts->availability.bannerEnabled = false;
  HideBanner();
}

// Interstitials

bool AdManager::IsInterstitialAvailable() const {
  // True when the format is enabled, its cooldown is over and one is loaded. Show checks the
  // cooldown again but not whether one is loaded; the platform reports that as a missed
  // opportunity.
  return parts->availability.IsInterstitialEnabled() && parts->interstitial.IsAvailable();
}
void AdManager::ShowInterstitial(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) {
  // The caller is waiting to go on, so a disabled format still has to answer.
  if (!parts->availability.IsInterstitialEnabled()) return onComplete();
  SendPauseReason();
  parts->interstitial.Show(AnyEnd(std::move(onComplete)), std::move(adOrigin), std::move(gameScreen));
}
float AdManager::InterstitialCooldownLeft() const { return parts->cooldowns.InterstitialCooldownLeft(); }
void AdManager::SetInterstitialCooldown(float seconds) { parts->cooldowns.SetInterstitialCooldown(seconds); }
void AdManager::ResetInterstitialCooldown() { parts->cooldowns.ResetInterstitialCooldown(); }
void AdManager::EnableInterstitial() {
  parts->availability.interstitialEnabled = true;
  if (parts->availability.IsInterstitialEnabled()) parts->interstitial.Load();
}
// Stops new requests. One already on the screen goes on and is answered as usual.
void AdManager::DisableInterstitial() { parts->availability.interstitialEnabled = false; }

// Rewarded ones

bool AdManager::IsRewardedAvailable() const {
  return parts->availability.IsRewardedEnabled() && parts->rewarded.IsAvailable();
}
void AdManager::ShowRewarded(Engine::Completion<bool> onComplete, std::string adOrigin, std::string gameScreen) {
  if (!parts->availability.IsRewardedEnabled()) {
    SDKLog::Warning("Rewarded ad is not active.", "ShowRewarded");
    // False means no reward, so the caller must not grant one.
    return onComplete(false);
  }
  SendPauseReason();
  // Handed over unwrapped, unlike the other formats, because the caller needs to know whether the
  // reward was earned.
  parts->rewarded.Show(std::move(onComplete), std::move(adOrigin), std::move(gameScreen));
}

// At the opening of the app

bool AdManager::IsAppOpenAvailable() const {
  // Also false after the SDK itself caused the last pause, since the handler then reports a
  // cooldown above zero.
  return parts->availability.IsAppOpenEnabled() && parts->appOpen.IsAvailable();
}
void AdManager::ShowAppOpen(Engine::Completion<> onComplete, std::string adOrigin, std::string gameScreen) {
  if (!parts->availability.IsAppOpenEnabled()) return onComplete();
  SendPauseReason();
  // The handler may still refuse because of the cooldown or a running request, and the completion
  // is called then too.
  parts->appOpen.Show(AnyEnd(std::move(onComplete)), std::move(adOrigin), std::move(gameScreen));
}
float AdManager::AppOpenCooldownLeft() const { return parts->cooldowns.AppOpenCooldownLeft(); }
void AdManager::ResetAppOpenCooldown() { parts->cooldowns.ResetAppOpenCooldown(); }
void AdManager::EnableAppOpen() {
  parts->availability.appOpenEnabled = true;
  // Loads at once, so that one can be ready when the player next returns.
  if (parts->availability.IsAppOpenEnabled()) parts->appOpen.Load();
}
void AdManager::DisableAppOpen() { parts->availability.appOpenEnabled = false; }

}  // namespace SDK
