/*
 * Plays Audiomob's spots through a port and translates the library's answers into the base class's
 * notices. CheckAdAvailability tells changes in what each unit is worth, RequestAndPlay starts
 * one, and the status events then report its start and end. StopAd and the notice of the start
 * both go by playing, which is set just before the port is told to play.
 */
#include "sdk/vendors/audiomob_audio_ad_platform.h"

#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"

namespace SDK {

AudioMobAudioAdPlatform::AudioMobAudioAdPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                                                 std::unique_ptr<AudioMobPort> to)
    : AudioAdPlatformBase(monoHandler, settings), port(std::move(to)) {
  Listen(port->PlaybackStatusChanged, &AudioMobAudioAdPlatform::OnPlaybackStatusChanged);
  // The impression is counted when the library reports payment, not when the sound starts.
  Listen(port->Paid, [this] { Impression(); });
  Listen(port->Failed, [this](const std::string& why) {
    SDKLog::Warning("AudioMob, OnAdFailed: " + why, "OnAdFailed");
    CleanProcess();
  });
}

void AudioMobAudioAdPlatform::Initialize(const UnifiedConsentStatus&) {
  const std::string key = ServiceSettings::Get("AudioMobApiKey");
  if (key.empty()) {
    SDKLog::Warning("AudioMob, ApiKey not set canceling initialization.", "Initialize");
    // Told as a failure, so the base class isn't left waiting for an end.
    return InitializeFinished(false);
  }
  SDKLog::Info("AudioMob, initializing.", "Initialize");
  // The answer may come after the platform is gone, hence the reference that is tested before use;
  // a failure is logged either way.
  port->Initialize(key, [self = Engine::Ref<AudioMobAudioAdPlatform>(*this)](bool success) {
    if (!success) SDKLog::Error("AudioMob failed to initialize", "Initialize");
    if (self) self->InitializeFinished(success);
  });
}

void AudioMobAudioAdPlatform::CheckAdAvailability() {
  if (!IsInitialized) return;
  for (const auto format : {AudioAdFormat::Rewarded, AudioAdFormat::Skippable})
    for (const auto size : {AudioAdType::Icon, AudioAdType::Banner}) {
      const float now = port->GetEcpm({format, size});
      // The exchange stores the new worth and yields the old one, which is 0 for a unit not asked
      // before. Readings of 0, 2.5, 2.5 and 0 are therefore told twice: at the first 2.5 and at
      // the last 0.
      if (std::exchange(ecpms[{format, size}], now) != now) AvailabilityChanged(format, size, now);
    }
}

void AudioMobAudioAdPlatform::RequestAndPlay(AudioAdFormat format, AudioAdType size) {
  const AudioMobUnit unit{format, size};
  ecpms[unit] = 0;  // the next one is told again, also when it is worth the same
  // Only rewarded units are asked beforehand; a skippable one goes straight to Play.
  if (!IsInitialized || (format == AudioAdFormat::Rewarded && !port->IsAvailable(unit))) {
    SDKLog::Warning("AudioMob, ad is not available.", "RequestAndPlay");
    return AdRequestCompleted(AudioAdRequestResult::NoAdAvailable);
  }
  // Set before Play, in case the library reports the start within that call and the handler needs
  // the unit.
  playing = unit;
  port->Play(unit);
}

void AudioMobAudioAdPlatform::StopAd() {
  // The unit isn't cleared here but when the library's Stopped status arrives.
  if (playing) port->Stop(*playing);
}

void AudioMobAudioAdPlatform::OnPlaybackStatusChanged(Status status) {
  switch (status) {
    case Status::Started:
      AdPlaybackStarted({.EstimatedCpm = playing ? port->GetEcpm(*playing) : 0});
      // The request counts as finished once playback starts; how the playback ends is told
      // separately.
      return AdRequestCompleted(AudioAdRequestResult::Finished);
    case Status::Finished:
      playing.reset();
      return AdPlaybackCompleted(AudioAdPlaybackResult::Finished);
    case Status::RequestFailed:
      SDKLog::Warning("AudioMob, ad playback request failed.", "OnPlaybackStatusChanged");
      return CleanProcess();
    case Status::PlaybackFailed:
      return EndPlayback(AudioAdPlaybackResult::Failed);
    case Status::Skipped:
      return EndPlayback(AudioAdPlaybackResult::Skipped);
    case Status::Stopped:
      return EndPlayback(AudioAdPlaybackResult::Stopped);
    case Status::Canceled:
      return EndPlayback(AudioAdPlaybackResult::Canceled);
    case Status::Paused:
    case Status::Resumed:
      return;
  }
}

void AudioMobAudioAdPlatform::EndPlayback(AudioAdPlaybackResult result) {
  // Cleared before the end is told, so a unit that a listener starts in answer isn't wiped out
  // afterwards.
  playing.reset();
  AdPlaybackCompleted(result);
  CleanProcess();
}

}  // namespace SDK
