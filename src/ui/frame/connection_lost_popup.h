#pragma once

#include "ui/frame/popup_base.h"

namespace UI {

class CountdownTextWidget;

struct ConnectionLostPopupProperties : WindowProperties {
  explicit ConnectionLostPopupProperties(float remainingTime = 10) : ConnectionCheckRemainingTime(remainingTime) {}
  /// Seconds between two looks for a connection.
  float ConnectionCheckRemainingTime;
};

/// Stays until the device has a connection again. It looks by itself now and then, and when the player asks.
class ConnectionLostPopup : public PopupBase<ConnectionLostPopupProperties> {
 protected:
  void OnStart() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void StartCountdown();
  void OnCountdownFinished();
  void CheckConnection();
  void CheckConnectionCompleted(bool isConnected);

  Engine::Ref<CustomButton> checkAgainButton;
  Engine::Ref<CountdownTextWidget> timerWidget;
  BOOST_DESCRIBE_CLASS(ConnectionLostPopup, (PopupScreen), (), (), (checkAgainButton, timerWidget))
};

}  // namespace UI
