/*
 * Answers three questions about the badge of a store offer: how many percent off, which sprite,
 * and which localization term. Sprites and terms come from one data asset, the percentage from
 * StoreUtils, yet without the asset the answers are 0, null and empty. The asset pointer is the
 * sole state kept between calls, so the order of calls doesn't matter.
 */
#include "economy/store/iap_offer_off_percents.h"

#include "app/app_log.h"
#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace UI {

using namespace Engine;
using Game::ProductOfferHighlight;

DATA_ASSET(IAPOfferOffPercents)
REMOTE_CLASS(IAPOfferBadgeRemoteConfig)

namespace {

// The search runs once, at the first call, and its result stays for the whole run, a null one too.
// The asset has to be findable by then.
const IAPOfferOffPercents* Data() {
  static const auto* data = FindAsset<IAPOfferOffPercents>("iap_offer_off_percent_values");
  return data;
}

}  // namespace

int IAPBadgeOfferDataHelper::GetOffPercentForProductId(std::string_view productId) {
  if (!Data()) return 0;
  int percent = 0;
  // The number counts just with the Off highlight. For a product marked Best or Pop the result is
  // 0 and a warning, whatever was written to percent.
  if (Game::StoreUtils::TryGetOfferHighlightFromDataInfo(productId, percent) == ProductOfferHighlight::Off)
    return percent;
  Game::AppLog::Warning(Format("Off percent value for product id {0} not found, returning 0", productId),
                        "GetOffPercentForProductId");
  return 0;
}

SpriteRef IAPBadgeOfferDataHelper::GetBadgeVisualForProductId(std::string_view productId,
                                                              ProductOfferHighlight highlight,
                                                              Game::SeasonType season, bool isPopup) {
  if (!Data()) return nullptr;
  const std::string seasonName(NameOf(season));
  // Outside the Default season the season's name replaces the product id, so products share one
  // seasonal sprite. The key is a view into seasonName, which therefore has to stay a named local.
  const std::string_view key = season == Game::SeasonType::Default ? productId : seasonName;
  const auto& own =
      isPopup ? Data()->iapPopupOfferBadgeVisualsPerProductId : Data()->iapBundleOfferBadgeVisualsPerProductId;
  if (const SpriteRef* found = own.Find(key)) return *found;
  Game::AppLog::Warning(Format("Badge Sprite for product id {0} and season {1} not found", productId, seasonName),
                        "GetBadgeVisualForProductId");
  // The fallback goes by highlight alone and is the same for popups and bundles.
  return Data()->offerHighlightTagDefaultBadgeVisuals.Get(highlight);
}

std::string IAPBadgeOfferDataHelper::GetLocalizationTerm(ProductOfferHighlight highlight) {
  if (!Data()) return {};
  switch (highlight) {
    case ProductOfferHighlight::Best:
      return Data()->bestValueLocalizationTerm;
    case ProductOfferHighlight::Pop:
      return Data()->popularValueLocalizationTerm;
    case ProductOfferHighlight::Off:
      return Data()->percentageOffLocalizationTerm;
    default:
      return {};
  }
}

}  // namespace UI
