#pragma once

#include <boost/describe/class.hpp>
#include <string_view>

#include "app/game_types.h"

namespace Game {

/// What the catalogue praises a product for.
NAMED_ENUM(ProductOfferHighlight, None = 0, Best = 1, Pop = 2, Off = 3)

/// What a store item says of itself in the JSON text of its `dataInfo`.
struct StoreDataInfo {
  bool isSkipItUsingOverNoAds = false;
  int discountPercent = 0;
  ProductOfferHighlight offerHighlight = ProductOfferHighlight::None;
  BOOST_DESCRIBE_CLASS(StoreDataInfo, (), (isSkipItUsingOverNoAds, discountPercent, offerHighlight), (), ())
};

class StoreUtils {
 public:
  /// `None` and 0 for a product that isn't sold now or has nothing to say.
  static ProductOfferHighlight TryGetOfferHighlightFromDataInfo(std::string_view productId, int& discountPercent);
};

}  // namespace Game
