/*
 * Connects AppLovin MAX to the SDK's own ad events. Interstitial, rewarded and app open ads share
 * one path through a table of formats, while the banner has its own functions and a single unit.
 * Each format keeps its units with a loaded flag and a worth: the port's events update them, Load
 * asks for those not loaded, and Show spends the best one. Before the first load of a format or
 * the banner, Amazon may be asked for a bid. The constructor starts listening before Initialize
 * starts MAX, so its first events are heard.
 */
#include "sdk/vendors/applovin_max_ad_platform.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/data/text_parts.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"

namespace SDK {
namespace {

// Sent as the error code when Show finds nothing ready, where other failures carry the network's
// code negated.
constexpr int NotReady = -2;
constexpr float PhoneBannerHeight = 50, TabletBannerHeight = 90;

AdInfo ToAdInfo(const MaxAd& ad, AdType type) {
  return {.AdPlatform = "ApplovinMax",
          .AdUnitID = ad.AdUnitIdentifier,
          .AdFormat = ad.AdFormat,
          .NetworkName = ad.NetworkName,
          .NetworkPlacement = ad.NetworkPlacement,
          .Placement = ad.Placement,
          .CreativeID = ad.CreativeIdentifier,
          .Revenue = ad.Revenue,
          .RevenuePrecision = ad.RevenuePrecision,
          .AdType = type};
}

}  // namespace

// Units

AdUnitManager::AdUnitManager(std::string_view ids) {
  // Blank parts are dropped and repeated ids kept once: "a, b,,a" gives the units a and b, in that
  // order.
  for (const std::string_view part : Engine::Split(ids, ',')) {
    const std::string id(Engine::Trimmed(part));
    const bool isKnown =
        std::any_of(adUnits.begin(), adUnits.end(), [&](const AdUnit& unit) { return unit.id == id; });
    if (isKnown) SDKLog::Warning("AdUnit " + id + " already exists.", "AddAdUnit");
    if (!id.empty() && !isKnown) adUnits.push_back({id});
  }
}

// Replaces the whole entry, so loaded flag and worth always change together. An id that is not in
// the list, the empty one included, changes nothing.
void AdUnitManager::UpdateIsLoaded(const std::string& id, bool isLoaded, double ecpm) {
  for (AdUnit& unit : adUnits)
    if (unit.id == id) unit = {id, isLoaded, ecpm};
}

std::vector<std::string> AdUnitManager::GetUnloaded() const {
  std::vector<std::string> ids;
  for (const AdUnit& unit : adUnits)
    if (!unit.isLoaded) ids.push_back(unit.id);
  return ids;
}

std::string AdUnitManager::GetBestLoaded() const {
  const AdUnit* best = nullptr;
  for (const AdUnit& unit : adUnits)
    if (unit.isLoaded && (!best || unit.ecpm > best->ecpm)) best = &unit;
  return best ? best->id : std::string();
}

// Its life

ApplovinMaxAdPlatform::ApplovinMaxAdPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings, Ports to)
    : AdPlatformBase(monoHandler, settings), ports(std::move(to)) {
  const auto get = &ServiceSettings::Get;
  bannerUnit = get("ApplovinMaxBannerUnit");
  amazonBannerSlot = get("AmazonBannerSlot");
  ApplovinMaxPort& max = *ports.max;
  formats.push_back({AdType::Interstitial, "interstitial", max.Interstitial, Interstitial,
                     AdUnitManager(get("ApplovinMaxInterstitialUnits")), get("AmazonInterstitialSlot")});
  formats.push_back({AdType::Rewarded, "rewarded", max.Rewarded, Rewarded,
                     AdUnitManager(get("ApplovinMaxRewardedUnits")), get("AmazonRewardedSlot")});
  formats.push_back(
      {AdType::AppOpen, "appopen", max.AppOpen, AppOpen, AdUnitManager(get("ApplovinMaxAppOpenUnit")), {}});
  HearBanner();
  // The listeners keep references to these entries, so the table is filled first; adding to it
  // later could move them.
  for (Format& format : formats) Hear(format);
  Listen(max.OnSdkInitialized, &ApplovinMaxAdPlatform::InitializeFinished);
}

void ApplovinMaxAdPlatform::Initialize(const UnifiedConsentStatus& consent) {
  const std::string key = ServiceSettings::Get("ApplovinMaxSdkKey");
  // Without a key nothing is started, neither MAX nor the helpers.
  if (key.empty())
    return SDKLog::Warning("Applovin Max, Max SDK key not set canceling initialization.", "Initialize");
  SDKLog::Info("Applovin Max, ad mediation initializing.", "Initialize");
  DataSharableChanged(consent);  // before anything is asked for
  // SetUserId only remembers an id that comes before initialization; here it is handed on.
  ports.max->SetUserId(userId);
  ports.max->InitializeSdk(key);
  if (consent.dataSharable) StartHelpers();
}

/// Advertisements can do without these two, so they do without the player's consent.
void ApplovinMaxAdPlatform::StartHelpers() {
  // Stays empty when the helpers are not started, and AskAmazon then goes straight to the load.
  amazonAppId = ServiceSettings::Get("AmazonAppId");
  if (!amazonAppId.empty()) ports.amazon->Initialize(amazonAppId);
  const std::string qualityKey = ServiceSettings::Get("AdQualityAppKey");
  if (qualityKey.empty())
    SDKLog::Warning("IronSource App Key is null, AdQuality will not be initialized.", "StartHelpers");
  else
    ports.quality->Initialize(qualityKey, userId);
}

void ApplovinMaxAdPlatform::DataSharableChanged(const UnifiedConsentStatus& consent) {
  // Both the general answer and that of the consent dialog must allow sharing.
  ports.max->SetHasUserConsent(consent.dataSharable && consent.cmpConsentResult.DataSharable());
}

void ApplovinMaxAdPlatform::SetUserId(const std::string& id) {
  userId = id;
  if (IsInitialized) ports.max->SetUserId(id);
}

void ApplovinMaxAdPlatform::SendEvent(const std::string& name, const std::string& value) {
  // Events from before initialization are dropped, not kept for later.
  if (!IsInitialized) return;
  std::map<std::string, std::string> parameters;
  if (!value.empty()) parameters["value"] = value;
  ports.max->TrackEvent(name, parameters);
}

void ApplovinMaxAdPlatform::AskAmazon(AdType type, const std::string& slot, bool& wasAsked, const std::string& unit,
                                      std::function<void()> load) {
  // All three are needed: the remote switch, a slot for this format and a started Amazon service.
  const bool isEnabled = MarketingSDKRemoteConfigs::AmazonAdNetworkEnabled && !slot.empty() && !amazonAppId.empty();
  // The flag is touched only when Amazon can be asked, so a load made while it is off doesn't use
  // up the one request. It is set before the answer comes: with two unloaded units the first waits
  // for Amazon and the second loads at once.
  if (!isEnabled || std::exchange(wasAsked, true)) return load();
  ports.amazon->LoadAd(
      type, slot,
      [self = Engine::Ref<ApplovinMaxAdPlatform>(*this), type, unit, load](bool success, const std::string& data) {
        // The load function holds a bare pointer to this platform, so it must not run once that is
        // gone.
        if (!self) return;
        // The answer must be attached to the unit before it loads. A failed bid is passed on too,
        // and the load follows either way.
        self->ports.max->SetLocalExtraParameter(type, unit, success ? "amazon_ad_response" : "amazon_ad_error",
                                                data);
        load();
      });
}

// The banner

void ApplovinMaxAdPlatform::HearBanner() {
  ApplovinMaxPort::Events& heard = ports.max->Banner;
  Listen(heard.Loaded, [this](const MaxAd& ad) {
    AdSuccessEvent event;
    event.AdEventName = "banner_ad_ready";
    event.PlatformId = ad.NetworkName;
    event.Network = ad.NetworkPlacement;
    event.AdName.clear();
    event.Revenue = ad.Revenue;
    Banner.LoadedSuccess(event);
  });
  Listen(heard.LoadFailed, [this](const std::string&, const MaxError& error) {
    AdErrorEvent event;
    event.AdEventName = "banner_ad_load_fail";
    event.PlatformId = PlatformID();
    // The network's code is negated: 204 is reported as -204.
    event.AdErrorCode = -error.MediatedNetworkErrorCode;
    Banner.LoadedFail(event);
  });
  Listen(heard.Clicked, [this] { Banner.Clicked(bannerUnit, ""); });
  Listen(heard.RevenuePaid,
         [this](const MaxAd& ad) { Banner.Impression(ad.AdUnitIdentifier, "", ToAdInfo(ad, AdType::Banner)); });
}

void ApplovinMaxAdPlatform::LoadBanner() {
  if (bannerUnit.empty()) return;
  // The request is told only after the banner was created, which may wait for Amazon's answer.
  AskAmazon(AdType::Banner, amazonBannerSlot, wasAmazonAskedForBanner, bannerUnit, [this] {
    ports.max->CreateBanner(bannerUnit, Settings.BannerPosition, Settings.BannerBackgroundColor);
    Banner.LoadRequested(bannerUnit);
  });
}

void ApplovinMaxAdPlatform::ShowBanner() {
  // An empty unit means no banner; the other banner functions check this as well.
  if (bannerUnit.empty()) return;
  Banner.Showed(bannerUnit, "");
  ports.max->ShowBanner(bannerUnit);
}

void ApplovinMaxAdPlatform::HideBanner() {
  if (!bannerUnit.empty()) ports.max->HideBanner(bannerUnit);
}

float ApplovinMaxAdPlatform::GetBannerHeight() const {
  if (bannerUnit.empty()) return 0;
  const float height = ports.max->IsTablet() ? TabletBannerHeight : PhoneBannerHeight;
  // The inset is added unscaled, so it must already be in pixels. A phone with density 3 and an
  // inset of 34 gives 50 * 3 + 34 = 184.
  return height * ports.max->GetScreenDensity() + ports.max->GetLowerInset();
}

// What fills the screen

ApplovinMaxAdPlatform::Format& ApplovinMaxAdPlatform::Of(AdType type) {
  // The result is not checked, so the type must be one of the three in the table; Banner is not
  // among them.
  return *std::find_if(formats.begin(), formats.end(), [&](const Format& format) { return format.type == type; });
}

// Builds the events for one format and ties them to its port. The small functions are copied into
// each listener, while the format is held by reference so that all listeners work on the same
// units.
void ApplovinMaxAdPlatform::Hear(Format& format) {
  const auto success = [this, &format](const char* what, const MaxAd& ad) {
    AdSuccessEvent event;
    event.AdEventName = format.name + "_ad_" + what;
    event.AdType = format.type;
    event.AdName.clear();
    event.PlatformId = PlatformID();
    event.Network = ad.NetworkName;
    event.Revenue = ad.Revenue;
    return event;
  };
  // Before an interstitial is over, its events name the network in the mediation's place.
  const auto early = [=, &format](const char* what, const MaxAd& ad, const std::string& placement) {
    AdSuccessEvent event = success(what, ad);
    if (format.type != AdType::Interstitial) return event;
    event.PlatformId = ad.NetworkName;
    event.Network = placement;
    return event;
  };
  const auto failure = [this, &format](const char* what, const MaxError& error) {
    AdErrorEvent event;
    event.AdEventName = format.name + "_ad_" + what;
    event.AdType = format.type;
    event.AdName.clear();
    event.PlatformId = PlatformID();
    event.AdErrorCode = -error.MediatedNetworkErrorCode;
    SDKLog::Warning(Engine::Format("Applovin Max, {0}: {1}", event.AdEventName, error.Message), "Hear");
    return event;
  };
  ApplovinMaxPort::Events& heard = format.heard;
  Listen(heard.Loaded, [=, &format](const MaxAd& ad) {
    // Marked before the event is told, so a listener that asks IsReady or shows the ad at once
    // finds the unit. The revenue serves as its worth when the best one is chosen.
    format.units.UpdateIsLoaded(ad.AdUnitIdentifier, true, ad.Revenue);
    format.told.LoadedSuccess(early("ready", ad, ad.NetworkPlacement));
  });
  Listen(heard.LoadFailed, [=, &format](const std::string& unit, const MaxError& error) {
    // Stays among the unloaded units, so the next Load asks for it again.
    format.units.UpdateIsLoaded(unit, false, 0);
    format.told.LoadedFail(failure("load_fail", error));
  });
  Listen(heard.Displayed, [=, &format](const MaxAd& ad) { format.told.Opened(early("opened", ad, "")); });
  Listen(heard.DisplayFailed, [=, &format](const std::string&, const MaxError& error) {
    // Rewarded ads end the event name in show_fail and name the mediation as platform; the others
    // end it in show_failed and name the network.
    if (format.type == AdType::Rewarded) return format.told.ClosedFail(failure("show_fail", error));
    AdErrorEvent event = failure("show_failed", error);
    event.PlatformId = error.NetworkName;
    format.told.ClosedFail(event);
  });
  Listen(heard.Hidden, [=, &format](const MaxAd& ad) {
    // A successful show is told only when the ad is hidden, just before its closing. Opened has
    // already told that it appeared.
    format.told.Showed(success("show_success", ad));
    format.told.ClosedSuccess(success("closed", ad));
  });
  Listen(heard.Clicked, [=, &format](const MaxAd& ad) { format.told.Clicked(success("clicked", ad)); });
  Listen(heard.ReceivedReward, [=, &format](const MaxAd& ad) {
    AdSuccessEvent event = success("earned", ad);
    event.InstanceName = ad.Placement;
    format.told.Earned(event);
  });
  Listen(heard.RevenuePaid, [=, &format](const MaxAd& ad) {
    AdSuccessEvent event = success("impression_data_ready", ad);
    if (format.type == AdType::Interstitial) event.InstanceId = ad.Placement;
    format.told.Impression(event, ToAdInfo(ad, format.type));
  });
}

void ApplovinMaxAdPlatform::Load(AdType type) {
  Format& format = Of(type);
  // A unit whose load is still under way counts as unloaded too, so calling this again asks for it
  // again.
  for (const std::string& unit : format.units.GetUnloaded())
    AskAmazon(type, format.amazonSlot, format.wasAmazonAsked, unit, [this, type, unit] {
      ports.max->Load(type, unit);
      // Told once for each unit, not once for each call, and not at all for app open ads.
      if (type != AdType::AppOpen) Of(type).told.LoadRequested();
    });
}

bool ApplovinMaxAdPlatform::IsReady(AdType type) const {
  const std::string unit = Of(type).units.GetBestLoaded();
  // The unit's own flag is not enough: the port has the last word on whether the ad can still be
  // shown.
  return !unit.empty() && ports.max->IsReady(type, unit);
}

void ApplovinMaxAdPlatform::Show(AdType type) {
  Format& format = Of(type);
  const std::string unit = format.units.GetBestLoaded();
  // Must be read before the unit is cleared, since IsReady looks for the best loaded unit and
  // would otherwise judge the next one.
  const bool isReady = IsReady(type);
  // Cleared whether or not it can be shown, so the next Load replaces it. With units at 0.05 and
  // 0.02, this call spends the first and the next call takes the second.
  format.units.UpdateIsLoaded(unit, false, 0);
  if (isReady) {
    format.told.Show(unit);
    return ports.max->Show(type, unit);
  }
  SDKLog::Info(Engine::Format("Applovin Max, {0} ad will not be shown since it is not ready.", format.name),
               "Show");
  // Reached when no unit is loaded and also when the port refuses the best one; a second loaded
  // unit is not tried in the same call.
  AdErrorEvent event;
  event.AdEventName = format.name + "_missed_opportunity";
  event.AdType = type;
  event.PlatformId = PlatformID();
  event.AdErrorCode = NotReady;
  format.told.MissedOpportunity(event);
}

}  // namespace SDK
