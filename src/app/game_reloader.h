#pragma once

#include <functional>

namespace Engine {
class Object;
}

namespace Game {

/// Makes and remakes the scene in which the game is played.
class GameReloader {
 public:
  /// The application with all its managers: scenes/game, and below it every template of assets/ui/managers. A
  /// feature that needs to be there for the whole game adds its file to that folder.
  static Engine::Object& BuildGameScene();
  /// Everything of the game goes, and the loading screen leads into a new one: what was saved counts now. `between`
  /// changes it while nobody is there who would go on with it.
  static void ReloadGameScene(std::function<void()> between = {});
};

}  // namespace Game
