#include "economy/store/store_more_offers_controller.h"

#include <algorithm>

#include "app/ads/ad_manager.h"
#include "app/analytics/tallybird_event_helper.h"
#include "app/nullable_json_parser.h"
#include "app/time_manager.h"
#include "economy/offers/medium_pack_offer_manager.h"
#include "economy/offers/seasonal_pack_offer_manager.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/no_ads_manager.h"
#include "economy/store/store_utils.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/core/save_manager.h"

namespace Game {

/// assets/data/store_more_offers.json
struct StoreMoreOffersSeqDefaults {
  std::vector<StoreMoreOffersSeqRemoteData> sequences;
  BOOST_DESCRIBE_CLASS(StoreMoreOffersSeqDefaults, (), (sequences), (), ())
};

RECORD(StoreMoreOffersSeqRemoteData)
DATA_ASSET(StoreMoreOffersSeqDefaults)
REMOTE_CLASS(StoreMoreOffersRemoteConfig)
SAVED_CLASS(StoreMoreOffersSaveData)

using Remote = StoreMoreOffersRemoteConfig;
using Save = StoreMoreOffersSaveData;

namespace {

using Ids = std::vector<std::string>;

Ids Split(const std::string& list) {
  Ids ids(1);
  for (const char c : list)
    if (c == ',')
      ids.emplace_back();
    else if (c != ' ' && c != '\t' && c != '\n')
      ids.back() += c;
  std::erase(ids, "");
  return ids;
}

bool CanBeOffered(const std::string& id) {
  if (id == "rwk_noads")
    return NoAdsManager::Instance() && NoAdsManager::Instance()->Purchasable() && AdManager::IsAnyAdActive();
  if (SeasonalPackOfferManager::HasSeasonalProduct(id)) {
    const auto* pack = SeasonalPackOfferManager::Instance();
    return pack && pack->Purchasable() && pack->OfferProductId() == id;
  }
  return IAPPurchaseHandlerController::IsPurchasable(id);
}

/// A pack comes in two forms, of which a player can buy one.
Ids FormsOf(const std::string& id) {
  const auto pack = MediumPackOfferManager::PackOf(id);
  if (!pack) return {id};
  const auto& forms = MediumPackOfferManager::Packs[static_cast<std::size_t>(*pack)];
  return {forms.begin(), forms.end()};
}

/// Empty when none can be bought.
std::string FirstPurchasable(const std::string& list, const std::string& except = {}) {
  for (const std::string& id : Split(list)) {
    for (const std::string& form : FormsOf(id))
      if (form != except && CanBeOffered(form)) return form;
  }
  return {};
}

std::string SequenceName(int index) { return "Seq" + std::to_string(index); }

void KeepSequence(int index, Engine::DateTime nextCheck) {
  Save::currentSequenceIndex = index;
  Save::nextDownSellCheckDate = nextCheck;
  SDK::SaveManager::SaveClass<Save>();
}

void TellIfChanged(int before, const std::string& previous) {
  if (Save::currentSequenceIndex != before && StoreMoreOffersController::IsMoreOffersActive())
    TallybirdEventHelper::SendMoreOffersSequenceMessageData(previous, SequenceName(Save::currentSequenceIndex),
                                                            IAPSDKBinding::GetPayments().totalUsd);
}

}  // namespace

StoreMoreOffersController::Sequences StoreMoreOffersController::GetSequences() {
  if (auto remote = NullableJsonParser<Sequences>::Parse(Remote::StoreMoreOffersSeqJson);
      remote && !remote->empty())
    return *remote;
  const auto* shipped = Engine::FindAsset<StoreMoreOffersSeqDefaults>("store_more_offers");
  return shipped ? shipped->sequences : Sequences();
}

bool StoreMoreOffersController::IsMoreOffersActive() {
  const Sequences sequences = GetSequences();
  if (!StoreRemoteConfig::StoreMoreOffersActive || sequences.empty()) return false;
  if (IAPSDKBinding::GetPayments().totalUsd >= 1) return Remote::StoreMoreOffersActiveForPayers;
  return Remote::StoreMoreOffersActiveForNonPayers && sequences.front().IapThreshold == 0;
}

bool StoreMoreOffersController::ShouldSortBundlesByDescendingPrice() {
  return Remote::StoreDescendingPayerOrderActive &&
         IAPSDKBinding::GetPayments().totalUsd >= std::max(1, Remote::StoreDescendingPayerOrderMinIap);
}

void StoreMoreOffersController::RefreshStoreMoreOffers() {
  const Sequences sequences = GetSequences();
  collapsedItemIds.clear();
  if (sequences.empty()) return;
  const int before = Save::currentSequenceIndex;
  Save::currentSequenceIndex = std::clamp(before, 0, static_cast<int>(sequences.size()) - 1);
  if (Save::isInitialSequenceIndexSet) {
    StepDownIfDue(sequences);
    TellIfChanged(before, SequenceName(before));
  } else {
    Save::isInitialSequenceIndexSet = true;
    DetermineCurrentSequence(sequences);
    TellIfChanged(before, "none");
  }
  SetCollapsedItemIds(sequences);
}

void StoreMoreOffersController::OnPurchaseIAPProductSucceeded() {
  const Sequences sequences = GetSequences();
  if (sequences.empty()) return;
  const int before = Save::currentSequenceIndex;
  DetermineCurrentSequence(sequences);
  SetCollapsedItemIds(sequences);
  TellIfChanged(before, SequenceName(before));
}

void StoreMoreOffersController::DetermineCurrentSequence(const Sequences& sequences) {
  const int paid = IAPSDKBinding::GetPayments().totalUsd;
  const auto beyond = std::find_if(sequences.begin(), sequences.end(),
                                   [paid](const auto& sequence) { return sequence.IapThreshold > paid; });
  const auto index = std::max<std::ptrdiff_t>(0, beyond - sequences.begin() - 1);
  const int days = std::max(0, sequences[static_cast<std::size_t>(index)].UpsellDays);
  KeepSequence(static_cast<int>(index), TimeManager::GetUtcTime().AddDays(days));
}

void StoreMoreOffersController::StepDownIfDue(const Sequences& sequences) {
  const int days = sequences[static_cast<std::size_t>(Save::currentSequenceIndex)].UpsellDays;
  if (!Remote::StoreMoreOffersUpsellDaysActive || days <= 0) return;
  const Engine::DateTime now = TimeManager::GetUtcTime(), next = now.AddDays(days);
  if (now > Save::nextDownSellCheckDate &&
      now - IAPSDKBinding::GetPayments().lastDate >= Engine::TimeSpan::Days(days))
    KeepSequence(std::max(0, Save::currentSequenceIndex - 1), next);
  else if (next < Save::nextDownSellCheckDate)  // the clock was set back
    KeepSequence(Save::currentSequenceIndex, next);
}

void StoreMoreOffersController::SetCollapsedItemIds(const Sequences& sequences) {
  const auto& sequence = sequences[static_cast<std::size_t>(Save::currentSequenceIndex)];
  const std::string main = FirstPurchasable(sequence.MainSeq), mid = FirstPurchasable(sequence.MidSeq);
  std::string top = FirstPurchasable(sequence.TopSeq, main);
  if (top.empty()) top = FirstPurchasable(sequence.MainSeq, main);
  collapsedItemIds = {top, mid, main};
  for (std::string& id : Split(sequence.CoinSeq)) collapsedItemIds.push_back(std::move(id));
  std::erase(collapsedItemIds, "");
}

}  // namespace Game
