#pragma once

#include "engine/motion/tween.h"
#include "ui/widgets/custom_button.h"

namespace Engine {
class Image;
}

namespace Game {
class IAPOfferManager;
}

namespace UI {

/// Opens an offer in the middle of a level, which stands still meanwhile. Its picture asks for attention
/// now and then, and rests while it is held.
class InGameOfferButton : public CustomButton {
 public:
  /// Seen only while there is something to buy.
  void Show();

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStateChanged(State before) override;
  void OnClicked() override;

  /// None before the game's scene is there.
  virtual Game::IAPOfferManager* Offer() const = 0;
  virtual void UpdateFloatingButton();

  Engine::Ref<Engine::Image> picture;

 private:
  void RestartAttention();

  Engine::Sequence attention;
  BOOST_DESCRIBE_CLASS(InGameOfferButton, (CustomButton), (), (picture), ())
};

/// The pack that fits the player.
class InGameMediumPackButton : public InGameOfferButton {
 protected:
  Game::IAPOfferManager* Offer() const override;
  void UpdateFloatingButton() override;
  BOOST_DESCRIBE_CLASS(InGameMediumPackButton, (InGameOfferButton), (), (), ())
};

/// The game without advertisements. Its template is `gameplay/no_ads_button`.
class InGameNoAdsButton : public InGameOfferButton {
 protected:
  Game::IAPOfferManager* Offer() const override;
  BOOST_DESCRIBE_CLASS(InGameNoAdsButton, (InGameOfferButton), (), (), ())
};

}  // namespace UI
