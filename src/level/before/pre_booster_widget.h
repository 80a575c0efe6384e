#pragma once

#include <string>

#include "economy/booster_config.h"
#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class TimerWidget;

NAMED_ENUM(PreBoosterWidgetClickedStatus, None = 0, Locked = 1, Clicked = 2, UnClicked = 3)

/// A booster that may come along into a level.
class PreBoosterWidget : public Engine::Component {
 public:
  /// It became chosen, or the player wants one and has none.
  Engine::Event<Game::BoosterType> OnBoosterClicked;

  Game::BoosterType Booster() const { return booster; }
  /// What is tapped.
  Engine::Object& Tile() const;
  bool IsLocked() const { return isLocked; }
  PreBoosterWidgetClickedStatus Status() const { return status; }
  void SetBoosterSpecs(const Game::BoosterSpecs& to);
  void SetAmount(int to) { amount = to; }
  /// Forced: it comes along whether the player wants it or not.
  void Show(bool isForceSelected, bool isUnlimited);
  /// Something was bought above the popup: what the player chose stays chosen.
  void Refresh();

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool IsUnlimited() const;
  void SetStatus(PreBoosterWidgetClickedStatus to);
  void SetUnlockConditionText();
  void OnBoosterButtonClicked();
  void OnBuyBooster(Game::BoosterType bought);
  void OnInfiniteTimerEnd();

  Game::BoosterType booster = Game::BoosterType::None;
  Engine::Ref<CustomButton> boosterButton;
  Engine::SpriteRef unselectedBgSprite = nullptr, selectedBgSprite = nullptr;
  Engine::Ref<Engine::Image> bgImage;
  Engine::Ref<Engine::Object> lockedContainer, unlockedContainer, lockedIcon;
  Engine::Ref<Engine::Text> unlockConditionText, amountText;
  Engine::Ref<Engine::Object> plus, checkMark, infinite;
  Engine::Ref<TimerWidget> infiniteTimerWidget;

  PreBoosterWidgetClickedStatus status = PreBoosterWidgetClickedStatus::None;
  Game::BoosterSpecs specs;
  int amount = 0;
  bool isLocked = true, isForceSelected = false;
  Engine::Tween lockAnimation;
  BOOST_DESCRIBE_CLASS(PreBoosterWidget, (), (), (),
                       (booster, boosterButton, unselectedBgSprite, selectedBgSprite, bgImage, lockedContainer,
                        unlockedContainer, lockedIcon, unlockConditionText, amountText, plus, checkMark, infinite,
                        infiniteTimerWidget))
};

}  // namespace UI
