#pragma once

#include <optional>

#include "economy/hud/currency_panel_info.h"
#include "economy/rv_usage_data.h"
#include "engine/motion/tween.h"
#include "level/core/play_on_config.h"
#include "level/level_popup_properties.h"
#include "level/lost/quit_insist.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class CanvasGroup;
class Text;
}  // namespace Engine

namespace UI {

class FinishFailBannerOfferArea;
class PlayOnButton;
class PlayOnRewardArea;
class SkipItWidget;

/// The words for one way to lose.
struct TextLocInfo {
  std::string titleLocStr, descriptionLocStr;
  BOOST_DESCRIBE_CLASS(TextLocInfo, (), (titleLocStr, descriptionLocStr), (), ())
};

/// The level is lost, unless the player goes on with it: for coins, for an advertisement or a ziri-za. Who declines
/// is told what that costs, and then the level is lost for good.
class CommonFinishFailPopup : public PopupBase<CommonFinishFailPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  enum class Stage { Open, Accepted, Declined };

  ScreenId CurrentScreenId() const { return Properties().screenId; }
  const Game::IPlayOnConfigProvider& Provider() const { return *Properties().configProvider; }
  Game::RvUsageData Usage() const;
  bool CanShowRv() const;
  bool IsPremiumWorthIt() const;
  void ShowOffers();

  void OnCoinClicked() { BuyContinue(false); }
  void OnPremiumClicked() { BuyContinue(true); }
  void BuyContinue(bool premium);
  void OnSkipItResult(bool success, bool isRewarded);
  void OnOfferPurchased(const std::string& productId);
  void KeepPlaying(Game::LevelProgress reason, const Game::PlayOnOfferDisplayData& offer);

  void OnNoThanksClicked();
  void OnInsistShow();
  void OnQuitConfirmed();
  void OnClose();
  void SetButtonsInteractable(bool to);

  Engine::Ref<PlayOnButton> playOnButton, premiumPlayOnButton;
  Engine::Ref<SkipItWidget> playOnSkipItWidget;
  /// What the coins buy; with a premium offer beside it, both.
  Engine::Ref<PlayOnRewardArea> playOnRewardArea, defaultPanel, premiumPanel;
  /// On the advertisement's button, where that gives something else.
  Engine::Ref<PlayOnRewardArea> rvRewardArea;
  Engine::Ref<Engine::Object> playOnAlternativeRewardArea;
  Engine::Ref<Engine::CanvasGroup> buttonArea, offers, noThanksCanvasGroup;
  Engine::Ref<CustomButton> noThanksButton;
  Engine::Ref<QuitInsistUIController> quitInsistUIController;
  Engine::Ref<FinishFailBannerOfferArea> bannerOfferArea;
  Engine::Ref<Engine::Text> titleLocalize, descriptionLocalize;
  TextLocInfo lifeFailTextLocInfo, timeoutFailTextLocInfo;

  Game::PlayOnOfferDisplayData defaultOffer, rvOffer, premiumOffer;
  bool isPremiumFirstFail = false;
  Stage stage = Stage::Open;
  CurrencyPanelRequest currencyPanel;
  Engine::Tween noThanksFade;
  BOOST_DESCRIBE_CLASS(CommonFinishFailPopup, (PopupScreen), (), (),
                       (playOnButton, premiumPlayOnButton, playOnSkipItWidget, playOnRewardArea, defaultPanel,
                        premiumPanel, rvRewardArea, playOnAlternativeRewardArea, buttonArea, offers,
                        noThanksCanvasGroup, noThanksButton, quitInsistUIController, bannerOfferArea, titleLocalize,
                        descriptionLocalize, lifeFailTextLocInfo, timeoutFailTextLocInfo))
};

}  // namespace UI
