#pragma once

#include "app/game_types.h"
#include "economy/store/store_ui_item.h"
#include "engine/data/ordered_map.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class BundleRewardArea;
class IAPOfferBadgeOff;
class TimerWidget;

/// Several things for one price. Larger bundles have a larger template.
class BundleItem : public AIAPStoreUIItem {
 protected:
  void UpdateVisuals(const SDK::StoreItemInfo& item) override;
  void ShowTheme(std::string_view key);

  Engine::Ref<Engine::Text> titleText;
  Engine::Ref<IAPOfferBadgeOff> bundleBadge;

 private:
  /// Under a popup: on a card of the theme's colour, in the place of a ribbon.
  bool isBanner = false;
  Engine::Ref<BundleRewardArea> bundleRewardArea;
  Engine::Ref<Engine::Image> bundleBackground, artworkImage;
  BOOST_DESCRIBE_CLASS(BundleItem, (AIAPStoreUIItem), (), (titleText, bundleBadge),
                       (isBanner, bundleRewardArea, bundleBackground, artworkImage))
};

/// The season's pack, while it can be bought. It has a look and a name of each season.
class SeasonalBundleItem : public BundleItem {
 public:
  bool IsVisible() const override;

 protected:
  void UpdateVisuals(const SDK::StoreItemInfo& item) override;

 private:
  /// What belongs to one season alone.
  Engine::OrderedMap<Game::SeasonType, Engine::Ref<Engine::Object>> seasonParts;
  /// Until the season is over.
  Engine::Ref<TimerWidget> timerWidget;
  BOOST_DESCRIBE_CLASS(SeasonalBundleItem, (BundleItem), (), (), (seasonParts, timerWidget))
};

/// Ends advertisements; only for players who see any.
class NoAdsBundleItem : public AIAPStoreUIItem {
 public:
  bool IsVisible() const override;

 protected:
  void UpdateVisuals(const SDK::StoreItemInfo& item) override;

 private:
  Engine::Ref<Engine::Text> title, description, goldAmount;
  Engine::Ref<Engine::Object> gold;
  BOOST_DESCRIBE_CLASS(NoAdsBundleItem, (AIAPStoreUIItem), (), (), (title, description, goldAmount, gold))
};

/// So much of one thing. The further down it stands in its section, the more its picture shows.
class LineItem : public AIAPStoreUIItem {
 protected:
  void UpdateVisuals(const SDK::StoreItemInfo& item) override;
  void OnSectionIndexChanged() override;

 private:
  Engine::Ref<Engine::Text> rewardText;
  Engine::Ref<Engine::Image> artwork;
  BOOST_DESCRIBE_CLASS(LineItem, (AIAPStoreUIItem), (), (), (rewardText, artwork))
};

/// A small gift for an advertisement.
class CoinRewardStoreItem : public ARewardedStoreUIItem {
 protected:
  void UpdateVisuals(const SDK::StoreItemInfo& item) override;

 private:
  Engine::Ref<Engine::Text> rewardAmountText;
  BOOST_DESCRIBE_CLASS(CoinRewardStoreItem, (ARewardedStoreUIItem), (), (), (rewardAmountText))
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::BundleItem>();
}  // namespace Engine
