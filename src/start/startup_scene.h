#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/data/template.h"

namespace UI {
class LoadingScreen;
}

namespace Game {

/// The first thing that the player sees. It starts the SDK, builds the game behind itself and goes when the first
/// menu or level is there.
class StartupScene : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(StartupScene, (), (), (), (screenTemplate, minimumSeconds, extendedSeconds, stuckSeconds))

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void OnUpdate() override;
  Engine::Task<> Start();
  Engine::Task<> StartSDK();
  /// Consent is awaited as long as it takes, remote values only for so long.
  Engine::Task<> WaitForGates();
  double Seconds() const;

  Engine::Template screenTemplate;
  /// The loading screen stands at least so long, and then at most so much longer for remote values.
  float minimumSeconds = 3, extendedSeconds = 3;
  /// Then the player is offered help.
  float stuckSeconds = 30;

  Engine::Ref<UI::LoadingScreen> screen;
  double startedAt = 0;
  int steps = 0;  // of the start that are done, of four
  bool hasScreens = false;
};

}  // namespace Game
