/*
 * Turns the number into text and hands it to the translated text as parameter "0".
 */
#include "ui/widgets/discount_offer_display.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(DiscountOfferDisplay)

void DiscountOfferDisplay::UpdateVisual(int value) {
  localizationParamsManager->SetParameter("0", std::to_string(value));
}

}  // namespace UI
