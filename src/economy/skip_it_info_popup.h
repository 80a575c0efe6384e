#pragma once

#include "ui/frame/animated_info_popup.h"

namespace UI {

/// What ziri-zas are good for.
class SkipItInfoPopup : public AnimatedInfoPopup {
 protected:
  void On_UIOpen() override;
  BOOST_DESCRIBE_CLASS(SkipItInfoPopup, (AnimatedInfoPopup), (), (), ())
};

}  // namespace UI
