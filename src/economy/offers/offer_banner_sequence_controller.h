#pragma once

#include <string>
#include <vector>

#include "economy/offers/payment_steps.h"
#include "engine/core/component.h"

namespace Game {

/// What players who have paid so much in all are offered under a lost level.
struct OfferBannerSeqRemoteData : PaymentStep {
  /// Products, separated by commas. Of each the first that can be bought is shown.
  std::string FirstSeq, SecondSeq, ThirdSeq;
  BOOST_DESCRIBE_CLASS(OfferBannerSeqRemoteData, (PaymentStep), (FirstSeq, SecondSeq, ThirdSeq), (), ())
};

struct OfferBannerRemoteConfig {
  /// Up to three offers out of the sequences, in the place of the usual two.
  static inline bool FailBannerOffersSequence = false;
  static inline bool FailBannerOffersUpsellDaysActive = true;
  /// In the place of assets/data/events/offer_banners.json.
  static inline std::string OfferBannerSeqJson;
  BOOST_DESCRIBE_CLASS(OfferBannerRemoteConfig, (),
                       (FailBannerOffersSequence, FailBannerOffersUpsellDaysActive, OfferBannerSeqJson), (), ())
};

struct OfferBannerSaveData {
  static inline bool isInitialSequenceIndexSet = false;
  static inline int currentSequenceIndex = 0;
  static inline Engine::DateTime nextDownSellCheckDate = Engine::DateTime::Min;  // UTC
  BOOST_DESCRIBE_CLASS(OfferBannerSaveData, (),
                       (isInitialSequenceIndexSet, currentSequenceIndex, nextDownSellCheckDate), (), ())
};

/// Keeps each player's place in the sequences of offers under a lost level.
class OfferBannerSequenceController : public Engine::Component {
 public:
  /// Up to three different products, chosen anew. `favor` is the favor that can be shown now, if any.
  static std::vector<std::string> TargetItemIds(const std::string& favor);

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(OfferBannerSequenceController, (), (), (), ())
};

}  // namespace Game
