#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Engine {
class Text;
}

namespace UI {

class CustomButton;
class CustomToggle;

/// For developers: what content is loaded, what is on its way. F12 shows and hides it.
class AddressableDebugWindow : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void OnUpdate() override;
  void ShowStats();

  Engine::Ref<Engine::Object> window;
  Engine::Ref<Engine::Text> stats;
  Engine::Ref<CustomButton> cleanupButton, releaseButton;
  Engine::Ref<CustomToggle> showMemoryStats, showAssetList;
  BOOST_DESCRIBE_CLASS(AddressableDebugWindow, (), (), (),
                       (window, stats, cleanupButton, releaseButton, showMemoryStats, showAssetList))
};

}  // namespace UI
