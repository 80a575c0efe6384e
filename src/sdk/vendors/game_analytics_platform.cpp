/*
 * Turns the game's analytics calls into design, progression and ad events on a GameAnalytics port.
 * Initialize hands over consent, then the keys, then a user id that came early, and reports
 * readiness through a delayed call. Plain events keep their key as name. Events with parameters
 * either carry them as fields, when there is a value, or fold their values into the name, and the
 * audio ad events take that second way. Ad steps that have no counterpart here are dropped without
 * a word.
 */
#include "sdk/vendors/game_analytics_platform.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/motion/delayed_call.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/settings.h"
#include "sdk/core/utils.h"
#include "sdk/vendors/event_analytics_platform.h"

namespace SDK {
namespace {

// Together with the key this makes a design event name of at most five parts.
constexpr std::size_t MostParameters = 4;

// Success goes out as Complete. A status without a case of its own becomes Undefined, so the
// caller still sends an event for it.
GAProgressionStatus ToProgression(LevelStatus status) {
  switch (status) {
    case LevelStatus::Fail:
      return GAProgressionStatus::Fail;
    case LevelStatus::Success:
      return GAProgressionStatus::Complete;
    case LevelStatus::Start:
      return GAProgressionStatus::Start;
    default:
      return GAProgressionStatus::Undefined;
  }
}

// An app open ad is told apart by its instance id, any other ad by the name of its type. Clicks
// and failed shows use this; shows and rewards send the type name even for app open ads.
std::string PlacementOf(const AdEvent& event) {
  return event.AdType == AdType::AppOpen ? event.InstanceId : NameOfAdType(event.AdType);
}

}  // namespace

// Returns before the port is touched when either key is empty. isStarting then stays false, so a
// user id given later is only kept and not passed on.
void GameAnalyticsPlatform::Initialize(const UnifiedConsentStatus& consent) {
  const std::string game = ServiceSettings::Get("GameAnalyticsGameKey");
  const std::string secret = ServiceSettings::Get("GameAnalyticsSecretKey");
  if (game.empty() || secret.empty())
    return SDKLog::Warning("GameAnalytics, Game Analytics game key or secret key not set canceling initialization.",
                           "Initialize");
  SDKLog::Info("GameAnalytics, analytics starting SDK initialize.", "Initialize");
  // Set before InitializeFinished has run: from here on SetUserId talks to the port directly.
  isStarting = true;
  // Consent goes in ahead of the start, so the library doesn't begin with a submission setting
  // that the player hasn't given.
  port->SetEnabledEventSubmission(consent.dataSharable);
  // The build is the app version and the test cohort with a space between them: version "1.4" and
  // cohort "B" give "1.4 B".
  port->Initialize(game, secret,
                   Engine::Format("{0} {1}", Settings.appVersion, ServiceSettings::Get("ABTestCohort")));
  // Catches up on an id that SetUserId kept before the start.
  if (!userId.empty()) port->SetCustomId(userId);
  // Readiness is reported by a delayed call and not from inside Initialize, so the caller doesn't
  // get the answer in the middle of its own call. The lambda holds a bare pointer to this object,
  // which is why the object is named as owner. Unscaled keeps the call apart from the speed of
  // game time.
  Engine::CallLater(0,
                    [this] {
                      InitializeFinished();
                      SDKLog::Info("GameAnalytics, analytics initialized.", "Initialize");
                    },
                    {.unscaled = true, .owner = this});
}

// The id is kept in every case, so the order of SetUserId and Initialize doesn't matter. An empty
// id is skipped by Initialize, but after the start it is passed on as it is.
void GameAnalyticsPlatform::SetUserId(const std::string& id) {
  userId = id;
  if (isStarting) port->SetCustomId(id);
}

// Sends the parameters as fields beside the value and leaves the key unchanged. When a name comes
// twice the first one wins: "a" = true followed by "a" = 5 sends just "a" = 1.
void GameAnalyticsPlatform::LogGenericEventWithValue(const std::string& key, float value,
                                                     const AnalyticsParameters& parameters) {
  AnalyticsParameters fields;
  for (const auto& [name, given] : parameters) {
    const bool isKnown = std::any_of(fields.begin(), fields.end(), [&](const auto& f) { return f.first == name; });
    if (isKnown) continue;
    // The pointer is null unless the value is a bool. A bool goes out as the integer 1 or 0, other
    // kinds unchanged.
    const bool* flag = std::get_if<bool>(&given);
    fields.emplace_back(name, flag ? AnalyticsValue(std::int64_t{*flag}) : given);
  }
  port->NewDesignEvent(key, value, fields);
}

// Only values enter the name, joined by colons, while parameter names are lost: key "Shop" with
// the values "gold" and "daily" becomes "Shop:gold:daily". The order of the parameters is
// therefore part of the event's identity, and reordering them makes a different event.
void GameAnalyticsPlatform::LogGenericEventWithParams(const std::string& key,
                                                      const AnalyticsParameters& parameters) {
  if (parameters.empty())
    return SDKLog::Error("GameAnalytics, no parameters found to send with event, use LogGenericEvent instead.",
                         "LogGenericEventWithParams");
  // A warning only; the event is still sent, with the values in front.
  if (parameters.size() > MostParameters)
    SDKLog::Warning("GameAnalytics, design event only supports up to four parameters. Ignoring other parameters.",
                    "LogGenericEventWithParams");
  std::string id = key;
  // The smaller of both counts keeps the index inside the list when there are fewer than four.
  for (std::size_t i = 0; i < std::min(parameters.size(), MostParameters); ++i)
    id += ":" + ToText(parameters[i].second);
  port->NewDesignEvent(id, {}, {});
}

// The progression event always goes out. The design event "LevelEvent" follows only for a level
// with parameters, and takes the same status, so a success reads Complete in both.
void GameAnalyticsPlatform::LogLevelEvent(const LevelProgress& level) {
  const GAProgressionStatus status = ToProgression(level.Status);
  port->NewProgressionEvent(status, Engine::ToText(level.LevelProgressIndex));
  if (!level.Parameters.empty())
    LogGenericEventWithParams("LevelEvent", CreateLevelEventTuple(level, Engine::NameOf(status)));
}

// Advertisements

void GameAnalyticsPlatform::LogAdLoadRequestedEvent(AdType format) {
  // Without an ad manager the platform name is left empty and the request is still counted. No
  // placement is given either, as the caller tells only the format.
  const auto* ads = MarketingSDK::Ads();
  port->NewAdEvent(GAAdAction::Request, format, ads ? ads->PlatformId() : std::string(), {});
}

void GameAnalyticsPlatform::LogAdEvent(AdStep step, const AdSuccessEvent& event) {
  if (step == AdStep::Shown)
    port->NewAdEvent(GAAdAction::Show, event.AdType, event.PlatformId, NameOfAdType(event.AdType));
  if (step == AdStep::Clicked)
    port->NewAdEvent(GAAdAction::Clicked, event.AdType, event.PlatformId, PlacementOf(event));
  if (step == AdStep::RewardEarned)
    port->NewAdEvent(GAAdAction::RewardReceived, event.AdType, event.PlatformId, NameOfAdType(event.AdType));
}

void GameAnalyticsPlatform::LogAdErrorEvent(AdStep step, const AdErrorEvent& event) {
  if (step == AdStep::ShowFailed)
    port->NewAdEvent(GAAdAction::FailedShow, event.AdType, event.PlatformId, PlacementOf(event));
}

// The step is used as an index, so the table must stand in the order of BannerStep and have an
// entry for each of its values. A new step needs an entry here, or the read goes past the end.
void GameAnalyticsPlatform::LogBannerAdEvent(BannerStep step, const std::string& adPlatformId,
                                             const std::string& adUnitId) {
  static constexpr GAAdAction actions[] = {GAAdAction::Request, GAAdAction::Loaded, GAAdAction::Show,
                                           GAAdAction::Clicked};
  port->NewAdEvent(actions[static_cast<int>(step)], AdType::Banner, adPlatformId, adUnitId);
}

void GameAnalyticsPlatform::LogAudioAdMissedOpportunityEvent(const AudioAdRecord& ad, const std::string& reason) {
  LogGenericEventWithParams("AudioAdMissedOpportunity", {{"adOrigin", ad.Origin},
                                                         {"gameScreen", ad.GameScreen},
                                                         {"adType", std::string(Engine::NameOf(ad.Format))},
                                                         {"network", ad.Network},
                                                         {"reason", Utils::ToSnakeCase(reason)}});
}
void GameAnalyticsPlatform::LogAudioAdCompletedSuccess(const AudioAdRecord& ad, const AudioAdInfo&) {
  LogGenericEventWithParams("AudioAdCompletedSuccess", CreateAudioAdTuple(ad));
}
void GameAnalyticsPlatform::LogAudioAdCompletedFail(const AudioAdRecord& ad, AudioAdPlaybackResult result) {
  LogGenericEventWithParams("AudioAdCompletedFail", CreateAudioAdFailTuple(ad, result));
}
void GameAnalyticsPlatform::LogAudioAdMediationProfit(const AudioAdProfit& profit) {
  LogGenericEventWithParams("AudioAdMediationProfit", CreateAudioAdProfitTuple(profit));
}

}  // namespace SDK
