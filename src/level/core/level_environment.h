#pragma once

#include <vector>

#include "level/core/level_item.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

/// The background behind the board; it also tells how far the camera may go.
class LevelEnvironmentController : public Engine::Component {
 public:
  void Initialize(const BoardFrame& frame, const std::vector<EnvironmentExport>& exports,
                  const LevelAddressableData& data);
  /// A mirrored scene on either side of it, so that it ends in no window, however wide.
  void ContinueSides(const BoardFrame& frame, const PropExport& scene, const LevelAddressableData& data);
  void DisposeItems();
  /// In the world.
  Engine::Rect GameArea() const { return area; }

 private:
  Engine::Ref<Engine::SpriteRenderer> background;
  std::vector<Engine::Ref<Engine::SpriteRenderer>> sides;
  Engine::Rect area;
  BOOST_DESCRIBE_CLASS(LevelEnvironmentController, (), (), (), (background, sides))
};

}  // namespace Game
