#pragma once

#include <boost/describe/class.hpp>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/motion/tween.h"

namespace Engine {
class Text;
}

namespace UI {

/// The text with what was collected, which drifts away and dissolves.
class CollectedAmountNotifier : public Engine::Component {
 public:
  /// Between places in the world.
  void Notify(std::string_view text, Engine::Vec2 from, Engine::Vec2 to);

 private:
  Engine::Ref<Engine::Text> amountText;
  float animationDuration = 0.5f;
  Engine::Ease dissolveEase = Engine::Ease::InOutCubic;
  Engine::Tween running;
  BOOST_DESCRIBE_CLASS(CollectedAmountNotifier, (), (), (), (amountText, animationDuration, dissolveEase))
};

}  // namespace UI
