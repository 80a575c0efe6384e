#pragma once

#include "economy/store/store_items.h"

namespace UI {

class TimerWidget;

/// A favor that runs, and for how long it does; in the store and under popups. When it ends it shrinks away.
class FavorOfferBundleItem : public BundleItem {
 public:
  bool IsVisible() const override;

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void UpdateVisuals(const SDK::StoreItemInfo& item) override;
  void OnBuyButtonClicked() override;

 private:
  void OnFavorEnds(const std::string& productId);

  Engine::Ref<TimerWidget> countdownTimerWidget;
  /// Shrinks to nothing, after the card in it.
  Engine::Ref<Engine::Object> bundleItemContainer, bundleCard;
  Engine::Vec2 fullSize;
  Engine::Tween leaving;
  BOOST_DESCRIBE_CLASS(FavorOfferBundleItem, (BundleItem), (), (),
                       (countdownTimerWidget, bundleItemContainer, bundleCard))
};

}  // namespace UI
