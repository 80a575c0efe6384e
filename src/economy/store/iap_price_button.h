#pragma once

#include <boost/describe/class.hpp>
#include <string_view>

#include "app/game_types.h"
#include "ui/widgets/custom_button.h"

namespace UI {

class IAPOfferBadgeOff;

/// Shows what something costs, where its text says "PRICE". It buys nothing.
class IAPPriceButton : public CustomButtonWithText {
 public:
  void SetButtonPrice(float price, std::string_view currencyCode, bool isAvailable);
  /// What it gives costs nothing now.
  void SetFree();

  BOOST_DESCRIBE_CLASS(IAPPriceButton, (CustomButtonWithText), (), (), ())
};

/// Shows also what it cost before the discount, and why it is a good offer.
class DiscountIAPPriceButton : public IAPPriceButton {
 public:
  void SetButtonPriceWithDiscount(std::string_view productId, float price, std::string_view currencyCode,
                                  bool isAvailable, Game::SeasonType seasonType = Game::SeasonType::Default);

  /// With the same end as the price: 9.99 for 4.99 at 50 % off.
  static float PriceBeforeDiscount(float price, int offPercent);

 private:
  bool showDiscountOfferBadge = true;
  Engine::Ref<Engine::Text> discountedPriceText;
  Engine::Ref<IAPOfferBadgeOff> discountBadge;
  BOOST_DESCRIBE_CLASS(DiscountIAPPriceButton, (IAPPriceButton), (), (),
                       (showDiscountOfferBadge, discountedPriceText, discountBadge))
};

}  // namespace UI
