#pragma once

#include <string>

#include "engine/core/task.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace Game {
class IAPOfferManager;
enum class IAPOfferType;
}  // namespace Game

namespace UI {

class IAPOfferPopupRewardArea;
class IAPPriceButton;
class NoThanksButton;

struct IAPOfferPopupProperties : WindowProperties {
  /// The caller of a popup that nobody asked for.
  static constexpr const char* ByItself = "popup_enforcer";

  IAPOfferPopupProperties() = default;
  IAPOfferPopupProperties(std::string caller, Engine::Completion<bool> closed)
      : caller(std::move(caller)), closed(std::move(closed)) {}
  /// Who opened it.
  std::string caller;
  /// Hears once whether the offer was bought.
  Engine::Completion<bool> closed;
};

/// Where an offer is seen; `None` for one without a popup.
ScreenId PopupOf(Game::IAPOfferType offer);

/// The popup of an offer: shows what it is called and what it costs, and buys it. Declining is one tap, which has
/// to wait for a moment. Derive from `IAPOfferPopupBase<MyOffer>`.
class IAPOfferPopup : public PopupBase<IAPOfferPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  /// None before the game's scene is there.
  virtual Game::IAPOfferManager* Offer() const = 0;
  /// For analytics.
  virtual std::string GetScreenName() const;
  virtual void SetPriceButton();
  virtual void SetTitle();
  /// All that depends on what is sold now. It is called again when that changes.
  virtual void ShowOffer();

  Engine::Ref<IAPPriceButton> buyButton;

 private:
  /// While it waited for its turn the offer has ended, or was bought elsewhere.
  Engine::Task<> CloseSoon();
  void OnBuyClicked();
  void OnPurchaseResult(bool bought);
  void OnStoreInfoUpdated();

  Engine::Ref<Engine::Text> titleText;
  Engine::Ref<CustomButton> rejectButton;
  Engine::Ref<NoThanksButton> noThanksButton;
  bool isPurchased = false, isBuying = false;
  BOOST_DESCRIBE_CLASS(IAPOfferPopup, (PopupScreen), (), (buyButton), (titleText, rejectButton, noThanksButton))
};

template <class Manager>
class IAPOfferPopupBase : public IAPOfferPopup {
 protected:
  Game::IAPOfferManager* Offer() const override { return Manager::Instance(); }
};

/// Shows also what is in it. The popup grows with it.
class IAPOfferWithRewardsPopup : public IAPOfferPopup {
 protected:
  void ShowOffer() override;

  Engine::Ref<IAPOfferPopupRewardArea> rewardArea;

 private:
  /// Beside the picture, for portraits and frames; without it they are among the rest.
  Engine::Ref<IAPOfferPopupRewardArea> artworkRewardArea;
  Engine::Ref<Engine::Object> body;
  /// The popup's own, around one line of rewards.
  float heightForOneLine = 850;
  BOOST_DESCRIBE_CLASS(IAPOfferWithRewardsPopup, (IAPOfferPopup), (), (rewardArea),
                       (artworkRewardArea, body, heightForOneLine))
};

template <class Manager>
class IAPOfferWithRewardsPopupBase : public IAPOfferWithRewardsPopup {
 protected:
  Game::IAPOfferManager* Offer() const override { return Manager::Instance(); }
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::IAPOfferPopup>();
extern template const RecordType& RecordOf<UI::IAPOfferWithRewardsPopup>();
}  // namespace Engine
