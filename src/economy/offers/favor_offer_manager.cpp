/*
 * Carries a favor from the moment the player sees it to its end, while derived classes store what
 * runs and until when. `SetProductAsEligible` begins it and a task watches its finish time;
 * purchases, rewards, new remote values or `Lock` can cut it short. Those endings meet in
 * `Finish`, which reports, resets and lets the next one be chosen. `End` does the same and also
 * tells those who show the offer.
 */
#include "economy/offers/favor_offer_manager.h"

#include <algorithm>

#include "app/signals.h"
#include "app/time_manager.h"
#include "economy/offers/fail_favor_offer_manager.h"
#include "economy/offers/offer_terms.h"
#include "economy/offers/ticket_favor_offer_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store_signals.h"

namespace Game {

using Engine::Dispatch;
using Status = FavorOfferMessageStatus;

namespace {

const OfferTerms terms({FailFavorOffers::NonPayer, FailFavorOffers::RepeatPayer1, FailFavorOffers::RepeatPayer4,
                        FailFavorOffers::RepeatPayer8, FailFavorOffers::RepeatPayer15,
                        TicketFavorOfferIAPManager::ProductId},
                       [](const std::string& product) {
                         // Looked up at each question, so the answer follows what runs now: a
                         // favor that isn't running is refused even if its prerequisites are met.
                         const auto* offer = FavorOfferManager::Of(product);
                         return offer && offer->IsProductAvailable(product) && offer->CheckPrerequisites();
                       });

}  // namespace

FavorOfferManager* FavorOfferManager::Of(const std::string& productId) {
  if (productId == TicketFavorOfferIAPManager::ProductId) return TicketFavorOfferIAPManager::Instance();
  return FailFavorOffers::Find(productId) ? FavorOfferIAPManager::Instance() : nullptr;
}

void FavorOfferManager::OnCreate() {
  IAPOfferManager::OnCreate();
  Listen<Common::IAPProductHandedOut>(&FavorOfferManager::OnBought);
  Listen<Common::ConsumableEarnedGiven>(&FavorOfferManager::OnEarned);
  Listen<Common::UserBackToThePast>([this] {
    if (RunningProduct().empty()) return;
    // The pointer isn't checked, since a product that runs was offered and so has its times.
    // `WaitForEnd` works with a copy of the finish time, so the task is started anew after the
    // times were limited.
    CountDownOf(RunningProduct())->LimitFromNow(RunningSettings());
    CountDown();
  });
}

// Whether it is offered

const FavorOfferCountDownData* FavorOfferManager::GetProductCountDownData(const std::string& productId) const {
  return IsProductAvailable(productId) ? CountDownOf(productId) : nullptr;
}

std::string FavorOfferManager::WhyNotNow(const std::string& productId, int minSeconds) const {
  const FavorOfferSettings* settings = SettingsOf(productId);
  if (!settings || !IsOffered() || !IsActive(productId) || !IAPPurchaseHandlerController::IsPurchasable(productId))
    return "Inactive or not purchasable";
  if (const std::string reason = WhyNot(productId, *settings); !reason.empty()) return reason;
  if (auto* times = CountDownOf(productId)) {
    times->LimitFromNow(*settings);
    if (!times->CheckCanOfferRepeat()) return "Repeat Day Threshold Not Met";
  }
  // A countdown of 0 minutes means no time limit, so nothing can be too short. Otherwise, with
  // `minSeconds` at 600, 540 seconds left give "Remaining Time", while exactly 600 still pass.
  const bool isTooShort = settings->countdownMins > 0 && FavorOfferCountDownData::GetRemainingTimeToFinishInSeconds(
                                                             settings->countdownMins) < minSeconds;
  return isTooShort ? "Remaining Time" : "";
}

bool FavorOfferManager::HasCountDown() const {
  const auto* times = CountDownOf(RunningProduct());
  return times && times->shouldCountDown;
}

bool FavorOfferManager::IsStillNeeded() const {
  // Leaves out the repeat days and the remaining time that `WhyNotNow` asks for: those decide
  // whether an offer may begin, not whether a running one may stay.
  const std::string product = RunningProduct();
  return IsActive(product) && IAPPurchaseHandlerController::IsPurchasable(product) &&
         WhyNot(product, RunningSettings()).empty();
}

// It begins

void FavorOfferManager::SetProductAsEligible(const std::string& productId) {
  const FavorOfferSettings* settings = SettingsOf(productId);
  // A second call while one runs does nothing, so neither its times nor the shown event are
  // repeated.
  if (!settings || !RunningProduct().empty()) return;
  // Has to come first: the event and the countdown both build on the state that is noted here.
  Begin(productId, *settings);
  SendEvent(productId, Status::shown);
  CountDown();
}

void FavorOfferManager::CountDown() {
  // Two waiting tasks would each end the offer, so the old one goes before a new one starts.
  countDown.Stop();
  if (HasCountDown()) countDown = StartTask(WaitForEnd());
}

/// By the clock, which goes on while the phone sleeps.
Engine::Task<> FavorOfferManager::WaitForEnd() {
  const Engine::DateTime end = CountDownOf(RunningProduct())->offerFinishTime;
  while (TimeManager::GetUtcTime() < end) {
    const double left = (end - TimeManager::GetUtcTime()).TotalSeconds();
    // The clock is asked again after each short wait instead of adding the waits up. With 90
    // seconds left it waits 1, with 0.3 it waits 0.3, and with 0.001 it waits 0.05, which keeps
    // the last moments from turning into a wait of nearly nothing.
    co_await Engine::UnscaledSeconds(static_cast<float>(std::clamp(left, 0.05, 1.0)));
  }
  // `End` leads to `Finish`, which stops `countDown`. Letting go of the handle first keeps this
  // task from stopping itself halfway.
  countDown = {};
  End(Status::timeout);
}

// It ends

void FavorOfferManager::Finish(Status status) {
  countDown.Stop();
  // Sent before `Reset`, after which the product's name is gone.
  if (const std::string product = RunningProduct(); !product.empty()) SendEvent(product, status);
  Reset();
  ChooseNext();
}

void FavorOfferManager::End(Status status) {
  // Copied because `Finish` clears it and may already have chosen another; the signal must name
  // the one that ended.
  const std::string product = RunningProduct();
  Finish(status);
  Dispatch<Common::FavorOfferDeactivated>(product);
}

void FavorOfferManager::OnBought(const std::string& productId) {
  if (!isRemoteLoaded) return;
  const std::string running = RunningProduct();
  if (running.empty()) return ChooseNext();
  // An offer with a countdown stays until its time is over when something else was bought. Without
  // one, any purchase may have met the need, so it is looked at again.
  if (productId != running && HasCountDown()) return;
  if (!IsStillNeeded()) End(productId == running ? Status::purchased : Status::closed);
}

void FavorOfferManager::OnEarned(const RewardSignalMeta& reward) {
  // Earned rewards end only offers without a countdown, and only when the reward is of the kind
  // the player was short of.
  if (RunningProduct().empty() || !IsNeeded(reward.rewardData) || HasCountDown()) return;
  if (!IsStillNeeded()) End(Status::closed);
}

// Remote values

void FavorOfferManager::OnRemoteConfigLoaded() {
  ReadSettings();
  isRemoteLoaded = true;
  const std::string running = RunningProduct();
  if (running.empty()) return ChooseNext();
  // Before the check for the end, so that it compares with the limited finish time.
  if (auto* times = CountDownOf(running)) times->LimitFromNow(RunningSettings());
  const bool isOver = HasCountDown() && TimeManager::GetUtcTime() > CountDownOf(running)->offerFinishTime;
  // An offer that is both over and switched off counts as locked. `Finish` is used here, so no
  // `FavorOfferDeactivated` goes out.
  if (isOver || !IsActive(running)) return Finish(IsActive(running) ? Status::timeout : Status::locked);
  CountDown();
}

void FavorOfferManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  ReadSettings();
  const std::string running = RunningProduct();
  if (running.empty())
    ChooseNext();
  else if (!IsActive(running))
    Finish(Status::locked);
  // Comes last, so that listeners find the offer as the new settings left it.
  Dispatch<Common::RequestUpdateUnlockableStatus>(this);
}

void FavorOfferManager::Lock() {
  if (!RunningProduct().empty()) Finish(Status::locked);
  IAPOfferManager::Lock();
}

}  // namespace Game
