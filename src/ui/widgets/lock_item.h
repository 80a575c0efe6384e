#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <optional>

#include "engine/core/component.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/tween.h"

namespace Engine {
class ParticleEmitter;
}

namespace UI {

/// A lock that lies over something. It shakes when the player taps what is locked, and springs open once that is
/// earned. Its template is `kit/lock`.
class LockItem : public Engine::Component {
 public:
  void PlayButtonShakeAnimation();
  /// The delay and the opening go by real time, so the callback comes also while the game rests.
  void PlayUnlockAnimation(float delay, std::function<void()> onComplete = nullptr);
  /// Locked again.
  void Reset();
  void Hide();
  Engine::Object& RectTransform() const { return *containerRectTransform; }

 private:
  void StandStill();
  void Open(std::function<void()> onComplete);

  Engine::Ref<Engine::Object> containerRectTransform, lockImageGo;
  Engine::Ref<Engine::ParticleEmitter> unlockImageParticle;

  /// Where it rests; known from its first movement on.
  std::optional<Engine::Vec2> place;
  Engine::Tween shake;
  Engine::DelayedCall next;
  BOOST_DESCRIBE_CLASS(LockItem, (), (), (), (containerRectTransform, lockImageGo, unlockImageParticle))
};

}  // namespace UI
