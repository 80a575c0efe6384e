#pragma once

#include <concepts>

#include "app/diff_info.h"
#include "economy/hud/currency_panel_info.h"
#include "level/level_popup_properties.h"
#include "ui/frame/popup_base.h"

namespace UI {

class LevelSuccessBannerOfferArea;
class SkipItWidget;

/// What all popups after a won level share: the coins are taken as they are, or multiplied for an advertisement,
/// and that choice leads on to the next level or home. The first choice counts, whatever else arrives later.
class LevelSuccessScreen : public PopupScreen {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() final;
  void On_UIClose() override;
  void OnCloseClicked() override;

  /// Once for each win. When a popup above this one goes, everything stands as the player left it.
  virtual void ShowWin();

  virtual int RewardedMultiplier() const = 0;
  virtual Game::DiffInfo RewardedDiffInfo() const = 0;
  /// After this level the menu comes next.
  virtual bool IsForcedToRedirectHome() const = 0;
  virtual bool HasOffers() const { return true; }
  /// The reward was taken.
  virtual void Leave(bool fromRewarded);
  virtual void SetInteractableStateOfButtons(bool to);

  void GoBackHomeAfterInter();
  void GoHome();
  void GoToNextLevel();

  Engine::Ref<SkipItWidget> rewardedButton;
  Engine::Ref<CustomButton> continueButton;
  /// Holds both.
  Engine::Ref<Engine::Object> rvButtonHub;
  Engine::Ref<LevelSuccessBannerOfferArea> bannerOfferArea;

 private:
  /// False when a choice was made before.
  bool Take(int times, bool isRewarded = false);
  void OnContinueLevelClicked();
  void HandleRewardedAdResult(bool success);

  bool taken = false;
  CurrencyPanelRequest currencyPanel;
  BOOST_DESCRIBE_CLASS(LevelSuccessScreen, (PopupScreen), (),
                       (rewardedButton, continueButton, rvButtonHub, bannerOfferArea), ())
};

template <std::derived_from<ALevelSuccessProperties> T>
class ALevelSuccessPopup : public AWindowController<T, LevelSuccessScreen> {};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::LevelSuccessScreen>();
}  // namespace Engine
