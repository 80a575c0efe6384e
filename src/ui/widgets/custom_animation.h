#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

/// A movement that a screen plays when it wants to, whatever it is.
class CustomAnimationBase : public Engine::Component {
 public:
  Engine::Event<> OnComplete;

  float AnimDuration() const { return animDuration; }
  void SetAnimDuration(float to) { animDuration = to; }

  virtual void Initialize() {}
  virtual void Animate() = 0;
  /// What the numbers mean, each animation knows.
  virtual void AnimateWithParams(const std::vector<float>& parameters) = 0;
  virtual void Stop() = 0;
  /// As it stands before it is animated.
  virtual void Reset() = 0;
  virtual void UpdateAnimWithParams(const std::vector<float>& /*parameters*/) {}

 protected:
  void SendComplete() { OnComplete(); }

 private:
  float animDuration = 0;
  BOOST_DESCRIBE_CLASS(CustomAnimationBase, (), (), (), (animDuration))
};

/// Comes in from half its width beside its place.
class EnterFromSideAnimation : public CustomAnimationBase {
 public:
  void Animate() override { Animate(AnimDuration()); }
  void Animate(float duration);
  /// So much longer than usual.
  void AnimateWithParams(const std::vector<float>& parameters) override;
  void Stop() override { movement.Kill(); }
  void Reset() override;

 private:
  bool fromRight = true;
  Engine::Tween movement;
  BOOST_DESCRIBE_CLASS(EnterFromSideAnimation, (CustomAnimationBase), (), (), (fromRight))
};

/// Springs up from a smaller size.
class PopInAnimation : public CustomAnimationBase {
 public:
  void Animate() override { Animate(AnimDuration()); }
  void Animate(float duration);
  /// So much longer than usual.
  void AnimateWithParams(const std::vector<float>& parameters) override;
  void Stop() override { growth.Kill(); }
  void Reset() override;

 private:
  float fromScale = 0.5f;
  Engine::Tween growth;
  BOOST_DESCRIBE_CLASS(PopInAnimation, (CustomAnimationBase), (), (), (fromScale))
};

}  // namespace UI
