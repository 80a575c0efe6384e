#pragma once

#include "ui/frame/animated_info_popup.h"

namespace Engine {
class Text;
}

namespace UI {

/// How many wins in a row earn the multiplier.
class MultiplierBoosterWinStreakGiftInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Text> beatLevelsText;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterWinStreakGiftInfoPopup, (AnimatedInfoPopup), (), (), (beatLevelsText))
};

}  // namespace UI
