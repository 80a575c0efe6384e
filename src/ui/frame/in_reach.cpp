/*
 * Projects the target's middle through its canvas's touch camera and hit-tests that point; a hit
 * on something inside the target counts too.
 */
#include "ui/frame/in_reach.h"

#include "engine/canvas/canvas.h"
#include "engine/canvas/pointer.h"
#include "engine/graphics/camera.h"

namespace UI {

bool IsInReach(const Engine::Object& target) {
  const Engine::Vec2 middle = target.ToWorld().Apply(target.LocalRect().Center());
  const Engine::Hit hit = Engine::Pointer::HitAt(Engine::Canvas::Of(target)->TouchCamera()->WorldToScreen(middle));
  return hit && (hit.object == &target || hit.object->IsInside(target));
}

}  // namespace UI
