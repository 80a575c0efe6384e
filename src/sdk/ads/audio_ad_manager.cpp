/*
 * Plays one audio spot at a time, choosing among platforms by what they offer. Their events lead
 * to the handlers below, and their offers are kept in `ecpms` by platform, format and size. A
 * request asks for fresh offers, picks a platform and hands it the spot; a playback that fails
 * before it started leads to the next untried platform, and `OnShowFailed` is told when none is
 * left. A spot that is heard goes from `OnStarted` to `OnCompleted`, which begins the cooldown
 * anew. `isRequested`, `isRunning` and the waiting `nextPlatform` together bar a second request.
 */
#include "sdk/ads/audio_ad_manager.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "sdk/ads/ad_services.h"
#include "sdk/ads/house_audio_ad_platform.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {
const ManagerOf<AudioAdManager> manager(ManagerSlot::AudioAds);
}

IAudioAdManager* MarketingSDK::AudioAds() { return Find<IAudioAdManager>(); }

AudioAdManager::AudioAdManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  InitializeTime = ManagerInitializeTime::ConsentResult;
  InitializeDelay = -3;
  for (const auto* module : ServiceModule<AudioAdPlatformBase>::Installed())
    AddPlatform(module->Create(monoHandler, settings));
  // Looked at before the house platform is added, which happens only when no module brought one.
  IsDummy = platforms.empty();
  if (IsDummy) AddPlatform(std::make_unique<HouseAudioAdPlatform>(monoHandler, settings));
  // Without this the cooldown would count from 0; now the first skippable spot has to wait as long
  // as a later one.
  ResetSkippableCooldown();
}

void AudioAdManager::AddPlatform(std::unique_ptr<AudioAdPlatformBase> added) {
  // The listeners below keep this reference. It stays valid when `platforms` grows, since the
  // vector moves the pointers and not the platforms.
  AudioAdPlatformBase& platform = *added;
  Listen(platform.AvailabilityChanged, [this, &platform](AudioAdFormat of, AudioAdType size, float ecpm) {
    ecpms[{&platform, of, size}] = ecpm;
    TellWhatIsReady();
  });
  Listen(platform.AdRequestCompleted,
         [this, &platform](AudioAdRequestResult result) { OnRequestCompleted(platform, result); });
  Listen(platform.AdPlaybackStarted, [this, &platform](const AudioAdInfo& info) { OnStarted(platform, info); });
  Listen(platform.AdPlaybackCompleted,
         [this, &platform](AudioAdPlaybackResult result) { OnCompleted(platform, result); });
  Listen(platform.Impression, [this, &platform] { OnImpression(platform); });
  Listen(platform.CleanProcess, [this, &platform] { OnCleanProcess(platform); });
  // Asking for offers as soon as the platform is ready lets the ready events go out before
  // anything is requested.
  Listen(platform.OnInitializeFinished, [&platform](bool success) {
    if (success) platform.CheckAdAvailability();
  });
  platforms.push_back(std::move(added));
}

void AudioAdManager::Initialize(const UnifiedConsentStatus& consent, bool, Engine::DateTime) {
  for (const auto& platform : platforms) platform->Initialize(consent);
}
void AudioAdManager::OnDataSharableChanged(const UnifiedConsentStatus& consent) {
  for (const auto& platform : platforms) platform->DataSharableChanged(consent);
}
void AudioAdManager::OnRemoteConfigLoaded() {
  // A value below 0 leaves the cooldown as it is; 0 lets skippable spots follow each other without
  // a wait.
  if (const int seconds = MarketingSDKRemoteConfigs::AudioAdSkippableCooldown; seconds >= 0)
    skippableCooldown = static_cast<float>(seconds);
}
void AudioAdManager::ApplicationPauseChanged(bool paused, bool) {
  for (const auto& platform : platforms) platform->ApplicationPauseChanged(paused);
  // What was asked for before the pause may never be answered.
  if (!paused && !isRunning) isRequested = false;
}

float AudioAdManager::SkippableCooldownLeft() const {
  return skippableCooldown - static_cast<float>(Engine::Time::UnscaledNow() - lastCompleted);
}
void AudioAdManager::ResetSkippableCooldown() { lastCompleted = Engine::Time::UnscaledNow(); }

// Requests

void AudioAdManager::RequestAndPlayRewardedAd(const AudioAdRequest& request) {
  Request(request, AudioAdFormat::Rewarded);
}

void AudioAdManager::RequestAndPlaySkippableAd(const AudioAdRequest& request) {
  // Who has paid is turned away without any event, and a cooldown that still runs is only logged:
  // `OnShowFailed` is told in neither case.
  if (AdAvailabilityService::HasPaid()) return;
  if (const float left = SkippableCooldownLeft(); left > 0) {
    SDKLog::Info(Engine::Format("Skippable cooldown not finished. {0} seconds remaining.", left),
                 "RequestAndPlayAd");
    return AudioAdAnalyticsService::LogMissedOpportunity(
        {.Format = AudioAdFormat::Skippable, .PlacementId = std::string(Engine::NameOf(request.Size))});
  }
  Request(request, AudioAdFormat::Skippable);
}

void AudioAdManager::Request(const AudioAdRequest& request, AudioAdFormat as) {
  // The pause between two platforms counts as busy too. `isRequested` is false then, and a new
  // request would overwrite `current` and `tried` while the old one is about to go on.
  if (isRequested || isRunning || nextPlatform.IsWaiting()) {
    SDKLog::Warning("Audio ad is running or requested. You cannot play another audio ad!", "RequestAndPlayAd");
    return;
  }
  current = request;
  format = as;
  tried.clear();
  // Comes before the choice, so that offers which are answered at once are counted in it. A later
  // answer still updates `ecpms`, for the next choice.
  for (const auto& platform : platforms) platform->CheckAdAvailability();
  AskNextPlatform();
}

void AudioAdManager::AskNextPlatform() {
  AudioAdPlatformBase* platform = BestPlatform();
  // Set before the platform is asked, since an answer from within `RequestAndPlay` may already
  // clear it.
  isRequested = platform != nullptr;
  if (!platform) {
    SDKLog::Warning(Engine::Format("There is not any ready audio ad platform for {0}!", Engine::NameOf(format)),
                    "RequestAndPlayAd");
    AudioAdAnalyticsService::LogMissedOpportunity(Record(nullptr));
    return OnShowFailed();
  }
  // Has to run before the platform is put into `tried`: `ProfitOf` takes anything in there as a
  // sign that an earlier one failed.
  profit = ProfitOf(*platform);
  tried.insert(platform);
  asked = platform;
  AudioAdAnalyticsService::LogStep("audio_ad_request_started", platform->PlatformID());
  platform->RequestAndPlay(format, current.Size);
}

// Picks the untried platform with the highest offer for the current format and size, or null. With
// `Dummy` requested, offers of 5, 8 and 0 give the one of 8, then, if that fails, the one of 5;
// the 0 is passed over because an offer has to exceed `most`. Among equal offers the platform
// added first wins. A platform requested by name is taken whatever it offers, and once it has been
// tried no other takes its place.
AudioAdPlatformBase* AudioAdManager::BestPlatform() const {
  AudioAdPlatformBase* best = nullptr;
  float most = 0;
  for (const auto& platform : platforms) {
    if (tried.count(platform.get())) continue;
    if (current.Platform == platform->PlatformID()) return platform.get();
    const auto ecpm = ecpms.find({platform.get(), format, current.Size});
    if (current.Platform != AudioAdPlatform::Dummy || ecpm == ecpms.end() || !(ecpm->second > most)) continue;
    most = ecpm->second;
    best = platform.get();
  }
  return best;
}

// Sets the winner's offer beside the highest of the other platforms, for the same format and size.
// Those tried before are still compared, so `Secondary` can exceed `Winner`: if the platform
// offering 8 failed and its offer stands, the next one wins with 5 against a secondary of 8.
AudioAdProfit AudioAdManager::ProfitOf(const AudioAdPlatformBase& winner) const {
  AudioAdProfit profit{.NetworkWinner = std::string(Engine::NameOf(winner.PlatformID())),
                       .Size = current.Size,
                       .Format = format,
                       .ShowFailed = !tried.empty()};
  for (const auto& [of, ecpm] : ecpms) {
    const auto& [platform, ofFormat, size] = of;
    if (ofFormat != format || size != current.Size) continue;
    if (platform == &winner) {
      profit.Winner = ecpm;
    } else if (ecpm > profit.Secondary) {
      profit.Secondary = ecpm;
      profit.NetworkSecondary = Engine::NameOf(platform->PlatformID());
    }
  }
  return profit;
}

AudioAdRecord AudioAdManager::Record(const AudioAdPlatformBase* platform) const {
  return {current.AdOrigin, current.GameScreen, format,
          platform ? std::string(Engine::NameOf(platform->PlatformID())) : std::string(),
          std::string(Engine::NameOf(current.Size))};
}

// Answers

void AudioAdManager::OnRequestCompleted(const AudioAdPlatformBase& platform, AudioAdRequestResult result) {
  const std::string_view name = Engine::NameOf(result);
  if (result != AudioAdRequestResult::Finished)
    AudioAdAnalyticsService::LogStep("audio_ad_request_failed", platform.PlatformID(), Utils::ToSnakeCase(name));
  AudioAdAnalyticsService::LogStep("audio_ad_request_completed", platform.PlatformID(), name);
  // After `Finished` the request stays open until the playback or `CleanProcess` ends it.
  if (result != AudioAdRequestResult::Finished) isRequested = false;
}

void AudioAdManager::OnStarted(AudioAdPlatformBase& platform, const AudioAdInfo& info) {
  // Has to come before `TellWhatIsReady`, which counts nothing as ready while a spot runs.
  isRunning = true;
  TellWhatIsReady();
  playing = info;
  AudioAdAnalyticsService::LogStep("audio_ad_playback_started", platform.PlatformID());
  OnAdPlaybackStarted(platform.PlatformID(), info);
}

void AudioAdManager::OnImpression(AudioAdPlatformBase& platform) {
  AudioAdInfo info = playing;
  // Without a price from the platform, the offer it was chosen for is used: an offer of 4 is then
  // counted as 0.004 for this spot, unless a revenue for it was given.
  if (!(info.EstimatedCpm > 0)) info.EstimatedCpm = static_cast<float>(profit.Winner);
  AudioAdAnalyticsService::LogImpression(Record(&platform), platform.PlatformID(), info, profit);
  ecpms[{&platform, format, current.Size}] = 0;  // until it has another
}

/// How it ended may still be told with the same call; otherwise it broke off.
void AudioAdManager::OnCleanProcess(AudioAdPlatformBase& platform) {
  // A platform asked earlier may clean up late, and must not end the request that has since gone
  // to another.
  if (&platform != asked) return;
  isRequested = false;
  const auto end = [this, &platform] {
    // Checked again when the call comes: if `OnCompleted` has run in the meantime, the end isn't
    // told twice.
    if (isRunning) OnCompleted(platform, AudioAdPlaybackResult::Failed);
  };
  if (isRunning) Engine::CallLater(0, end, {.unscaled = true, .owner = this});
}

// Ends a playback, or a request that never became one. Whether it had started decides what a
// failure means: before the start the next platform gets its turn, after it the spot ends like any
// other, with a new cooldown and `OnAdPlaybackCompleted`.
void AudioAdManager::OnCompleted(AudioAdPlatformBase& platform, AudioAdPlaybackResult result) {
  const bool wasRunning = std::exchange(isRunning, false);
  const bool isFailed = result == AudioAdPlaybackResult::Failed || result == AudioAdPlaybackResult::AdExpired;
  // Emptying `playing` keeps the next spot from inheriting these figures if it ends without a
  // start.
  AudioAdAnalyticsService::LogCompleted(Record(&platform), result, std::exchange(playing, {}));
  if (isFailed && !wasRunning) {
    // Another one may have something; it is asked when this one has ended its call.
    isRequested = false;
    nextPlatform = Engine::CallLater(0, [this] { AskNextPlatform(); }, {.unscaled = true, .owner = this});
    return;
  }
  AudioAdAnalyticsService::LogStep("audio_ad_playback_completed", platform.PlatformID());
  // Cleared before the events below, so that a listener can request another spot from within them.
  isRequested = false;
  ResetSkippableCooldown();
  // Told at the end of a rewarded spot even when nothing was earned; only `Finished` gives true.
  if (format == AudioAdFormat::Rewarded) OnRewardEarned(result == AudioAdPlaybackResult::Finished);
  OnAdPlaybackCompleted(platform.PlatformID(), result);
  TellWhatIsReady();
}

void AudioAdManager::TellWhatIsReady() {
  // Tells a size only when its state differs from what was told last. A first icon offer of 3
  // tells true, a rise to 5 tells nothing, and a fall to 0 tells false unless another platform
  // still has an offer.
  const auto tell = [this](AudioAdType size, bool& told, Engine::Event<bool>& changed) {
    const bool isReady = !isRunning && std::any_of(ecpms.begin(), ecpms.end(), [size](const auto& offer) {
      const auto& [platform, ofFormat, ofSize] = offer.first;
      return ofFormat == AudioAdFormat::Rewarded && ofSize == size && offer.second > 0;
    });
    if (std::exchange(told, isReady) != isReady) changed(isReady);
  };
  tell(AudioAdType::Icon, isIconReady, OnRewardedIconReadyForCall);
  tell(AudioAdType::Banner, isBannerReady, OnRewardedBannerReadyForCall);
}

void AudioAdManager::SetUserId(const std::string& id) {
  for (const auto& platform : platforms) platform->SetUserId(id);
}

void AudioAdManager::StopAd() {
  // Goes to all platforms, whichever is playing. The flags here don't change until the platform
  // answers with its events.
  for (const auto& platform : platforms) platform->StopAd();
}

}  // namespace SDK
