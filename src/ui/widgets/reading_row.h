#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// Where the language is read from the right, the parts of this row change sides: the box before a clue, the
/// picture before a rule. For parts that hang on anchors and stay there.
class ReadingRow : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void Follow();

  bool isTurned = false;
  BOOST_DESCRIBE_CLASS(ReadingRow, (), (), (), ())
};

}  // namespace UI
