/*
 * Plays audio ads through an Odeeo port and translates its events into those of the audio ad base
 * class. The constructor reads one placement per format and size and begins to listen; Initialize
 * sets the privacy flags and starts the library, and OnInitialized then creates the ads.
 * RequestAndPlay only asks for a show, and the outcome comes back through the events in HearAds.
 */
#include "sdk/vendors/odeeo_audio_ad_platform.h"

#include "sdk/core/consent.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"

namespace SDK {
namespace {

AudioAdPlaybackResult ResultOf(OdeeoPort::CloseReason reason) {
  switch (reason) {
    using enum OdeeoPort::CloseReason;
    case AdCompleted:
      return AudioAdPlaybackResult::Finished;
    case AdExpired:
      return AudioAdPlaybackResult::AdExpired;
    case UserClose:
      return AudioAdPlaybackResult::UserClose;
    case VolumeChanged:
      return AudioAdPlaybackResult::VolumeChanged;
    case UserCancel:
      return AudioAdPlaybackResult::Canceled;
    case AdRemovedByDev:
      return AudioAdPlaybackResult::AdRemovedByDev;
    // Leaves the switch and ends as Unknown, like a value that has no case.
    case Other:
      break;
  }
  return AudioAdPlaybackResult::Unknown;
}

}  // namespace

OdeeoAudioAdPlatform::OdeeoAudioAdPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                                           std::unique_ptr<OdeeoPort> to)
    : AudioAdPlatformBase(monoHandler, settings), port(std::move(to)) {
  using enum AudioAdFormat;
  using enum AudioAdType;
  const auto get = &ServiceSettings::Get;
  // A placement missing from the settings stays in the map as an empty text, and the loops over
  // the map skip it when creating or removing ads.
  placements = {{{Skippable, Icon}, get("OdeeoIconSkippablePlacement")},
                {{Rewarded, Icon}, get("OdeeoIconRewardedPlacement")},
                {{Skippable, Banner}, get("OdeeoBannerSkippablePlacement")},
                {{Rewarded, Banner}, get("OdeeoBannerRewardedPlacement")}};
  HearAds();
}

void OdeeoAudioAdPlatform::HearAds() {
  Listen(port->AvailabilityChanged, [this](const std::string& placement, double ecpm) {
    // The event names only the placement, so the kind is looked up backwards. The loop doesn't
    // stop at the first match: two kinds that share a placement are both told.
    for (const auto& [kind, id] : placements)
      if (id == placement) AvailabilityChanged(kind.first, kind.second, static_cast<float>(ecpm));
  });
  // The request ends before the playback begins, since a shown ad answers the one and starts the
  // other.
  Listen(port->Shown, [this] {
    AdRequestCompleted(AudioAdRequestResult::Finished);
    AdPlaybackStarted({});
  });
  // Both are closed with a failure, so neither the request nor the playback is left open.
  Listen(port->ShowFailed, [this] {
    AdRequestCompleted(AudioAdRequestResult::Failed);
    AdPlaybackCompleted(AudioAdPlaybackResult::Failed);
  });
  Listen(port->Closed, [this](const std::string&, OdeeoPort::CloseReason reason) {
    CleanProcess();
    AdPlaybackCompleted(ResultOf(reason));
  });
  // Only cleans up. The end of playback is reported by Closed, and reporting it here too would
  // count it twice.
  Listen(port->RewardedPopupClosed, [this] { CleanProcess(); });
  Listen(port->Impression, [this] { Impression(); });
}

void OdeeoAudioAdPlatform::Initialize(const UnifiedConsentStatus& consent) {
  const std::string app = ServiceSettings::Get("OdeeoAppId");
  if (app.empty()) {
    SDKLog::Warning("Odeeo, AppId not set, canceling initialization.", "Initialize");
    // Reports the failure at once, so whoever waits for the start isn't left waiting.
    return InitializeFinished(false);
  }
  SDKLog::Info("Odeeo, initializing.", "Initialize");
  port->SetIsChildDirected(false);
  // Has to come before the port's Initialize, so that the library starts with the player's choice.
  DataSharableChanged(consent);
  // The answer may come when this object is gone. The Ref is then empty and the answer is dropped.
  port->Initialize(app, [self = Engine::Ref<OdeeoAudioAdPlatform>(*this)](bool success) {
    if (self) self->OnInitialized(success);
  });
}

void OdeeoAudioAdPlatform::OnInitialized(bool success) {
  SDKLog::Info(success ? "Odeeo, sdk Initialization Completed." : "Odeeo, sdk Initialization Failed.",
               "OnInitialized");
  InitializeFinished(success);
  if (!success) return;
  // An id set before the start is handed over before the first ad is created.
  if (!userId.empty()) port->SetPublisherUserId(userId);
  for (const auto& [kind, placement] : placements)
    if (!placement.empty()) port->CreateAd(kind.first, kind.second, placement);
}

// The meaning turns around: data that may be shared gives false for "do not sell". Initialize uses
// this as well as later changes of consent.
void OdeeoAudioAdPlatform::DataSharableChanged(const UnifiedConsentStatus& consent) {
  port->SetDoNotSell(!consent.cmpConsentResult.DataSharable());
}

void OdeeoAudioAdPlatform::SetUserId(const std::string& id) {
  userId = id;
  if (IsInitialized) port->SetPublisherUserId(id);
}

void OdeeoAudioAdPlatform::RequestAndPlay(AudioAdFormat format, AudioAdType size) {
  // A kind that isn't in the map gets an empty entry by this access, and then counts as not
  // available.
  const std::string& placement = placements[{format, size}];
  // Nothing is reported here on this path: Shown or ShowFailed completes the request.
  if (IsInitialized && !placement.empty() && port->IsAvailable(placement)) return port->Show(placement);
  SDKLog::Warning("Ad is not available for " + placement + " placementID.", "RequestAndPlay");
  AdRequestCompleted(AudioAdRequestResult::Failed);
}

void OdeeoAudioAdPlatform::StopAd() {
  if (!IsInitialized) return;
  // Goes through all the placements, as nothing here notes which one is playing.
  for (const auto& [kind, placement] : placements)
    if (!placement.empty()) port->Remove(placement);
}

}  // namespace SDK
