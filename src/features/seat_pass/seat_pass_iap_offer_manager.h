#pragma once

#include <string>

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "menu/support/promotion_receiver.h"

namespace Game {

/// Sells the golden pass, and gives what it brings: the frame, the golden side of the season, and with the ultimate
/// one two stages or coins. All of that stands in the same write as the purchase.
class SeatPassIAPOfferManager : public Engine::Component, public IManager, public IPromotionReceiver {
 public:
  static constexpr const char *OfferGoldProductId = "seat_pass_golden",
                              *OfferUltimateGoldProductId = "seat_pass_ultimate";

  static bool Purchasable();
  /// A banner shows by itself that it worked, and what comes next.
  void Purchase(const std::string& productId, const std::string& placement, bool fromBanner);
  /// With a code.
  void OnSeatPassPromoReceived(const std::string& productId);
  bool TakePromotion(std::string_view key, const std::string& value) override;

  void OnRemoteConfigLoaded() override;

 protected:
  void OnCreate() override;

 private:
  static void Grant(const std::string& productId, std::string reasonId);
  void LeadOn();
  BOOST_DESCRIBE_CLASS(SeatPassIAPOfferManager, (), (), (), ())
};

}  // namespace Game
