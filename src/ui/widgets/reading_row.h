#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace UI {

/// Where the language is read from the right, the parts of this row change sides: the box before a clue, the
/// picture before a rule. For parts that hang on anchors and stay there, and for those of a `HorizontalLayout` or
/// a `GridLayout`.
/// Numbers and players' names are aligned `Left`, to stay beside their picture; `Start` goes by the letters.
class ReadingRow : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void Follow();

  /// The row's own picture has a left and a right side, too: a ribbon's end, or what fills a bar.
  bool turnsPicture = false;
  bool isTurned = false;
  BOOST_DESCRIBE_CLASS(ReadingRow, (), (), (), (turnsPicture))
};

}  // namespace UI
