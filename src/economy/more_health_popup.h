#pragma once

#include <string>

#include "economy/hud/currency_panel_info.h"
#include "engine/core/task.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace Game {
struct RewardSignalMeta;
}

namespace UI {

class MoreHealthBannerOfferArea;
class SkipItWidget;

struct MoreHealthPopupProperties : WindowProperties {
  /// Who asks.
  std::string From;
  /// Hears at the end whether the player may play.
  Engine::Completion<bool> OnHealthEarned;
};

/// Lives for those who don't want to wait: all of them for coins, some for a ziri-za or an advertisement. Opens
/// only for players who lack lives, and goes by itself when they no longer do.
class MoreHealthPopup : public PopupBase<MoreHealthPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnCloseClicked() override;

 private:
  void OnPlayerHealthTimerTick(float secondsToNextLife);
  void OnConsumableEarnedGiven(const Game::RewardSignalMeta& meta);
  void ShowHealth();

  void OnRefillClicked();
  /// False when the player has too few coins.
  bool TrySpendAndRefill();
  void HandleSkipItRefillResult(bool success);

  Engine::Ref<Engine::Text> timer, currentHealthText, coinAmount, rewardedRefillAmount;
  Engine::Ref<CustomButton> refillButton;
  Engine::Ref<SkipItWidget> skipItRefillButton;
  Engine::Ref<MoreHealthBannerOfferArea> bannerOfferArea;
  /// Of the refill button: beside the other one, and alone.
  Engine::Vec2 refillButtonWidthRange;

  CurrencyPanelRequest currencyPanel;
  bool isDeclined = false;
  BOOST_DESCRIBE_CLASS(MoreHealthPopup, (PopupScreen), (), (),
                       (timer, currentHealthText, coinAmount, rewardedRefillAmount, refillButton,
                        skipItRefillButton, bannerOfferArea, refillButtonWidthRange))
};

/// Opens the popup for whoever asks for lives; who doesn't lack any may play at once.
class MoreHealthRequests : public Engine::Component {
 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(MoreHealthRequests, (), (), (), ())
};

}  // namespace UI
