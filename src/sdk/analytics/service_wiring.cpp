/*
 * Connects the managers' events to those who count them, so that the managers needn't know each
 * other. ConnectServices finds out what kind of manager it was given and registers the listeners
 * that suit it on the SDK. When an event comes, a listener turns it into a call to analytics,
 * attribution, crash reports, remote config or the revenue totals. The receivers are looked up at
 * that moment and mostly skipped when absent, so they needn't exist yet when the listeners are
 * made.
 */
#include "sdk/analytics/service_wiring.h"

#include "engine/core/log.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/ads/audio_ad_manager.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/app_tracking_manager.h"
#include "sdk/analytics/crash_monitoring_manager.h"
#include "sdk/analytics/revenue_tracking_manager.h"
#include "sdk/analytics/tallybird/event_records.h"
#include "sdk/analytics/tallybird/tallybird.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/user_utils.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {

using Platform = AnalyticsPlatformBase;
using Attribution = AppTrackingPlatformBase;

// Takes a platform method and its arguments and leaves the call to the analytics manager; without
// one the event is dropped. The two packs are deduced apart, so an argument needn't have exactly
// the type of the parameter.
template <class... Parameters, class... Args>
void Log(void (Platform::*operation)(Parameters...), const Args&... args) {
  if (auto* analytics = MarketingSDK::Analytics()) analytics->Log(operation, args...);
}
template <class... Parameters, class... Args>
void Track(void (Attribution::*operation)(Parameters...), const Args&... args) {
  if (auto* tracking = MarketingSDK::AppTracking()) tracking->Track(operation, args...);
}

// Advertisements

/// Of one format that fills the screen. `name` stands in its count event.
struct AdFormat {
  AdType type;
  RevenueSource source;
  std::string name;
};

// Works on a copy, because listeners get the event as const and others may hear the same one.
template <class E>
E Of(AdType type, E event) {
  event.AdType = type;
  return event;
}

// A count of 5 for "rewarded" becomes the analytics event rewarded_count_5. Attribution is told of
// banner counts only while the remote switch is on; analytics gets them either way.
void TellCount(AdType type, const std::string& name, int count) {
  if (type != AdType::Banner || MarketingSDKRemoteConfigs::BannerCountTrackingEnabled)
    Track(&Attribution::TrackAdCountEvent, type, count);
  if (auto* analytics = MarketingSDK::Analytics())
    analytics->LogGenericEvent(Engine::Format("{0}_count_{1}", name, count));
}

// Attribution hears of an impression without revenue too. The totals don't, as AddRevenue would
// refuse a zero with a warning.
void TellImpression(const std::string& mediation, RevenueSource source, const AdInfo& info) {
  Track(&Attribution::TrackAdRevenueEvent, mediation, info);
  if (info.Revenue > 0) RevenueTrackingManager::AddRevenue(source, info.Revenue);
}

void ConnectSteps(MarketingSDK& sdk, AdType type, FullScreenAdEvents& ads) {
  // The helper may capture by reference, since it is used only during this call. The listener it
  // registers stays on after that, so it copies the step and the type.
  const auto pass = [&](Engine::Event<AdSuccessEvent>& event, AdStep step) {
    sdk.Listen(event, [=](const AdSuccessEvent& told) { Log(&Platform::LogAdEvent, step, Of(type, told)); });
  };
  const auto passError = [&](Engine::Event<AdErrorEvent>& event, AdStep step) {
    sdk.Listen(event, [=](const AdErrorEvent& told) { Log(&Platform::LogAdErrorEvent, step, Of(type, told)); });
  };
  sdk.Listen(ads.LoadRequested, [=] { Log(&Platform::LogAdLoadRequestedEvent, type); });
  pass(ads.LoadedSuccess, AdStep::LoadedSuccess);
  passError(ads.LoadedFail, AdStep::LoadedFail);
  // A missed opportunity is what analytics knows as a failed show; attribution gets it under its
  // own name in ConnectFormat.
  passError(ads.MissedOpportunity, AdStep::ShowFailed);
  pass(ads.Opened, AdStep::Opened);
  pass(ads.Showed, AdStep::Shown);
  pass(ads.Clicked, AdStep::Clicked);
  pass(ads.Earned, AdStep::RewardEarned);
  pass(ads.ClosedSuccess, AdStep::ClosedSuccess);
  passError(ads.ClosedFail, AdStep::ClosedFail);
}

void ConnectFormat(MarketingSDK& sdk, FullScreenAdEvents& ads, const AdFormat& format) {
  const AdType type = format.type;
  ConnectSteps(sdk, type, ads);
  // The listener takes no arguments, so the same helper serves events that carry a success and
  // those that carry an error.
  const auto track = [&](auto& event, AdTrack what) {
    sdk.Listen(event, [=] { Track(&Attribution::TrackAdEvent, type, what); });
  };
  track(ads.Clicked, AdTrack::Click);
  track(ads.Showed, AdTrack::Impression);
  track(ads.MissedOpportunity, AdTrack::MissedOpportunity);
  // Captures a copy of the whole format, though it came by reference: the callers pass a temporary
  // that is gone when the first impression comes.
  sdk.Listen(ads.Impression, [=](const AdSuccessEvent& event, const AdInfo& info) {
    Log(&Platform::LogAdImpressionEvent, Of(type, event), info);
    TellImpression(event.PlatformId, format.source, info);
  });
  // The SDK decides which counts are worth telling; the others end here.
  sdk.Listen(ads.CountIncrease, [=](int count) {
    if (MarketingSDK::CanSendVideoCount(count)) TellCount(type, format.name, count);
  });
}

// Banner events name just the ad unit, so the platform's name is copied into the listeners.
// Banners have their own steps in analytics, and attribution hears of their revenue and counts,
// but not of clicks or shows.
void ConnectBanner(MarketingSDK& sdk, BannerAdEvents& banner, const std::string& platform) {
  const auto pass = [&](auto& event, BannerStep step) {
    sdk.Listen(event, [=](const std::string& unit) { Log(&Platform::LogBannerAdEvent, step, platform, unit); });
  };
  pass(banner.LoadRequested, BannerStep::LoadRequested);
  pass(banner.Showed, BannerStep::Shown);
  pass(banner.Clicked, BannerStep::Clicked);
  // This event carries an AdSuccessEvent instead of a unit name, so it can't go through the helper
  // above.
  sdk.Listen(banner.LoadedSuccess, [=](const AdSuccessEvent& event) {
    Log(&Platform::LogBannerAdEvent, BannerStep::Loaded, platform, event.InstanceId);
  });
  sdk.Listen(banner.Impression, [=](const std::string&, const std::string& screen, const AdInfo& info) {
    Log(&Platform::LogBannerAdImpressionEvent, screen, info);
    TellImpression(platform, RevenueSource::Banner, info);
  });
  sdk.Listen(banner.CountIncrease, [](int count) {
    if (MarketingSDK::CanSendBannerCount(count)) TellCount(AdType::Banner, "banner", count);
  });
}

void Connect(MarketingSDK& sdk, IAdManager& ads) {
  // Gives the id at once, since a manager that is connected after the last TellUserId would
  // otherwise wait for the next change.
  ads.SetUserId(UserUtils::UserId());
  ConnectBanner(sdk, ads.Banner, ads.PlatformId());
  ConnectFormat(sdk, ads.Interstitial, {AdType::Interstitial, RevenueSource::Interstitial, "interstitial"});
  ConnectFormat(sdk, ads.Rewarded, {AdType::Rewarded, RevenueSource::Rewarded, "rewarded"});
  ConnectFormat(sdk, ads.AppOpen, {AdType::AppOpen, RevenueSource::AppOpen, "appopen"});
}

// Purchases

void OnPurchaseCompleted(const StoreItemInfo& item, const std::string& screen, const std::string& placement) {
  // Two prices are at work: the record carries the dollar price as well as the price in the
  // store's currency, while the revenue totals take dollars only, so that sums stay comparable.
  const IAPConfig& config = item.iapConfig;
  const auto type = Engine::NameIn(Engine::EnumNames<ProductType>(), static_cast<int>(item.productType));
  Log(&Platform::LogPurchaseEvent,
      PurchaseRecord{config.meta.title, config.Id(), std::string(type), Utils::ToDouble(config.usdPrice),
                     config.meta.currencyCode, Utils::ToDouble(config.meta.price), screen, placement});
  RevenueTrackingManager::AddRevenue(RevenueSource::IAP, Utils::ToDouble(config.usdPrice));
}

// The player

struct AttributionChangeMessageData {
  TrackingIdentification from;
  std::string AttributionChangeType;
  // Writes the identification into the same record, so its members stand beside the change type
  // and not in an object of their own.
  void Write(RecordWriter& to) const {
    from.Write(to);
    to.Add("attribution_change_type", AttributionChangeType);
  }
};

void OnConversionDataChanged(const AppTrackingConversionData& data, const std::string& change) {
  const TrackingIdentification from{data.Name,      data.Id,     data.NetworkName, data.CampaignName,
                                    data.AdSetName, data.AdName, data.IsOrganic};
  Tallybird::SendEvent(LogData{"attribution_change", AttributionChangeMessageData{from, change}});
}

/// There may be remote values for those who came the same way.
void OnConversionDataReceived(const AppTrackingConversionData& data) {
  // Without a segment there are no values to ask for, and the crash key stays as it was.
  if (data.Segment.empty()) return;
  if (auto* crashes = MarketingSDK::CrashMonitoring()) crashes->SetCustomKey("Segment", data.Segment);
  if (auto* remote = MarketingSDK::RemoteConfig())
    remote->StartFetch(RemoteConfigFetchType::SegmentActivate, {}, data.Segment);
}

// Runs when attribution is connected, when a temporary id becomes constant and after a restore.
// Each receiver is checked by itself, so one that is absent doesn't keep the id from the rest.
void TellUserId() {
  const std::string& id = UserUtils::UserId();
  if (auto* crashes = MarketingSDK::CrashMonitoring()) crashes->SetUserId(id);
  if (auto* analytics = MarketingSDK::Analytics()) analytics->SetUserId(id);
  if (auto* tracking = MarketingSDK::AppTracking()) tracking->SetCustomerUserId(id);
  if (auto* ads = MarketingSDK::Ads()) ads->SetUserId(id);
  if (auto* spots = MarketingSDK::AudioAds()) spots->SetUserId(id);
}

void TellTests() {
  auto* analytics = MarketingSDK::Analytics();
  // Each test becomes a user property, with the test's name as key and the player's variant as
  // value.
  for (const UserABConfigData& test : MarketingSDK::RemoteConfig()->UserAbConfigDataList())
    if (analytics) analytics->SetUserProperty(test.testName, test.testVariant);
}

}  // namespace

// The casts are tried one after another without an else, so a manager that fits several kinds gets
// the listeners of each. One that fits none is left alone.
void ConnectServices(MarketingSDK& sdk, ManagerBase& manager) {
  if (auto* ads = dynamic_cast<IAdManager*>(&manager)) Connect(sdk, *ads);
  if (auto* spots = dynamic_cast<IAudioAdManager*>(&manager)) spots->SetUserId(UserUtils::UserId());
  if (auto* store = dynamic_cast<IAPManager*>(&manager))
    sdk.Listen(store->OnPurchaseCompleted, &OnPurchaseCompleted);
  if (auto* remote = dynamic_cast<RemoteConfigManager*>(&manager))
    sdk.Listen(remote->OnUserABDataUpdated, &TellTests);
  if (auto* tracking = dynamic_cast<AppTrackingManager*>(&manager)) {
    sdk.Listen(tracking->OnConversionDataChanged, &OnConversionDataChanged);
    sdk.Listen(tracking->OnConversionDataReceived, &OnConversionDataReceived);
    // These two events belong to no manager; they are hooked here so that they are registered
    // along with attribution. The call after them tells the id that is known already.
    sdk.Listen(UserUtils::OnUserIdChangedTempToConstant, &TellUserId);
    sdk.Listen(SaveManager::OnRestoreFinished, &TellUserId);
    TellUserId();
  }
}

}  // namespace SDK
