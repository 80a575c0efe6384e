#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/data/in_range.h"
#include "engine/motion/tween.h"

namespace Engine {
class Camera;
}

namespace Game {

class LevelCharacter;
class LevelCharacterController;
class LevelSeat;
class LevelSeatController;

struct DragControllerRemoteConfigs {
  /// The character is held so far above the finger.
  static inline float DragItemInitialGapY = 2.15f;
  IN_RANGE(DragItemInitialGapY, 0, 5)
  /// How much further it goes than the finger.
  static inline float DragItemSensitivityX = 1.5f, DragItemSensitivityY = 1.5f;
  IN_RANGE(DragItemSensitivityX, 0.5, 4)
  IN_RANGE(DragItemSensitivityY, 0.5, 4)
  /// Seconds of pressing that pick a character from the list, and more after the list was scrolled.
  static inline float InputHoldDurationForPickUp = 0.4f, AdditionalDelayForPickUpOnScroll = 1.25f;
  IN_RANGE(InputHoldDurationForPickUp, 0, 2)
  IN_RANGE(AdditionalDelayForPickUpOnScroll, 0, 5)
  /// No seat answers sooner than that.
  static inline float PlacementDelayOnPickup = 0.18f;
  IN_RANGE(PlacementDelayOnPickup, 0, 0.5)
  static inline bool IsInputHoldForPickUpActive = true;
  /// The character sits at the finger and doesn't follow.
  static inline bool IsDirectDragActive = false;
  /// Free seats pulse while somebody is carried.
  static inline bool IsCharacterDragHintActive = false;

  BOOST_DESCRIBE_CLASS(DragControllerRemoteConfigs, (),
                       (DragItemInitialGapY, DragItemSensitivityX, DragItemSensitivityY, InputHoldDurationForPickUp,
                        AdditionalDelayForPickUpOnScroll, PlacementDelayOnPickup, IsInputHoldForPickUpActive,
                        IsDirectDragActive, IsCharacterDragHintActive),
                       (), ())
};

/// Carries a character from the waiting list over the board, and says where it was let go.
///
/// A finger hides what it holds, so the character goes ahead of it. A mouse holds it by the lap.
class DragController : public Engine::Component {
 public:
  void Initialize(LevelCharacterController& characters, LevelSeatController& seats, Engine::Camera& levelCamera);
  bool IsDragging() const { return dragging; }
  /// Where a finger must be, in the world, for the character to be there.
  Engine::Vec2 FingerFor(Engine::Vec2 place) const;
  /// Back to the list, at once.
  void ResetDragInput();

 protected:
  void OnCreate() override;
  void OnDisable() override { ResetDragInput(); }

 private:
  void OnUpdate() override;
  void OnCharacterPicked(int number, const Engine::Rect& picture, const Engine::Vec3& picturePlace);
  void Follow(Engine::Vec2 finger);
  Engine::Vec2 PlaceFor(Engine::Vec2 finger) const;
  Engine::Vec2 PlaceOverMouse(Engine::Vec2 mouse) const;
  LevelSeat* NearestSeat(Engine::Vec2 place) const;
  void FindSeat(Engine::Vec2 finger);
  void Drop();
  void EndDrag();
  void CountIdleTime();

  Engine::Ref<LevelCharacterController> characters;
  Engine::Ref<LevelSeatController> seats;
  Engine::Ref<Engine::Camera> camera;
  Engine::Ref<LevelCharacter> character;
  Engine::Ref<LevelSeat> closestSeat;
  /// Where the mouse was pressed, or the finger was when it picked the character; and the character's middle then.
  Engine::Vec2 dragStart, listPlace;
  Engine::Vec3 listScale;
  /// The part of the view in which the board isn't hidden.
  Engine::Rect room{0, 0, 1, 1};
  Engine::Tween pickUp;
  float sincePick = 0, idle = 0, zoom = 1;
  bool dragging = false, onBreak = false, isMouse = false;
  /// How near a seat must be, for a character of full size; people are as large as a scene's seats.
  float seatReach = 1.25f;
  BOOST_DESCRIBE_CLASS(DragController, (), (), (), (seatReach))
};

}  // namespace Game
