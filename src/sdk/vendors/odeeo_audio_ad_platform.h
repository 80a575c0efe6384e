#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "sdk/ads/audio_ad_platform.h"

namespace SDK {

/// What is called of Odeeo's library. It answers on the main thread.
class OdeeoPort {
 public:
  enum class CloseReason { AdCompleted, AdExpired, UserClose, VolumeChanged, UserCancel, AdRemovedByDev, Other };

  virtual ~OdeeoPort() = default;
  // Each with its placement.
  /// What a thousand of them bring now; 0: there is none.
  Engine::Event<std::string, double> AvailabilityChanged;
  Engine::Event<std::string> Shown, ShowFailed, Impression;
  Engine::Event<std::string, CloseReason> Closed;
  Engine::Event<std::string> RewardedPopupClosed;

  virtual void Initialize(const std::string& appId, std::function<void(bool success)> done) = 0;
  virtual void SetIsChildDirected(bool to) = 0;
  virtual void SetDoNotSell(bool to) = 0;
  virtual void SetPublisherUserId(const std::string& id) = 0;
  virtual void OnApplicationPause(bool paused) = 0;

  virtual void CreateAd(AudioAdFormat format, AudioAdType size, const std::string& placement) = 0;
  virtual bool IsAvailable(const std::string& placement) const = 0;
  virtual void Show(const std::string& placement) = 0;
  virtual void Remove(const std::string& placement) = 0;
};

/// Spots of Odeeo, which tells by itself when one is there. Each format and size has a placement of its own.
class OdeeoAudioAdPlatform : public AudioAdPlatformBase {
 public:
  OdeeoAudioAdPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings, std::unique_ptr<OdeeoPort> port);

  AudioAdPlatform PlatformID() const override { return AudioAdPlatform::Odeeo; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void DataSharableChanged(const UnifiedConsentStatus& consent) override;
  void SetUserId(const std::string& id) override;
  void ApplicationPauseChanged(bool pause) override { port->OnApplicationPause(pause); }
  void CheckAdAvailability() override {}
  void RequestAndPlay(AudioAdFormat format, AudioAdType size) override;
  void StopAd() override;

 private:
  void OnInitialized(bool success);
  void HearAds();

  std::unique_ptr<OdeeoPort> port;
  std::map<std::pair<AudioAdFormat, AudioAdType>, std::string> placements;
  std::string userId;
};

}  // namespace SDK
