/*
 * Reads and sets opacity and picture in whichever component has them, canvas ones before world
 * ones.
 */
#include "engine/motion/appearance.h"

#include "engine/canvas/canvas_group.h"
#include "engine/canvas/image.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite_renderer.h"

namespace Engine {

// Points into the component, so it is good only as long as that lives. With a group and a graphic
// on one object, only the group's alpha is given.
float* FindAlpha(Object& object) {
  if (auto* group = object.Get<CanvasGroup>()) return &group->alpha;
  if (auto* graphic = object.Get<Graphic>()) return &graphic->color.a;
  if (auto* sprite = object.Get<SpriteRenderer>()) return &sprite->color.a;
  return nullptr;
}

SpriteRef GetPicture(const Object& object) {
  if (const auto* image = object.Get<Image>()) return image->GetSprite();
  const auto* sprite = object.Get<SpriteRenderer>();
  return sprite ? sprite->sprite : nullptr;
}

void SetPicture(Object& object, SpriteRef to) {
  if (auto* image = object.Get<Image>()) return image->SetSprite(to);
  if (auto* sprite = object.Get<SpriteRenderer>()) sprite->sprite = to;
}

}  // namespace Engine
