#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "app/game_types.h"
#include "economy/store/store_utils.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"

namespace UI {

/// How the badges of offers look and what they say: assets/data/iap_offer_off_percent_values.json.
struct IAPOfferOffPercents {
  using Sprites = Engine::OrderedMap<std::string, Engine::SpriteRef>;

  /// By product id or by the season's name; tags hang on popups, the others on bundles.
  Sprites iapBundleOfferBadgeVisualsPerProductId, iapPopupOfferBadgeVisualsPerProductId;
  Engine::OrderedMap<Game::ProductOfferHighlight, Engine::SpriteRef> offerHighlightTagDefaultBadgeVisuals;
  std::string bestValueLocalizationTerm, popularValueLocalizationTerm;
  /// With "PERCENT".
  std::string percentageOffLocalizationTerm;
  BOOST_DESCRIBE_CLASS(IAPOfferOffPercents, (),
                       (iapBundleOfferBadgeVisualsPerProductId, iapPopupOfferBadgeVisualsPerProductId,
                        offerHighlightTagDefaultBadgeVisuals, bestValueLocalizationTerm,
                        popularValueLocalizationTerm, percentageOffLocalizationTerm),
                       (), ())
};

struct IAPOfferBadgeRemoteConfig {
  /// Badges and prices before the discount are shown at all.
  static inline bool IAPOfferBadgeActive = false;
  BOOST_DESCRIBE_CLASS(IAPOfferBadgeRemoteConfig, (), (IAPOfferBadgeActive), (), ())
};

class IAPBadgeOfferDataHelper {
 public:
  /// 0 for a product without a discount.
  static int GetOffPercentForProductId(std::string_view productId);
  static Engine::SpriteRef GetBadgeVisualForProductId(std::string_view productId,
                                                      Game::ProductOfferHighlight highlight,
                                                      Game::SeasonType season, bool isPopup);
  /// Empty when there is nothing to say.
  static std::string GetLocalizationTerm(Game::ProductOfferHighlight highlight);
};

}  // namespace UI
