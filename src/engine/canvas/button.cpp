/*
 * Passes a click on to listeners while the button is interactable.
 */
#include "engine/canvas/button.h"

#include "engine/data/register.h"

namespace Engine {

COMPONENT(Button)

void Button::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) Clicked();
}

}  // namespace Engine
