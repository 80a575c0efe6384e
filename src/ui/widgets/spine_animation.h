#pragma once

#include <boost/describe/class.hpp>

#include "app/sounds.h"
#include "ui/widgets/custom_animation.h"

namespace Engine {
class ClipPlayer;
struct ClipEvent;
}  // namespace Engine

namespace UI {

/// A figure that does one thing when it is asked to, and otherwise stands still at the beginning of that.
class SpineAnimation : public CustomAnimationBase {
 public:
  void Initialize() override { SetCurrentAnimPose(); }
  void Animate() override { Play(AnimationName()); }
  void AnimateWithParams(const std::vector<float>&) override { Animate(); }
  void Play(std::string clip);
  /// Where it is.
  void Stop() override;
  void Reset() override;
  /// The first moment of its clip. What was played is complete with that.
  void SetCurrentAnimPose();
  /// Another clip goes on, or stands still, at the same moment.
  void UpdateAnim(std::string clip);

  virtual std::string AnimationName() const { return animationName; }
  void SetAnimationName(std::string_view to) { animationName = to; }

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::ClipPlayer> skeletonGraphic;
  std::string animationName;
  bool isPlaying = false;
  BOOST_DESCRIBE_CLASS(SpineAnimation, (CustomAnimationBase), (), (), (skeletonGraphic, animationName))
};

/// A figure that plays what it is told, rests at the end, and is felt and heard where its clip says so.
class BasicUISpineAnimator : public Engine::Component {
 public:
  /// Gives how long it takes.
  float PlaySpineAnimation(std::string_view clip, float timeScale = 1);
  void ForceFreezeToFirstFrame(std::string_view clip);
  void ForceFreezeToLastFrame(std::string_view clip);
  void StopSpineAnimation();
  void SetSkinName(std::string_view name);

 protected:
  void OnCreate() override;
  void OnDisable() override { StopSpineAnimation(); }

 private:
  Engine::Ref<Engine::ClipPlayer> skeletonGraphic;
  bool isHapticEnabled = false;
  Game::AudioEnum audioOnEventTrigger = Game::AudioEnum::None;
  BOOST_DESCRIBE_CLASS(BasicUISpineAnimator, (), (), (), (skeletonGraphic, isHapticEnabled, audioOnEventTrigger))
};

/// A figure that comes in, then does the same thing for ever. Either may be left out. Until it is played it stands
/// as it will at the end of the first.
class UISpineAnimator : public Engine::Component {
 public:
  void PlaySpineAnimation();
  void StopSpineAnimation();

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { StopSpineAnimation(); }

 private:
  Engine::Ref<Engine::ClipPlayer> skeletonGraphic;
  std::string initialAnimRef, loopingAnimRef;
  bool playOnEnable = true;
  BOOST_DESCRIBE_CLASS(UISpineAnimator, (), (), (), (skeletonGraphic, initialAnimRef, loopingAnimRef, playOnEnable))
};

}  // namespace UI
