#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
}

namespace UI {

/// A hand that shows what to do, over and over, as long as its object is on. A mark under its fingertip tells when
/// it touches.
class TutorialHand : public Engine::Component {
 protected:
  void OnEnable() override;
  void OnDisable() override;

  /// Everything as it is before the first movement.
  virtual void ResetImages() = 0;
  virtual Engine::Sequence MakeSequence() = 0;
  /// What goes where the hand goes.
  virtual void Follow();
  /// In the middle and as large as drawn; `seen` is what shows of the hand.
  void ResetHand(float seen);

  Engine::Ref<Engine::Image> handImage, tapImage;

 private:
  void OnLateUpdate() override { Follow(); }

  Engine::Tween tutorialSequence;
  BOOST_DESCRIBE_CLASS(TutorialHand, (), (), (handImage, tapImage), ())
};

/// Taps on the spot.
class TutorialTapWidget : public TutorialHand {
 protected:
  void ResetImages() override;
  Engine::Sequence MakeSequence() override;

 private:
  float pauseTime = 1.5f, animationTime = 0.5f;
  BOOST_DESCRIBE_CLASS(TutorialTapWidget, (TutorialHand), (), (), (pauseTime, animationTime))
};

/// Presses for a while.
class TutorialHoldWidget : public TutorialHand {
 protected:
  void ResetImages() override;
  Engine::Sequence MakeSequence() override;

 private:
  float pauseTime = 1.5f, tapAnimationTime = 0.25f, holdAnimationTime = 2;
  BOOST_DESCRIBE_CLASS(TutorialHoldWidget, (TutorialHand), (), (), (pauseTime, tapAnimationTime, holdAnimationTime))
};

/// Presses, goes to a target, and lets go.
class TutorialDragDropWidget : public TutorialHand {
 public:
  Engine::Object& DropTarget() const { return *dropTarget; }

 protected:
  void ResetImages() override;
  Engine::Sequence MakeSequence() override;
  /// What it takes along, if anything.
  virtual Engine::Image* Carried() const { return nullptr; }

 private:
  Engine::Ref<Engine::Object> dropTarget;
  float pauseTime = 0.5f, tapAnimationTime = 0.25f, moveAnimationTime = 1.5f;
  BOOST_DESCRIBE_CLASS(TutorialDragDropWidget, (TutorialHand), (), (),
                       (dropTarget, pauseTime, tapAnimationTime, moveAnimationTime))
};

/// Picks a character up, carries it to a target, and lets go.
class TutorialDragDrop : public TutorialDragDropWidget {
 public:
  void SetTutorialCharacterImage(Engine::SpriteRef sprite);

 protected:
  void Follow() override;
  Engine::Image* Carried() const override { return tutorialCharacterImage.Get(); }

 private:
  Engine::Ref<Engine::Image> tutorialCharacterImage;
  BOOST_DESCRIBE_CLASS(TutorialDragDrop, (TutorialDragDropWidget), (), (), (tutorialCharacterImage))
};

/// Swipes from where it is, and is gone.
class TutorialSwipeWidget : public TutorialHand {
 protected:
  void ResetImages() override;
  Engine::Sequence MakeSequence() override;

 private:
  /// In degrees from the right, against the clock.
  float swipeAngle = 0, swipeDistance = 400;
  float pauseTime = 0.5f, tapAnimationTime = 0.25f, swipeAnimationTime = 0.75f;
  BOOST_DESCRIBE_CLASS(TutorialSwipeWidget, (TutorialHand), (), (),
                       (swipeAngle, swipeDistance, pauseTime, tapAnimationTime, swipeAnimationTime))
};

/// Moves something to both ends and back to its middle.
class TutorialSliderWidget : public TutorialHand {
 protected:
  void ResetImages() override;
  Engine::Sequence MakeSequence() override;

 private:
  float slideAngle = 0, slideDistance = 400;
  float pauseTime = 1, tapAnimationTime = 0.25f, slideAnimationTime = 2;
  BOOST_DESCRIBE_CLASS(TutorialSliderWidget, (TutorialHand), (), (),
                       (slideAngle, slideDistance, pauseTime, tapAnimationTime, slideAnimationTime))
};

/// Draws a lying eight without a pause. Several do it together, whenever they were switched on.
class TutorialEightWidget : public TutorialHand {
 protected:
  void ResetImages() override {}
  Engine::Sequence MakeSequence() override;
  void Follow() override;

 private:
  float animationTime = 2;
  Engine::Vec2 shapeSize{200, 70};
  BOOST_DESCRIBE_CLASS(TutorialEightWidget, (TutorialHand), (), (), (animationTime, shapeSize))
};

}  // namespace UI
