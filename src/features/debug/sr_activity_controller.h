#pragma once

#include <boost/describe/class.hpp>

#include "app/ads/without_banner.h"
#include "engine/core/component.h"

namespace UI {

class CustomButton;
class DebugPanel;

/// The way into the debug panel: a small button above everything, in a game that was started with `--debug`. While
/// the panel is open the game's time stands still.
class SRActivityController : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void ChangeVisibility(bool isOpen);

  Engine::Ref<CustomButton> openButton, closeButton;
  Engine::Ref<DebugPanel> panel;
  Game::WithoutBanner withoutBanner;
  BOOST_DESCRIBE_CLASS(SRActivityController, (), (), (), (openButton, closeButton, panel))
};

}  // namespace UI
