/*
 * Matches the player to one of several products by what they have paid, and keeps the chosen offer
 * in the save data. ReadSettings gathers the conditions; while nothing runs, ChooseNext saves the
 * segment that fits the payments, and EligibleProduct checks the remaining conditions against it.
 * Begin copies the product and its settings into the save data, and Reset clears them. The base
 * class supplies the shared steps, such as WhyNotNow, and this class fills in the product-specific
 * parts.
 */
#include "economy/offers/fail_favor_offer_manager.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_log.h"
#include "app/nullable_json_parser.h"
#include "app/time_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

REMOTE_CLASS(FailFavorOfferRemoteConfig)
SAVED_CLASS(FailFavorOffersSaveData)
COMPONENT(FavorOfferIAPManager)

using Remote = FailFavorOfferRemoteConfig;
using Save = FailFavorOffersSaveData;
using Segment = FailFavorOfferSegment;
using Status = FavorOfferMessageStatus;

namespace {

int TotalUsd() { return IAPSDKBinding::GetPayments().totalUsd; }

/// Each segment has one product.
std::string ProductOf(Segment segment) {
  for (const auto& product : FailFavorOffers::All())
    if (product.segment == segment) return product.id;
  // Segment::None belongs to no product and ends here with an empty id.
  return {};
}

std::string Answer(const std::string& product, std::string reason) {
  // The text is compared literally, so "Eligible." must stay the same here and in EligibleProduct.
  // The comparison also has to come before the move, which takes the text away.
  const std::string given = reason == "Eligible." ? product : std::string();
  Save::reasonNotToShowFavorOffer.Set(product, std::move(reason));
  return given;
}

}  // namespace

auto FailFavorOffers::All() -> const std::array<Product, 5>& {
  // The order is the priority, for the search in EligibleProduct as in ChooseNext. The entries
  // point at the remote fields instead of copying them, so a table built early still sees values
  // loaded later.
  static const std::array<Product, 5> all{{
      {NonPayer, Segment::NonPayer, &Remote::FailFavorOffer1Active, &Remote::FailFavorOffer1ConfigJson},
      {RepeatPayer1, Segment::RepeatPayer1, &Remote::RepeatFavorOffer1Active, &Remote::RepeatFavorOffer1Config},
      {RepeatPayer4, Segment::RepeatPayer4, &Remote::RepeatFavorOffer2Active, &Remote::RepeatFavorOffer2Config},
      {RepeatPayer8, Segment::RepeatPayer8, &Remote::RepeatFavorOffer3Active, &Remote::RepeatFavorOffer3Config},
      {RepeatPayer15, Segment::RepeatPayer15, &Remote::RepeatFavorOffer4Active, &Remote::RepeatFavorOffer4Config},
  }};
  return all;
}

auto FailFavorOffers::Find(std::string_view productId) -> const Product* {
  const auto& all = All();
  const auto found =
      std::find_if(all.begin(), all.end(), [&](const Product& product) { return product.id == productId; });
  // The table is static, so the pointer stays valid; an unknown id gives null.
  return found == all.end() ? nullptr : &*found;
}

// Who is offered what

void FavorOfferIAPManager::ReadSettings() {
  const auto* shipped = Engine::FindAsset<FailFavorOffersDefaultSettingsSO>("events/fail_favor_offers");
  // Without the asset the map starts empty, and a product then depends on its remote text alone.
  settings = shipped ? shipped->repeatFavorOfferSettings : decltype(settings)();
  if (shipped) settings.Set(FailFavorOffers::NonPayer, shipped->nonPayerOfferSetting);
  for (const auto& product : FailFavorOffers::All()) {
    // Remote settings replace the shipped ones as a whole, not field by field. If the text yields
    // none, the shipped ones stay, and a product with neither is logged and later passed over by
    // ChooseNext.
    if (const auto other = NullableJsonParser<FavorOfferSettings>::Parse(*product.config))
      settings.Set(product.id, *other);
    else if (!settings.Contains(product.id))
      AppLog::Error("Favor offer without settings: " + std::string(product.id), "ReadSettings");
  }
}

bool FavorOfferIAPManager::IsActive(const std::string& productId) const {
  const auto* product = FailFavorOffers::Find(productId);
  return product && *product->isActive;
}

std::string FavorOfferIAPManager::WhyNot(const std::string& productId, const FavorOfferSettings& given) const {
  const IAPSDKBinding::Payments paid = IAPSDKBinding::GetPayments();
  // Someone who never paid has no last payment to measure from, so these two checks are for the
  // other products.
  if (productId != FailFavorOffers::NonPayer) {
    if (paid.totalUsd < 1) return "Payment Threshold Not Met";
    const double days = (TimeManager::GetUtcTime() - paid.lastDate).TotalDays();
    // The days are fractional and the limit itself is refused: with 7, exactly 7.0 days is too
    // early and 7.1 passes.
    if (days <= given.minDaysWithoutIap) return "Purchase Date Threshold Not Met";
  }
  return given.WhyNot(paid.totalUsd);
}

std::string FavorOfferIAPManager::EligibleProduct() const {
  // A running offer answers for itself, without its conditions being checked again; a player whose
  // coins change keeps it.
  if (const std::string running = RunningProduct(); !running.empty()) return Answer(running, "Eligible.");
  for (const auto& product : FailFavorOffers::All()) {
    const std::string reason = WhyNotNow(product.id, Remote::FailOfferMinTime);
    // Products that are ruled out leave their reason behind and the search goes on. The first one
    // that nothing speaks against ends it, and is returned if its segment is the saved one.
    if (!reason.empty())
      Answer(product.id, reason);
    else if (product.segment != Save::CurrentFailFavorOfferSegment)
      return Answer(product.id, "Segment Type doesnt match.");
    else
      return Answer(product.id, "Eligible.");
  }
  return {};
}

void FavorOfferIAPManager::UpdateStoreInfo() {
  // While an offer runs, its segment must stay, so a new choice waits until it is over.
  if (RunningProduct().empty()) ChooseNext();
  FavorOfferManager::UpdateStoreInfo();
}

void FavorOfferIAPManager::ChooseNext() {
  const int paid = TotalUsd();
  for (const auto& product : FailFavorOffers::All()) {
    const auto* given = settings.Find(product.id);
    if (!given || !*product.isActive || !IAPPurchaseHandlerController::IsPurchasable(product.id)) continue;
    if (product.segment != Segment::NonPayer && paid < 1) continue;
    // The first match wins. If the limits were 0, 1, 4, 8 and 15 dollars, a player who paid 3
    // would get the third product. Level, coins and days aren't looked at here, so a segment can
    // be chosen before its offer may begin. When nothing matches, the saved segment stays.
    if (given->AdmitsPayment(paid)) return SetSegment(product.segment);
  }
}

void FavorOfferIAPManager::SetSegment(Segment to) const {
  // Keeps the eligible event to one per change, however often the choice is repeated.
  if (to == Save::CurrentFailFavorOfferSegment) return;
  SendEvent(ProductOf(to), Status::eligible);
  Save::CurrentFailFavorOfferSegment = to;
  SDK::SaveManager::SaveField(&Save::CurrentFailFavorOfferSegment);
}

// The offer that runs

void FavorOfferIAPManager::Begin(const std::string& productId, const FavorOfferSettings& given) {
  Save::CurrentEligibleProductId = productId;
  // A copy, so settings read later don't alter an offer that is already running.
  Save::CurrentFavorOfferSettings = given;
  // The entry is created at the product's first offer and overwritten at later ones.
  Save::CurrentFavorOfferCountDownData[productId].StartCountDown(given.countdownMins, given.countdownRepeatDays);
  // The id has to be one from the table. ChooseNext has usually set this segment already, and then
  // no second event goes out.
  SetSegment(FailFavorOffers::Find(productId)->segment);
  SDK::SaveManager::SaveClass<Save>();
}

void FavorOfferIAPManager::Reset() {
  // RunningProduct reads the saved id, so the countdown and the reason must be dealt with before
  // that id is cleared.
  if (auto* times = CountDownOf(RunningProduct())) times->ResetData();
  Save::reasonNotToShowFavorOffer.Set(RunningProduct(), "None");
  Save::CurrentEligibleProductId.clear();
  Save::CurrentFavorOfferSettings = {};
  SDK::SaveManager::SaveClass<Save>();
}

void FavorOfferIAPManager::SendEvent(const std::string& productId, Status status) const {
  const auto send = productId == FailFavorOffers::NonPayer ? TallybirdEventHelper::SendFirstConversionOfferEvent
                                                           : TallybirdEventHelper::SendPayerReactivationOfferEvent;
  send("fail_offer", productId, Engine::NameOf(status), TotalUsd());
}

// Its lock

FeatureUnlock FavorOfferIAPManager::Unlocking() const {
  return {Save::Unlocked, Remote::FailFavorOfferOfferAvailable, Remote::FailFavorOfferUnlockConditionsJson};
}

void FavorOfferIAPManager::Lock() {
  FavorOfferManager::Lock();
  // Reset keeps the waiting days, but a lock drops them for every product, so none has to wait
  // after unlocking.
  Save::CurrentFavorOfferCountDownData = {};
  Save::CurrentFailFavorOfferSegment = Segment::None;
  SDK::SaveManager::SaveClass<Save>();
}

}  // namespace Game
