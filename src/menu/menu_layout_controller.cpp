#include "menu/menu_layout_controller.h"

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
  const bool shift = activeLeftCount <= MostLargeButtons && activeRightCount <= MostLargeButtons;
  if (shift == isLayoutShiftActive) return;
  isLayoutShiftActive = shift;
  Apply(*leftLayout, left);
  Apply(*rightLayout, right);
}

void MenuLayoutController::Apply(Engine::Object& column, const Column& initial) const {
  const float scale = isLayoutShiftActive ? additionalLayoutScale : 1;
  const float down = isLayoutShiftActive ? additionalLayoutYOffset : 0;
  const int wider = isLayoutShiftActive ? additionalSpacing : 0;
  column.SetLocalScale({scale, scale, 1});
  column.SetAnchoredPosition(initial.position + Engine::Vec2{0, down});
  column.Get<Engine::VerticalLayout>()->SetSpacing(initial.spacing + static_cast<float>(wider));
}

}  // namespace UI
