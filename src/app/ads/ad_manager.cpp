/*
 * Takes the game's ad requests, which arrive as signals, and turns them into calls on the SDK, or
 * answers at once when the SDK is absent or the rules refuse. An interstitial request passes the
 * pacing manager and the controller's own check, may wait behind an announced break, and then
 * reaches the SDK; a rewarded request goes there directly. One live instance owns both
 * controllers, and the static questions read them through it, giving false while there is none.
 */
#include "app/ads/ad_manager.h"

#include "app/ads/ad_pacing.h"
#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_save_data.h"
#include "app/app_manager.h"
#include "app/daily_limit.h"
#include "app/extensions.h"
#include "app/global_save_data.h"
#include "app/haptic_helper.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/remote_config.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/utils.h"

namespace Game {

COMPONENT(AdManager)
REMOTE_CLASS(AdRemoteConfig)
REMOTE_CLASS(AdsBreakRemoteConfig)
SAVED_CLASS(AdSaveData)

using Origin = InterstitialAdOrigin;

bool AdManager::PlayerSeesAds() { return IsAnyAdActive() && !SDK::LumoPremium::IsPremium(); }

// Its life

void AdManager::OnCreate() {
  // A second instance leaves before it takes the pointer or registers a listener, so no request is
  // handled twice. OnDestroy compares the pointer for the same reason: its going must not clear
  // the first one's.
  if (instance) return Self().DestroyNow();
  instance = this;
  // The unlocked flag is saved, so without this a banner could appear on the strength of the last
  // run's conditions.
  banners.Lock();
  Listen<RequestPotentialInterstitialAd>(&AdManager::OnPotentialInterstitialAd);
  Listen<RequestRewardedAd>(&AdManager::OnRewardedAd);
  Listen<RequestShowBanner>([this] { banners.ShowForState(); });
  Listen<RequestHideBanner>([this] { banners.Hide(); });
  Listen<AppStateChanged>(&AdManager::OnAppStateChanged);
  Listen<Midnight>([this] { interstitials.CheckDay(); });
  Listen<RemoteConfigFetched>([this] { interstitials.NotePlaytime(); });
  // The hold on new players depends on level and finished stories as well as on time, so a win
  // looks again instead of waiting for the timer.
  Listen<GameplayFinishedCompletely>([this](const LevelResultDataContainer& result) {
    if (result.isSuccess) interstitials.UpdateAlternativeLock();
  });
  Listen<ConsumableConsumed>([](const RewardSignalMeta& what, const DiffInfo&) {
    auto* ads = SDK::MarketingSDK::Ads();
    if (!ads || !what.rewardData.Is(ConsumableItemType::SkipIt)) return;
    ads->ResetAppOpenCooldown();  // it stands for an advertisement that was watched
    ads->ResetInterstitialCooldown();
  });
  // The old limit has to be read before the segment changes; afterwards RemoteConfig holds the new
  // one and KeepPlayOnLimit could no longer tell the difference.
  Listen<SegmentationIgasTypeBeforeChanged>(
      [this] { playOnLimitBefore = RemoteConfig::CoinEcoPlayOnDailyRvLimit; });
  Listen<SegmentationIgasTypeChanged>([this] { KeepPlayOnLimit(); });
  Listen(SDK::MarketingSDK::OnApplicationPreFocus, &AdManager::OnPreFocus);
  Listen(SDK::MarketingSDK::OnShowUserMessage,
         [](const std::string& text) { Engine::Dispatch<RequestInfoDialog>(text); });
  // Counts on the SDK's report that one was shown, so a request that shows nothing uses up none of
  // the day's number.
  if (auto* ads = SDK::MarketingSDK::Ads())
    Listen(ads->Interstitial.Showed, [this](const SDK::AdSuccessEvent&) { interstitials.OnShown(); });
}

void AdManager::OnDestroy() {
  if (instance == this) instance = nullptr;
}

void AdManager::OnRemoteConfigLoaded() {
  Engine::Dispatch<AddUnlockable>(&interstitials);
  Engine::Dispatch<AddUnlockable>(&banners);
  playOnLimitBefore = RemoteConfig::CoinEcoPlayOnDailyRvLimit;
}

void AdManager::Initialize() { interstitials.UpdateAlternativeLock(); }

void AdManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  interstitials.ForceUpdate();
  banners.ForceUpdate();
}

void AdManager::OnAppStateChanged(AppState, AppState now) {
  banners.ShowForState();
  if (now == AppState::Menu) interstitials.OnMenu();
}

void AdManager::OnPreFocus(bool focused) {
  if (!focused) return;
  // The day may have changed while the app was in the background, so the count is looked at again
  // before the next request.
  interstitials.CheckDay();
  RefreshAudioLater();
}

/// What is left of today's continues changes by as much as the day's number does.
void AdManager::KeepPlayOnLimit() {
  const DailyLimit limit{GlobalSaveData::CoinEcoPlayOnDailyRvLimit, GlobalSaveData::CoinEcoPlayOnDailyRvResetTime,
                         GlobalSaveData::LastTimeUsedPlayOnRv, RemoteConfig::CoinEcoPlayOnDailyRvLimit};
  limit.Change(playOnLimitBefore);
  SDK::SaveManager::SaveField(&GlobalSaveData::CoinEcoPlayOnDailyRvLimit);
}

// Questions

bool AdManager::IsInterstitialActive() {
  // Available is the remote switch, Locked the state of this player; both have to agree.
  return instance && instance->interstitials.Available() && !instance->interstitials.Locked();
}
bool AdManager::IsBannerActive() {
  return instance && instance->banners.Available() && !instance->banners.Locked();
}
bool AdManager::HasBannerPlace() { return instance && instance->banners.HasPlace(); }

bool AdManager::IsInterstitialCooldownFinished() {
  const auto* ads = SDK::MarketingSDK::Ads();
  return ads && IsInterstitialActive() && ads->InterstitialCooldownLeft() <= 0;
}

// The controller is asked last because its answer for start_level uses up the chance; a refusal by
// the pacing rules leaves that chance for later. A coffee_break passes over the advanced
// preventions but not the skipped levels. Without a pacing manager the controller alone decides.
bool AdManager::CanShowInterstitial(const InterstitialAdRequest& request) {
  if (!instance) return false;
  if (auto* pacing = AppManager::GetManager<IInterstitialPacing>()) {
    if (pacing->IsLevelSkipped(request)) return false;
    if (request.AdOrigin != Origin::coffee_break && pacing->CheckIfAdvancedInterPreventionsActive(request))
      return false;
  }
  return instance->interstitials.CheckCanShowInterstitial(request.AdOrigin);
}

// Requests

void AdManager::OnPotentialInterstitialAd(const InterstitialAdRequest& asked) {
  // Wraps the caller's completion so that both the early answers and the SDK's also send
  // InterstitialAdCompleted, after the caller has gone on. The request is captured by value, since
  // the answer can come long after this call has returned.
  const InterstitialAdRequest request{asked.AdOrigin, asked.ScreenId, Engine::Completion<>([asked] {
                                        asked.OnComplete();
                                        Engine::Dispatch<InterstitialAdCompleted>(asked);
                                      })};
  const auto* ads = SDK::MarketingSDK::Ads();
  // The SDK is tested first, so a chance before a level isn't spent when there is nothing to show
  // it with.
  if (!ads || !CanShowInterstitial(request)) return request.OnComplete();
  auto* adsBreak = AppManager::GetManager<IAdsBreak>();
  // A break is announced only when an interstitial is ready; otherwise the player would be
  // prepared for nothing. When none is ready the request still goes to the SDK, which then answers
  // it.
  if (!AdsBreakRemoteConfig::AdBreakArtIsActive || !adsBreak || request.AdOrigin == Origin::coffee_break ||
      !ads->IsInterstitialAvailable())
    return ShowInterstitial(request);
  // The break closes later, when this manager may be gone, so the reference is tested before use.
  const Engine::Ref<AdManager> self(this);
  adsBreak->Announce(Engine::Completion<>([self, request] {
    if (self) self->ShowInterstitial(request);
  }));
}

void AdManager::ShowInterstitial(const InterstitialAdRequest& request) {
  // Asked anew, since a whole break may lie between the first check and this call.
  auto* ads = SDK::MarketingSDK::Ads();
  if (!ads) return request.OnComplete();
  HapticHelper::ReleaseHaptics();
  const Engine::Ref<AdManager> self(this);
  // The caller's completion runs last, so whatever it starts already has its haptics back, and it
  // runs even if the manager is gone.
  const auto answer = [self, onComplete = request.OnComplete] {
    HapticHelper::BindHaptics();  // also when nothing was shown
    if (self) self->RefreshAudioLater();
    onComplete();
  };
  ads->ShowInterstitial(answer, std::string(Engine::NameOf(request.AdOrigin)), ToSnakeCaseString(request.ScreenId));
}

// Locks, pacing and the daily count don't apply to rewarded ones. Without the SDK the answer is
// false, so the caller learns that nothing was earned.
void AdManager::OnRewardedAd(const RewardedAdRequest& request) {
  auto* ads = SDK::MarketingSDK::Ads();
  if (!ads) return request.Callback(false);
  HapticHelper::ReleaseHaptics();
  const Engine::Ref<AdManager> self(this);
  const auto answer = [self, callback = request.Callback](bool earned) {
    HapticHelper::BindHaptics();
    if (self) self->RefreshAudioLater();
    callback(earned);
  };
  ads->ShowRewarded(answer, std::string(Engine::NameOf(request.AdOrigin)),
                    SDK::Utils::ToSnakeCase(request.ScreenId));
}

void AdManager::RefreshAudioLater() {
  // An ad's answer and the return of focus can both ask within a moment; while one refresh is
  // waiting, the others join it. Unscaled time keeps a paused game from holding it back.
  if (audioRefresh.IsWaiting()) return;
  audioRefresh = Engine::CallLater(0, [] { Engine::Dispatch<RefreshAudio>(); }, {.unscaled = true, .owner = this});
}

}  // namespace Game
