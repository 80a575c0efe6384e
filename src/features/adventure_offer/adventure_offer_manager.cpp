/*
 * Runs the weekend pass: counts won levels, pays coins for the steps reached, and moves between a
 * running weekend and the wait for the next. One saved date, EndDate, serves both phases, and each
 * time it passes, OnWindowEnd settles what is owed and CheckToStartEvent sets the next phase.
 * Buying only starts the store's purchase; the pass becomes the player's in OnHandedOut, which may
 * come late. Progress is kept through the wait and reset when a weekend begins, so that a late
 * purchase can still be paid for.
 */
#include "features/adventure_offer/adventure_offer_manager.h"

#include <algorithm>

#include "app/diff_reason.h"
#include "app/item_types.h"
#include "app/level_result.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store_signals.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "events/framework/counted_levels.h"
#include "features/adventure_offer/adventure_offer_helper.h"
#include "features/adventure_offer/adventure_offer_signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(AdventureOfferManager)
RECORD(AdventureOfferMissionData)
RECORD(AdventureOfferSettings)
DATA_ASSET(AdventureOfferDefaults)
REMOTE_CLASS(AdventureOfferRemoteConfig)
SAVED_CLASS(AdventureOfferSaveData)

using Engine::DateTime;
using Engine::Dispatch;
using Remote = AdventureOfferRemoteConfig;
using Save = AdventureOfferSaveData;
using SDK::SaveManager;
using State = AdventureOfferState;
using Store = IAPPurchaseHandlerController;
using Window = AdventureOfferWindow;

namespace {

// Shared by steps that the player collects and by coins handed out for them at the end.
const DiffInfo Claimed{DiffReason::adventure_offer, DiffReasonAction::iap_claim, {}, {}};

}  // namespace

void AdventureOfferSaveData::ResetProgress() {
  CompletedLevelAmount = PopupEnforcedStepId = PopupLastAnimatedLevelAmount = 0;
  CollectedStepIds.clear();
  // A pass carried over is used up here: it holds for the weekend that begins and not for the one
  // after.
  IsPremium = std::exchange(IsPremiumForNextWindow, false);
  NotifyForUnlock = CanCollectUnClaimRewards = true;
  IsUnlockAnimationPlayed = ShouldShowPopupAfterBundlePurchase = false;
}

bool AdventureOfferSaveData::IsCollected(int stepId) {
  return std::find(CollectedStepIds.begin(), CollectedStepIds.end(), stepId) != CollectedStepIds.end();
}

// Its life

void AdventureOfferManager::OnCreate() {
  Listen<GameplayFinishedCompletely>(&AdventureOfferManager::OnLevelFinished);
  Listen<AdventureOfferStepCollected>(&AdventureOfferManager::CollectStep);
  Listen<RequestAdventureOfferIAPBuyOperation>(&AdventureOfferManager::Buy);
  Listen<IAPProductHandedOut>(&AdventureOfferManager::OnHandedOut);
  // A weekend that is over pays, and for that everything has to be there.
  Listen<AllManagersInitialized>([this] {
    // A locked feature is watched too while its saved weekend still runs, else its end would go
    // unnoticed and reached steps unpaid.
    if (!Locked() || GoesOn()) end.Watch();
  });
}

void AdventureOfferManager::OnRemoteConfigLoaded() {
  if (!Available() && !Locked()) Lock();
}

void AdventureOfferManager::Initialize() {
  if (adventureOfferDefaults) runtimeSettings = adventureOfferDefaults->settings;
  // A remote entry replaces the whole size and is not merged field by field. Types that the game's
  // own data doesn't have are ignored.
  if (const auto other =
          NullableJsonParser<AdventureOfferSettingsDictionary>::Parse(Remote::AdventureOfferTypeData))
    for (const auto& [type, settings] : *other)
      if (AdventureOfferSettings* known = runtimeSettings.Find(type)) *known = settings;
  Save::PopupLastAnimatedLevelAmount = Save::CompletedLevelAmount;
  // Needs the sizes above, as the product comes from them.
  FollowPrice();
  // Comes last, since unlocking starts a weekend, and that chooses from runtimeSettings.
  Dispatch<AddUnlockable>(this);
}

// Weekends

void AdventureOfferManager::CheckToStartEvent() {
  const DateTime now = TimeManager::GetUtcTime();
  if (Window::IsInActiveWindow(now)) {
    Save::State = State::OnGoing;
    // Set before the size is chosen, because DecideAdventureOfferType counts back from it to the
    // weekend's start.
    Save::EndDate = Window::GetCurrentWindowEndTime(now);
    if (!Save::IsPremiumForNextWindow)  // else the one that was paid for
      Save::AdventureOfferType =
          AdventureOfferHelper::DecideAdventureOfferType(runtimeSettings, Save::AdventureOfferType);
    // Only after the test above, as this clears IsPremiumForNextWindow.
    Save::ResetProgress();
  } else {
    Save::State = State::Finished;
    // While waiting, the end is the next start, so the same deadline begins the weekend. Progress
    // stays as it was, for OnHandedOut may still need it.
    Save::EndDate = Window::GetNextStartDateTime(now);
  }
  SaveManager::SaveClass<Save>();
  // The new size may be another product.
  FollowPrice();
  Dispatch<AdventureOfferStateChanged>();
  end.Watch();
}

// What is owed is given in the same write that ends the weekend. A pass that has brought nothing, as when it was
// bought in the last minutes, counts for the next one.
void AdventureOfferManager::OnWindowEnd() {
  // This runs at the end of the wait as well. Steps paid out by GiveAnyUnClaimRewards are not
  // added to CollectedStepIds, so they still count as collectable then, and a pass that has paid
  // isn't carried over. The flag has to be set before CheckToStartEvent reads it.
  if (Save::IsPremium && Save::CollectedStepIds.empty() && !IsAnyRewardCollectable())
    Save::IsPremiumForNextWindow = true;
  GiveAnyUnClaimRewards();
  CheckToStartEvent();
}

void AdventureOfferManager::CorrectEnd() {
  const DateTime now = TimeManager::GetUtcTime();
  // The phase stays the same, and only its end is worked out anew from the present time.
  Save::EndDate =
      Save::State == State::OnGoing ? Window::GetCurrentWindowEndTime(now) : Window::GetNextStartDateTime(now);
}

bool AdventureOfferManager::IsOnGoing() const {
  // State changes only when the deadline is handled, so the time left is asked too: nothing counts
  // or sells once the weekend has run out.
  return !Locked() && Available() && Save::State == State::OnGoing && end.Left() > Engine::TimeSpan();
}

// What is offered

const AdventureOfferSettings& AdventureOfferManager::Size() const {
  // Static, so that the returned reference stays valid. With it the product is empty, there are no
  // steps, and the total is 0.
  static const AdventureOfferSettings none;
  const AdventureOfferSettings* size = runtimeSettings.Find(Save::AdventureOfferType);
  return size ? *size : none;
}

int AdventureOfferManager::TotalRewardGold() const {
  int gold = 0;
  for (const auto& step : AdventureOfferMissionData()) gold += step.rewardGold;
  return gold;
}

float AdventureOfferManager::IAPPrice() const { return Store::GetPrice(AdventureOfferProductId()); }
std::string AdventureOfferManager::IAPCurrency() const { return Store::GetCurrencyCode(AdventureOfferProductId()); }

bool AdventureOfferManager::Purchasable() const {
  return IsOnGoing() && !Save::IsPremium && Store::CheckPrerequisites(AdventureOfferProductId());
}

bool AdventureOfferManager::IsOneOfAdventureOffer(std::string_view productId) const {
  // Looks at every size and not just the one offered now, since a payment from an earlier run may
  // be for another.
  return std::any_of(runtimeSettings.begin(), runtimeSettings.end(),
                     [&](const auto& entry) { return entry.second.productId == productId; });
}

void AdventureOfferManager::FollowPrice() {
  const std::string product = AdventureOfferProductId();
  // Called at each change of phase; the same product must not get a second listener.
  if (product.empty() || product == followedProduct) return;
  followedProduct = product;
  Store::AddListenerToProductUpdated(product, *this, [this, product](const IAPProductMeta& meta) {
    // The offered size may have changed since the listener was added, and then its updates are of
    // no interest.
    if (product == AdventureOfferProductId()) Dispatch<AdventureOfferIAPUpdated>(product, meta);
  });
}

// Steps

bool AdventureOfferManager::CanShowFloatingButton() const { return IsOnGoing() && !AreAllStepsClaimed(); }

bool AdventureOfferManager::AreAllStepsClaimed() const {
  // Also true without any steps, which keeps the floating button hidden.
  return Save::CollectedStepIds.size() >= AdventureOfferMissionData().size();
}

bool AdventureOfferManager::IsAnyRewardCollectable() const {
  const auto& steps = AdventureOfferMissionData();
  return std::any_of(steps.begin(), steps.end(), [](const auto& step) {
    return step.levelTarget <= Save::CompletedLevelAmount && !Save::IsCollected(step.stepId);
  });
}

int AdventureOfferManager::GetLastCompletedStepId(int minTargetThreshold) const {
  const auto& steps = AdventureOfferMissionData();
  // Searches from the back, so the steps have to be in rising order of levelTarget. With targets
  // 10, 20 and 30, 25 levels won and a threshold of 15, it finds the step for 20; with a threshold
  // of 20 it finds none.
  const auto last = std::find_if(steps.rbegin(), steps.rend(), [&](const auto& step) {
    return step.levelTarget > minTargetThreshold && step.levelTarget <= Save::CompletedLevelAmount;
  });
  return last == steps.rend() ? 0 : last->stepId;
}

void AdventureOfferManager::AddProgress(int amount) {
  // Doesn't ask whether a weekend runs; OnLevelFinished does that before it calls.
  Save::CompletedLevelAmount += amount;
  SaveManager::SaveField(&Save::CompletedLevelAmount);
  Dispatch<AdventureOfferStateChanged>();
}

void AdventureOfferManager::OnLevelFinished(const LevelResultDataContainer& result) {
  if (result.isSuccess && IsOnGoing() && CountedLevels::StoryLeagueAndSeries.Contain(result)) AddProgress(1);
}

void AdventureOfferManager::CollectStep(const Game::AdventureOfferMissionData& step) {
  // Everything is checked again here, so a signal that comes twice or too late pays nothing.
  if (!IsOnGoing() || !Save::IsPremium || Save::IsCollected(step.stepId) ||
      step.levelTarget > Save::CompletedLevelAmount)
    return;
  // The mark and the coins go into one write, so that a step is neither paid twice nor marked
  // without its coins.
  SaveManager::SaveTogether([&] {
    Save::CollectedStepIds.push_back(step.stepId);
    SaveManager::SaveField(&Save::CollectedStepIds);
    GiveReward({ConsumableRewardData(ConsumableItemType::Gold, step.rewardGold), true}, Claimed);
  });
}

int AdventureOfferManager::UnclaimedGold() const {
  int gold = 0;
  // If steps for 5, 10 and 20 levels bring 100, 200 and 400 coins, 12 levels are won and the first
  // step is collected, 200 are owed.
  if (Save::IsPremium && Save::CanCollectUnClaimRewards)
    for (const auto& step : AdventureOfferMissionData())
      if (step.levelTarget <= Save::CompletedLevelAmount && !Save::IsCollected(step.stepId))
        gold += step.rewardGold;
  return gold;
}

void AdventureOfferManager::GiveAnyUnClaimRewards() {
  const int gold = UnclaimedGold();
  if (gold < 1) return;
  // From here on UnclaimedGold is 0 until the next weekend resets the flag, so a second call can't
  // pay again.
  Save::CanCollectUnClaimRewards = false;
  const RewardSignalMeta reward(ConsumableRewardData(ConsumableItemType::Gold, gold));
  GiveReward(reward, Claimed, false);
  Dispatch<RewardGiven>("AdventureOffer/AdventureOfferRewardsTitle", RewardSignalMetas{reward}, Claimed);
}

// Buying

void AdventureOfferManager::Buy(const std::string& screenName, const std::string& placement,
                                const Engine::Completion<bool>& onResult) {
  // Success is only passed on to the caller. The pass itself is granted by OnHandedOut.
  Store::Purchase(
      AdventureOfferProductId(), screenName, placement,
      {DiffReason::adventure_offer, DiffReasonAction::buy, {}, {}},
      [onResult](const RewardSignalMetas&, bool) { onResult(true); }, [onResult] { onResult(false); });
}

// Also for what was paid in an earlier run.
void AdventureOfferManager::OnHandedOut(const std::string& product) {
  if (!IsOneOfAdventureOffer(product)) return;
  SaveManager::SaveTogether([this] {
    // Has to come first: without the pass UnclaimedGold is 0.
    Save::IsPremium = true;
    if (!IsOnGoing()) {  // the store has answered after the weekend
      // Asked before the payout, which would bring it to 0. A late buyer gets either the coins for
      // steps already reached or, if none are owed, the pass for the next weekend, but not both.
      Save::IsPremiumForNextWindow = UnclaimedGold() == 0;
      GiveAnyUnClaimRewards();
    }
    SaveManager::SaveClass<Save>();
  });
  // Sent after the write, so listeners find the new state already saved.
  Dispatch<AdventureOfferStateChanged>();
}

}  // namespace Game
