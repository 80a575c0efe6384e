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

/// Picks a character up, carries it to a target, and lets go.
class TutorialDragDrop : public TutorialHand {
 public:
  void SetTutorialCharacterImage(Engine::SpriteRef sprite);
  Engine::Object& DropTarget() const { return *dropTarget; }

 protected:
  void ResetImages() override;
  Engine::Sequence MakeSequence() override;
  void Follow() override;

 private:
  Engine::Ref<Engine::Image> tutorialCharacterImage;
  Engine::Ref<Engine::Object> dropTarget;
  float pauseTime = 0.5f, tapAnimationTime = 0.25f, moveAnimationTime = 1.5f;
  BOOST_DESCRIBE_CLASS(TutorialDragDrop, (TutorialHand), (), (),
                       (tutorialCharacterImage, dropTarget, pauseTime, tapAnimationTime, moveAnimationTime))
};

}  // namespace UI
