/*
 * Turns requests to load or show an advertisement into calls on the platform, and passes the
 * platform's events on with the game's own origin and screen. A full-screen request enters through
 * Show, which keeps its completion in `owed`. A closing event from the platform or the timer of
 * WaitForEvents then empties `owed`, answers it and starts the next load. The derived formats
 * supply the platform calls, the cooldown rules and what is noted after loading. Counts and first
 * values live in the static members of AdManagerSave, while the cooldown service is handed in and
 * shared between formats.
 */
#include "sdk/ads/ad_handlers.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/input/input.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/analytics/crash_monitoring_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/settings.h"

namespace SDK {

SAVED_CLASS(AdManagerSave)

namespace {

/// How long a platform may take to show what was asked for, and to say that it is over: when the reward was earned,
/// and when the player is back in the game. In seconds of the game, which stands still on most devices while an
/// advertisement covers it.
constexpr double LongestStart = 10, LongestEnd = 60, LongestReturn = 2;

// Counts through the reference, so the saved member itself changes. The new value is returned for
// the event: with 4 seen before, listeners are told 5.
int CountOneMore(int& count) {
  ++count;
  SaveManager::MarkChanged<AdManagerSave>();
  return count;
}

/// What the first one is worth tells who the player is; other remote values may be meant for them.
void NoteFirstEcpm(float& first, std::string_view property, const AdSuccessEvent& event) {
  // Once a first value stands it is never replaced. The negated comparison turns away zero,
  // negative and NaN revenue alike, so a later load can still supply the first value.
  if (first > 0 || !(event.Revenue > 0)) return;
  // Revenue is for one view and the saved figure for a thousand: 0.012 becomes 12.
  first = static_cast<float>(event.Revenue * 1000);
  SaveManager::SaveClass<AdManagerSave>();
  if (auto* analytics = MarketingSDK::Analytics()) {
    analytics->SetUserProperty(property, Engine::ToText(first));
    // Waits for both formats. If the interstitial brought 12 earlier and the rewarded one now
    // brings 20, this second call logs the pair.
    if (AdManagerSave::InterFirstEcpm > 0 && AdManagerSave::RewardFirstEcpm > 0)
      analytics->Log(&AnalyticsPlatformBase::LogFirstEcpmEvent, AdManagerSave::InterFirstEcpm,
                     AdManagerSave::RewardFirstEcpm);
  }
  if (auto* remote = MarketingSDK::RemoteConfig()) remote->StartFetch(RemoteConfigFetchType::EcpmFetch);
}

void NoteLoaded(std::string_view key, const AdSuccessEvent& event) {
  if (auto* crashes = MarketingSDK::CrashMonitoring()) crashes->SetCustomKey(key, event.Network);
}

}  // namespace

// Banners

BannerAdHandler::BannerAdHandler(AdPlatformBase& platform, BannerAdEvents& told) : platform(platform), told(told) {
  BannerAdEvents& heard = platform.Banner;
  // The constructor's parameters hide the members of the same name, so the lambdas, which run long
  // after the parameters are gone, reach the members through `this->`.
  Listen(heard.LoadRequested, [this](const std::string& unit) { this->told.LoadRequested(unit); });
  Listen(heard.LoadedSuccess, [this](const AdSuccessEvent& event) {
    this->told.LoadedSuccess(event);
    NoteLoaded("LoadedBanner", event);
    if (this->platform.Settings.IsAutoShowBanner) Show("");
  });
  Listen(heard.LoadedFail, [this](const AdErrorEvent& event) { this->told.LoadedFail(event); });
  Listen(heard.Showed, [this](const std::string& unit) { this->told.Showed(unit, gameScreen); });
  Listen(heard.Clicked, [this](const std::string& unit) { this->told.Clicked(unit, gameScreen); });
  // The screen named by the platform is left unused; listeners get the one stored by the last
  // Show.
  Listen(heard.Impression, [this](const std::string& unit, const std::string&, const AdInfo& info) {
    this->told.Impression(unit, gameScreen, info);
    this->told.CountIncrease(CountOneMore(AdManagerSave::BannerCount));
  });
}

// A call before the platform is ready is dropped with a warning and not remembered, so someone has
// to call again afterwards.
void BannerAdHandler::Load() {
  if (platform.IsInitialized)
    platform.LoadBanner();
  else
    SDKLog::Warning("Cannot load banner: Platform not initialized", "Load");
}

void BannerAdHandler::Show(std::string screen) {
  // Stored before the platform is called, because Showed may be told during that call and carries
  // this screen.
  gameScreen = std::move(screen);
  platform.ShowBanner();
}

// What fills the screen

FullScreenAdHandler::FullScreenAdHandler(std::string_view name, AdPlatformBase& platform, FullScreenAdEvents& heard,
                                         FullScreenAdEvents& told, AdCooldownService& cooldowns, int& count)
    : platform(platform), cooldowns(cooldowns), name(name), told(told), count(count) {
  // Only subscribes. The listeners call virtual methods such as OnLoaded, so no event may arrive
  // before the derived class is fully constructed.
  Hear(heard);
}

void FullScreenAdHandler::Hear(FullScreenAdEvents& heard) {
  Listen(heard.LoadRequested, [this] { told.LoadRequested(); });
  Listen(heard.LoadedSuccess, [this](const AdSuccessEvent& event) {
    retry.ResetRetry();
    // Runs before listeners are told, so they already find the first value noted in AdManagerSave.
    OnLoaded(event);
    told.LoadedSuccess(Stamped(event));
  });
  Listen(heard.LoadedFail, [this](const AdErrorEvent& event) {
    // The retry goes through Load and so checks again that the platform is initialized.
    retry.ScheduleRetry([this] { Load(); });
    told.LoadedFail(Stamped(event));
  });
  Listen(heard.Show, [this](const std::string& unit) { told.Show(unit); });
  Listen(heard.Opened, [this](const AdSuccessEvent& event) {
    // From now on neither a timeout nor a failed close counts as missed.
    isSeen = true;
    silence.Cancel();  // the player looks at it, for as long as they like
    waitingForTouch.Stop();
    // With the start timer cancelled, nothing limits the wait until the reward is earned or, on
    // platforms that lie over the game, a touch reaches the game.
    if (IsShowing() && this->platform.IsOverGame()) waitingForTouch = Engine::Routine(WaitForTouch().State());
    told.Opened(Stamped(event));
  });
  PassOn(heard.Showed, told.Showed);
  PassOn(heard.Clicked, told.Clicked);
  Listen(heard.Earned, [this](const AdSuccessEvent& event) {
    isEarned = true;
    // Without a waiting request, as after a timeout, there is nobody left to answer and no timer
    // is started.
    if (IsShowing()) WaitForEvents(LongestEnd);
    told.Earned(Stamped(event));
  });
  Listen(heard.Impression, [this](const AdSuccessEvent& event, const AdInfo& info) {
    told.Impression(Stamped(event), info);
    told.CountIncrease(CountOneMore(count));
  });

  Listen(heard.MissedOpportunity, [this](const AdErrorEvent& event) {
    OnMissed();
    End(false, event, told.MissedOpportunity);
  });
  Listen(heard.ClosedFail, [this](const AdErrorEvent& event) {
    OnShowFailed();
    // If the timer has given up already, `owed` is empty and the player isn't told a second time
    // that nothing came.
    if (IsShowing() && !isSeen) OnMissed();
    End(isEarned, event, told.ClosedFail);  // it may have broken off after the reward
  });
  Listen(heard.ClosedSuccess, [this](const AdSuccessEvent& event) {
    // Comes before End, whose answer may ask for another advertisement at once; that request must
    // already meet the new cooldowns.
    StartCooldowns(isEarned);
    End(isEarned, event, told.ClosedSuccess);
  });
}

template <class E>
void FullScreenAdHandler::PassOn(Engine::Event<E>& from, Engine::Event<E>& to) {
  // Holds a reference to the target event, so `told` has to outlive this handler's subscription.
  Listen(from, [this, &to](const E& event) { to(Stamped(event)); });
}

// Works on its own copy and leaves the platform's event untouched. Origin and screen are those of
// the last accepted Show, also for loads that happen later.
template <class E>
E FullScreenAdHandler::Stamped(E event) const {
  event.AdName = adOrigin;
  event.ScreenName = gameScreen;
  return event;
}

template <class E>
void FullScreenAdHandler::End(bool earned, const E& event, Engine::Event<E>& to) {
  const E stamped = Stamped(event);  // the answer may ask for the next one
  // Both are stopped before the answer. Afterwards they could belong to a new request made inside
  // the completion, which would then lose its time limit.
  silence.Cancel();
  waitingForTouch.Stop();
  // Empties `owed` before calling it, so IsShowing is false inside the completion and a new Show
  // can be accepted and keep its own completion.
  std::exchange(owed, {})(earned);
  to(stamped);
  Load();
}

// Replaces the running timer, so just the latest limit counts: 10 seconds from Show, 60 from the
// reward, 2 from a touch. A reward 8 seconds after Show thus moves the end to second 68. Giving up
// answers with what was earned so far and loads again, but tells `told` nothing.
void FullScreenAdHandler::WaitForEvents(double seconds) {
  silence.Cancel();
  const auto giveUp = [this] {
    SDKLog::Warning(Engine::Format("{0} ad: the platform doesn't answer.", name), "Show");
    waitingForTouch.Stop();
    if (!isSeen) OnMissed();
    std::exchange(owed, {})(isEarned);
    Load();
  };
  silence = Engine::CallLater(seconds, giveUp, {.unscaled = true, .owner = this});
}

Engine::Task<> FullScreenAdHandler::WaitForTouch() {
  co_await Engine::NextFrame();  // the touch that asked for it is over
  while (!Engine::Input::IsTouchBeginning()) co_await Engine::NextFrame();
  // The platform still gets 2 seconds to report the close or the reward itself. This also shortens
  // a 60 second wait that began with the reward.
  WaitForEvents(LongestReturn);
}

void FullScreenAdHandler::Load() {
  if (platform.IsInitialized)
    LoadOnPlatform();
  else
    SDKLog::Warning(Engine::Format("Cannot load {0}: Platform not initialized", name), "Load");
}

void FullScreenAdHandler::Show(Engine::Completion<bool> onComplete, std::string origin, std::string screen) {
  // A refused request is answered before any member changes, so one that is still running keeps
  // its completion, origin and flags.
  if (const float left = CooldownLeft(); left > 0) {
    SDKLog::Info(Engine::Format("{0} cooldown not finished. {1} seconds remaining.", name, left), "Show");
    return onComplete(false);
  }
  if (IsShowing()) return onComplete(false);
  owed = std::move(onComplete);
  isEarned = isSeen = false;
  adOrigin = std::move(origin);
  gameScreen = std::move(screen);
  // Everything, the timer included, is set before the platform is called. It may report the end
  // within that call, and a timer started afterwards would run for a request already answered.
  WaitForEvents(LongestStart);
  ShowOnPlatform();
}

// The formats

InterstitialAdHandler::InterstitialAdHandler(AdPlatformBase& platform, FullScreenAdEvents& told,
                                             AdCooldownService& cooldowns)
    : FullScreenAdHandler("Interstitial", platform, platform.Interstitial, told, cooldowns,
                          AdManagerSave::InterstitialCount) {}

float InterstitialAdHandler::CooldownLeft() const {
  return platform.Settings.DiscardInterstitialCooldown ? 0 : cooldowns.InterstitialCooldownLeft();
}
void InterstitialAdHandler::StartCooldowns(bool) {
  // An interstitial holds back app open advertisements as well, so the two don't follow each other
  // directly.
  cooldowns.ResetInterstitialCooldown();
  cooldowns.ResetAppOpenCooldown();
}
void InterstitialAdHandler::OnLoaded(const AdSuccessEvent& event) {
  NoteFirstEcpm(AdManagerSave::InterFirstEcpm, "inter_first_ecpm", event);
  NoteLoaded("LoadedInterstitial", event);
}

RewardedAdHandler::RewardedAdHandler(AdPlatformBase& platform, FullScreenAdEvents& told,
                                     AdCooldownService& cooldowns)
    : FullScreenAdHandler("Rewarded", platform, platform.Rewarded, told, cooldowns, AdManagerSave::RewardedCount) {}

void RewardedAdHandler::StartCooldowns(bool isEarned) {
  // One that was closed early leaves both cooldowns as they were.
  if (!isEarned) return;
  cooldowns.ResetInterstitialCooldown();
  cooldowns.ResetAppOpenCooldown();
}
void RewardedAdHandler::OnLoaded(const AdSuccessEvent& event) {
  NoteFirstEcpm(AdManagerSave::RewardFirstEcpm, "rewarded_first_ecpm", event);
  NoteLoaded("LoadedRewarded", event);
}
void RewardedAdHandler::OnMissed() {
  if (platform.Settings.ShowInfoForUnavailableRewarded) OnShowUserMessage(Engine::Localise("Platform/NoAdsYet"));
}

AppOpenAdHandler::AppOpenAdHandler(AdPlatformBase& platform, FullScreenAdEvents& told, AdCooldownService& cooldowns)
    : FullScreenAdHandler("App Open", platform, platform.AppOpen, told, cooldowns, AdManagerSave::AppOpenCount) {}

float AppOpenAdHandler::CooldownLeft() const {
  // The setting named for interstitials lifts this cooldown too.
  const float left = platform.Settings.DiscardInterstitialCooldown ? 0 : cooldowns.AppOpenCooldownLeft();
  // While the flag is set the result is at least 1, even with no cooldown, so IsAvailable is false
  // and Show refuses. With 0 left and a cooldown of 30 it gives 30.
  return isPausedBySdk ? std::max({left, cooldowns.AppOpenCooldown(), 1.f}) : left;
}

}  // namespace SDK
