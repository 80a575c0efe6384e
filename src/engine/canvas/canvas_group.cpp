/*
 * Tells the listeners below when a group's switches change, and works out for an object whether
 * the groups above it let it be used.
 */
#include "engine/canvas/canvas_group.h"

#include "engine/data/register.h"

namespace Engine {

COMPONENT(CanvasGroup)

void CanvasGroup::SetInteractable(bool to) {
  if (interactable == to) return;
  interactable = to;
  Tell();
}

void CanvasGroup::SetIgnoresParents(bool to) {
  if (ignoreParents == to) return;
  ignoreParents = to;
  Tell();
}

bool CanvasGroup::AllowUse(const Object& object) {
  for (const Object* o = &object; o; o = o->Parent()) {
    for (const auto& component : o->Components()) {
      CanvasPart* part = component->AsCanvasPart();
      if (!part || !part->Has(Groups)) continue;
      const auto& group = static_cast<const CanvasGroup&>(*part);
      // Asked before `ignoreParents`: a group that ignores those above it can still forbid use
      // itself. The nearest group comes first, and without any that forbids, use is allowed.
      if (group.IsEnabled() && !group.interactable) return false;
      // Also while it is off itself.
      if (group.ignoreParents) return true;
    }
  }
  return true;
}

void CanvasGroup::Tell() {
  for (IGroupListener* listener : Self().AllInChildren<IGroupListener>(false)) listener->OnCanvasGroupChanged();
}

}  // namespace Engine
