#pragma once

#include "features/adventure_offer/adventure_offer_data.h"

namespace Game {

/// Chooses the size of the pass for a player, by what they have paid and how long ago that was.
class AdventureOfferHelper {
 public:
  /// For the weekend that `AdventureOfferSaveData::EndDate` ends.
  static AdventureOfferType DecideAdventureOfferType(const AdventureOfferSettingsDictionary& settings,
                                                     AdventureOfferType current);

 private:
  static AdventureOfferType GetAdventureOfferTypeForTotalPayment(const AdventureOfferSettingsDictionary& settings,
                                                                 int totalPayment);
  static AdventureOfferType GetAvailableBelowOfferType(const AdventureOfferSettingsDictionary& settings,
                                                       AdventureOfferType current);
  static bool IsAdventureOfferTypeAvailable(AdventureOfferType type);
  static bool HasAvailableStock(const AdventureOfferSettings& settings);
};

/// From Friday to Monday, 08:00 UTC.
struct AdventureOfferWindow {
  static bool IsInActiveWindow(Engine::DateTime utc);
  static Engine::DateTime GetCurrentWindowEndTime(Engine::DateTime utc);
  static Engine::DateTime GetNextStartDateTime(Engine::DateTime utc);
};

}  // namespace Game
