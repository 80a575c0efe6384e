#pragma once

#include "economy/store/store_ui_item.h"

namespace Engine {
class Text;
}

namespace UI {

class DiscountOfferDisplay;
class TimerWidget;

/// The weekend's pass in the store. It isn't bought here: its button shows what the weekend brings.
class AdventureOfferBundleItem : public AIAPStoreUIItem {
 public:
  bool IsVisible() const override;

 protected:
  void OnCreate() override;
  void UpdateVisuals(const SDK::StoreItemInfo& item) override;
  void OnBuyButtonClicked() override;

 private:
  Engine::Ref<DiscountOfferDisplay> discountOfferDisplay;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<Engine::Text> rewardText;
  BOOST_DESCRIBE_CLASS(AdventureOfferBundleItem, (AIAPStoreUIItem), (), (),
                       (discountOfferDisplay, timerWidget, rewardText))
};

/// The same among the offers of another popup, which hears whether it was bought.
class AdventureOfferBannerBundleItem : public AdventureOfferBundleItem {
 protected:
  void OnBuyButtonClicked() override;

 private:
  void OnPurchasedFromPopup(bool success);
  BOOST_DESCRIBE_CLASS(AdventureOfferBannerBundleItem, (AdventureOfferBundleItem), (), (), ())
};

}  // namespace UI
