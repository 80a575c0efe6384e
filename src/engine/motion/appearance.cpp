#include "engine/motion/appearance.h"

#include "engine/canvas/graphic.h"
#include "engine/core/object.h"

namespace Engine {

float* FindAlpha(Object& object) {
  auto* graphic = object.Get<Graphic>();
  return graphic ? &graphic->color.a : nullptr;
}
SpriteRef GetPicture(const Object&) { return nullptr; }
void SetPicture(Object&, SpriteRef) {}

}  // namespace Engine
