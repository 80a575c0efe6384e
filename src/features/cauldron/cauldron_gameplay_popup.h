#pragma once

#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_gameplay_popup.h"

namespace UI {

/// The screen over the cauldron. At the end it says a few words, and a tap anywhere leaves.
class CauldronGameplayPopup : public MiniGameGameplayPopup {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void OnLevelHalt() override { completion.Kill(); }

 private:
  void PlaceTimer();
  void ShowCongratulation();
  void ShowWayOut(bool isFromLevelStart);

  Engine::Ref<MiniGameNotice> orderAlreadyTriedUIInfoAnimation;
  Engine::Ref<CustomButton> tapToContinueButton;
  Engine::Ref<Engine::Object> congratsText, tapToContinueText;

  Engine::Tween completion;
  BOOST_DESCRIBE_CLASS(CauldronGameplayPopup, (MiniGameGameplayPopup), (), (),
                       (orderAlreadyTriedUIInfoAnimation, tapToContinueButton, congratsText, tapToContinueText))
};

}  // namespace UI
