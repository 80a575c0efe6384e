#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/physics/collider.h"

namespace Engine {
class Camera;
class Canvas;
}  // namespace Engine

namespace UI {
enum class ScreenId;
}

namespace Game {

/// The world of a mini-game, seen by two cameras: the level's, below all screens, and that of explanations, above
/// them. Its template `mini_games/scene` has both; they show 23.4 units in height around the middle.
///
/// What `Lift` brings to the second camera shines above the veil of an explanation, and can be touched there.
class MiniGameScene : public Engine::Component {
 public:
  Engine::Camera& LevelCamera() const { return *levelCamera; }
  /// Off, it shows nothing. Nor does it while another window covers the game.
  void ShowTutorialCamera(bool show);

  /// With everything below it. A canvas out in the world is touched through that camera too.
  void Lift(Engine::Object& thing);
  /// Everything goes back to the layer that it came from.
  void PutDownAll();

  // Places. Points of the view are fractions of the screen, from the lower left.
  float ScreenWidth() const;
  Engine::Vec2 ToView(Engine::Vec2 world) const;
  /// How high something stands that is so far above the lower edge.
  float AboveBottom(float distance) const;

  /// The nearest thing under a point of the screen that can do that; none when there is none on those layers.
  template <class T>
  T* Touched(Engine::Vec2 screenPoint, std::uint32_t layers) const {
    for (const Engine::Collider* collider : Engine::Collider::OverlapPoint(ToWorld(screenPoint), layers))
      if (T* thing = collider->Self().template GetInParents<T>()) return thing;
    return nullptr;
  }
  Engine::Vec2 ToWorld(Engine::Vec2 screenPoint) const;

 protected:
  void OnCreate() override;
  void OnDisable() override { PutDownAll(); }

 private:
  struct Lifted {
    Engine::Ref<Engine::Object> part;
    int layer;
  };
  void LiftPart(Engine::Object& part);
  void OnWindowChanged(UI::ScreenId front);

  Engine::Ref<Engine::Camera> levelCamera, tutorialCamera;
  bool isExplaining = false, isCovered = false;
  std::vector<Lifted> lifted;
  BOOST_DESCRIBE_CLASS(MiniGameScene, (), (), (), (levelCamera, tutorialCamera))
};

}  // namespace Game
