/*
 * Plays the house spot for the audio advertisements without loading anything: request, start and
 * impression are reported at once, and a delayed call reports the end, unless StopAd comes first.
 */
#include "sdk/ads/house_audio_ad_platform.h"

#include "sdk/ads/house_ad_platform.h"

namespace SDK {
namespace {
// A thousand plays are worth 1, so one is worth 1 / 1000 = 0.001.
constexpr AudioAdInfo Spot{.EstimatedRevenue = 0.001f, .EstimatedCpm = 1, .AudioAssetDuration = 8};
}

void HouseAudioAdPlatform::CheckAdAvailability() {
  const float worth = HouseAdPlatform::Supply == HouseAdSupply::None ? 0 : Spot.EstimatedCpm;
  for (const auto format : {AudioAdFormat::Rewarded, AudioAdFormat::Skippable})
    for (const auto size : {AudioAdType::Banner, AudioAdType::Icon}) AvailabilityChanged(format, size, worth);
}

void HouseAudioAdPlatform::RequestAndPlay(AudioAdFormat, AudioAdType) {
  if (HouseAdPlatform::Supply == HouseAdSupply::Fails) return AdPlaybackCompleted(AudioAdPlaybackResult::Failed);
  AdRequestCompleted(AudioAdRequestResult::Finished);
  AdPlaybackStarted(Spot);
  Impression();
  end = Engine::CallLater(Spot.AudioAssetDuration, [this] { AdPlaybackCompleted(AudioAdPlaybackResult::Finished); },
                          {.unscaled = true, .owner = this});
}

void HouseAudioAdPlatform::StopAd() {
  // With no end waiting there is nothing to stop, so a finished spot isn't reported again as
  // Stopped.
  if (!end.IsWaiting()) return;
  end.Cancel();
  AdPlaybackCompleted(AudioAdPlaybackResult::Stopped);
}

}  // namespace SDK
