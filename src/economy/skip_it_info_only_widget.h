#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"

namespace Engine {
class Text;
}

namespace UI {

/// How many ziri-zas the player can use, where nothing is to be tapped; something else is seen while there are
/// none. Its template is `widgets/skip_it_info`.
class SkipItInfoOnlyWidget : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnEnable() override { Show(); }

 private:
  void Show();

  Engine::Ref<Engine::Object> skipItArea, rewardArea;
  Engine::Ref<Engine::Text> skipItAmountText;
  BOOST_DESCRIBE_CLASS(SkipItInfoOnlyWidget, (), (), (), (skipItArea, rewardArea, skipItAmountText))
};

}  // namespace UI
