/*
 * Turns raw touches on the overlay into either a press of a button on a canvas in the world or a
 * mini-game signal. The press decides which, and `button` keeps that choice for the release and
 * the click that follow, so `OnPointerDown` has to come first. The tap controller hears the
 * resulting click signals, and those of the tutorial popup, and calls `OnTapped` on the thing
 * under the finger.
 */
#include "features/mini_games/mini_game_input.h"

#include "app/signals.h"
#include "engine/canvas/canvas.h"
#include "engine/data/register.h"
#include "events/framework/mini_game_layers.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_tutorial.h"

namespace Game {

COMPONENT(MiniGameInputNotifier)
COMPONENT(MiniGameTapController)

using Engine::Dispatch;
using Engine::PointerEvent;

namespace {

// Looks only at the first hit whose canvas isn't touched through the screen camera. If that one
// has no button above it the answer is null, even when a button lies further behind.
Engine::Button* ButtonInWorld(Engine::Vec2 screenPoint) {
  const Engine::Camera* screen = &Engine::ScreenCanvas::Get().ScreenCamera();
  for (const Engine::Hit& hit : Engine::Pointer::HitsAt(screenPoint))
    if (hit.canvas->TouchCamera() != screen) return hit.object->GetInParents<Engine::Button>();
  return nullptr;
}

template <class I>
void Pass(const Engine::Button& to, const PointerEvent& event, void (I::*hook)(const PointerEvent&)) {
  Engine::TellHandlers<I>(to.Self(), [&](I& handler) { (handler.*hook)(event); });
}

}  // namespace

void MiniGameInputNotifier::OnPointerDown(const PointerEvent& event) {
  isDragged = false;
  const auto* view = Self().Parent()->GetInChildren<UI::MiniGameTutorialView>();
  // While the tutorial's veil is dark the button is left empty, so the touch goes out as a signal
  // instead.
  button = view && view->IsDark() ? nullptr : ButtonInWorld(event.position);
  if (button) return Pass(*button, event, &Engine::IPointerDown::OnPointerDown);
  Dispatch<MiniGamePointerDown>(event.position);
}

void MiniGameInputNotifier::OnPointerUp(const PointerEvent& event) {
  if (button)
    Pass(*button, event, &Engine::IPointerUp::OnPointerUp);
  else
    Dispatch<MiniGamePointerUp>(event.position, event.cancelled);
  // A finger that has only slipped has tapped all the same.
  constexpr float Slip = 60;
  // Measured from the press in a straight line, not along the path of the finger. At 2 pixels to a
  // unit the limit is 60 * 2 = 120 pixels: a drag that ends 100 pixels away is still a tap, one
  // that ends 130 away isn't.
  const float way = (event.position - event.pressPosition).Length();
  if (isDragged && !event.cancelled && way < Slip * Engine::ScreenCanvas::PixelsOfUnit()) OnPointerClick(event);
}

void MiniGameInputNotifier::OnPointerClick(const PointerEvent& event) {
  if (!button) return Dispatch<MiniGamePointerClick>(event.position);
  // The finger must leave the same button it pressed. Otherwise the click is dropped, and the game
  // gets no click signal either.
  if (button == ButtonInWorld(event.position)) Pass(*button, event, &Engine::IPointerClick::OnPointerClick);
}

void MiniGameInputNotifier::OnBeginDrag(const PointerEvent& event) {
  isDragged = true;
  Dispatch<MiniGameDragBegin>(event.pressPosition);
}
void MiniGameInputNotifier::OnDrag(const PointerEvent& event) { Dispatch<MiniGamePointerDrag>(event.delta); }

void MiniGameTapController::OnCreate() {
  Listen<MiniGameChangeInputState>([this](bool allowed) { canAcceptInput = allowed; });
  Listen<MiniGameTutorialStarted>([this] { isInTutorial = true; });
  Listen<MiniGameTutorialCompleted>([this] { isInTutorial = false; });
  Listen<MiniGamePointerClick>(&MiniGameTapController::OnTap);
  Listen<TutorialPopupPointerClick>(&MiniGameTapController::OnTap);
}

void MiniGameTapController::OnTap(Engine::Vec2 screenPoint) {
  const auto* scene = Self().GetInParents<MiniGameScene>();
  // Input starts out forbidden, so taps do nothing until `MiniGameChangeInputState` brings true.
  if (!canAcceptInput || !IsRunning() || !scene) return;
  const std::uint32_t lifted = MiniGameLayers::Mask(MiniGameLayers::MiniGameTutorialLayer);
  const std::uint32_t items = MiniGameLayers::Mask(MiniGameLayers::MiniGameItemLayer);
  if (auto* thing = scene->Touched<IMiniGameTappable>(screenPoint, isInTutorial ? lifted : items | lifted))
    thing->OnTapped();
}

}  // namespace Game
