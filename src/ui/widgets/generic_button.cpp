/*
 * Sends its id to all listeners on a click, and eases its scale towards the pressed or the normal
 * size in each update.
 */
#include "ui/widgets/generic_button.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(GenericButton)

void GenericButton::OnAttach() {
  Listen(Clicked, [this] { Engine::Dispatch<OnGenericButtonClicked>(buttonId); });
}

void GenericButton::OnUpdate() {
  constexpr float Unseen = 0.0005f;
  const float way = (CurrentState() == State::Pressed ? pressScaleFactor : 1) - currentScaleFactor;
  if (way == 0) return;
  // At 20 and a frame of 0.016 seconds it goes 0.32 of the way. The cap of 1 prevents overshooting
  // after a long frame, and the last tiny rest is taken whole so that the updates come to an end.
  currentScaleFactor += std::abs(way) < Unseen ? way : way * std::min(scaleLerpTime * Engine::Time::Delta(), 1.f);
  Self().SetLocalScale(originalScale * currentScaleFactor);
}

}  // namespace UI
