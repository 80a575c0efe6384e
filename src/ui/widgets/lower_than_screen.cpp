/*
 * Caps the object's height at that of the canvas less a margin above and below, when enabled and
 * when the screen is resized.
 */
#include "ui/widgets/lower_than_screen.h"

#include <algorithm>

#include "engine/canvas/canvas.h"
#include "engine/core/application.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(LowerThanScreen)

void LowerThanScreen::OnCreate() {
  // Kept so that the object can grow back: built 1000 high, it gets 888 on a canvas of 1000, and
  // 1000 again on one of 1200.
  wholeHeight = Self().Size().y;
  Listen<Engine::ScreenResized>(&LowerThanScreen::Fit);
}

void LowerThanScreen::Fit() {
  const float room = Engine::ScreenCanvas::Get().Size().y - 2 * margin;
  Self().SetSize({Self().Size().x, std::min(wholeHeight, room)});
}

}  // namespace UI
