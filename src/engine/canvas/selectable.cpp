/*
 * Keeps the state of a control that can be pressed, and shows it. Pointer events, its own switch
 * and the canvas groups change flags; Refresh derives the state from these, swaps the looks and
 * the label's style, and reports a change to OnStateChanged, which by default animates the scale.
 */
#include "engine/canvas/selectable.h"

#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Engine {

RECORD(Selectable)

void Selectable::SetInteractable(bool to) {
  if (interactable == to) return;
  interactable = to;
  Refresh();
}

void Selectable::OnEnable() { OnCanvasGroupChanged(); }

void Selectable::OnDisable() {
  held = inside = false;
  const bool wasPressed = state == State::Pressed;
  // Set directly, as Refresh would start a new animation on an object that is being switched off.
  if (wasPressed) state = State::Normal;
  if (!restScale || (!answer.IsRunning() && !wasPressed)) return;
  answer.Kill();
  Self().SetLocalScale(*restScale);
}

void Selectable::OnStateChanged(State before) {
  if (!springs || (state != State::Pressed && before != State::Pressed)) return;
  // The scale is read only while no answer affects it. Otherwise a second quick press would take a
  // half shrunken size for the object's own.
  if (!restScale || (!answer.IsRunning() && before != State::Pressed)) restScale = Self().LocalScale();
  answer.Kill();
  answer = PlayTransition(Self(), *restScale, state == State::Pressed ? Transition().down : Transition().up);
}

void Selectable::OnCanvasGroupChanged() {
  groupsAllow = CanvasGroup::AllowUse(Self());
  Refresh();
}

void Selectable::OnPointerDown(const PointerEvent&) {
  held = inside = true;
  Refresh();
}

void Selectable::OnPointerUp(const PointerEvent&) {
  held = false;
  Refresh();
}

void Selectable::OnPointerEnter(const PointerEvent&) {
  inside = true;
  Refresh();
}

void Selectable::OnPointerExit(const PointerEvent&) {
  inside = false;
  Refresh();
}

void Selectable::Refresh() {
  // `held` outlasts an exit, so a finger that slides off and comes back presses again.
  const State now = !IsInteractable() ? State::Disabled : held && inside ? State::Pressed : State::Normal;
  // The looks are set before the early return, so they are right even where the state stays the
  // same, as when first enabled.
  if (enabledLook) enabledLook->SetActive(now != State::Disabled);
  if (disabledLook) disabledLook->SetActive(now == State::Disabled);
  if (now == state) return;
  ShowLabel(now == State::Disabled);
  OnStateChanged(std::exchange(state, now));
}

void Selectable::ShowLabel(bool disabled) {
  if (!label || !disabledStyle) return;
  if (disabled) {
    enabledStyle = label->Style();
    label->SetStyle(*disabledStyle);
  } else if (enabledStyle) {
    label->SetStyle(*std::exchange(enabledStyle, nullptr));
  }
}

template const RecordType& RecordOf<Selectable>();

}  // namespace Engine
