#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// Makes its object lower where the screen is too low for it: for windows whose list can be scrolled.
class LowerThanScreen : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override { Fit(); }

 private:
  void Fit();

  /// Stays free above and below.
  float margin = 56;

  float wholeHeight = 0;
  BOOST_DESCRIBE_CLASS(LowerThanScreen, (), (), (), (margin))
};

}  // namespace UI
