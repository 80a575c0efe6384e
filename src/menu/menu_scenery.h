#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace UI {

/// The town behind the menu's panels. It is drawn for a screen of 1080 x 1920, changes a little with others, and
/// goes on beside itself, mirrored, in wide windows.
class MenuScenery : public Engine::Component {
 protected:
  void OnCreate() override { OnRectChanged(); }
  void OnRectChanged() override;

 private:
  Engine::Ref<Engine::Object> scene, sides;
  BOOST_DESCRIBE_CLASS(MenuScenery, (), (), (), (scene, sides))
};

}  // namespace UI
