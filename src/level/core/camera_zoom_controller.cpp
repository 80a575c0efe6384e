/*
 * Turns the slider, the mouse wheel, two fingers and one finger into a single zoom factor and a
 * view position for all cameras. Every change of zoom after setup goes through `OnZoomSlider`,
 * which sets the cameras' size, then how far the view may stray, then the view itself. `MoveView`
 * keeps each move within those limits. Each late update offers the touches to the pinch first and
 * pans only if it declines.
 */
#include "level/core/camera_zoom_controller.h"

#include <algorithm>
#include <cmath>

#include "app/global_save_data.h"
#include "engine/canvas/pointer.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/shell/debug_options.h"
#include "level/core/gameplay_signals.h"

namespace Game {

REMOTE_CLASS(ZoomPinchRemoteConfig)
COMPONENT(CameraZoomController)

using Engine::Dispatch;
using Engine::Input;
using Engine::Touch;
using Engine::Vec2;

namespace {
constexpr float PanGain = 0.6f, PinchGain = 0.1f;

// The debug panel changes these while a level is played, to find what feels right in a hand.
/// So many pixels two fingers move apart or together before the view answers.
float minPinchDistance = 0.1f;
/// How much it answers: one multiplied by the other.
float pinchZoomSensitivity = 1, pinchZoomSpeed = 2;
const Engine::DebugValue minDistance("Pinch", "MinPinchDistance", minPinchDistance, {.min = 0, .step = 0.1});
const Engine::DebugValue speed("Pinch", "PinchZoomSpeed", pinchZoomSpeed, {.min = 0, .step = 0.1});
const Engine::DebugAction tellAgain("Pinch", "ResetPinchTutorial",
                                    [] { GlobalSaveData::Set(GlobalSaveData::IsZoomPinchTutorialPassed, false); });
const Engine::DebugValue sensitivity("Pinch", "PinchZoomSensitivity", pinchZoomSensitivity,
                                     {.min = 0, .step = 0.1});
}  // namespace

void CameraZoomController::OnCreate() {
  Listen<ZoomSliderUpdated>(&CameraZoomController::OnZoomSlider);
  Listen<GetReadyToPassNewStage>([this] { Reset(); });
  Listen<CharacterPicked>([this] { characterDragged = true; });
  Listen<DragFinished>([this] { characterDragged = false; });
  Listen<Engine::ScreenResized>(&CameraZoomController::FitAgain);
  Listen<BoardRoomChanged>([this](const Engine::Rect& to) {
    room = to;
    FitAgain();
  });
}

// With a smallest scale of 0.8 and 0.5 added, `nearest` is 1 / (1.25 + 0.5), about 0.57. It must
// stay below 1, since slider positions are divided by `1 - nearest`.
void CameraZoomController::Initialize(float smallestCharacterScale, const Engine::Rect& gameArea) {
  area = gameArea;
  nearest = 1 / (1 / smallestCharacterScale + additionalZoomInAmount);
  zoom = 1;
  limits = {};
  Fit();
  limitCenter = home;
  MoveView(home);
}

// The tighter direction decides. An area 9 wide and 12 high, in a room of 1 by 0.6 at aspect 0.5,
// needs max(20, 18) = 20, so `wholeSize` is 10. A room centred at 0.7 puts `home` 0.2 * 20 = 4
// below the area's centre.
void CameraZoomController::Fit() {
  const Vec2 window = Engine::Camera::GameSize();
  const float aspect = window.x / window.y;
  const float height = std::max(area.height / room.height, area.width / room.width / aspect);
  wholeSize = height / 2;
  home = area.Center() + (Vec2{0.5f, 0.5f} - room.Center()) * Vec2{height * aspect, height};
  for (const auto& camera : cameras)
    if (camera) camera->size = wholeSize * zoom;
}

// Turns the present zoom back into its slider position, so the zoom survives while limits and
// centre follow the new fit.
void CameraZoomController::FitAgain() {
  Fit();
  OnZoomSlider((1 - zoom) / (1 - nearest), true);
}

Vec2 CameraZoomController::View() const {
  return cameras.empty() || !cameras[0] ? Vec2{} : Vec2(cameras[0]->Self().LocalPosition());
}

void CameraZoomController::MoveView(Vec2 to) {
  const Vec2 at{std::clamp(to.x, limitCenter.x - limits.x, limitCenter.x + limits.x),
                std::clamp(to.y, limitCenter.y - limits.y, limitCenter.y + limits.y)};
  for (const auto& camera : cameras)
    if (camera) camera->Self().SetLocalPosition({at, camera->Self().LocalPosition().z});
}

void CameraZoomController::OnZoomSlider(float slider, bool updatePosition) {
  // The wheel brings nearer what the mouse is on.
  const auto mouse = Input::Wheel().y != 0 && !cameras.empty() && cameras[0] ? Input::Mouse() : std::nullopt;
  // Taken before the size changes; afterwards the same pixel shows another point.
  const Vec2 meant = mouse ? Vec2(cameras[0]->ScreenToWorld(*mouse)) : Vec2{};
  // Slider 0 gives 1 and slider 1 gives `nearest`; with `nearest` at 0.6, the middle gives 0.8.
  zoom = nearest + std::clamp(1 - slider, 0.f, 1.f) * (1 - nearest);
  for (const auto& camera : cameras)
    if (camera) camera->size = wholeSize * zoom;
  const float in = 1 - zoom;
  // Must be read before `limitCenter` is replaced below.
  const Vec2 besideMiddle = View() - limitCenter;
  // At zoom 1 both limits are zero, which pins the view to `home`. An area 10 wide at zoom 0.8,
  // without a gap, allows 0.2 * 5 = 1 to either side.
  limits = {in * (area.width / 2 + zoom * zoomGap), in * (area.height / 2 + zoom * zoomGap)};
  limitCenter = home * zoom + area.Center() * in;
  // What lies in the middle of the board's room stays there; the view's own middle may lie under the clues.
  if (updatePosition) MoveView(limitCenter + besideMiddle);
  if (mouse) MoveView(View() + meant - Vec2(cameras[0]->ScreenToWorld(*mouse)));
  Dispatch<ZoomAmountUpdated>(zoom);
}

void CameraZoomController::Reset() {
  OnZoomSlider(0, true);
  Dispatch<ZoomPinchSliderUpdated>(0.f);
}

void CameraZoomController::OnLateUpdate() {
  // A finger that carries a character must not move the board as well. Clearing both flags makes
  // either gesture start afresh afterwards.
  if (characterDragged || cameras.empty() || !cameras[0]) {
    panning = pinching = false;
    return;
  }
  if (!Pinch()) Pan();
}

bool CameraZoomController::Pinch() {
  const Touch *first = Input::FindTouch(0), *second = Input::FindTouch(1);
  const bool allowed = ZoomPinchRemoteConfig::IsPinchActive &&
                       GlobalSaveData::Level.Amount() >= ZoomPinchRemoteConfig::PinchUnlockLevel;
  if (!allowed || !first || !second || !first->IsDown() || !second->IsDown()) return pinching = false;
  const float distance = (first->position - second->position).Length();
  if (!pinching) {
    // Asked only at the start, so a pinch begun on the board may run on over the canvas.
    if (Engine::Pointer::IsOverCanvas(0) || Engine::Pointer::IsOverCanvas(1)) return false;
    pinching = true;
    // The finger left after a pinch can't pan from an old start; it has to touch down anew.
    panning = false;
    pinchDistance = distance;
    return true;
  }
  // `pinchDistance` stays as it was, so slow movements add up until they count.
  if (std::abs(distance - pinchDistance) < minPinchDistance) return true;
  const float spread =
      (distance - pinchDistance) / Engine::Camera::GameSize().y * pinchZoomSensitivity * pinchZoomSpeed;
  pinchDistance = distance;
  const float to = std::clamp(zoom - spread, nearest, 1.f);
  // Still true at either end of the range, or the first finger would be handed to `Pan`.
  if (to == zoom) return true;
  const float slider = (1 - to) / (1 - nearest);
  const Vec2 between = Vec2(cameras[0]->ScreenToWorld((first->position + second->position) / 2));
  OnZoomSlider(slider, true);
  if (spread > 0) MoveView(View() + (between - View()) * PinchGain);
  Dispatch<ZoomPinchSliderUpdated>(slider);
  return true;
}

void CameraZoomController::Pan() {
  const Touch* finger = Input::FindTouch(0);
  if (!finger || !finger->IsDown()) {
    panning = false;
    return;
  }
  // Pixels keep their meaning while the view moves under them.
  const float unit = 2 * wholeSize / Engine::Camera::GameSize().y;
  if (finger->phase == Touch::Phase::Began) {
    panning = zoom <= 0.999f && !Engine::Pointer::IsOverCanvas(0);
    panStart = finger->position;
    viewStart = View();
  } else if (panning) {
    // Measured from the start of the touch rather than frame by frame, so clamping at an edge adds
    // no drift.
    MoveView(viewStart - (finger->position - panStart) * unit * PanGain);
  }
}

}  // namespace Game
