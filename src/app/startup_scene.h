#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Game {

/// The first thing that the player sees. It starts the SDK, builds the game behind itself and goes when the first
/// menu or level is there.
class StartupScene : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(StartupScene, (), (), (), (progressBar, help, minimumSeconds, extendedSeconds, stuckSeconds))

 protected:
  void OnCreate() override;

 private:
  void OnUpdate() override;
  Engine::Task<> Start();
  Engine::Task<> StartSDK();
  /// Consent is awaited as long as it takes, remote values only for so long.
  Engine::Task<> WaitForGates();
  void ShowProgress();

  /// Its right edge follows the progress.
  Engine::Ref<Engine::Object> progressBar;
  /// Shown when the start takes too long.
  Engine::Ref<Engine::Object> help;
  /// The loading screen stands at least so long, and then at most so much longer for remote values.
  float minimumSeconds = 3, extendedSeconds = 3;
  float stuckSeconds = 30;

  double startedAt = 0;
  float shown = 0;
  int steps = 0;  // of the start that are done, of four
  bool hasScreens = false;
};

}  // namespace Game
