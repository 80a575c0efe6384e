#pragma once

#include "ui/frame/animated_info_popup.h"

namespace Engine {
class Text;
}

namespace UI {

/// What ziri-zas are good for.
class SkipItInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override;
  BOOST_DESCRIBE_CLASS(SkipItInfoPopup, (AnimatedInfoPopup), (), (), ())
};

/// How many wins in a row earn the multiplier.
class MultiplierBoosterWinStreakGiftInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Text> beatLevelsText;
  BOOST_DESCRIBE_CLASS(MultiplierBoosterWinStreakGiftInfoPopup, (AnimatedInfoPopup), (), (), (beatLevelsText))
};

/// What the extra heart takes, and how it is lost.
class ExtraLifeEventPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  Engine::Ref<Engine::Text> beatLevelsText, lossText;
  BOOST_DESCRIBE_CLASS(ExtraLifeEventPopup, (AnimatedInfoPopup), (), (), (beatLevelsText, lossText))
};

}  // namespace UI
