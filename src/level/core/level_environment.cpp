#include "level/core/level_environment.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"

namespace Game {

COMPONENT(LevelEnvironmentController)

void LevelEnvironmentController::Initialize(const BoardFrame& frame, const std::vector<EnvironmentExport>& exports,
                                            const LevelAddressableData& data) {
  const Engine::Vec2 size{frame.width, frame.height};
  area = {frame.x - size.x / 2, frame.y - size.y / 2, size.x, size.y};
  if (exports.empty()) return Engine::Log::Error("Invalid environment export data");
  const EnvironmentExport& shown = exports.front();
  const auto* sprite = data.props.Find(shown.environmentId);
  if (!sprite || !*sprite) return Engine::Log::Error("Sprite not found for environment id: " + shown.environmentId);
  background->sprite = *sprite;
  background->SetSortingLayer("Environment");
  background->flipY = std::abs(shown.rotation) == 180;
  background->size = size * Engine::Vec2{shown.envWidthScaleFactor, shown.envHeightScaleFactor};
  background->Self().SetPosition(frame.Place(shown));
}

void LevelEnvironmentController::DisposeItems() {
  if (background) background->sprite = nullptr;
}

}  // namespace Game
