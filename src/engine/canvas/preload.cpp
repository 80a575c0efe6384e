/*
 * Walks a tree of objects depth first and has the sprites of its images preloaded at the size they
 * would be drawn at now; children that are inactive are skipped together with all that lies below
 * them.
 */
#include "engine/canvas/preload.h"

#include "engine/canvas/image.h"
#include "engine/core/object.h"
#include "engine/graphics/pictures.h"

namespace Engine {
namespace {

/// The painter has the last word, and takes what comes close.
Vec2 PictureSize(const Image& image, const Sprite& sprite) {
  const bool isWhole = image.type == Image::Type::Simple || (image.type == Image::Type::Auto && !sprite.IsSliced());
  if (!isWhole) return sprite.Size() * image.borderScale;
  // Along a mirrored axis half the drawn size is enough: a 200 by 80 rect with mirrorX asks for
  // 100 by 80.
  return image.DrawnRect(image.Self().LocalRect()).Size() *
         Vec2{image.mirrorX ? 0.5f : 1, image.mirrorY ? 0.5f : 1};
}

}  // namespace

void PreloadImages(const Object& tree) {
  if (const auto* image = tree.Get<Image>(); image && image->GetSprite())
    Pictures::Preload(*image->GetSprite(), PictureSize(*image, *image->GetSprite()));
  for (const auto& child : tree.Children())
    if (child->IsActive()) PreloadImages(*child);
}

}  // namespace Engine
