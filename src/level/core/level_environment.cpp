/*
 * Lays the background picture behind the board and a mirrored copy of a scene at its sides.
 * Initialize measures the board and places the background; ContinueSides fills the side renderers
 * from the same frame. The renderers belong to the component and are reused, so DisposeItems just
 * takes their pictures away.
 */
#include "level/core/level_environment.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"

namespace Game {

COMPONENT(LevelEnvironmentController)

namespace {
/// Pictures that only touch would let the light through between them.
constexpr float SeamOverlap = 0.02f;
}  // namespace

void LevelEnvironmentController::Initialize(const BoardFrame& frame, const std::vector<EnvironmentExport>& exports,
                                            const LevelAddressableData& data) {
  const Engine::Vec2 size{frame.width, frame.height};
  // The frame gives the middle, the area its corner: a 10 by 6 board around 0, 0 becomes -5, -3,
  // 10, 6. Set before the early returns, so that GameArea holds even without a picture.
  area = {frame.x - size.x / 2, frame.y - size.y / 2, size.x, size.y};
  if (exports.empty()) return Engine::Log::Error("Invalid environment export data");
  const EnvironmentExport& shown = exports.front();
  const auto* sprite = data.props.Find(shown.environmentId);
  if (!sprite || !*sprite) return Engine::Log::Error("Sprite not found for environment id: " + shown.environmentId);
  background->sprite = *sprite;
  background->SetSortingLayer("Environment");
  // A half turn either way is shown as a vertical flip; other angles are not applied.
  background->flipY = std::abs(shown.rotation) == 180;
  background->size = size * Engine::Vec2{shown.envWidthScaleFactor, shown.envHeightScaleFactor};
  background->Self().SetPosition(frame.Place(shown));
}

void LevelEnvironmentController::ContinueSides(const BoardFrame& frame, const PropExport& scene,
                                               const LevelAddressableData& data) {
  const auto* sprite = data.props.Find(scene.propId);
  if (!sprite || !*sprite) return;
  const Engine::Vec2 size = (*sprite)->WorldSize() * (frame.scale * scene.scaleFactorWidth);
  // The sign switches with each side, so the first goes left and the second right.
  float to = -1;
  for (const auto& side : sides) {
    side->sprite = *sprite;
    side->SetSortingLayer("Environment");
    side->order = 1;
    // Mirrored against the scene, so that the same edge meets at each seam.
    side->flipX = !scene.isFlippedHorizontal;
    side->size = size;
    side->Self().SetPosition(frame.Place(scene) + Engine::Vec3{to * (size.x - SeamOverlap), 0});
    to = -to;
  }
}

void LevelEnvironmentController::DisposeItems() {
  if (background) background->sprite = nullptr;
  for (const auto& side : sides) side->sprite = nullptr;
}

}  // namespace Game
