#pragma once

#include "engine/core/task.h"
#include "ui/frame/screen.h"

namespace UI {

/// A loading screen that ends the start by itself, for builds that show it in the place of the start-up scene's.
/// The game itself doesn't use it.
class LoadingWindow : public AWindowController<> {
 protected:
  void On_UIOpen() override;
  void On_UIClose() override { waiting.Stop(); }

 private:
  Engine::Task<> WaitForStart();

  /// It stands at least so long, and then waits at most so much longer for remote values.
  float loadingDuration = 3, extendedDuration = 3;
  Engine::Routine waiting;
  BOOST_DESCRIBE_CLASS(LoadingWindow, (WindowScreen), (), (), (loadingDuration, extendedDuration))
};

}  // namespace UI
