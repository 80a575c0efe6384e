#pragma once

#include <string>

#include "engine/core/owner.h"
#include "engine/data/named_enum.h"

namespace SDK {

class MarketingSDK;
struct Settings;
struct UnifiedConsentStatus;

/// `Dummy` in a request leaves the choice to what they pay.
NAMED_ENUM(AudioAdPlatform, AudioMob = 0, Odeeo = 1, Dummy = 2, House = 3)
NAMED_ENUM(AudioAdFormat, Rewarded = 0, Skippable = 1)
/// How much of it is seen.
NAMED_ENUM(AudioAdType, Banner = 0, Icon = 1)
NAMED_ENUM(AudioAdRequestResult, Unknown = 0, Finished = 1, NoAdAvailable = 2, SkippableRequestVolumeNotAudible = 3,
           Failed = 4, FrequencyCapReached = 5)
NAMED_ENUM(AudioAdPlaybackResult, Unknown = 0, Finished = 1, Skipped = 2, Stopped = 3, Canceled = 4, Failed = 5,
           AdExpired = 6, UserClose = 7, VolumeChanged = 8, AdRemovedByDev = 9)

/// What a spot is worth, in US dollars, alone and a thousand times, and how long it is, in seconds.
struct AudioAdInfo {
  float EstimatedRevenue = 0, EstimatedCpm = 0, AudioAssetDuration = 0;
};

/// Where spots come from. Whatever is requested ends with `AdRequestCompleted` that says why there is none, with
/// `AdPlaybackCompleted`, or with `CleanProcess`. Built in with a `ServiceModule`.
class AudioAdPlatformBase : public Engine::Owner {
 public:
  AudioAdPlatformBase(MarketingSDK&, const SDK::Settings& settings) : Settings(settings) {}
  virtual ~AudioAdPlatformBase() = default;
  AudioAdPlatformBase(const AudioAdPlatformBase&) = delete;

  const SDK::Settings& Settings;
  bool IsInitialized = false;

  /// Whether it can be asked from now on, or never.
  Engine::Event<bool> OnInitializeFinished;
  /// Format, size, and what a thousand of them bring now; 0: there is none.
  Engine::Event<AudioAdFormat, AudioAdType, float> AvailabilityChanged;
  Engine::Event<AudioAdRequestResult> AdRequestCompleted;
  Engine::Event<AudioAdInfo> AdPlaybackStarted;
  Engine::Event<AudioAdPlaybackResult> AdPlaybackCompleted;
  /// It was heard, and is paid.
  Engine::Event<> Impression;
  /// Nothing is asked for or heard any more, whatever was told before.
  Engine::Event<> CleanProcess;

  virtual AudioAdPlatform PlatformID() const = 0;
  virtual void Initialize(const UnifiedConsentStatus& consentStatus) = 0;
  virtual void DataSharableChanged(const UnifiedConsentStatus& /*consentStatus*/) {}
  virtual void SetUserId(const std::string& /*userId*/) {}
  virtual void ApplicationPauseChanged(bool /*pause*/) {}
  /// Answered with `AvailabilityChanged`.
  virtual void CheckAdAvailability() = 0;
  virtual void RequestAndPlay(AudioAdFormat format, AudioAdType size) = 0;
  virtual void StopAd() = 0;

 protected:
  void InitializeFinished(bool success) {
    IsInitialized = success;
    OnInitializeFinished(success);
  }
};

}  // namespace SDK
