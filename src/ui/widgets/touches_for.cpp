/*
 * Hands each touch on a picture to the first of its buttons that is set and running, looked up
 * anew for every event.
 */
#include "ui/widgets/touches_for.h"

#include <algorithm>

#include "engine/data/register.h"

namespace UI {

COMPONENT(TouchesFor)

Engine::Selectable* TouchesFor::Current() const {
  const auto there = [](const auto& button) { return button && button->IsRunning(); };
  const auto found = std::find_if(buttons.begin(), buttons.end(), there);
  return found == buttons.end() ? nullptr : found->Get();
}

void TouchesFor::OnPointerDown(const Engine::PointerEvent& event) {
  if (auto* button = Current()) button->OnPointerDown(event);
}

void TouchesFor::OnPointerUp(const Engine::PointerEvent& event) {
  if (auto* button = Current()) button->OnPointerUp(event);
}

void TouchesFor::OnPointerEnter(const Engine::PointerEvent& event) {
  if (auto* button = Current()) button->OnPointerEnter(event);
}

void TouchesFor::OnPointerExit(const Engine::PointerEvent& event) {
  if (auto* button = Current()) button->OnPointerExit(event);
}

void TouchesFor::OnPointerClick(const Engine::PointerEvent& event) {
  auto* button = Current();
  // The cast gives null both when no button was found and when the one found takes no clicks, so
  // either way the tap counts as in vain.
  if (auto* click = dynamic_cast<Engine::IPointerClick*>(button))
    click->OnPointerClick(event);
  else
    TappedInVain();
}

}  // namespace UI
