/*
 * Lifting moves an object and its whole subtree to the tutorial layer and notes each part's old
 * layer in one shared list, which putting down empties again. The tutorial camera is on only when
 * two flags agree: callers set whether something is being explained, and window changes decide
 * whether the game is covered. Positions are converted through the level camera alone.
 */
#include "features/mini_games/mini_game_scene.h"

#include <utility>

#include "app/screen_id.h"
#include "engine/canvas/canvas.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "events/framework/base_mini_game_event_manager.h"
#include "events/framework/mini_game_layers.h"
#include "features/mini_games/mini_game_screens.h"
#include "ui/frame/ui_signals.h"

namespace Game {

COMPONENT(MiniGameScene)

void MiniGameScene::OnCreate() {
  ShowTutorialCamera(false);
  Listen<UI::CurrentWindowChanged>(&MiniGameScene::OnWindowChanged);
}

void MiniGameScene::ShowTutorialCamera(bool show) {
  isExplaining = show;
  tutorialCamera->SetEnabled(isExplaining && !isCovered);
}

void MiniGameScene::OnWindowChanged(UI::ScreenId front) {
  // With no mini-game being played, nothing counts as covered. The flag has to be set before the
  // call below, which passes the unchanged explaining state just to apply it.
  const auto* game = UI::PlayedMiniGame();
  isCovered = game && front != UI::ScreenId::None && front != UI::ScreenId::TutorialPopup &&
              front != UI::MiniGameScreens::Of(game->MiniGameType()).gameplay;
  ShowTutorialCamera(isExplaining);
}

void MiniGameScene::Lift(Engine::Object& thing) {
  LiftPart(thing);
  for (const auto& child : thing.Children()) Lift(*child);
}

void MiniGameScene::LiftPart(Engine::Object& part) {
  // A part that is already lifted is skipped, or its tutorial layer would be noted as the one to
  // return to.
  if (part.Layer() == MiniGameLayers::MiniGameTutorialLayer) return;
  lifted.push_back({part, part.Layer()});
  part.SetLayer(MiniGameLayers::MiniGameTutorialLayer, false);
  if (auto* canvas = part.Get<Engine::Canvas>()) canvas->camera = tutorialCamera;
}

void MiniGameScene::PutDownAll() {
  // The list is emptied before the loop, so a second call finds nothing to do. References that
  // have become empty are skipped.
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
