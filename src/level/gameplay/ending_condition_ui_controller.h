#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/event.h"

namespace Game {
class LevelEndConditionChecker;
}

namespace UI {

/// Shows one counter that can end the level. It follows that counter until it is given another.
class EndingConditionUIController : public Engine::Component {
 public:
  /// `dontShowStartProcess`: the level doesn't begin here, but goes on.
  virtual void SetProperties(Game::LevelEndConditionChecker& checker, bool isExtraLifeActive,
                             bool dontShowStartProcess);
  int Current() const { return current; }
  int Start() const { return start; }

 protected:
  virtual void ChangeProgress(int to, int startValue, int previous) = 0;

 private:
  Engine::Connection following;
  int current = 0, start = 0;
  BOOST_DESCRIBE_CLASS(EndingConditionUIController, (), (), (), ())
};

}  // namespace UI
