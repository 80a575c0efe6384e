#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace Engine {
class Camera;
}

namespace Game {

struct ZoomPinchRemoteConfig {
  static inline bool IsPinchActive = false;
  static inline int PinchUnlockLevel = 2, PinchTutorialLevel = 3;
  static inline bool IsPinchTutorialActive = false;
  BOOST_DESCRIBE_CLASS(ZoomPinchRemoteConfig, (),
                       (IsPinchActive, PinchUnlockLevel, PinchTutorialLevel, IsPinchTutorialActive), (), ())
};

/// Fits the level's cameras to the window, and lets the player come nearer: by the slider, by two fingers, and with
/// one finger along the enlarged board.
class CameraZoomController : public Engine::Component {
 public:
  void Initialize(float smallestCharacterScale, const Engine::Rect& gameArea);
  /// 1 is all of it, less is nearer.
  float CurrentZoomAmount() const { return zoom; }

 protected:
  void OnCreate() override;

 private:
  void OnLateUpdate() override;
  void Fit();
  void FitAgain();
  void OnZoomSlider(float slider, bool updatePosition);
  void Reset();
  /// Whether two fingers have the board.
  bool Pinch();
  void Pan();
  void MoveView(Engine::Vec2 to);
  Engine::Vec2 View() const;

  /// The first one is the level's; all go together.
  std::vector<Engine::Ref<Engine::Camera>> cameras;
  /// How much nearer than the smallest character asks for.
  float additionalZoomInAmount = 0.5f;
  float zoomGap = 0;

  Engine::Rect area;
  /// Which part of the view the board has for itself; the rest lies under clues.
  Engine::Rect room{0, 0.4f, 1, 0.6f};
  float zoom = 1, nearest = 1 / 1.5f, wholeSize = 13.625f;
  /// Where the cameras look when the whole board is seen.
  Engine::Vec2 home;
  Engine::Vec2 limits, limitCenter;
  Engine::Vec2 panStart, viewStart;
  float pinchDistance = 0;
  bool characterDragged = false, panning = false, pinching = false;
  BOOST_DESCRIBE_CLASS(CameraZoomController, (), (), (), (cameras, additionalZoomInAmount, zoomGap))
};

}  // namespace Game
