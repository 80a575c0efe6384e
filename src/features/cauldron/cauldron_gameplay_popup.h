#pragma once

#include "features/mini_games/mini_game_gameplay_popup.h"

namespace UI {

class MiniGameFarewell;

/// The screen over the cauldron. At the end it says a few words, and a tap anywhere leaves.
class CauldronGameplayPopup : public MiniGameGameplayPopup {
 protected:
  void OnCreate() override;
  void OnRectChanged() override;
  void On_UIOpen() override;
  void OnLevelHalt() override;

 private:
  void ShowWayOut(bool isFromLevelStart);

  Engine::Ref<MiniGameNotice> orderAlreadyTriedUIInfoAnimation;
  Engine::Ref<MiniGameFarewell> farewell;
  BOOST_DESCRIBE_CLASS(CauldronGameplayPopup, (MiniGameGameplayPopup), (), (),
                       (orderAlreadyTriedUIInfoAnimation, farewell))
};

}  // namespace UI
