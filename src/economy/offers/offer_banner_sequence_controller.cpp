/*
 * Chooses up to three products to offer under a lost level, from the sequence that fits what the
 * player has paid. The sequences come from the remote config or, failing that, from a shipped
 * asset. `PaymentSteps` moves the saved place when the config arrives, after a purchase and
 * whenever products are asked for; `OfferTerms` then picks one product for each slot.
 */
#include "economy/offers/offer_banner_sequence_controller.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/nullable_json_parser.h"
#include "app/signals.h"
#include "economy/offers/offer_terms.h"
#include "economy/store_signals.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"

namespace Game {

/// assets/data/events/offer_banners.json
struct OfferBannerSeqDefaults {
  std::vector<OfferBannerSeqRemoteData> config;
  BOOST_DESCRIBE_CLASS(OfferBannerSeqDefaults, (), (config), (), ())
};

RECORD(OfferBannerSeqRemoteData)
DATA_ASSET(OfferBannerSeqDefaults)
REMOTE_CLASS(OfferBannerRemoteConfig)
SAVED_CLASS(OfferBannerSaveData)
COMPONENT(OfferBannerSequenceController)

using Remote = OfferBannerRemoteConfig;
using Save = OfferBannerSaveData;

namespace {

using Sequences = std::vector<OfferBannerSeqRemoteData>;

// Remote text that can't be parsed, or holds an empty list, counts as none. The result may still
// be empty when the asset isn't found, so callers check before they use a place in it.
Sequences GetSequences() {
  if (auto remote = NullableJsonParser<Sequences>::Parse(Remote::OfferBannerSeqJson); remote && !remote->empty())
    return *remote;
  const auto* shipped = Engine::FindAsset<OfferBannerSeqDefaults>("events/offer_banners");
  return shipped ? shipped->config : Sequences();
}

// Changes are reported only while the sequences are switched on, though the place itself may move
// without that.
PaymentSteps PlaceOfPlayer() {
  return PaymentSteps::Of<Save>([](const PaymentSteps::Change& change) {
    if (!Remote::FailBannerOffersSequence) return;
    TallybirdEventHelper::SendOfferBannerSeqEvent(change.previous, change.current, change.totalUsd);
    if (auto* analytics = SDK::MarketingSDK::Analytics())
      analytics->LogGenericEventWithParams(
          "OfferBannerSeqIndexChanged",
          {{"PreviousIndex", std::int64_t{change.before}}, {"NewIndex", std::int64_t{change.now}}});
  });
}

// The steps are copied as plain `PaymentStep`, without their products: moving the place takes only
// thresholds and days.
void LookAgain(const Sequences& sequences) {
  PlaceOfPlayer().Refresh({sequences.begin(), sequences.end()}, Remote::FailBannerOffersUpsellDaysActive);
}

}  // namespace

void OfferBannerSequenceController::OnCreate() {
  // Time without a purchase leads down at each start, also for who loses no level.
  Listen<Common::RemoteConfigFetched>([] {
    if (!Remote::FailBannerOffersSequence) return;
    if (const Sequences sequences = GetSequences(); !sequences.empty()) LookAgain(sequences);
  });
  // Doesn't ask whether the sequences are on, so the saved place already fits the payments when
  // they are switched on later.
  Listen<Common::PurchaseIAPProductSucceeded>([] {
    const Sequences sequences = GetSequences();
    if (!sequences.empty()) PlaceOfPlayer().OnPurchase({sequences.begin(), sequences.end()});
  });
}

std::vector<std::string> OfferBannerSequenceController::TargetItemIds(const std::string& favor) {
  const Sequences sequences = GetSequences();
  if (sequences.empty()) return {};
  // Must come before the index is used: it brings a saved place into the range of the present
  // list. With 5 saved and three sequences left it becomes 2. So asking for products can also
  // change what is saved.
  LookAgain(sequences);
  const auto& sequence = sequences[static_cast<std::size_t>(Save::currentSequenceIndex)];
  std::vector<std::string> chosen;
  // What is chosen so far is excluded from the next slot, so no product comes twice. A slot with
  // nothing to offer is skipped and the later ones move up.
  for (const std::string* slot : {&sequence.FirstSeq, &sequence.SecondSeq, &sequence.ThirdSeq})
    if (std::string product = OfferTerms::First(*slot, chosen, favor); !product.empty())
      chosen.push_back(std::move(product));
  return chosen;
}

}  // namespace Game
