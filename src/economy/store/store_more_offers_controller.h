#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "economy/offers/payment_steps.h"

namespace Game {

/// What players who have paid so much in all see first.
struct StoreMoreOffersSeqRemoteData : PaymentStep {
  /// Products, separated by commas. Of the first three the first that can be bought is shown, of the last all.
  std::string TopSeq, MidSeq, MainSeq, CoinSeq;
  BOOST_DESCRIBE_CLASS(StoreMoreOffersSeqRemoteData, (PaymentStep), (TopSeq, MidSeq, MainSeq, CoinSeq), (), ())
};

struct StoreMoreOffersRemoteConfig {
  static inline bool StoreMoreOffersActiveForPayers = true, StoreMoreOffersActiveForNonPayers = true;
  /// Also in the menu's shop.
  static inline bool StoreMoreOffersByMainMenu = true;
  /// Who has paid that much sees the largest packs first.
  static inline bool StoreDescendingPayerOrderActive = true;
  static inline int StoreDescendingPayerOrderMinIap = 19;
  static inline bool StoreMoreOffersUpsellDaysActive = true;
  /// In the place of assets/data/store_more_offers.json.
  static inline std::string StoreMoreOffersSeqJson;
  BOOST_DESCRIBE_CLASS(StoreMoreOffersRemoteConfig, (),
                       (StoreMoreOffersActiveForPayers, StoreMoreOffersActiveForNonPayers,
                        StoreMoreOffersByMainMenu, StoreDescendingPayerOrderActive, StoreDescendingPayerOrderMinIap,
                        StoreMoreOffersUpsellDaysActive, StoreMoreOffersSeqJson),
                       (), ())
};

struct StoreMoreOffersSaveData {
  static inline bool isInitialSequenceIndexSet = false;
  static inline int currentSequenceIndex = 0;
  static inline Engine::DateTime nextDownSellCheckDate = Engine::DateTime::Min;  // UTC
  BOOST_DESCRIBE_CLASS(StoreMoreOffersSaveData, (),
                       (isInitialSequenceIndexSet, currentSequenceIndex, nextDownSellCheckDate), (), ())
};

/// The store opens with a short list of what suits the player; a button shows the rest.
class StoreMoreOffersController {
 public:
  /// Looks anew at what was paid and when. The store does so before it shows anything.
  static void RefreshStoreMoreOffers();
  /// What was paid may lead to another sequence.
  static void OnPurchaseIAPProductSucceeded();

  static bool IsMoreOffersActive();
  /// In their order.
  static const std::vector<std::string>& CollapsedItemIds() { return collapsedItemIds; }
  static bool ShouldSortBundlesByDescendingPrice();

 private:
  using Sequences = std::vector<StoreMoreOffersSeqRemoteData>;
  static Sequences GetSequences();
  static void SetCollapsedItemIds(const Sequences& sequences);

  static inline std::vector<std::string> collapsedItemIds;
};

}  // namespace Game
