#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "engine/motion/delayed_call.h"
#include "sdk/ads/audio_ad_analytics_service.h"
#include "sdk/core/manager_base.h"

namespace SDK {

struct AudioAdRequest {
  AudioAdType Size = AudioAdType::Icon;
  std::string AdOrigin, GameScreen;
  AudioAdPlatform Platform = AudioAdPlatform::Dummy;
};

/// Advertisements that are heard while the player goes on. One at a time.
class IAudioAdManager {
 public:
  virtual ~IAudioAdManager() = default;

  Engine::Event<AudioAdPlatform, AudioAdInfo> OnAdPlaybackStarted;
  /// Follows every start, however it ended.
  Engine::Event<AudioAdPlatform, AudioAdPlaybackResult> OnAdPlaybackCompleted;
  /// There was none to hear.
  Engine::Event<> OnShowFailed;
  Engine::Event<bool> OnRewardEarned;
  /// Whether a rewarded spot could be heard now, with an icon or with a banner; told when that changes.
  Engine::Event<bool> OnRewardedIconReadyForCall, OnRewardedBannerReadyForCall;

  virtual bool IsAdRunning() const = 0;
  virtual float SkippableCooldownLeft() const = 0;
  virtual void ResetSkippableCooldown() = 0;
  virtual void RequestAndPlayRewardedAd(const AudioAdRequest& request) = 0;
  /// None for who has paid, and none shortly after another.
  virtual void RequestAndPlaySkippableAd(const AudioAdRequest& request) = 0;
  virtual void StopAd() = 0;
  virtual void SetUserId(const std::string& id) = 0;
};

/// Asks the platform that pays most; when it fails, the next one.
class AudioAdManager : public ManagerBase, public IAudioAdManager {
 public:
  AudioAdManager(MarketingSDK& monoHandler, const SDK::Settings& settings);
  /// One more to choose from, besides those that are built in.
  void AddPlatform(std::unique_ptr<AudioAdPlatformBase> platform);

  bool IsAdRunning() const override { return isRunning; }
  float SkippableCooldownLeft() const override;
  void ResetSkippableCooldown() override;
  void RequestAndPlayRewardedAd(const AudioAdRequest& request) override;
  void RequestAndPlaySkippableAd(const AudioAdRequest& request) override;
  void StopAd() override;
  void SetUserId(const std::string& id) override;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override;
  void OnRemoteConfigLoaded() override;
  void ApplicationPauseChanged(bool paused, bool fromSdk) override;

 private:
  void Request(const AudioAdRequest& request, AudioAdFormat format);
  void AskNextPlatform();
  AudioAdPlatformBase* BestPlatform() const;
  AudioAdProfit ProfitOf(const AudioAdPlatformBase& winner) const;
  /// What is told of the current one; without a platform when there was none.
  AudioAdRecord Record(const AudioAdPlatformBase* platform) const;
  void OnRequestCompleted(const AudioAdPlatformBase& platform, AudioAdRequestResult result);
  void OnStarted(AudioAdPlatformBase& platform, const AudioAdInfo& info);
  void OnImpression(AudioAdPlatformBase& platform);
  void OnCleanProcess(AudioAdPlatformBase& platform);
  void OnCompleted(AudioAdPlatformBase& platform, AudioAdPlaybackResult result);
  void TellWhatIsReady();

  std::vector<std::unique_ptr<AudioAdPlatformBase>> platforms;
  /// What a thousand of them bring at each platform now.
  std::map<std::tuple<const AudioAdPlatformBase*, AudioAdFormat, AudioAdType>, float> ecpms;
  /// As it was last told.
  bool isIconReady = false, isBannerReady = false;

  // The request that is under way
  AudioAdRequest current;
  AudioAdFormat format = AudioAdFormat::Skippable;
  bool isRequested = false, isRunning = false;
  std::set<const AudioAdPlatformBase*> tried;
  const AudioAdPlatformBase* asked = nullptr;  // the last of them
  Engine::DelayedCall nextPlatform;
  AudioAdProfit profit;
  AudioAdInfo playing;

  float skippableCooldown = 30;
  double lastCompleted = 0;
};

}  // namespace SDK
