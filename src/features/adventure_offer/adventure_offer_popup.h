#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/data/template.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class ScrollRect;
class Text;
}  // namespace Engine

namespace UI {

class AdventureOfferStepItem;
class DiscountOfferDisplay;
class IAPPriceButton;
class TimerWidget;

struct AdventureOfferPopupProperties : WindowProperties {
  AdventureOfferPopupProperties() = default;
  AdventureOfferPopupProperties(bool isActivatedFromBannerOffer, std::function<void(bool)> onPurchased,
                                std::string screenName)
      : IsActivatedFromBannerOffer(isActivatedFromBannerOffer),
        OnPurchased(std::move(onPurchased)),
        ScreenName(std::move(screenName)) {}

  /// It closes once the pass is bought, and comes back on the menu.
  bool IsActivatedFromBannerOffer = false;
  std::function<void(bool)> OnPurchased;
  /// Where the player comes from; empty: the popup itself.
  std::string ScreenName;
};

/// The weekend: what was won, what it brings, and the pass.
class AdventureOfferPopup : public PopupBase<AdventureOfferPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void OnRectChanged() override { Fit(); }

 private:
  void UpdateVisual();
  void UpdatePass();
  /// The popup ends with its last row, where all of them have room.
  void Fit();
  void OnIAPPriceButtonClicked();
  void OnPurchaseResult(bool success);
  void PlayUnlockAnimation();
  /// To the last one that was reached; with the pass to the first that can be taken, which else might hide above.
  void ScrollToStep();

  Engine::Ref<IAPPriceButton> iapPriceButton;
  Engine::Ref<Engine::ScrollRect> scrollRect;
  Engine::Ref<Engine::Object> body, adventureOfferStepItemParent, passArea, rewardLayer;
  Engine::Template stepItem;
  Engine::Ref<DiscountOfferDisplay> discountOfferDisplay;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<Engine::Text> descriptionText, winsText;

  std::vector<Engine::Ref<AdventureOfferStepItem>> adventureOfferStepItems;
  BOOST_DESCRIBE_CLASS(AdventureOfferPopup, (PopupScreen), (), (),
                       (iapPriceButton, scrollRect, body, adventureOfferStepItemParent, passArea, rewardLayer,
                        stepItem, discountOfferDisplay, timerWidget, descriptionText, winsText))
};

}  // namespace UI
