/*
 * Moves a player's place among lists of offers: a purchase sets it by the total paid, time without
 * one takes it down a list at a time. State lives in the caller's saved fields, which `Keep`
 * writes. Both entry points note the old index first, so a change can be told at the end.
 */
#include "economy/offers/payment_steps.h"

#include <algorithm>

#include "app/time_manager.h"
#include "economy/store/iap_sdk_binding.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(PaymentStep)

namespace {

std::string NameOf(int index) { return "Seq" + std::to_string(index); }

}  // namespace

void PaymentSteps::Refresh(const Steps& steps, bool canGoDown) const {
  const int before = index;
  // The config may have fewer lists than when the index was saved. An empty `steps` would leave no
  // valid range.
  index = std::clamp(before, 0, static_cast<int>(steps.size()) - 1);
  if (isSet) {
    if (canGoDown) GoDownIfDue(steps);
    return TellIfChanged(before, false);
  }
  isSet = true;
  GoByPayment(steps);
  TellIfChanged(before, true);
}

void PaymentSteps::OnPurchase(const Steps& steps) const {
  const int before = index;
  isSet = true;
  GoByPayment(steps);
  TellIfChanged(before, false);
}

// With thresholds 0, 10 and 50 and 20 paid, 50 is the first beyond, at place 2, so place 1 is
// reached; exactly 10 gives the same. When none is beyond, it is the last. This needs rising
// thresholds.
void PaymentSteps::GoByPayment(const Steps& steps) const {
  const int paid = IAPSDKBinding::GetPayments().totalUsd;
  const auto beyond = std::find_if(steps.begin(), steps.end(),
                                   [paid](const PaymentStep& step) { return step.IapThreshold > paid; });
  const auto reached = std::max<std::ptrdiff_t>(0, beyond - steps.begin() - 1);
  const int days = std::max(0, steps[static_cast<std::size_t>(reached)].UpsellDays);
  Keep(static_cast<int>(reached), TimeManager::GetUtcTime().AddDays(days));
}

void PaymentSteps::GoDownIfDue(const Steps& steps) const {
  const int days = steps[static_cast<std::size_t>(index)].UpsellDays;
  if (days <= 0) return;
  const Engine::DateTime now = TimeManager::GetUtcTime(), next = now.AddDays(days);
  // Both must have passed: the check date and the days since the last purchase. Each step down
  // sets a new date, so with 3 days a long absence costs one list, not several.
  if (now > nextCheck && now - IAPSDKBinding::GetPayments().lastDate >= Engine::TimeSpan::Days(days))
    Keep(std::max(0, index - 1), next);
  else if (next < nextCheck)  // fewer days now, or the clock was set back
    Keep(index, next);
}

void PaymentSteps::Keep(int newIndex, Engine::DateTime newCheck) const {
  index = newIndex;
  nextCheck = newCheck;
  // The three fields belong together: an index without its date could lead down too early.
  SDK::SaveManager::SaveTogether([this] {
    SDK::SaveManager::SaveField(&isSet);
    SDK::SaveManager::SaveField(&index);
    SDK::SaveManager::SaveField(&nextCheck);
  });
}

// A first choice that lands on the index already held isn't told.
void PaymentSteps::TellIfChanged(int before, bool isFirst) const {
  if (index == before) return;
  told({before, index, isFirst ? "none" : NameOf(before), NameOf(index), IAPSDKBinding::GetPayments().totalUsd});
}

}  // namespace Game
