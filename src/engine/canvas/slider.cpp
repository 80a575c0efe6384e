/*
 * Turns the pointer's place along the object's width into a value and shows it through the anchors
 * of the filling and the handle. Press and drag both lead to SetValue, which limits, stores and
 * reports it.
 */
#include "engine/canvas/slider.h"

#include <algorithm>
#include <cmath>
#include "engine/data/register.h"

namespace Engine {

COMPONENT(Slider)

void Slider::SetValue(float to) {
  // Rounding comes first, so the limits win: with a max of 2.5, 2.6 becomes 3 and then 2.5. The
  // inner max keeps the range valid if max lies below min.
  to = std::clamp(wholeNumbers ? std::round(to) : to, min, std::max(min, max));
  if (to == value) return;
  value = to;
  ShowValue();
  Changed(value);
}

void Slider::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  Follow(event);
}

void Slider::OnDrag(const PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  if (!IsInteractable()) return;
  const Rect rect = Self().LocalRect();
  // At 50 of a width of 200, a range of 0 to 10 gives 2.5.
  if (rect.width > 0) SetValue(Lerp(min, max, (event.PositionIn(Self()).x - rect.x) / rect.width));
}

void Slider::ShowValue() {
  const float part = max > min ? (value - min) / (max - min) : 0;
  if (filling) filling->SetAnchors({0, filling->AnchorMin().y}, {part, filling->AnchorMax().y});
  if (handle) handle->SetAnchors({part, handle->AnchorMin().y}, {part, handle->AnchorMax().y});
}

}  // namespace Engine
