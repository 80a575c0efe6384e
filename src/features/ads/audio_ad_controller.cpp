/*
 * Asks for audio spots while the player is in a level or a little game, again and again as long as
 * they stay. Window and state changes set pendingState, and Show tries to get a spot for it. A
 * single timer, loopDelay, serves the start of a level, the retry after an attempt, and the pauses
 * after a spot or an interstitial; when it runs out, it calls Show once more for the place the
 * player is in by then. While a spot plays, isAdPlaying holds back further requests.
 */
#include "features/ads/audio_ad_controller.h"

#include "app/ads/ad_remote_config.h"
#include "app/ads/audio_ad_remote_config.h"
#include "app/app_manager.h"
#include "app/game_event_types.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "level/core/level_base.h"
#include "level/gameplay/gameplay_helper.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/ads/audio_ad_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(AudioAdController)

using Remote = AudioAdRemoteConfig;
using State = AudioAdCheckState;

namespace {

/// A little game in which spots may be heard: its screen, and whether it has interstitials of its own.
struct Place {
  State state;
  UI::ScreenId screen;
  Game::MiniGameType game;
  // A reference, so a remote value that changes after the table is built is still seen.
  const bool& hasInterstitials;
};
const Place littleGames[]{
    {State::Quillfen, UI::ScreenId::CauldronGameplayPopup, MiniGameType::Quillfen,
     AdRemoteConfig::IsCauldronInterstitialEnabled},
    {State::ClueHunt, UI::ScreenId::ClueHuntGameplayPopup, MiniGameType::ClueHunt,
     AdRemoteConfig::IsClueHuntInterstitialEnabled},
    {State::BrickBreaker, UI::ScreenId::BrickBreakerGameplayPopup, MiniGameType::DuneRampart,
     AdRemoteConfig::IsBrickBreakerInterstitialEnabled},
    {State::SecretRecipe, UI::ScreenId::SecretRecipeGameplayPopup, MiniGameType::SecretRecipe,
     AdRemoteConfig::IsSecretRecipeInterstitialEnabled},
    {State::CarnivalCatch, UI::ScreenId::CarnivalCatchGameplayPopup, MiniGameType::CarnivalCatch,
     AdRemoteConfig::IsCarnivalCatchInterstitialEnabled},
};

// The first manager of that type decides. Without one the answer is false, and CanShow refuses the
// spot.
bool IsTutorialCompleted(MiniGameType game) {
  for (const auto* manager : AppManager::GetManagers<BaseMiniGameEventManager>())
    if (manager->MiniGameType() == game) return manager->IsTutorialCompleted();
  return false;
}

/// 0 without a level.
int CountWaiting() {
  const LevelBase* level = UI::CurrentLevel();
  const auto* conditions = level ? level->EndConditionController() : nullptr;
  return conditions ? conditions->GetCurrent(LevelEndingCondition::SeatedCharacter) : 0;
}

}  // namespace

void AudioAdController::Initialize() {
  // If one of these fails now, nothing is subscribed and the controller stays idle. It also
  // ensures that there is an audio manager before Show and Hide, which use it unchecked, can be
  // reached.
  if (Remote::IsAudioAdsActive && !SDK::LumoPremium::IsPremium() && SDK::MarketingSDK::AudioAds()) Listen();
}

void AudioAdController::Listen() {
  using Engine::Owner;
  auto& spots = *SDK::MarketingSDK::AudioAds();
  Owner::Listen<Common::AppStateChanged>(
      [this](AppState, AppState now) { now == AppState::Gameplay ? EnterLevel() : Hide(); });
  Owner::Listen<UI::CurrentWindowChanged>(&AudioAdController::OnWindowChanged);
  Owner::Listen(spots.OnAdPlaybackStarted, [this] {
    isAdPlaying = true;
    // Show has already begun the wait for its next attempt; a spot that plays makes it needless.
    loopDelay.Cancel();
    Engine::Dispatch<Common::AudioAdStarted>();
  });
  Owner::Listen(spots.OnAdPlaybackCompleted, [this] {
    // Has to come before the delay: with an interval below 1 StartLoopDelay calls Show at once,
    // and that returns while isAdPlaying is set.
    isAdPlaying = false;
    StartLoopDelay(Remote::AudioAdsLoopInterval);
    Engine::Dispatch<Common::AudioAdCompleted>();
  });
  if (auto* ads = SDK::MarketingSDK::Ads())
    Owner::Listen(ads->Interstitial.Showed, [this] { StartLoopDelay(Remote::AudioAdAfterInterDelay); });
}

// Where the player is

void AudioAdController::OnWindowChanged(const UI::ScreenId& window) {
  if (window == UI::ScreenId::GameplayWindow) return EnterLevel();
  for (const Place& place : littleGames)
    if (place.screen == window) return Show(place.state);
  Hide();
}

void AudioAdController::EnterLevel() {
  // Begun before Show, so that with a delay of 1 or more Show just notes the place and the request
  // comes when the wait is over.
  StartLoopDelay(Remote::AudioAdsLevelStartDelay);
  Show(State::Gameplay);
}

// When

void AudioAdController::StartLoopDelay(int seconds) {
  // Lengths are compared as they were given, not by what is left. While a wait of 60 runs, a call
  // with 30 changes nothing, and one with 90 starts anew with 90.
  if (loopDelay.IsWaiting() && loopDelaySeconds >= seconds) return;
  loopDelay.Cancel();
  loopDelaySeconds = seconds;
  if (seconds < 1) return Show(pendingState);
  loopDelay = Engine::CallLater(seconds, [this] { Show(pendingState); }, {.owner = this});
}

void AudioAdController::Show(State in) {
  // Noted even when no request can follow now, because the running timer reads it at its end.
  pendingState = in;
  if (in == State::None || isAdPlaying || loopDelay.IsWaiting()) return;
  // Begun before the checks, so a refusal or a request that brings no spot is followed by another
  // attempt.
  StartLoopDelay(Remote::AudioAdCheckIntervalSeconds);
  if (!CanShow(in)) return;
  SDK::AudioAdRequest request;
  request.AdOrigin = Engine::NameOf(in);
  if (const auto* frame = UI::UIFrame::Instance()) request.GameScreen = Engine::NameOf(frame->GetCurrentWindowId());
  // With any other index the request keeps the platform it has by default.
  if (Remote::AudioAdPlatformIndex == 1) request.Platform = SDK::AudioAdPlatform::Odeeo;
  if (Remote::AudioAdPlatformIndex == 2) request.Platform = SDK::AudioAdPlatform::AudioMob;
  SDK::MarketingSDK::AudioAds()->RequestAndPlaySkippableAd(request);
}

bool AudioAdController::CanShow(State in) {
  if (!Remote::IsAudioAdsActive || SDK::LumoPremium::IsPremium()) return false;
  if (GlobalSaveData::Level.Amount() < Remote::AudioAdsStartLevel) return false;
  // With a limit of 3, four waiting characters allow a spot and three don't.
  if (in == State::Gameplay)
    return Remote::IsAudioAdsActiveInLevel && CountWaiting() > Remote::CancelAudioAdsOnLastCharacters;
  // A little game with interstitials of its own gets no spots, nor does one whose tutorial isn't
  // done.
  for (const Place& place : littleGames)
    if (place.state == in)
      return Remote::IsAudioAdsActiveInMiniGames && !place.hasInterstitials && IsTutorialCompleted(place.game);
  return false;
}

/// The pause after the last spot goes on: a short look into a popup brings no other one.
void AudioAdController::Hide() {
  // A timer that ends now finds None and asks for nothing.
  pendingState = State::None;
  SDK::MarketingSDK::AudioAds()->StopAd();
}

}  // namespace Game
