#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <vector>

#include "engine/core/component.h"

namespace Engine {
class Sprite;
using SpriteRef = const Sprite*;
}  // namespace Engine

namespace UI {

/// Lets the particles beside it fly as one picture out of many: something glad, or something sorry.
class EmojiFeedbackWidget : public Engine::Component {
 public:
  enum class Feedback { Positive, Negative };
  BOOST_DESCRIBE_NESTED_ENUM(Feedback, Positive, Negative)

  void PlayPositiveFeedback() { Play(positiveEmojis); }
  void PlayNegativeFeedback() { Play(negativeEmojis); }

 protected:
  void OnEnable() override;

 private:
  void Play(const std::vector<Engine::SpriteRef>& emojis);

  std::vector<Engine::SpriteRef> positiveEmojis, negativeEmojis;
  bool playOnEnable = false;
  Feedback awakeFeedback = Feedback::Positive;
  BOOST_DESCRIBE_CLASS(EmojiFeedbackWidget, (), (), (),
                       (positiveEmojis, negativeEmojis, playOnEnable, awakeFeedback))
};

}  // namespace UI
