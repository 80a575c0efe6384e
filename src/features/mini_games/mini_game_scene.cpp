#include "features/mini_games/mini_game_scene.h"

#include <algorithm>

#include "engine/canvas/canvas.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "events/framework/mini_game_layers.h"

namespace Game {

COMPONENT(MiniGameScene)

void MiniGameScene::OnCreate() { ShowTutorialCamera(false); }

void MiniGameScene::ShowTutorialCamera(bool show) { tutorialCamera->SetEnabled(show); }

void MiniGameScene::Lift(Engine::Object& thing) {
  const auto same = [&](const Lifted& l) { return l.thing == &thing; };
  if (std::any_of(lifted.begin(), lifted.end(), same)) return;
  lifted.push_back({thing, thing.Layer()});
  thing.SetLayer(MiniGameLayers::MiniGameTutorialLayer);
  SetCanvasCameras(thing, tutorialCamera.Get());
}

void MiniGameScene::PutDown(Engine::Object& thing) {
  const auto found = std::find_if(lifted.begin(), lifted.end(), [&](const Lifted& l) { return l.thing == &thing; });
  if (found != lifted.end()) PutDown(thing, found->layer);
}

void MiniGameScene::PutDown(Engine::Object& thing, int layer) {
  std::erase_if(lifted, [&](const Lifted& l) { return l.thing == &thing; });
  thing.SetLayer(layer);
  SetCanvasCameras(thing, levelCamera.Get());
}

void MiniGameScene::PutDownAll() {
  for (const Lifted& l : std::vector(std::move(lifted)))
    if (l.thing) PutDown(*l.thing, l.layer);
  lifted.clear();
}

void MiniGameScene::SetCanvasCameras(const Engine::Object& thing, Engine::Camera* camera) const {
  for (auto* canvas : thing.AllInChildren<Engine::Canvas>()) canvas->camera = camera;
}

float MiniGameScene::ScreenWidth() const { return levelCamera->WorldRect().width; }
Engine::Vec2 MiniGameScene::ToView(Engine::Vec2 world) const { return levelCamera->WorldToView(world); }
Engine::Vec2 MiniGameScene::ToWorld(Engine::Vec2 screenPoint) const { return levelCamera->ScreenToWorld(screenPoint); }
float MiniGameScene::BelowTop(float distance) const { return levelCamera->WorldRect().Max().y - distance; }
float MiniGameScene::AboveBottom(float distance) const { return levelCamera->WorldRect().y + distance; }

}  // namespace Game
