#pragma once

#include <functional>
#include <optional>

#include "app/ads/ad_requests.h"
#include "app/screen_id.h"
#include "economy/hud/currency_panel_info.h"
#include "ui/frame/popup_base.h"

namespace UI {

class QuitInsistUIController;

struct QuitLevelPopupProperties : WindowProperties {
  ScreenId From = ScreenId::None;
  /// What may come between the player's word and the end.
  std::optional<Game::InterstitialAdRequest> InterRequest;
  /// When the player has said so, and when the popup is gone after that.
  std::function<void()> OnQuitConfirmed, OnClose;
};

/// Asks whether the player really leaves the level, and says what that costs. The level stands still meanwhile.
class QuitLevelPopup : public PopupBase<QuitLevelPopupProperties> {
 public:
  void UI_Close() override;

 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void OnQuitButtonClicked();
  void OnInsistShow();
  void OnQuitConfirmed();
  /// The player first sees how the climb ends.
  void LoseWinStreak();
  void Finish();

  Engine::Ref<CustomButton> continueButton, quitButton;
  Engine::Ref<QuitInsistUIController> quitInsistUIController;
  CurrencyPanelRequest currencyPanel;
  /// The player has said so. What comes above the popup after that doesn't ask anew when it goes.
  bool isLeaving = false;
  BOOST_DESCRIBE_CLASS(QuitLevelPopup, (PopupScreen), (), (), (continueButton, quitButton, quitInsistUIController))
};

}  // namespace UI
