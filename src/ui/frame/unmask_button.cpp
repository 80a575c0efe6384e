/*
 * Turns a button into a hole that lies over another object and borrows its sprite and radius where
 * the target has them.
 */
#include "ui/frame/unmask_button.h"

#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "engine/canvas/mask.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(UnmaskButton)

Engine::Button& UnmaskButton::Button() const { return *Self().Get<Engine::Button>(); }
Engine::Hole& UnmaskButton::Unmask() const { return *Self().Get<Engine::Hole>(); }
Engine::Image& UnmaskButton::UnmaskImage() const { return *Self().Get<Engine::Image>(); }

void UnmaskButton::Cover(const Engine::Object& target, float scale, Engine::Vec2 padding) {
  if (const auto* image = target.Get<Engine::Image>()) Unmask().sprite = image->GetSprite();
  if (const auto* shape = target.Get<Engine::Hole>()) Unmask().radius = shape->radius;
  Unmask().FitTo(target, scale);
  // Padding is added to the position as it stands after FitTo: it moves the hole and doesn't widen
  // it.
  Self().SetLocalPosition(Self().LocalPosition() + Engine::Vec3(padding));
}

}  // namespace UI
