#pragma once

#include <boost/describe/class.hpp>
#include <functional>

#include "engine/core/component.h"
#include "engine/motion/tween.h"

namespace UI {

/// The present at the end of a series. The series' card is folded behind it first; then it unfolds, and the present
/// hops onto it.
class ChapterProgressItem : public Engine::Component {
 public:
  void ShrinkInstantly();
  void Animate(float delay, std::function<void()> completed);

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Object> storyFrame;
  float duration = 0.5f;
  /// Of the present while the card is folded.
  float foldedScale = 0.75f;
  float jumpPower = 60;

  Engine::Vec2 frameSize;
  Engine::Sequence unfolding;
  BOOST_DESCRIBE_CLASS(ChapterProgressItem, (), (), (), (storyFrame, duration, foldedScale, jumpPower))
};

}  // namespace UI
