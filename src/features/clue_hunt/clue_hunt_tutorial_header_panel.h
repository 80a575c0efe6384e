#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class Text;
}

namespace UI {

/// A few words that come down from the upper edge.
class ClueHuntTutorialHeaderPanel : public Engine::Component {
 public:
  /// Without a term it goes. With `closeOnClick` it goes at the next touch, wherever that is.
  void HandlePrepareHeader(const std::string& term, bool closeOnClick);
  void HandleHeaderDispose();
  void CloseAtOnce();

 private:
  void OnUpdate() override;
  void MoveTo(float y);
  float ClosedHeaderPosition() const { return Self().Size().y + 40; }

  Engine::Ref<Engine::Text> localize;
  bool isClosedByTouch = false;
  Engine::Tween moving;
  BOOST_DESCRIBE_CLASS(ClueHuntTutorialHeaderPanel, (), (), (), (localize))
};

}  // namespace UI
