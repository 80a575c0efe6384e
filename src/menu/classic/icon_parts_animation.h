#pragma once

#include "engine/core/object.h"
#include "ui/widgets/custom_animation.h"

namespace Engine {
class Image;
}

namespace UI {

/// How one thing on a button moves.
struct IconPartMove {
  Engine::Ref<Engine::Object> part;
  float delay = 0, duration = 1;
  /// So many degrees and units out and back like a spring, so many times a second.
  float turn = 0;
  Engine::Vec2 way;
  int vibrato = 10;
  /// Above 0 it swings so many times to that side instead, each time as long as `duration`.
  int swings = 0;
  BOOST_DESCRIBE_CLASS(IconPartMove, (), (part, delay, duration, turn, way, vibrato, swings), (), ())
};

/// What is on a classic button moves, each thing in its own way, while light runs over its card.
class IconPartsAnimation : public CustomAnimationBase {
 public:
  void Initialize() override;
  void Animate() override { AnimateWithParams({0}); }
  /// After so many seconds.
  void AnimateWithParams(const std::vector<float>& parameters) override;
  void Stop() override { sequence.Kill(); }
  void Reset() override;

 private:
  struct Rest {
    Engine::Vec3 position;
    float rotation;
  };

  std::vector<IconPartMove> moves;
  Engine::Ref<Engine::Image> shine;
  std::vector<Rest> rests;
  Engine::Tween sequence;
  BOOST_DESCRIBE_CLASS(IconPartsAnimation, (CustomAnimationBase), (), (), (moves, shine))
};

}  // namespace UI
