/*
 * Decides when a level may be interrupted for a coffee break. Signals from the level, the player's
 * input and the windows write flags, character counts and two end times; Watch looks at them ten
 * times a second through Decide. A break is either due by the rules in IsDue or forced by a wrong
 * seat, and needs an advertisement at hand. Decide then dispatches CoffeeBreakRequested, and
 * CoffeeBreakEnded starts the cooldown again from the end of the break.
 */
#include "features/ads/coffee_break_controller.h"

#include <algorithm>

#include "app/ads/ad_manager.h"
#include "app/ads/ad_pacing.h"
#include "app/ads/ad_requests.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/screen_id.h"
#include "economy/store_signals.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "features/ads/coffee_break_remote_config.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_base.h"
#include "level/modes/story_based_level.h"
#include "level/modes/story_based_level_controller.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/marketing_sdk_remote_configs.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(CoffeeBreakController)
REMOTE_CLASS(CoffeeBreakRemoteConfig)

using Remote = CoffeeBreakRemoteConfig;
using Engine::Time;

namespace {
float InterstitialCooldown() { return static_cast<float>(SDK::MarketingSDKRemoteConfigs::InterstitialCooldown); }
}  // namespace

void CoffeeBreakController::OnCreate() {
  Listen<LevelPrepared>([this](GameBaseType, const Engine::Ref<LevelBase>& prepared) { BeginLevel(prepared); });
  Listen<NewStagePreparedAfterSuccess>(
      [this](GameBaseType, const Engine::Ref<LevelBase>& prepared) { BeginStage(prepared); });
  // Nothing may begin between two boards; BeginStage sets it again.
  Listen<GetReadyToPassNewStage>([this] { isPlaying = false; });
  Listen<LevelHaltedOrFinished>([this] { isPlaying = false; });
  Listen<LevelResumed>([this] {
    isPlaying = true;
    // Going on after a halt brings the rest from the beginning of a level again, 120 seconds by
    // default.
    RestAtStart();
  });
  Listen<CharacterPicked>([this] { isUserMakingAction = true; });
  Listen<CharacterReleased>(&CoffeeBreakController::OnReleased);
  Listen<OnBoosterPrepared>([this] { isUserMakingAction = true; });
  Listen<OnBoosterDisposed>([this] {
    isUserMakingAction = false;
    TrySetMiniCooldown(1);
  });
  Listen<UI::CurrentWindowChanged>(&CoffeeBreakController::OnWindowChanged);
  Listen<CoffeeBreakEnded>([this] {
    TrySetMiniCooldown(
        std::max(InterstitialCooldown(), static_cast<float>(Remote::CoffeeBreakInterstitialCooldown)));
  });
  Listen<NoAdsPurchased>(&CoffeeBreakController::CheckNoAds);
  Listen<PurchaseIAPProductSucceeded>(&CoffeeBreakController::CheckNoAds);
  StartTask(Watch());
}

// What happens in the level

void CoffeeBreakController::BeginLevel(const Engine::Ref<LevelBase>& prepared) {
  // Settled once for each level. A remote value that changes during the level changes this at the
  // next one, while CheckNoAds can still take it away.
  isEligible = Remote::CoffeeBreakAdsActive && !SDK::LumoPremium::IsPremium() &&
               GlobalSaveData::Level.Amount() >= Remote::CoffeeBreakAdsActivateLevel;
  shownCount = 0;
  RestAtStart();
  BeginStage(prepared);
}

void CoffeeBreakController::BeginStage(const Engine::Ref<LevelBase>& prepared) {
  level = prepared;
  // The count at the start stays as the mark from which IsDue measures how many have been seated.
  waitingAtStart = waitingNow = CountWaiting();
  isPlaying = true;
  isUserMakingAction = isForcedByError = waitsForNextMove = wasCooldownFinished = false;
  mayComeFirst = mayComeLast = false;
  // Each board then has its own count and its own rest, and as both exceptions stay false, both
  // character rules hold on it.
  if (Remote::ApplyLevelParametersOnStages) {
    shownCount = 0;
    RestAtStart();
    return;
  }
  const auto* story = dynamic_cast<const StoryBasedLevel*>(level.Get());
  const auto* controller = AppManager::GetManager<StoryBasedLevelController>();
  if (!story || !story->Stage() || !controller || story->Stage()->totalStageCount < 2) return;
  // On boards after the first the rule about seated characters is dropped, on boards before the
  // last the one about those still waiting. Of three boards, the middle one is free of both.
  mayComeFirst = controller->CurrentStageIndex() > 0;
  mayComeLast = controller->CurrentStageIndex() < story->Stage()->totalStageCount - 1;
}

void CoffeeBreakController::RestAtStart() {
  // An end that lies further ahead stays; a new rest can't shorten it.
  startRestEnd = std::max(startRestEnd, Time::Now() + Remote::CoffeeBreakAdsActiveBeginSeconds);
}

void CoffeeBreakController::TrySetMiniCooldown(float seconds) {
  miniCooldownEnd = std::max(miniCooldownEnd, Time::Now() + seconds);
}

int CoffeeBreakController::CountWaiting() const {
  const auto* conditions = level ? level->EndConditionController() : nullptr;
  return conditions ? std::max(0, conditions->GetCurrent(LevelEndingCondition::SeatedCharacter)) : 0;
}

void CoffeeBreakController::CheckNoAds() { isEligible &= !SDK::LumoPremium::IsPremium(); }

void CoffeeBreakController::OnWindowChanged(const UI::ScreenId& window) {
  // Any other window counts as the player being busy, which holds Decide back until the level's
  // own window returns.
  isUserMakingAction = window != UI::ScreenId::GameplayWindow;
  if (!isUserMakingAction) TrySetMiniCooldown(1);
}

void CoffeeBreakController::OnReleased(InputReleaseStatus status) {
  if (!isEligible || !level) return;
  // Counted again at each release, so IsDue goes by the board as the last move left it.
  waitingNow = CountWaiting();
  isUserMakingAction = false;
  const bool countsErrors = !Remote::CoffeeBreakAdsOnOnlyCorrectActive;
  switch (status) {
    case InputReleaseStatus::Empty:
      return TrySetMiniCooldown(0.6f);
    case InputReleaseStatus::Correct:
      waitsForNextMove = false;
      return TrySetMiniCooldown(1.65f);
    case InputReleaseStatus::Wrong:
      // With CoffeeBreakAdsOnOnlyCorrectActive, as by default, a wrong seat neither ends the wait
      // for a move nor forces a break.
      if (countsErrors) waitsForNextMove = false;
      isForcedByError = Remote::CoffeeBreakAdsOnErrorActive && countsErrors;
      return TrySetMiniCooldown(1);
  }
}

// Whether it is time

Engine::Task<> CoffeeBreakController::Watch() {
  for (;;) {
    co_await Engine::Seconds(0.1f);
    if (Remote::CoffeeBreakAdsActive) Decide();
  }
}

void CoffeeBreakController::Decide() {
  if (!isEligible || !isPlaying || isUserMakingAction || Time::Now() < miniCooldownEnd) return;
  // A forced break skips all of IsDue, the rest at the start and the limit per level included, but
  // not the interstitial cooldown.
  const bool isForced = isForcedByError && AdManager::IsInterstitialCooldownFinished();
  if (!isForced && !IsDue()) return;
  // Set before the advertisement is looked for: if there is none, the next attempt, at least 8
  // seconds later, needn't wait for another move.
  wasCooldownFinished = true;
  TrySetMiniCooldown(8);
  if (!HasAdvertisement()) return;
  isForcedByError = wasCooldownFinished = false;
  TrySetMiniCooldown(InterstitialCooldown());
  ++shownCount;
  Engine::Dispatch<CoffeeBreakRequested>();
}

bool CoffeeBreakController::IsDue() {
  if (Time::Now() < startRestEnd) return false;
  if (Remote::CoffeeBreakAdsShowCountPerLevel > 0 && shownCount >= Remote::CoffeeBreakAdsShowCountPerLevel)
    return false;
  // By default one is enough: of 10 at the start, 9 still waiting let it pass.
  if (!mayComeFirst && waitingAtStart - waitingNow < Remote::CoffeeBreakAdsActiveCorrect) return false;
  // By default 2 still waiting prevent a break and 3 allow it.
  if (!mayComeLast && waitingNow <= Remote::CoffeeBreakAdsDeactivateLast) return false;
  if (Remote::CoffeeBreakAdsDelayForResult && waitsForNextMove) return false;
  if (!AppManager::IsConnectionAvailableForAds()) {
    TrySetMiniCooldown(30);
    return false;
  }
  if (!AdManager::IsInterstitialCooldownFinished()) return false;
  // Once the cooldown is found to be over, the break waits for one more move. OnReleased clears
  // waitsForNextMove, and the next pass gets through because wasCooldownFinished is set. It stands
  // last, so the wait begins only when all the other rules are met.
  if (Remote::CoffeeBreakAdsDelayForResult && !wasCooldownFinished) {
    waitsForNextMove = wasCooldownFinished = true;
    return false;
  }
  return true;
}

bool CoffeeBreakController::HasAdvertisement() {
  const auto* ads = SDK::MarketingSDK::Ads();
  auto* pacing = AppManager::GetManager<IInterstitialPacing>();
  // Made just to ask the pacing; the popup sends the real request. Without a pacing manager
  // nothing objects.
  const InterstitialAdRequest request{InterstitialAdOrigin::coffee_break, UI::ScreenId::None, {}};
  return ads && ads->IsInterstitialAvailable() &&
         !(pacing && pacing->CheckIfAdvancedInterPreventionsActive(request));
}

}  // namespace Game
