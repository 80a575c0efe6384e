#pragma once

#include <vector>

#include "economy/booster_config.h"
#include "economy/hud/currency_panel_info.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class SkipItWidget;

struct BuyBoosterPopupProperties : WindowProperties {
  BuyBoosterPopupProperties() = default;
  BuyBoosterPopupProperties(Game::GameBaseType type, Game::BoosterSpecs specs)
      : GameBaseType(type), BoosterSpecs(std::move(specs)) {}
  Game::GameBaseType GameBaseType = Game::GameBaseType::StoryBased;
  Game::BoosterSpecs BoosterSpecs;
};

/// For who wants a booster and has none: some for coins, fewer for an advertisement or a ziri-za. Inside a level it
/// is put to use at once.
class BuyBoosterPopup : public PopupBase<BuyBoosterPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  const Game::BoosterSpecs& Specs() const { return Properties().BoosterSpecs; }
  bool OwnsOne() const;
  bool HasPrice() const;
  bool HasRewardedOffer() const;
  void AllowCoins(bool to);

  void BuyWithCoins();
  /// False without the coins.
  bool TryBuyWithCoins();
  void HandleStoreResult();
  void HandleRewardedBuyResult(bool success, bool byAdvertisement);
  void GiveBooster(Game::BoosterType type, int amount);
  void PrepareBooster();

  std::vector<Engine::Ref<Engine::Image>> boosterImages;
  Engine::Ref<Engine::Text> descriptionItemLocalization;
  Engine::Ref<Engine::Object> buyBoosterWithRewarded;
  Engine::Ref<SkipItWidget> rewardedBuyButton;
  Engine::Ref<Engine::Text> boosterRewardAmountText;
  /// The small button stands beside the other offer, the big one alone.
  Engine::Ref<CustomButton> buyWithCoinsButton, bigBuyWithCoinsButton;
  Engine::Ref<Engine::Text> buyWithCoinsAmountText, bigBuyWithCoinsAmountText, buyWithCoinsRewardAmountText;

  /// For which one an advertisement is on its way. The popup may be open for another when it ends.
  Game::BoosterSpecs advertised;
  CurrencyPanelRequest currencyPanel;
  BOOST_DESCRIBE_CLASS(BuyBoosterPopup, (PopupScreen), (), (),
                       (boosterImages, descriptionItemLocalization, buyBoosterWithRewarded, rewardedBuyButton,
                        boosterRewardAmountText, buyWithCoinsButton, bigBuyWithCoinsButton, buyWithCoinsAmountText,
                        bigBuyWithCoinsAmountText, buyWithCoinsRewardAmountText))
};

/// Opens it for whoever asks.
class BuyBoosterRequests : public Engine::Component {
 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(BuyBoosterRequests, (), (), (), ())
};

}  // namespace UI
