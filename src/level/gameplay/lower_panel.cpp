#include "level/gameplay/lower_panel.h"

#include <algorithm>

#include "engine/canvas/canvas.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "level/core/camera_zoom_controller.h"

namespace UI {

COMPONENT(LowerPanel)

namespace {
/// The height of every board by its width.
constexpr float BoardShape = 29.f / 27;
}  // namespace

void LowerPanel::OnCreate() {
  Listen<Engine::ScreenResized>(&LowerPanel::Fit);
  Fit();
}

void LowerPanel::FitFor(float height, float width) {
  cluesHeight = height;
  charactersWidth = width;
  Fit();
}

void LowerPanel::Fit() {
  const Engine::Vec2 screen = Engine::ScreenCanvas::Get().Size();
  const float board = std::min(screen.x * BoardShape, screen.y * Game::CameraZoomController::MostOfHeight);
  const float height = screen.y - board + overlap;
  Self().SetSizeDelta({Self().SizeDelta().x, height});

  const float deckHeight = deck->SizeDelta().y;
  const float forClues = (height - std::min(cluesHeight, mostRoomForClues)) / deckHeight;
  const float wished = charactersWidth > 0 ? std::min(forClues, screen.x / charactersWidth) : forClues;
  const float possible = (height - leastRoomForClues) / deckHeight;
  const float scale = std::max(std::min(std::clamp(wished, usualDeckScale, mostDeckScale), possible), leastDeckScale);
  deck->SetLocalScale({scale, scale, 1});
  deck->SetSizeDelta({screen.x / scale, deckHeight});
  aboveDeck->SetSizeDelta({aboveDeck->SizeDelta().x, height - deckHeight * scale});
}

}  // namespace UI
