#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Engine {
class Button;
class CanvasGroup;
class Text;
}  // namespace Engine

namespace UI {

/// What stands before everything while the game starts: the name of the game, a bar, and something to read.
class LoadingScreen : public Engine::Component {
 public:
  /// From 0 to 1. The bar follows without jumps and never goes back.
  void SetProgress(float to);
  /// A way to write to us, for a start that hangs.
  void OfferHelp();
  /// Fades away.
  void Leave();

  BOOST_DESCRIBE_CLASS(LoadingScreen, (), (), (), (group, scene, barFill, tip, helpButton, tipCount))

 protected:
  void OnCreate() override;
  void OnRectChanged() override { FillWidth(); }

 private:
  void OnUpdate() override;
  void FillWidth();

  Engine::Ref<Engine::CanvasGroup> group;
  /// Grows with the window until it reaches from side to side.
  Engine::Ref<Engine::Object> scene;
  /// Its right edge is the progress.
  Engine::Ref<Engine::Object> barFill;
  Engine::Ref<Engine::Text> tip;
  Engine::Ref<Engine::Button> helpButton;
  /// Terms "Loading/Text1" and so on.
  int tipCount = 20;

  float progress = 0, shown = 0;
};

}  // namespace UI
