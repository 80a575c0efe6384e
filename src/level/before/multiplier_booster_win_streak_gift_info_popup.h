#pragma once

#include "ui/frame/animated_info_popup.h"

namespace Engine {
class Text;
}

namespace UI {

/// How many wins in a row earn the multiplier; where it is given for a time, that it runs.
class MultiplierBoosterWinStreakGiftInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Text> title, beatLevelsText, lossText;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterWinStreakGiftInfoPopup, (AnimatedInfoPopup), (), (),
                       (title, beatLevelsText, lossText))
};

}  // namespace UI
