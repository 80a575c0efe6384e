#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/pointer.h"

namespace UI {

/// Tells where an explanation was tapped, for boards below it that go on being played.
class TutorialInputNotifier : public Engine::Component, public Engine::IPointerClick {
 public:
  void OnPointerClick(const Engine::PointerEvent& event) override;
  BOOST_DESCRIBE_CLASS(TutorialInputNotifier, (), (), (), ())
};

}  // namespace UI
