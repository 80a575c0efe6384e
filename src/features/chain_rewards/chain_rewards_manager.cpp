#include "features/chain_rewards/chain_rewards_manager.h"

#include <algorithm>

#include "app/diff_reason.h"
#include "app/nullable_json_parser.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store_signals.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "features/chain_rewards/chain_rewards_signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(ChainRewardsManager)
RECORD(ChainRewardsItemData)
RECORD(ChainRewardsItemConfigData)
RECORD(ChainRewardsEventStepData)
DATA_ASSET(ChainRewardsDefaults)
REMOTE_CLASS(ChainRewardsRemoteConfig)
SAVED_CLASS(ChainRewardsSaveData)

using Engine::DateTime;
using Engine::Dispatch;
using Remote = ChainRewardsRemoteConfig;
using Save = ChainRewardsSaveData;
using SDK::SaveManager;
using State = ChainRewardsEventState;
using Step = ChainRewardsEventStepData;
using Store = IAPPurchaseHandlerController;

namespace {

bool IsEvenWeek() { return TimeManagerHelper::WeekOfYear(TimeManager::GetSystemTime()) % 2 == 0; }

DiffInfo Why(const Step& step) {
  return {DiffReason::chain_rewards_event,
          step.IsFree() ? DiffReasonAction::free_claim : DiffReasonAction::iap_claim,
          {},
          step.stepId};
}

}  // namespace

// The saved chain

int ChainRewardsSaveData::GetCurrentStepIndex() {
  return static_cast<int>(
      std::count_if(eventStepData.begin(), eventStepData.end(), [](const Step& step) { return step.isCollected; }));
}

bool ChainRewardsSaveData::AreAllStepsCollected() {
  return !eventStepData.empty() && GetCurrentStepIndex() == static_cast<int>(eventStepData.size());
}

Step* ChainRewardsSaveData::GetStepData(int stepIndex) {
  const auto index = static_cast<std::size_t>(stepIndex);
  return stepIndex >= 0 && index < eventStepData.size() ? &eventStepData[index] : nullptr;
}

// The manager's life

FeatureUnlock ChainRewardsManager::Unlocking() const {
  const bool isPayer = IAPSDKBinding::GetPayments().totalUsd > 0;
  // Whoever has paid for a step keeps what comes after it.
  const bool isPaidFor = Save::state == State::OnGoing &&
                         std::any_of(Save::eventStepData.begin(), Save::eventStepData.end(),
                                     [](const Step& step) { return step.isCollected && !step.IsFree(); });
  return {Save::unlocked,
          Remote::ChainRewardsEventAvailable && (isPaidFor || (isPayer ? Remote::ChainRewardsIsActiveForPayers
                                                                       : Remote::ChainRewardsIsActiveForNonPayers)),
          Remote::ChainRewardsEventUnlockConditionsJson};
}

int ChainRewardsManager::UnlockLevel() const {
  return UnlockConditions().AmountOf(UnlockConditionType::StoryLevel);
}

void ChainRewardsManager::OnCreate() {
  Listen<ChainRewardsShown>([this] { ++TotalOfferCurrentSession; });
  Listen<ChainRewardsEventStepDataCollected>(&ChainRewardsManager::ClaimFreeStep);
  Listen<RequestChainRewardsEventIAPBuyOperation>(&ChainRewardsManager::BuyStep);
  Listen<IAPProductHandedOut>(&ChainRewardsManager::OnHandedOut);
  // Who pays for the first time may be one of those who get it.
  Listen<PurchaseIAPProductSucceeded>([this] {
    if (Locked()) Dispatch<AddUnlockable>(this);
  });
}

void ChainRewardsManager::OnRemoteConfigLoaded() {
  if (!Available() && !Locked()) Lock();
}

void ChainRewardsManager::Initialize() {
  FollowPrices();
  Dispatch<AddUnlockable>(this);
  if (GoesOn()) weekEnd.Watch();
}

void ChainRewardsManager::OnUnlocked() {
  Save::NotifyForUnlock = true;
  StartEvent();
}

// A week

DateTime ChainRewardsManager::NextWeekStart() {
  const DateTime today = TimeManager::GetSystemTime().Date();
  const int days = (8 - static_cast<int>(today.DayOfWeek())) % 7;
  return today.AddDays(days == 0 ? 7 : days);
}

ChainRewardsItemConfigData ChainRewardsManager::ConfigOfWeek() const {
  const bool isEven = IsEvenWeek();
  const auto remote = NullableJsonParser<ChainRewardsItemConfigData>::Parse(
      isEven ? Remote::ChainRewardsOption1Json : Remote::ChainRewardsOption2Json);
  if (remote && !remote->items.empty()) return *remote;
  if (!chainRewardsDefaults) return {};
  return isEven ? chainRewardsDefaults->configOption1 : chainRewardsDefaults->configOption2;
}

void ChainRewardsManager::FollowPrices() {
  for (const Step& step : Save::eventStepData) {
    if (step.IsFree() || !followedProducts.insert(step.iapKey).second) continue;
    Store::AddListenerToProductUpdated(step.iapKey, *this, [id = step.iapKey](const IAPProductMeta& meta) {
      Dispatch<ChainRewardIAPUpdated>(id, meta);
    });
  }
}

void ChainRewardsManager::StartEvent() {
  const ChainRewardsItemConfigData config = ConfigOfWeek();
  Save::state = State::OnGoing;
  Save::NotifyFloatingButton = true;
  Save::IsAllStepsCollected = false;
  Save::endDate = NextWeekStart();
  Save::chainRewardEventType = IsEvenWeek() ? ChainRewardEventType::Vertical : ChainRewardEventType::Linked;
  Save::eventStepData.clear();
  for (const auto& item : config.items)
    Save::eventStepData.push_back({static_cast<int>(Save::eventStepData.size()), item.iapProductId, item, false});
  SaveManager::SaveClass<Save>();
  FollowPrices();
  Dispatch<ChainRewardsEventStateChanged>();
  weekEnd.Watch();
}

void ChainRewardsManager::FinishEvent() {
  Save::state = State::Finished;
  Dispatch<ChainRewardsEventStateChanged>();
  StartEvent();
}

// Steps

void ChainRewardsManager::MarkCollected(Step& step) {
  step.isCollected = true;
  if (Save::AreAllStepsCollected()) {
    Save::IsAllStepsCollected = true;
    Save::state = State::Finished;
  }
  SaveManager::SaveClass<Save>();
  if (Save::IsAllStepsCollected) Dispatch<ChainRewardsEventStateChanged>();
}

void ChainRewardsManager::ClaimFreeStep(const Step& claimed) {
  Step* step = Save::GetCurrentStepData();
  if (!step || step->stepId != claimed.stepId || !step->IsFree()) return;
  SaveManager::SaveTogether([&] {
    for (const RewardData& reward : step->itemData.reward) GiveReward({reward, true}, Why(*step));
    MarkCollected(*step);
  });
}

void ChainRewardsManager::BuyStep(const RequestChainRewardsEventIAPBuyOperation& request) {
  const Engine::Completion<bool>& onResult = request.onResult;
  const Step* step = Save::GetCurrentStepData();
  if (!step || step->stepId != request.step.stepId || step->IsFree()) return onResult(false);
  Save::ChainOfPurchase = Save::endDate;
  SaveManager::SaveField(&Save::ChainOfPurchase);
  const auto bought = [why = Why(*step), onResult](const RewardSignalMetas& rewards, bool) {
    const bool isSameChain = Save::ChainOfPurchase == Save::endDate;
    if (isSameChain)
      AnnounceRewards(rewards, why, true);
    else  // the week has ended meanwhile, and the step is gone from the popup
      Dispatch<RewardGiven>("Store/PurchaseArrived", rewards, why);
    onResult(isSameChain);
  };
  Store::Purchase(
      step->iapKey, request.screen, request.placement, Why(*step), bought, [onResult] { onResult(false); },
      step->itemData.reward);
}

// The store has just given what is in it, in this same write.
void ChainRewardsManager::OnHandedOut(const std::string& product) {
  Step* step = Save::GetCurrentStepData();
  if (step && step->iapKey == product && Save::ChainOfPurchase == Save::endDate) MarkCollected(*step);
}

}  // namespace Game
