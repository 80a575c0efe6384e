#pragma once

#include <boost/describe/class.hpp>
#include <optional>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/core/task.h"
#include "engine/graphics/patient_pictures.h"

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
  /// Fades away as soon as what stands behind it has its pictures.
  void Leave();

  BOOST_DESCRIBE_CLASS(LoadingScreen, (), (), (), (group, cover, scene, barFill, tip, helpButton, tipCount))

 protected:
  void OnCreate() override;
  void OnRectChanged() override { FillScreen(); }

 private:
  void OnUpdate() override;
  void FillScreen();
  void HideColor();
  Engine::Task<> WaitAndFade();

  Engine::Ref<Engine::CanvasGroup> group;
  /// Plain colour, until all of it can be shown at once.
  Engine::Ref<Engine::Object> cover;
  /// Grows with the window until it reaches from side to side.
  Engine::Ref<Engine::Object> scene;
  /// Its right edge is the progress.
  Engine::Ref<Engine::Object> barFill;
  Engine::Ref<Engine::Text> tip;
  Engine::Ref<Engine::Button> helpButton;
  /// Terms "Loading/Text1" and so on.
  int tipCount = 20;

  float progress = 0, shown = 0;
  /// The window shows something at once, and moves on while pictures are drawn.
  std::optional<Engine::PatientPictures> patient;
};

}  // namespace UI
