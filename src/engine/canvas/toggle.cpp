/*
 * Switches between two looks by a state that taps flip; SetOn changes the looks before it sends
 * Changed, and stays silent when the state is already right.
 */
#include "engine/canvas/toggle.h"

#include "engine/data/register.h"

namespace Engine {

COMPONENT(Toggle)

void Toggle::SetOn(bool to) {
  if (on == to) return;
  SetOnSilently(to);
  Changed(on);
}

void Toggle::SetOnSilently(bool to) {
  on = to;
  ShowState();
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) SetOn(!on);
}

void Toggle::ShowState() {
  if (onLook) onLook->SetActive(on);
  if (offLook) offLook->SetActive(!on);
}

}  // namespace Engine
