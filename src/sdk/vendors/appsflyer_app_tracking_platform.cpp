/*
 * Tells AppsFlyer of events and advertising income, and turns what its library knows about an
 * install into the base class's conversion data and deep links. Initialize hands over keys, user
 * id and consent before it starts the library; until it has finished, the track methods drop what
 * they are given. Conversion data and deep links come back as events of the port, and
 * isDeferredDeepLinkProcessed keeps the first from repeating a deferred link that the second has
 * handled. Install data can also be fetched over HTTP, and that answer goes to the caller's
 * completion instead of the base class.
 */
#include "sdk/vendors/appsflyer_app_tracking_platform.h"

#include <boost/json.hpp>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/data/text_parts.h"
#include "engine/net/http.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/orvelle_http_client.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"
#include "sdk/core/user_utils.h"
#include "sdk/vendors/event_analytics_platform.h"

namespace SDK {

using Engine::Format;

namespace {

using Values = AppTrackingPlatformBase::Values;

// GenerateInviteLink writes this key and DeepLinkReferrerIdKey hands it out for reading, so links
// already shared still carry the old one after a change.
constexpr const char* ReferrerIdKey = "deep_link_sub10";
constexpr const char* DeferredKey = "is_deferred";
constexpr float SegmentTimeout = 10;

// A missing name and an empty value look the same to the caller.
std::string Get(const Values& values, const std::string& name) {
  const auto found = values.find(name);
  return found == values.end() ? std::string() : found->second;
}

// Changes ASCII letters only, whatever the locale, so the bytes of other UTF-8 letters stay as
// they are.
std::string Lower(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
  return text;
}

/// "Unity Ads" is "unity_ads".
std::string NetworkText(const std::string& name) {
  // Tabs and line breaks vanish instead of becoming "_": "A\tB" gives "ab", while two spaces give
  // two underscores.
  std::string text;
  for (const char c : Lower(name))
    if (c == ' ')
      text += '_';
    else if (c != '\t' && c != '\n' && c != '\r')
      text += c;
  return text;
}

/// As the service calls a format in its events; what it isn't told of has no name.
const char* TokenOf(AdType format) {
  if (format == AdType::Interstitial) return "inter";
  if (format == AdType::Rewarded) return "rew";
  // TrackAdEvent tests for the nullptr before it builds a name.
  return format == AdType::AppOpen ? "appopen" : nullptr;
}

const char* TokenOf(AdTrack what) {
  // The value of AdTrack is the index, so the order has to follow the enumeration, and a new value
  // needs a name here or the read goes past the end.
  static constexpr const char* names[] = {"click", "imp", "miss_opp"};
  return names[static_cast<int>(what)];
}

/// Who chose the advertisement, by the service's name; none for a platform that it doesn't know.
const char* MediationOf(const std::string& platform) {
  // Has to match the PlatformID of the advertising platform letter for letter; otherwise
  // TrackAdRevenueEvent logs an error and sends nothing.
  if (platform == "Applovin MAX") return "applovin_max_sdk";
  return platform == "IronSource" ? "ironsource_sdk" : nullptr;
}

std::optional<Values> ReadTexts(const std::string& body) {
  const auto json = Engine::ParseJson(body);
  if (!json || !json->is_object()) return {};
  Values values;
  // Numbers, booleans and nested values are passed over: {"campaign": "a", "cost": 2} yields the
  // campaign alone.
  for (const auto& [name, value] : json->get_object())
    if (value.is_string()) values[name] = value.get_string().c_str();
  return values;
}

std::optional<AppTrackingConversionData> ReadSegment(const std::string& body) {
  const auto values = ReadTexts(body);
  // Without an id as text the whole answer counts as none; a numeric id was already dropped by
  // ReadTexts.
  if (!values || !values->contains("appsflyer_id")) return {};
  AppTrackingConversionData data{.Id = Get(*values, "appsflyer_id"), .Name = "appsflyer"};
  const std::string type = Get(*values, "campaign_type");
  // A missing campaign_type is taken as organic, and the campaign's fields are then left unset.
  if (type.empty() || type == "organic") return data;
  data.IsOrganic = false;
  data.CampaignName = Get(*values, "campaign");
  data.Segment = AppsflyerAppTrackingPlatform::SegmentOf(data.CampaignName);
  // The endpoint has its own names: the ad set is "af_adset" here but "adset" in OnConversionData,
  // so the two lists can't be merged.
  data.NetworkName = Get(*values, "media_source");
  data.AdSetName = Get(*values, "af_adset");
  data.AdName = Get(*values, "af_ad_id");
  data.CustomProductPage = Get(*values, "store_product_page");
  return data;
}

}  // namespace

AppsflyerAppTrackingPlatform::AppsflyerAppTrackingPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                                                           std::unique_ptr<AppsflyerPort> to)
    : AppTrackingPlatformBase(monoHandler, settings), port(std::move(to)) {
  // Listening begins before Initialize starts the library, so an early answer isn't missed. Here
  // port is the member; the parameter has been emptied by the move.
  Listen(port->OnConversionDataSuccess, &AppsflyerAppTrackingPlatform::OnConversionData);
  Listen(port->OnConversionDataFail, &AppsflyerAppTrackingPlatform::OnConversionDataFail);
  Listen(port->OnDeepLink, &AppsflyerAppTrackingPlatform::OnDeepLink);
}

void AppsflyerAppTrackingPlatform::Initialize(const UnifiedConsentStatus& consent) {
  const std::string devKey = ServiceSettings::Get("AppsflyerDevKey"),
                    appId = ServiceSettings::Get("AppsflyerAppID");
  // Returning here or at the next check leaves IsInitialized unset, so later events are dropped
  // without a further warning.
  if (devKey.empty())
    return SDKLog::Warning("Appsflyer, Appsflyer Dev Key not set canceling initialization.", "Initialize");
  if (appId.empty())
    return SDKLog::Warning("Appsflyer, Appsflyer App Id not set canceling initialization.", "Initialize");
  // One flag serves two ends: the Debug log level also makes the library observe purchases as
  // sandbox ones.
  const bool isDebug = Settings.LogLevel == static_cast<int>(LogLevel::Debug);
  port->InitSDK(devKey, appId, isDebug);
  port->StartObservingTransactions(isDebug);
  // Goes straight to the port, because this class's own SetCustomerUserId ignores ids until
  // IsInitialized is set.
  port->SetCustomerUserId(UserUtils::UserId());
  // Before anything is sent: the service has to know what it may keep.
  DataSharableChanged(consent);
  port->StartSDK();
  // Set last, so that no event can go out before the library has its user and the consent.
  IsInitialized = true;
  SDKLog::Info("Appsflyer, app tracking initialized.", "Initialize");
}

// Must not depend on IsInitialized, since Initialize calls it before that is set.
void AppsflyerAppTrackingPlatform::DataSharableChanged(const UnifiedConsentStatus& consent) {
  port->SetConsentData(MarketingSDK::DataCollectionManager()->GDPRApplies(), consent.dataSharable,
                       consent.cmpConsentResult.DataSharable());
}

// An id that comes too early is dropped; Initialize takes its own from UserUtils.
void AppsflyerAppTrackingPlatform::SetCustomerUserId(const std::string& id) {
  if (IsInitialized) port->SetCustomerUserId(id);
}

// Where the install came from

std::string AppsflyerAppTrackingPlatform::SegmentOf(const std::string& campaignName) {
  // A single "|" anywhere rules out "__" as separator: "a__b|high|c" gives "high".
  const std::string separator = campaignName.find('|') != std::string::npos ? "|" : "__";
  const std::size_t first = campaignName.find(separator);
  if (first == std::string::npos) return {};
  const std::size_t begin = first + separator.size(), end = campaignName.find(separator, begin);
  // In "spring|high|video" first is 6, begin 7 and end 11, so four characters are taken: "high".
  // Without a second separator the rest is taken, and "spring|" gives empty text.
  return campaignName.substr(begin, end == std::string::npos ? end : end - begin);
}

void AppsflyerAppTrackingPlatform::OnConversionData(const Values& values) {
  // Only an af_status of "organic", in upper or lower case, makes the install organic; a missing
  // one doesn't.
  AppTrackingConversionData data{.Id = port->GetAppsFlyerId(),
                                 .Name = "appsflyer",
                                 .NetworkName = Get(values, "media_source"),
                                 .CampaignName = Get(values, "campaign"),
                                 .AdSetName = Get(values, "adset"),
                                 .AdName = Get(values, "adgroup_id"),
                                 .IsOrganic = Lower(Get(values, "af_status")) == "organic",
                                 .CustomProductPage = Get(values, "af_android_store_csl")};
  data.Segment = SegmentOf(data.CampaignName);
  // On the first launch of an install that isn't organic, the conversion data stands in for the
  // deep link, unless OnDeepLink has already seen a deferred one.
  if (!isDeferredDeepLinkProcessed && Lower(Get(values, "is_first_launch")) == "true" && !data.IsOrganic) {
    // Only names that contain "deep_link" are copied, so "deep_link_sub10" goes along and
    // "media_source" doesn't. The link is handed on even if no name matches.
    Values link{{DeferredKey, "false"}};
    for (const auto& [name, value] : values)
      if (name.find("deep_link") != std::string::npos) link[name] = value;
    OnDeepLinkReceived(link);
  }
  OnConversionDataReceived(true, data);
}

void AppsflyerAppTrackingPlatform::OnConversionDataFail(const std::string& error) {
  // A failure is told too, with nothing but the id and the name, so whoever waits for the data
  // gets an answer.
  OnConversionDataReceived(false, {.Id = port->GetAppsFlyerId(), .Name = "appsflyer"});
  SDKLog::Warning("Appsflyer conversion data error : " + error, "OnConversionDataFail");
}

void AppsflyerAppTrackingPlatform::OnDeepLink(AppsflyerPort::DeepLinkStatus status, bool isDeferred,
                                              const Values& parameters) {
  // NotFound and Error leave the flag alone, so OnConversionData may still supply the link.
  if (status != AppsflyerPort::DeepLinkStatus::Found)
    return SDKLog::Info("OnDeepLink - Deep link not found or error", "OnDeepLink");
  // Noted before the parameters are looked at: a deferred link without parameters also stops
  // OnConversionData from making one. Once set, it is not cleared again.
  isDeferredDeepLinkProcessed |= isDeferred;
  if (parameters.empty()) return;
  Values link = parameters;
  link[DeferredKey] = isDeferredDeepLinkProcessed ? "true" : "false";
  OnDeepLinkReceived(link);
}

void AppsflyerAppTrackingPlatform::CheckAndFetchConversionDataFromAPI(
    Engine::Completion<std::optional<AppTrackingConversionData>> completion) {
  const std::string address = ServiceSettings::GetAddress("SegmentFetchEndpoint");
  // The completion is called here as well, so the caller isn't left waiting when no endpoint is
  // set.
  if (address.empty()) return completion({});
  // The callback holds the completion and not this, so it needs nothing of the platform when the
  // answer arrives.
  OrvelleHttpClient::GetRoutineOwnerless(
      address + "?bundle_id=" + Engine::Http::Escape(Settings.SDKConfigs.GameID) +
          "&af_id=" + Engine::Http::Escape(port->GetAppsFlyerId()),
      [completion](const OrvelleHttpClientResponse& answer) {
        // A failed request and an answer that ReadSegment can't use both end as nullopt.
        const bool isAnswered = answer.result == Engine::HttpResult::Success;
        completion(isAnswered ? ReadSegment(answer.response) : std::nullopt);
      },
      SegmentTimeout, {{"X-Auth", ServiceSettings::Get("SegmentFetchAuthSecret")}});
}

std::string AppsflyerAppTrackingPlatform::DeepLinkReferrerIdKey() const { return ReferrerIdKey; }

std::string AppsflyerAppTrackingPlatform::GenerateInviteLink(const Values& parameters, std::string& token) {
  std::string link = Lower(Settings.InviteLinkTemplate);
  if (!link.starts_with("https://") && !link.starts_with("http://")) link = "https://" + link;
  token = UserUtils::ConstantUserId();
  // The "?" is added unconditionally, so the template must not bring a query of its own.
  link.append("?").append(ReferrerIdKey).append("=").append(token);
  // The reserved key is logged and left out, or it would stand in the link twice; the link is
  // still returned.
  for (const auto& [name, value] : parameters)
    if (name != ReferrerIdKey)
      link += "&" + Engine::Http::Escape(name) + "=" + Engine::Http::Escape(value);
    else
      SDKLog::Error("Don't use " + name + " parameter!", "GenerateInviteLink");
  return link;
}

// Events

void AppsflyerAppTrackingPlatform::TrackEvent(const std::string& name, const Values& values) {
  if (!IsInitialized) return;
  // Events passed with {}, such as those of TrackAdEvent, go out with a quantity of 1.
  port->SendEvent(name, values.empty() ? Values{{"af_quantity", "1"}} : values);
  SDKLog::Info("Appsflyer, track event with token '" + name + "' sent.", "TrackEvent");
}

void AppsflyerAppTrackingPlatform::TrackAdEvent(AdType format, AdTrack what) {
  // Clicks on rewarded advertisements are deliberately kept back, while a click on an interstitial
  // becomes "ov_inter_click".
  const bool isUntold = format == AdType::Rewarded && what == AdTrack::Click;
  if (const char* token = TokenOf(format); token && !isUntold)
    TrackEvent(Format("ov_{0}_{1}", token, TokenOf(what)), {});
}

void AppsflyerAppTrackingPlatform::TrackAdCountEvent(AdType format, int count) {
  // The count is part of the name, so counts of 5 and 10 are two different events, not one event
  // with two values.
  TrackEvent(Format("{0}_count_{1}", Lower(NameOfAdType(format)), count), {});
}

void AppsflyerAppTrackingPlatform::TrackAdRevenueEvent(const std::string& platform, const AdInfo& info) {
  // Needed here because the port is called directly, past the check in TrackEvent.
  if (!IsInitialized) return;
  const char* mediation = MediationOf(platform);
  if (!mediation) return SDKLog::Error("Undefined Ad Platform ID.", "TrackAdRevenueEvent");
  const std::string type = NameOfAdType(info.AdType);
  port->SendEvent("ad_revenue", {{"af_currency", "USD"},
                                 {"af_revenue", Format("{0:F5}", info.Revenue)},
                                 {"af_adrev_placement_id", info.Placement},
                                 {"ad_unit_id", info.AdUnitID},
                                 {"af_adrev_network_name", NetworkText(info.NetworkName)},
                                 {"af_adrev_mediated_network_name", mediation},
                                 {"af_adrev_ad_type", Lower(type)}});
  // The income is told a second time by the library's own revenue call, as a number instead of
  // text. The type keeps its case here and the placement is lowered, the other way round from the
  // event above.
  port->LogAdRevenue("monetizationNetworkEx", mediation, "USD", info.Revenue,
                     {{"ad_unit", info.AdUnitID}, {"ad_type", type}, {"placement", Lower(info.Placement)}});
}

void AppsflyerAppTrackingPlatform::TrackAudioAdEvent(AudioAdFormat format, AdTrack what) {
  // Any format but Rewarded is named "skp". Rewarded clicks are told here, unlike in TrackAdEvent.
  TrackEvent(Format("audio_{0}_{1}", format == AudioAdFormat::Rewarded ? "rew" : "skp", TokenOf(what)), {});
}

void AppsflyerAppTrackingPlatform::TrackAudioAdRevenueEvent(AudioAdPlatform platform, double revenue,
                                                            AudioAdFormat format) {
  // Audio income goes out as an event only; LogAdRevenue isn't called for it.
  TrackEvent("audio_ad_revenue", {{"af_currency", "USD"},
                                  {"af_revenue", Format("{0:F5}", revenue)},
                                  {"audio_ad_rev_network_name", std::string(Engine::NameOf(platform))},
                                  {"audio_ad_rev_ad_type", Lower(std::string(Engine::NameOf(format)))}});
}

}  // namespace SDK
