#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "sdk/ads/audio_ad_platform.h"

namespace SDK {

/// One of the library's four units.
using AudioMobUnit = std::pair<AudioAdFormat, AudioAdType>;

/// What is called of Audiomob's library. It answers on the main thread.
class AudioMobPort {
 public:
  enum class PlaybackStatus {
    RequestFailed,
    PlaybackFailed,
    Skipped,
    Stopped,
    Canceled,
    Started,
    Paused,
    Resumed,
    Finished
  };

  virtual ~AudioMobPort() = default;
  Engine::Event<PlaybackStatus> PlaybackStatusChanged;
  Engine::Event<> Paid;
  /// What went wrong.
  Engine::Event<std::string> Failed;

  virtual void Initialize(const std::string& apiKey, std::function<void(bool success)> done) = 0;
  virtual bool IsAvailable(AudioMobUnit unit) const = 0;
  /// What a thousand of them bring now; 0 without one.
  virtual float GetEcpm(AudioMobUnit unit) const = 0;
  virtual void Play(AudioMobUnit unit) = 0;
  virtual void Stop(AudioMobUnit unit) = 0;
};

/// Spots of Audiomob. Its library is asked what they are worth now; each change is told.
class AudioMobAudioAdPlatform : public AudioAdPlatformBase {
 public:
  AudioMobAudioAdPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                          std::unique_ptr<AudioMobPort> port);

  AudioAdPlatform PlatformID() const override { return AudioAdPlatform::AudioMob; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void CheckAdAvailability() override;
  void RequestAndPlay(AudioAdFormat format, AudioAdType size) override;
  void StopAd() override;

 private:
  using Status = AudioMobPort::PlaybackStatus;
  void OnPlaybackStatusChanged(Status status);
  /// It is over, and not by itself.
  void EndPlayback(AudioAdPlaybackResult result);

  std::unique_ptr<AudioMobPort> port;
  std::map<AudioMobUnit, float> ecpms;  // as they were last told
  std::optional<AudioMobUnit> playing;
};

}  // namespace SDK
