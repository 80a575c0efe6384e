#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Engine {
class VerticalLayout;
}

namespace UI {

/// The two columns of event buttons on the home panel. While there are few buttons they are larger and stand lower;
/// in a low window they are as small as they must be.
class MenuLayoutController : public Engine::Component {
 public:
  /// With the numbers of buttons that are seen.
  void UpdateLayout(int activeLeftCount, int activeRightCount);
  Engine::Object* LeftColumn() const { return leftLayout.Get(); }
  Engine::Object* RightColumn() const { return rightLayout.Get(); }

 protected:
  void OnCreate() override;
  void OnRectChanged() override { Apply(); }

 private:
  struct Column {
    Engine::Vec2 position;
    float spacing = 0;
    int buttons = 0;
  };
  void Apply();
  void Apply(Engine::Object& layout, const Column& column) const;

  Engine::Ref<Engine::Object> leftLayout, rightLayout;
  float additionalLayoutYOffset = -150, additionalLayoutScale = 1.05f;
  int additionalSpacing = 10;
  float buttonHeight = 190;
  /// Below the columns, for what stands there.
  float roomBelow = 400;

  Column left, right;
  BOOST_DESCRIBE_CLASS(MenuLayoutController, (), (), (),
                       (leftLayout, rightLayout, additionalLayoutYOffset, additionalLayoutScale, additionalSpacing,
                        buttonHeight, roomBelow))
};

}  // namespace UI
