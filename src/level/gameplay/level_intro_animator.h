#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class CanvasGroup;
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

/// Before a level begins, something large appears on the darkened screen and flies to where it belongs.
///
/// Whoever plays it waits for the task. Stopped anywhere, it leaves nothing behind: no darkness, no blocked
/// touches, and what it flew to is there.
class LevelIntroAnimator : public Engine::Component {
 protected:
  /// What differs between the intros.
  struct Style {
    std::string blockId;
    Engine::Ease grow = Engine::Ease::OutBack;
    /// The large one stands on its lower edge while it grows.
    bool growsUpwards = false;
    /// What is flown to appears at the end, in place of staying what it was.
    bool targetGrows = false;
  };
  Engine::Task<> Fly(Style style);
  Engine::Object& Target() const { return *target; }

  Engine::Ref<Engine::Object> target;
  Engine::Ref<Engine::Text> countText;

 private:
  class Flight;
  Engine::Sequence MakeSequence(const Style& style) const;

  Engine::Ref<Engine::Object> middleGiant;
  Engine::Ref<Engine::Image> commonBlackoutBg;
  Engine::Ref<Engine::ParticleEmitter> burstParticle;
  Engine::Ref<Engine::Text> caption;
  BOOST_DESCRIBE_CLASS(LevelIntroAnimator, (), (target, countText), (),
                       (middleGiant, commonBlackoutBg, burstParticle, caption))
};

/// Tells once that levels begin with one more heart now.
class ExtraLifeAnimator : public LevelIntroAnimator {
 public:
  /// The heart in the row isn't there yet.
  void Prepare() { Target().SetLocalScale({0, 0, 0}); }
  Engine::Task<> Play();
  BOOST_DESCRIBE_CLASS(ExtraLifeAnimator, (LevelIntroAnimator), (), (), ())
};

/// Shows how long a daily challenge may take.
class DailyChallengeTimeAnimator : public LevelIntroAnimator {
 public:
  void Prepare() { Target().SetLocalScale({0, 0, 0}); }
  Engine::Task<> Play(int timeLimitSeconds);
  BOOST_DESCRIBE_CLASS(DailyChallengeTimeAnimator, (LevelIntroAnimator), (), (), ())
};

}  // namespace UI
