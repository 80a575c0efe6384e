#pragma once

#include "ui/frame/animated_info_popup.h"

namespace Engine {
class Text;
}

namespace UI {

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
