/*
 * Chooses the short list of products that the store shows first, by how much the player has paid.
 * The sequences come from the remote config or the shipped asset, PaymentSteps settles which of
 * them applies, and SetCollapsedItemIds turns that one into product ids. A refresh and a purchase
 * both go through these steps; CollapsedItemIds only reads the last result.
 */
#include "economy/store/store_more_offers_controller.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/nullable_json_parser.h"
#include "economy/offers/offer_terms.h"
#include "economy/store/iap_sdk_binding.h"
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

// A change of step is reported only while the short list is active for this player.
PaymentSteps PlaceOfPlayer() {
  return PaymentSteps::Of<Save>([](const PaymentSteps::Change& change) {
    if (StoreMoreOffersController::IsMoreOffersActive())
      TallybirdEventHelper::SendMoreOffersSequenceMessageData(change.previous, change.current, change.totalUsd);
  });
}

}  // namespace

StoreMoreOffersController::Sequences StoreMoreOffersController::GetSequences() {
  // The remote list wins only if it can be parsed and isn't empty. Otherwise the shipped one is
  // used, and without that an empty list, which the callers check for.
  if (auto remote = NullableJsonParser<Sequences>::Parse(Remote::StoreMoreOffersSeqJson);
      remote && !remote->empty())
    return *remote;
  const auto* shipped = Engine::FindAsset<StoreMoreOffersSeqDefaults>("store_more_offers");
  return shipped ? shipped->sequences : Sequences();
}

bool StoreMoreOffersController::IsMoreOffersActive() {
  const Sequences sequences = GetSequences();
  if (!StoreRemoteConfig::StoreMoreOffersActive || sequences.empty()) return false;
  // From 1 USD on the player counts as a payer. Below that the first sequence must also start at
  // 0: if it starts at 5, a player who has paid nothing gets no short list.
  if (IAPSDKBinding::GetPayments().totalUsd >= 1) return Remote::StoreMoreOffersActiveForPayers;
  return Remote::StoreMoreOffersActiveForNonPayers && sequences.front().IapThreshold == 0;
}

bool StoreMoreOffersController::ShouldSortBundlesByDescendingPrice() {
  // With a minimum of 19, a total of 18 isn't enough and 19 is. A minimum of 0 is raised to 1, so
  // that players who never paid keep the usual order.
  return Remote::StoreDescendingPayerOrderActive &&
         IAPSDKBinding::GetPayments().totalUsd >= std::max(1, Remote::StoreDescendingPayerOrderMinIap);
}

void StoreMoreOffersController::RefreshStoreMoreOffers() {
  const Sequences sequences = GetSequences();
  // Cleared before the check, so that no old list remains when there are no sequences any more.
  collapsedItemIds.clear();
  if (sequences.empty()) return;
  PlaceOfPlayer().Refresh({sequences.begin(), sequences.end()}, Remote::StoreMoreOffersUpsellDaysActive);
  SetCollapsedItemIds(sequences);
}

void StoreMoreOffersController::OnPurchaseIAPProductSucceeded() {
  const Sequences sequences = GetSequences();
  if (sequences.empty()) return;
  PlaceOfPlayer().OnPurchase({sequences.begin(), sequences.end()});
  SetCollapsedItemIds(sequences);
}

// Reads the saved index, so both callers first return on an empty list and then let PlaceOfPlayer
// settle the step.
void StoreMoreOffersController::SetCollapsedItemIds(const Sequences& sequences) {
  const auto& sequence = sequences[static_cast<std::size_t>(Save::currentSequenceIndex)];
  const std::string main = OfferTerms::First(sequence.MainSeq), mid = OfferTerms::First(sequence.MidSeq);
  // Top must differ from main. If main is "a" and TopSeq offers only "a", the next one that fits
  // in MainSeq, say "b", takes the place, and the list begins with b, mid, a.
  std::string top = OfferTerms::First(sequence.TopSeq, {main});
  if (top.empty()) top = OfferTerms::First(sequence.MainSeq, {main});
  collapsedItemIds = {top, mid, main};
  for (std::string& id : OfferTerms::Split(sequence.CoinSeq)) collapsedItemIds.push_back(std::move(id));
  // A place for which nothing was found is an empty id and must not reach the list.
  std::erase(collapsedItemIds, "");
}

}  // namespace Game
