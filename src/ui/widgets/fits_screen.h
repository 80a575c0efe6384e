#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace UI {

/// Beside a popup's class: makes the whole popup smaller where the screen is too low for it.
///
/// One of a fixed size names its `highest` and `lowest` part, and moves until both are seen. One that spans the
/// screen names the `leastHeight` in which its parts have room.
class FitsScreen : public Engine::Component {
 protected:
  void OnEnable() override { Fit(); }
  void OnRectChanged() override { Fit(); }

 private:
  void Fit();
  void ShowAllParts();
  void MakeRoom();
  /// Seen from the screen's middle, whatever an animation makes of the popup now.
  float MiddleOf(const Engine::Object& part) const;

  Engine::Ref<Engine::Object> highest, lowest;
  float leastHeight = 0;
  BOOST_DESCRIBE_CLASS(FitsScreen, (), (), (), (highest, lowest, leastHeight))
};

}  // namespace UI
