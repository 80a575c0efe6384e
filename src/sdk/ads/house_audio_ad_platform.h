#pragma once

#include "engine/motion/delayed_call.h"
#include "sdk/ads/audio_ad_platform.h"

namespace SDK {

/// The town's shops are heard, where nobody else is built in. How a spot sounds is for who listens to its start.
class HouseAudioAdPlatform : public AudioAdPlatformBase {
 public:
  using AudioAdPlatformBase::AudioAdPlatformBase;

  AudioAdPlatform PlatformID() const override { return AudioAdPlatform::House; }
  void Initialize(const UnifiedConsentStatus&) override { InitializeFinished(true); }
  void CheckAdAvailability() override;
  void RequestAndPlay(AudioAdFormat format, AudioAdType size) override;
  void StopAd() override;

 private:
  Engine::DelayedCall end;
};

}  // namespace SDK
