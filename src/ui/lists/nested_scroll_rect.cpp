/*
 * Decides at the start of a drag whether the list or the areas above it get the movement, and
 * keeps to that in OnDrag and OnEndDrag through routeToParent.
 */
#include "ui/lists/nested_scroll_rect.h"

#include <cmath>
#include <utility>

#include "engine/data/register.h"

namespace UI {

COMPONENT(NestedScrollRect)

using namespace Engine;

void NestedScrollRect::OnPotentialDrag(const PointerEvent& event) {
  TellParents<IPotentialDrag>(Self(), [&](IPotentialDrag& area) { area.OnPotentialDrag(event); });
  StopUnder(event);
}

void NestedScrollRect::OnBeginDrag(const PointerEvent& event) {
  const float across = std::abs(event.delta.x) * Sensitivity().x, up = std::abs(event.delta.y) * Sensitivity().y;
  // In a list that only scrolls vertically, a first step of (8, 3) goes to the parents and (3, 8)
  // stays.
  routeToParent = (!horizontal && across > up) || (!vertical && across < up);
  if (routeToParent)
    TellParents<IBeginDrag>(Self(), [&](IBeginDrag& area) { area.OnBeginDrag(event); });
  else
    BeginOwnDrag(event);
  onDragValueChanged(event.delta);
}

void NestedScrollRect::OnDrag(const PointerEvent& event) {
  if (routeToParent)
    TellParents<IDrag>(Self(), [&](IDrag& area) { area.OnDrag(event); });
  else
    OwnDrag(event);
  onDragValueChanged(event.delta);
}

void NestedScrollRect::OnEndDrag(const PointerEvent& event) {
  // Done for routed drags too, since SetRouteToParent may have handed over one that began here.
  EndOwnDrag();
  if (std::exchange(routeToParent, false))
    TellParents<IEndDrag>(Self(), [&](IEndDrag& area) { area.OnEndDrag(event); });
}

}  // namespace UI
