/*
 * Turns records of levels, ads and audio ads into lists of named parameters, and logs the level
 * and ad ones as events. EventAnalyticsPlatform reaches no service itself: its overrides choose an
 * event name and hand it, with any parameters, to LogGenericEvent or LogGenericEventWithParams,
 * which the Facebook and Firebase subclasses implement. The audio ad builders have no caller in
 * this class; FirebaseAnalyticsPlatform uses them.
 */
#include "sdk/vendors/event_analytics_platform.h"

#include "sdk/core/utils.h"

namespace SDK {

using Engine::NameOf;

namespace {
std::string Name(auto value) { return std::string(NameOf(value)); }
}  // namespace

std::string NameOfAdType(AdType type) {
  // Indexed by the enum's number, so the texts must keep the order of AdType and a new type needs
  // its entry here. The value 3 gives "Rewarded"; a value above 5 would read past the array.
  static constexpr const char* names[] = {"Banner", "Interstitial", "Offerwall", "Rewarded", "AppOpen", "Audio"};
  return names[static_cast<int>(type)];
}

AnalyticsParameters CreateAdSuccessEventTuple(const AdSuccessEvent& event) {
  return {{"Network", event.Network},
          {"AdType", NameOfAdType(event.AdType)},
          {"AdOrigin", event.AdName},
          {"InstanceId", event.InstanceId},
          {"InstanceName", event.InstanceName},
          {"Revenue", event.Revenue},
          {"RevenueCurrency", event.RevenueCurrency},
          {"Screen", event.ScreenName}};
}

AnalyticsParameters CreateAdErrorEventTuple(const AdErrorEvent& event) {
  return {
      {"AdErrorCode", event.AdErrorCode}, {"Network", event.Network},       {"AdType", NameOfAdType(event.AdType)},
      {"AdOrigin", event.AdName},         {"InstanceId", event.InstanceId}, {"InstanceName", event.InstanceName},
      {"Screen", event.ScreenName}};
}

AnalyticsParameters CreateLevelEventTuple(const LevelProgress& level, std::string_view status) {
  AnalyticsParameters all{{"LevelProgressIndex", std::int64_t{level.LevelProgressIndex}},
                          {"LevelID", level.LevelId},
                          {"LevelStatus", std::string(status)},
                          {"LevelTime", Utils::ToDouble(level.Time)},
                          {"LevelSessionID", level.LevelSessionId}};
  // The level's own parameters follow the five fixed ones. Nothing is merged, so a key such as
  // "LevelID" that is also given there stands in the list twice.
  all.insert(all.end(), level.Parameters.begin(), level.Parameters.end());
  return all;
}

// "placementId" has to stay last, because
// FirebaseAnalyticsPlatform::LogAudioAdMissedOpportunityEvent overwrites the last entry with its
// reason.
AnalyticsParameters CreateAudioAdTuple(const AudioAdRecord& ad) {
  return {{"AdOrigin", ad.Origin},
          {"GameScreen", ad.GameScreen},
          {"AudioAdFormat", Name(ad.Format)},
          {"Network", ad.Network},
          {"placementId", ad.PlacementId}};
}

AnalyticsParameters CreateAudioAdFailTuple(const AudioAdRecord& ad, AudioAdPlaybackResult result) {
  return {{"adOrigin", ad.Origin},
          {"adType", Name(ad.Format)},
          {"network", ad.Network},
          {"placementId", ad.PlacementId},
          {"result", Utils::ToSnakeCase(NameOf(result))}};
}

// "profit" is the winner's amount less the second one's: 0.05 against 0.03 gives 0.02. It is
// negative when Secondary is the larger.
AnalyticsParameters CreateAudioAdProfitTuple(const AudioAdProfit& profit) {
  return {{"network_winner", profit.NetworkWinner},
          {"network_secondary", profit.NetworkSecondary},
          {"ad_type", std::string("Audio")},
          {"audio_ad_type", Name(profit.Size)},
          {"profit", profit.Winner - profit.Secondary},
          {"winner", profit.Winner},
          {"secondary", profit.Secondary}};
}

void EventAnalyticsPlatform::LogLevelEvent(const LevelProgress& level) {
  LogGenericEventWithParams("LevelEvent", CreateLevelEventTuple(level, NameOf(level.Status)));
}

void EventAnalyticsPlatform::LogAdLoadRequestedEvent(AdType format) {
  // Formats other than these three, Banner for one, log nothing.
  if (format == AdType::Interstitial) LogGenericEvent("interstitial_ad_load_requested");
  if (format == AdType::Rewarded) LogGenericEvent("rewarded_ad_load_requested");
  if (format == AdType::AppOpen) LogGenericEvent("appopen_ad_load_requested");
}

// The step is not looked at, since the event brings its own name. A subclass may still choose by
// it, as the Firebase one does.
void EventAnalyticsPlatform::LogAdEvent(AdStep, const AdSuccessEvent& event) {
  LogGenericEventWithParams(event.AdEventName, CreateAdSuccessEventTuple(event));
}

void EventAnalyticsPlatform::LogAdErrorEvent(AdStep, const AdErrorEvent& event) {
  LogGenericEventWithParams(event.AdEventName, CreateAdErrorEventTuple(event));
}

void EventAnalyticsPlatform::LogBannerAdEvent(BannerStep step, const std::string&, const std::string&) {
  // Indexed by the step's number, so the order must follow BannerStep.
  static constexpr const char* names[] = {"BannerAdLoadRequested", "BannerAdLoaded", "BannerAdShown",
                                          "BannerAdClicked"};
  LogGenericEvent(names[static_cast<int>(step)]);
}

}  // namespace SDK
