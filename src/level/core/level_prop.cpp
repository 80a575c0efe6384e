/*
 * Shows one picture of the board. Initialize sets the renderer up anew for each use, because the
 * item comes from a pool and may still carry the state of an earlier level.
 */
#include "level/core/level_prop.h"

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"

namespace Game {

COMPONENT(LevelProp)
COMPONENT(LevelPropController)
COMPONENT(LevelPropOnSeatController)

void LevelProp::Initialize(const PropExport& item, const LevelAddressableData& data, Engine::Object& parent,
                           const BoardFrame& frame, const std::string& sortingLayer, int order) {
  Place(parent, frame.Place(item), item.rotation, frame.scale);
  const auto* sprite = data.props.Find(item.propId);
  // Set both ways, since an earlier use with an unknown picture may have left the renderer off.
  propRenderer->SetEnabled(sprite != nullptr);
  if (!sprite) return Engine::Log::Error("Sprite not found for prop id: " + item.propId);
  propRenderer->Self().SetLayer(item.ignorePP ? IgnorePostProcessingLayer : DefaultLayer);
  propRenderer->Self().SetLocalScale({item.scaleFactorWidth, item.scaleFactorHeight, 1});
  propRenderer->SetSortingLayer(sortingLayer);
  propRenderer->order = order;
  propRenderer->sprite = *sprite;
  propRenderer->flipX = item.isFlippedHorizontal;
  propRenderer->flipY = item.isFlippedVertical;
  // Clears a tint left by an earlier use, such as that of a faded seat.
  propRenderer->color = {};
}

void LevelProp::ReturnToPool() {
  LevelItemBase::ReturnToPool();
  // Without a sprite a resting prop covers no point.
  propRenderer->sprite = nullptr;
}

bool LevelProp::Covers(Engine::Vec2 point) const {
  // The point is taken into the picture's own space, so position, rotation and scale are all
  // accounted for.
  return propRenderer->sprite &&
         propRenderer->LocalBounds().Contains(propRenderer->Self().ToWorld().Inverse().Apply(point));
}

}  // namespace Game
