/*
 * Decides whether an offer has a badge, then sets its text and picture. The highlight and percent
 * come from the product's store data; TryShow turns them into a text or refuses, and a refusal
 * hides the root and leaves the picture as it was.
 */
#include "economy/store/iap_offer_badge_off.h"

#include "economy/store/iap_offer_off_percents.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

using Game::ProductOfferHighlight;

COMPONENT(IAPOfferBadgeOff)

void IAPOfferBadgeOff::InitializeBadge(std::string_view productId, Game::SeasonType season) {
  if (!IAPOfferBadgeRemoteConfig::IAPOfferBadgeActive) return SetEnabled(false);
  int percent;
  const ProductOfferHighlight highlight = Game::StoreUtils::TryGetOfferHighlightFromDataInfo(productId, percent);
  const bool shown = TryShow(highlight, percent);
  SetEnabled(shown);
  if (shown && badgeImage)
    badgeImage->SetSprite(IAPBadgeOfferDataHelper::GetBadgeVisualForProductId(productId, highlight, season, isTag));
}

void IAPOfferBadgeOff::SetEnabled(bool shown) {
  if (badgeRoot) badgeRoot->SetActive(shown);
}

bool IAPOfferBadgeOff::TryShow(ProductOfferHighlight highlight, int percent) {
  const std::string term = IAPBadgeOfferDataHelper::GetLocalizationTerm(highlight);
  // Only a discount depends on the percent: Off with 0 is hidden, Off with 40 puts 40 into the
  // text, and other highlights just need a term.
  if (term.empty() || (highlight == ProductOfferHighlight::Off && percent < 1)) return false;
  if (offerBadgeText) offerBadgeText->SetTerm(term, {{"PERCENT", std::to_string(percent)}});
  return true;
}

}  // namespace UI
