/*
 * Sizes and places both button columns by one rule: the fuller column decides for both whether the
 * buttons are large and what height has to fit. The places and spacings taken in OnCreate stay the
 * base of each calculation, so applying again does not add to an earlier result. New counts or a
 * changed rect lead to Apply.
 */
#include "menu/menu_layout_controller.h"

#include <algorithm>

#include "engine/canvas/layout.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(MenuLayoutController)

namespace {
/// In one column, with the larger buttons.
constexpr int MostLargeButtons = 5;
}  // namespace

void MenuLayoutController::OnCreate() {
  const auto initial = [](const Engine::Object& column) {
    return Column{column.AnchoredPosition(), column.Get<Engine::VerticalLayout>()->Spacing()};
  };
  left = initial(*leftLayout);
  right = initial(*rightLayout);
}

void MenuLayoutController::UpdateLayout(int activeLeftCount, int activeRightCount) {
  if (left.buttons == activeLeftCount && right.buttons == activeRightCount) return;
  left.buttons = activeLeftCount;
  right.buttons = activeRightCount;
  Apply();
}

void MenuLayoutController::Apply() {
  Apply(*leftLayout, left);
  Apply(*rightLayout, right);
}

void MenuLayoutController::Apply(Engine::Object& layout, const Column& column) const {
  const bool isLarge = left.buttons <= MostLargeButtons && right.buttons <= MostLargeButtons;
  const float spacing = column.spacing + static_cast<float>(isLarge ? additionalSpacing : 0);
  const int most = std::max(left.buttons, right.buttons);
  // There is one gap fewer than buttons: 3 buttons of 190 with a spacing of 20 make 3 * 210 - 20 =
  // 610.
  const float height = static_cast<float>(most) * (buttonHeight + spacing) - spacing;
  const float room = Self().Size().y + column.position.y - roomBelow;

  // Without buttons the height would be minus the spacing, so nothing is divided by it.
  const float scale = std::min(isLarge ? additionalLayoutScale : 1, most > 0 ? room / height : 1);
  const float spare = std::max(0.0f, room - height * scale);
  const float down = isLarge ? std::min(spare, -additionalLayoutYOffset) : spare / 3;
  layout.SetLocalScale({scale, scale, 1});
  layout.SetAnchoredPosition(column.position - Engine::Vec2{0, down});
  layout.Get<Engine::VerticalLayout>()->SetSpacing(spacing);
}

}  // namespace UI
