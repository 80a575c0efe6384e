/*
 * Puts prices on store buttons, and for a discounted product also the earlier price and a badge.
 * SetButtonPriceWithDiscount sets the normal price first and then gets one percentage, which
 * decides over both extras. The earlier price is computed from the current one, not read from the
 * store.
 */
#include "economy/store/iap_price_button.h"

#include <cmath>

#include "app/screen_id.h"
#include "economy/store/iap_offer_badge_off.h"
#include "economy/store/iap_offer_off_percents.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/widgets/ui_helper.h"

namespace UI {

using namespace Engine;

COMPONENT(IAPPriceButton)
COMPONENT(DiscountIAPPriceButton)

void IAPPriceButton::SetButtonPrice(float price, std::string_view currencyCode, bool isAvailable) {
  SetInteractable(isAvailable);
  SetDeliberate(true);
  if (Text* text = Label()) text->SetParameter("PRICE", UIHelper::GetPriceDisplayString(price, currencyCode));
}

// The label isn't touched: a price set before stays in its text until the caller changes it.
void IAPPriceButton::SetFree() {
  SetInteractable(true);
  SetDeliberate(false);
}

void DiscountIAPPriceButton::SetButtonPriceWithDiscount(std::string_view productId, float price,
                                                        std::string_view currencyCode, bool isAvailable,
                                                        Game::SeasonType seasonType) {
  SetButtonPrice(price, currencyCode, isAvailable);
  const bool wanted = IAPOfferBadgeRemoteConfig::IAPOfferBadgeActive && showDiscountOfferBadge;
  const int off = wanted ? IAPBadgeOfferDataHelper::GetOffPercentForProductId(productId) : 0;
  // 0 means no discount. The upper bound keeps 100 - off above zero, by which PriceBeforeDiscount
  // divides.
  const bool isReduced = off >= 1 && off <= 99;
  if (discountedPriceText) {
    // Switched both ways, because a button used again for another product would otherwise keep the
    // old product's earlier price.
    discountedPriceText->Self().SetActive(isReduced);
    if (isReduced)
      discountedPriceText->SetParameter(
          "PRICE", UIHelper::GetPriceDisplayString(PriceBeforeDiscount(price, off), currencyCode));
  }
  if (!discountBadge) return;
  if (isReduced)
    discountBadge->InitializeBadge(productId, seasonType);
  else
    discountBadge->SetEnabled(false);
}

// Rounds the full price to a whole number and puts the price's own ending back. 4.99 at 50: full
// is 9.98, rounded 10, and 4.99 - 5 adds -0.01, which gives 9.99. At 20 it is 6.2375, then 6, then
// 5.99. offPercent must be below 100.
float DiscountIAPPriceButton::PriceBeforeDiscount(float price, int offPercent) {
  const float full = 100.f / static_cast<float>(100 - offPercent) * price;
  // The sum is off by a hair at times, which would show: 32.989998.
  return std::round((price - std::ceil(price) + std::nearbyint(full)) * 100) / 100;
}

}  // namespace UI
