/*
 * Sends events, purchases, ad impressions and user data to Firebase Analytics. The start goes
 * through the shared FirebaseSDKController, which calls OnFirebaseReady when Firebase is up; until
 * then the user id and user properties are kept here and handed over at that point. Events with
 * parameters pass through Typed on their way to the port. Ad impressions are sent under several
 * names, and the audio ad events take their parameters from the builders of the base class's file.
 */
#include "sdk/vendors/firebase_analytics_platform.h"

#include "engine/core/log.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {

/// The service knows numbers and texts only.
AnalyticsParameters Typed(AnalyticsParameters parameters) {
  // A bool becomes its text and other values stay as they are. The list is taken by value, so the
  // caller's own is not changed.
  for (auto& [name, value] : parameters)
    if (std::holds_alternative<bool>(value)) value = ToText(value);
  return parameters;
}

AnalyticsParameters ImpressionOf(const AdInfo& info) {
  return {{"ad_platform", info.AdPlatform},    {"ad_source", info.NetworkName}, {"ad_unit_name", info.AdUnitID},
          {"ad_format", info.AdFormat},        {"value", info.Revenue},         {"currency", std::string("USD")},
          {"precision", info.RevenuePrecision}};
}

}  // namespace

void FirebaseAnalyticsPlatform::Initialize(const UnifiedConsentStatus& consent) {
  SDKLog::Info("Firebase, analytics starting SDK initialize.", "Initialize");
  // The controller may answer much later or not at all. The reference is tested first because this
  // platform can be gone by then.
  firebase->Initialize(consent.dataSharable, Settings, [self = Engine::Ref<FirebaseAnalyticsPlatform>(*this)] {
    if (self) self->OnFirebaseReady();
  });
}

void FirebaseAnalyticsPlatform::OnFirebaseReady() {
  // On a first start IsInitialized is still false here, so the cohort joins the cached properties
  // and goes out with them below, replacing a cached one of the same name.
  SetUserProperty("ABTestCohort", ServiceSettings::Get("ABTestCohort"));
  // The properties are moved out and the cache is left empty, so none of them is sent again from
  // it.
  const auto properties = std::exchange(cachedUserProperties, {});
  InitializeFinished();
  SDKLog::Info("Firebase, analytics initialized.", "Initialize");
  for (const auto& [name, value] : properties) port->SetUserProperty(name, value);
  if (!userId.empty()) port->SetUserId(userId);
}

void FirebaseAnalyticsPlatform::SetUserId(const std::string& id) {
  // Stored in any case, so that OnFirebaseReady can send an id that was set too early.
  userId = id;
  if (IsInitialized) port->SetUserId(id);
}

// While waiting, a second value for the same name replaces the first, so only the latest is sent.
void FirebaseAnalyticsPlatform::SetUserProperty(const std::string& name, const std::string& value) {
  if (IsInitialized)
    port->SetUserProperty(name, value);
  else
    cachedUserProperties[name] = value;
}

// Events

void FirebaseAnalyticsPlatform::LogGenericEventWithValue(const std::string& key, float value,
                                                         const AnalyticsParameters& parameters) {
  AnalyticsParameters all = Typed(parameters);
  // Added after the given parameters without looking for a "value" among them; such an entry would
  // then be there twice. The float is widened, so 0.5 stays 0.5 but 0.1 shows its rounding as
  // about 0.100000001.
  all.emplace_back("value", double{value});
  port->LogEvent(key, all);
}

void FirebaseAnalyticsPlatform::LogGenericEventWithParams(const std::string& key,
                                                          const AnalyticsParameters& parameters) {
  // An empty list is refused and the event is not sent. Events without parameters have to use
  // LogGenericEvent.
  if (parameters.empty())
    return SDKLog::Error("Firebase, no parameters found to send with event, use LogGenericEvent instead.",
                         "LogGenericEventWithParams");
  port->LogEvent(key, Typed(parameters));
}

void FirebaseAnalyticsPlatform::LogPurchaseEvent(const PurchaseRecord& purchase) {
  // Looks for the word anywhere in the converted product type: "renewable_subscription" gives
  // true, "consumable" gives false. The result is a bool, which Typed turns into text before it is
  // sent.
  const bool isSubscription = Utils::ToSnakeCase(purchase.ProductType).find("subscription") != std::string::npos;
  LogGenericEventWithParams("in_app_purchase_custom", {{"product_id", purchase.ProductId},
                                                       {"value", purchase.LocalPrice},
                                                       {"currency", purchase.LocalCurrency},
                                                       {"quantity", std::int64_t{1}},
                                                       {"subscription", isSubscription},
                                                       {"gameScreen", purchase.GameScreen},
                                                       {"placement", purchase.Placement}});
}

// Advertisements

void FirebaseAnalyticsPlatform::LogAdEvent(AdStep step, const AdSuccessEvent& event) {
  // A clicked interstitial is sent by name alone, without the parameters that other ad events
  // carry.
  if (step == AdStep::Clicked && event.AdType == AdType::Interstitial)
    LogGenericEvent(event.AdEventName);
  else
    EventAnalyticsPlatform::LogAdEvent(step, event);
}

/// Reports and campaigns each count by a name of their own.
void FirebaseAnalyticsPlatform::SendImpression(const AnalyticsParameters& parameters) {
  // One impression becomes six events with the same parameters, so their values must not be added
  // up across the names.
  for (const char* name : {"ad_impression", "ad_impression_custom", "ad_impression_custom_1",
                           "ad_impression_custom_2", "ad_impression_custom_3", "ad_impression_custom_4"})
    LogGenericEventWithParams(name, parameters);
}

// Seven events in all: the six of SendImpression and "ad_impression_success". A banner impression
// gets only the six.
void FirebaseAnalyticsPlatform::LogAdImpressionEvent(const AdSuccessEvent&, const AdInfo& info) {
  SendImpression(ImpressionOf(info));
  LogGenericEventWithParams("ad_impression_success", ImpressionOf(info));
}

void FirebaseAnalyticsPlatform::LogBannerAdImpressionEvent(const std::string&, const AdInfo& info) {
  SendImpression(ImpressionOf(info));
}

// Built by hand because the data comes from two records. Unlike ImpressionOf it gives no
// "precision".
void FirebaseAnalyticsPlatform::LogAudioAdImpressionEvent(const AdSuccessEvent& event, const AudioAdInfo& info) {
  SendImpression({{"ad_platform", event.PlatformId},
                  {"ad_source", event.Network},
                  {"ad_unit_name", std::string()},
                  {"ad_format", std::string("audio")},
                  {"value", double{info.EstimatedRevenue}},
                  {"currency", std::string("USD")}});
}

void FirebaseAnalyticsPlatform::LogAudioAdMissedOpportunityEvent(const AudioAdRecord& ad,
                                                                 const std::string& reason) {
  AnalyticsParameters parameters = CreateAudioAdTuple(ad);
  // Replaces the last entry, "placementId", with the reason. This rests on the order in
  // CreateAudioAdTuple: an entry added after "placementId" there would be lost here instead.
  parameters.back() = {"Reason", reason};
  LogGenericEventWithParams("AudioAdMissedOpportunity", parameters);
}
void FirebaseAnalyticsPlatform::LogAudioAdCompletedSuccess(const AudioAdRecord& ad, const AudioAdInfo&) {
  LogGenericEventWithParams("AudioAdCompletedSuccess", CreateAudioAdTuple(ad));
}
void FirebaseAnalyticsPlatform::LogAudioAdCompletedFail(const AudioAdRecord& ad, AudioAdPlaybackResult result) {
  LogGenericEventWithParams("AudioAdCompletedFail", CreateAudioAdFailTuple(ad, result));
}
void FirebaseAnalyticsPlatform::LogAudioAdMediationProfit(const AudioAdProfit& profit) {
  LogGenericEventWithParams("AudioAdMediationProfit", CreateAudioAdProfitTuple(profit));
}

}  // namespace SDK
