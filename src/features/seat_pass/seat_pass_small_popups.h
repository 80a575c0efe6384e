/*
 * Declares the three popups and the data that the offer popup is opened with. The references to
 * their parts are private and listed in BOOST_DESCRIBE_CLASS, which makes them known by name, so a
 * part that is added or renamed has to be changed in that list too. Only the offer popup takes
 * properties of its own; the other two show what the saved state and the manager tell them.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButtonWithText;
class IAPPriceButton;
class ProfileFrame;
class ProfileName;
class TimerWidget;

/// Opens a season; or ends one, and gives what the player hasn't taken.
class SeatPassJoinPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  // Overridden because closing must not skip the collecting: with gifts left it does what the
  // button does.
  void OnCloseClicked() override;

 private:
  void OnContinueClicked();

  Engine::Ref<CustomButtonWithText> continueButton;
  Engine::Ref<Engine::Text> titleText, infoText;
  Engine::Ref<TimerWidget> timerWidget;
  BOOST_DESCRIBE_CLASS(SeatPassJoinPopup, (PopupScreen), (), (), (continueButton, titleText, infoText, timerWidget))
};

struct SeatPassIAPOfferPopupProperties : WindowProperties {
  std::string placement;
  bool isActivatedFromBannerOffer = false;

  // Has to be asked for, since the constructor below would otherwise take the default one away.
  SeatPassIAPOfferPopupProperties() = default;
  SeatPassIAPOfferPopupProperties(std::string placement, bool fromBanner)
      : placement(std::move(placement)), isActivatedFromBannerOffer(fromBanner) {}
};

/// Sells the golden pass, plain or with two stages.
class SeatPassIAPOfferPopup : public PopupBase<SeatPassIAPOfferPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  // Runs on opening and again on each price update, so it sets the whole state of both buttons
  // every time.
  void ShowPrices();
  // Closes the popup first, then hands the product on with the properties that the popup was
  // opened with.
  void Buy(const std::string& productId);

  Engine::Ref<IAPPriceButton> goldPassButton, ultimateGoldPassButton;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<ProfileFrame> profile;
  Engine::Ref<ProfileName> playerName;
  /// What the pass adds where lives are counted.
  std::vector<Engine::Ref<Engine::Object>> ticketParents;
  Engine::Ref<Engine::Object> stageParent, goldParent;
  Engine::Ref<Engine::Text> goldAmountText, stagesText;
  BOOST_DESCRIBE_CLASS(SeatPassIAPOfferPopup, (PopupScreen), (), (),
                       (goldPassButton, ultimateGoldPassButton, timerWidget, profile, playerName, ticketParents,
                        stageParent, goldParent, goldAmountText, stagesText))
};

/// The pass was bought: the player in the golden frame.
class SeatPassRewardPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  Engine::Ref<CustomButtonWithText> tapToContinueButton;
  Engine::Ref<ProfileName> profileName;
  Engine::Ref<ProfileFrame> profileFrame;
  /// `ticketParent`: more lives.
  Engine::Ref<Engine::Object> goldReward, ticketParent;
  Engine::Ref<Engine::Text> goldAmountText;
  BOOST_DESCRIBE_CLASS(SeatPassRewardPopup, (PopupScreen), (), (),
                       (tapToContinueButton, profileName, profileFrame, goldReward, ticketParent, goldAmountText))
};

}  // namespace UI
