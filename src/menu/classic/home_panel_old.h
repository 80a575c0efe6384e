#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

class CustomButton;
class CustomButtonWithText;

/// An earlier home panel, on which the whole classic family of buttons stands. The debug panel lays it over
/// today's, so that the two can be compared. Its play button only names the level.
class HomePanelOld : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  Engine::Ref<CustomButton> shareButton;
  Engine::Ref<CustomButtonWithText> playButton;
  BOOST_DESCRIBE_CLASS(HomePanelOld, (), (), (), (shareButton, playButton))
};

}  // namespace UI
