#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/date_time.h"

namespace Game {

struct StoreSaveData {
  /// The offer that the menu showed last, and since when.
  static inline std::string lastMediumPackOfferType;
  static inline Engine::DateTime lastOfferTypeChangeDate = Engine::DateTime::Min;
  static inline float mostExpensiveProductPriceUserPurchased = -1;
  BOOST_DESCRIBE_CLASS(StoreSaveData, (),
                       (lastMediumPackOfferType, lastOfferTypeChangeDate, mostExpensiveProductPriceUserPurchased),
                       (), ())

  /// In the player's currency; -1 for who never paid.
  static float MostExpensiveProductPriceUserPurchased();
  /// A lower one changes nothing.
  static void OfferMostExpensiveProductPrice(float price);
};

}  // namespace Game
