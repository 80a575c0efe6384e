/*
 * Decides whether won levels are multiplied, and by how much. The remote pre-level popup switch
 * selects the source: with it on, the win streak turns the multiplier on; with it off, an item
 * that lasts for a time does. OnRemoteConfigLoaded brings the saved item into line with that
 * switch, and signals, rewards and a per-frame countdown move the state from then on. Listeners
 * learn of changes through OnMultiplierBoosterActiveChanged, while the saved animation flag tells
 * whether the menu still has to show one.
 */
#include "economy/multiplier_booster_manager.h"

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

using Gift = PreLevelPopupRemoteConfigs;
using Save = MultiplierBoosterSaveData;

COMPONENT(MultiplierBoosterManager)
REMOTE_CLASS(MultiplierBoosterRemoteConfig)
SAVED_CLASS(MultiplierBoosterSaveData)

namespace {

MultiplierBoosterItem& Item() { return GlobalSaveData::MultiplierBooster; }
// Read anew at each call, so the answer follows the remote value once that has loaded.
bool IsGift() { return Gift::PreLevelPopupIsActive; }

}  // namespace

// Questions

bool MultiplierBoosterManager::IsGivenForTime() { return IsMultiplierBoosterAvailable() && !IsGift(); }

bool MultiplierBoosterManager::IsGivenForWins() { return IsMultiplierBoosterAvailable() && IsGift(); }

bool MultiplierBoosterManager::IsMultiplierBoosterActivatedFromGift() {
  // With a target of 3, two wins give false, and three or more give true.
  return IsGivenForWins() && GlobalSaveData::WinStreakCountForGift >= Gift::TargetWinStreakCountForGift;
}

bool MultiplierBoosterManager::IsMultiplierBoosterActive() {
  return Item().IsInfinite() || IsMultiplierBoosterActivatedFromGift();
}

double MultiplierBoosterManager::CurrentMultiplierRemainingTime() { return Item().InfiniteSecondsLeft(); }

int MultiplierBoosterManager::GetCurrentMultiplierBoosterAmount() {
  const bool counts =
      IsMultiplierBoosterAvailable() && IsMultiplierBoosterActive() && Item().IsGameplayStartedWithMultiplier;
  // A factor of 1 leaves the earnings as they are, so callers can multiply without asking first.
  return counts ? MultiplierBoosterRemoteConfig::MultiplierBoosterAmount : 1;
}

// The start

void MultiplierBoosterManager::OnCreate() {
  Listen<UserBackToThePast>([] { Item().ResetTimer(); });
  Listen<UpdateWinStreakCountForGift>(&MultiplierBoosterManager::OnWinStreakCount);
  Listen<ConsumableEarnedGiven>([](const RewardSignalMeta& meta) {
    if (meta.rewardData.Is(ConsumableItemType::MultiplierBooster) && !IsGift())
      Engine::Dispatch<EnqueueRunRewards>();
  });
}

void MultiplierBoosterManager::OnRemoteConfigLoaded() {
  if (IsGift()) {
    // Time left over from the other mode would make IsMultiplierBoosterActive true below the
    // target streak.
    if (Item().IsInfinite()) Item().ConsumeAllInfiniteDuration();
  } else if (!Item().IsInfinite()) {
    Save::IsInitialButtonAnimationPlayed = false;
  } else if (IsMultiplierBoosterAvailable()) {
    // The saved time outlives the app but the task doesn't, so it starts again here.
    countdown = StartTask(BoosterCountDownChecker());
  }
}

void MultiplierBoosterManager::Initialize() {
  if (!IsGift()) return;
  const bool isActive = IsMultiplierBoosterActivatedFromGift();
  if (!isActive) Save::IsInitialButtonAnimationPlayed = false;
  OnMultiplierBoosterActiveChanged(false, isActive);
}

// The gift

void MultiplierBoosterManager::OnWinStreakCount(bool won, bool wasActive) {
  if (!IsMultiplierBoosterAvailable() || !IsGift()) return;
  const int wins = GlobalSaveData::WinStreakCountForGift, target = Gift::TargetWinStreakCountForGift;
  // With a target of 3, the third win clears the flag without an event. A fourth win announces the
  // gift if the menu hasn't shown it by then.
  if (!won || wins == target) Save::IsInitialButtonAnimationPlayed = false;
  if (!won && wasActive) OnMultiplierBoosterActiveChanged(true, false);
  if (won && wins > target && !Save::IsInitialButtonAnimationPlayed) OnMultiplierBoosterActiveChanged(false, true);
}

// The time that is given

std::optional<bool> MultiplierBoosterManager::TryGive(const RewardData& reward, const DiffInfo& why) {
  // Empty means another kind of reward; false means this kind, but no time was added.
  if (!reward.Is(ConsumableItemType::MultiplierBooster)) return {};
  if (IsGift() && Item().IsInfinite()) Item().ConsumeAllInfiniteDuration();
  if (!IsGift() && IsMultiplierBoosterAvailable()) Save::IsFirstBoosterGiven = true;
  return reward.IsInfinite() && OnRequestInfiniteMultiplierBooster(reward.amount, why);
}

bool MultiplierBoosterManager::OnRequestInfiniteMultiplierBooster(int minutes, const DiffInfo& why) {
  if (IsGift()) return false;
  // Has to be read before the minutes are added. If a time already runs, its task sees the longer
  // one by itself.
  const bool wasActive = Save::PreviousState = Item().IsInfinite();
  if (!Item().AddInfiniteMinutes(minutes, why)) return false;
  if (!wasActive) {
    countdown.Stop();
    countdown = StartTask(BoosterCountDownChecker());
  }
  return true;
}

Engine::Task<> MultiplierBoosterManager::BoosterCountDownChecker() {
  OnMultiplierBoosterActiveChanged(false, Item().IsInfinite());
  while (Item().IsInfinite()) co_await Engine::EndOfFrame();
  // Flags are changed and saved before the event, so listeners already read the new state.
  Save::PreviousState = true;
  Save::IsInitialButtonAnimationPlayed = false;
  SDK::SaveManager::SaveClass<Save>();
  OnMultiplierBoosterActiveChanged(true, false);
}

}  // namespace Game
