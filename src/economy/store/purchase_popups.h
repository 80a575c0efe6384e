#pragma once

#include <vector>

#include "engine/core/task.h"
#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"

namespace UI {

/// While the store asks the player and takes the money. It goes when the store has answered.
class StoreWaitingForPurchasePopup : public PopupBase<> {
 protected:
  void On_UIOpen() override;
  void On_UIClose() override { turning.Kill(); }

 private:
  Engine::Ref<Engine::Object> fx;
  Engine::Tween turning;
  BOOST_DESCRIBE_CLASS(StoreWaitingForPurchasePopup, (PopupScreen), (), (), (fx))
};

/// Says something about a purchase that came to nothing; the player goes on.
class PurchaseMessagePopup : public PopupBase<> {
 protected:
  void OnCreate() override;

 private:
  Engine::Ref<CustomButton> continueButton;
  BOOST_DESCRIBE_CLASS(PurchaseMessagePopup, (PopupScreen), (), (), (continueButton))
};

struct PurchaseCompletePopupProps : WindowProperties {
  explicit PurchaseCompletePopupProps(Engine::Completion<> closeAction = {})
      : CloseAction(std::move(closeAction)) {}
  /// Shows what was bought.
  Engine::Completion<> CloseAction;
};

/// It worked. What was bought is the player's already.
class PurchaseCompletedPopup : public PopupBase<PurchaseCompletePopupProps> {
 public:
  /// For another purchase, once the player has closed this one.
  void ThankLater(const Engine::Completion<>& closed) { waiting.push_back(closed); }

 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void OnCloseClicked() override;

 private:
  void ShowBought();

  std::vector<Engine::Completion<>> waiting;
  Engine::Ref<CustomButton> continueButton;
  Engine::Ref<Engine::Object> body, bought;
  /// With two rows of things, and what each further row needs. A pass holds nothing that could be shown.
  float height = 980, rowHeight = 200, heightWithoutThings = 540;
  /// The second for portraits and frames.
  Engine::Template rewardItem, wornItem;
  BOOST_DESCRIBE_CLASS(PurchaseCompletedPopup, (PopupScreen), (), (),
                       (continueButton, body, bought, height, rowHeight, heightWithoutThings, rewardItem, wornItem))
};

}  // namespace UI
