#pragma once

#include <boost/describe/class.hpp>
#include <string_view>

#include "economy/store/store_utils.h"
#include "engine/core/component.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

/// Says what speaks for an offer: "Best value", "Popular", "-40%". Hidden when nothing does.
class IAPOfferBadgeOff : public Engine::Component {
 public:
  /// Outside of seasons the badge belongs to the product alone.
  void InitializeBadge(std::string_view productId, Game::SeasonType season = Game::SeasonType::Default);
  void SetEnabled(bool shown);

 private:
  bool TryShow(Game::ProductOfferHighlight highlight, int percent);

  /// Hangs on a popup, and has the pictures of those.
  bool isTag = false;
  Engine::Ref<Engine::Text> offerBadgeText;
  Engine::Ref<Engine::Image> badgeImage;
  Engine::Ref<Engine::Object> badgeRoot;
  BOOST_DESCRIBE_CLASS(IAPOfferBadgeOff, (), (), (), (isTag, offerBadgeText, badgeImage, badgeRoot))
};

}  // namespace UI
