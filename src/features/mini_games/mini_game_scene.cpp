#include "features/mini_games/mini_game_scene.h"

#include <utility>

#include "engine/canvas/canvas.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "events/framework/mini_game_layers.h"

namespace Game {

COMPONENT(MiniGameScene)

void MiniGameScene::OnCreate() { ShowTutorialCamera(false); }

void MiniGameScene::ShowTutorialCamera(bool show) { tutorialCamera->SetEnabled(show); }

void MiniGameScene::Lift(Engine::Object& thing) {
  LiftPart(thing);
  for (const auto& child : thing.Children()) Lift(*child);
}

void MiniGameScene::LiftPart(Engine::Object& part) {
  if (part.Layer() == MiniGameLayers::MiniGameTutorialLayer) return;
  lifted.push_back({part, part.Layer()});
  part.SetLayer(MiniGameLayers::MiniGameTutorialLayer, false);
  if (auto* canvas = part.Get<Engine::Canvas>()) canvas->camera = tutorialCamera;
}

void MiniGameScene::PutDownAll() {
  for (const auto& [part, layer] : std::exchange(lifted, {})) {
    if (!part) continue;
    part->SetLayer(layer, false);
    if (auto* canvas = part->Get<Engine::Canvas>()) canvas->camera = levelCamera;
  }
}

float MiniGameScene::ScreenWidth() const { return levelCamera->WorldRect().width; }
Engine::Vec2 MiniGameScene::ToView(Engine::Vec2 world) const { return levelCamera->WorldToView(world); }
Engine::Vec2 MiniGameScene::ToWorld(Engine::Vec2 screenPoint) const {
  return levelCamera->ScreenToWorld(screenPoint);
}
float MiniGameScene::AboveBottom(float distance) const { return levelCamera->WorldRect().y + distance; }

}  // namespace Game
