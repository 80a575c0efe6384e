/*
 * Turns touches into the cannon's angle, and a release into a throw by the level. A press points
 * the cannon at the finger, drags turn it from there, and each frame of a drag draws the way that
 * the field foresees. `isDragging` ties these together: whatever clears it also cancels the throw.
 * Idle frames add up until a hint is requested.
 */
#include "features/brick_breaker/brick_breaker_cannon_controller.h"

#include <algorithm>
#include <cmath>

#include "app/audio_manager.h"
#include "engine/canvas/canvas.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "features/brick_breaker/brick_breaker_level.h"
#include "features/brick_breaker/brick_breaker_signals.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"

namespace Game {

COMPONENT(BrickBreakerCannonController)

using Engine::Dispatch;
using Engine::Vec2;

namespace {

constexpr float MaxAngle = 45;
/// Degrees for each unit of the canvas that the finger moves.
constexpr float DragTurn = 0.1f;
/// Below the beach lie the tickets and the chest, above it stands the cannon.
constexpr float LowestTouch = -12, HighestTouch = 5.3f;
constexpr float HintAfter = 10;

}  // namespace

void BrickBreakerCannonController::OnCreate() {
  Listen<MiniGamePointerDown>([this](Vec2 point) {
    if (IsRunning()) OnPointerDown(point);
  });
  Listen<MiniGamePointerDrag>([this](Vec2 way) {
    if (IsRunning()) OnPointerDrag(way);
  });
  Listen<MiniGamePointerUp>([this](Vec2, bool isTakenAway) {
    // This clears `isDragging`, so OnPointerUp below returns without a throw.
    if (isTakenAway) StopAiming();
    if (IsRunning()) OnPointerUp();
  });
  HidePath();
}

// Looked up on each call; the controller has to sit beneath a level.
BrickBreakerLevel& BrickBreakerCannonController::Level() const { return *Self().GetInParents<BrickBreakerLevel>(); }

void BrickBreakerCannonController::Halt() {
  StopAiming();
  punch.Kill();
  cannonTransform->SetLocalScale({1, 1, 1});
  inputlessTime = 0;
}

void BrickBreakerCannonController::StopAiming() {
  isDragging = false;
  HidePath();
}

void BrickBreakerCannonController::PlayShot() {
  PlaySound(AudioEnum::BB_ThrowBall);
  cannonPS->Play();
  punch.Kill();
  // A shot may come while the last punch still runs, so the scale is put back before the new one
  // starts from it.
  cannonTransform->SetLocalScale({1, 1, 1});
  punch = Engine::PunchScale(*cannonTransform, {0.1f, -0.05f, 0}, 0.132f, 1, 1);
}

// Touches

void BrickBreakerCannonController::SetAngle(float degrees) {
  angle = std::clamp(degrees, -MaxAngle, MaxAngle);
  cannonTransform->SetRotation(angle);
}

void BrickBreakerCannonController::OnPointerDown(Vec2 screenPoint) {
  const Vec2 point = Level().Scene().ToWorld(screenPoint);
  if (!Level().CanAim() || point.y < LowestTouch) return;
  // Any accepted touch takes the hint away, even when no ticket is left.
  inputlessTime = 0;
  Dispatch<RequestBrickBreakerAimTutorial>(false);
  if (Level().Manager().GetTicketCount() < 1)
    return Dispatch<MiniGameNoTickets>(!Level().Manager().IsInFinalPlay());
  isDragging = true;
  lastInputPosition = screenPoint;
  const Vec2 way = point - Vec2(cannonTransform->Position());
  // Adding 90 makes straight down 0: a way of (1, -1) gives -45 + 90 = 45.
  float turned = std::atan2(way.y, way.x) * 57.29578f + 90;
  // Up and to the left gives more than 180. Without the wrap, 270 would be clamped to 45 on the
  // right instead of -45 on the left.
  if (turned > 180) turned -= 360;
  SetAngle(turned);
}

bool BrickBreakerCannonController::IsAboveBeach() const {
  return Level().Scene().ToWorld(lastInputPosition).y > HighestTouch;
}

void BrickBreakerCannonController::OnPointerDrag(Vec2 way) {
  if (!isDragging) return;
  lastInputPosition += way;
  // The drag goes on with its angle kept, so the path comes back once the finger is over the beach
  // again.
  if (IsAboveBeach()) return HidePath();
  // As fast in every window.
  const Vec2 before = Level().Scene().LevelCamera().ScreenToView({}),
             after = Level().Scene().LevelCamera().ScreenToView(way);
  // The difference of two view points leaves the movement alone, and the canvas width turns it
  // into canvas units: 100 of them turn the cannon by 10 degrees.
  SetAngle(angle + DragTurn * (after - before).x * Engine::ScreenCanvas::Get().Size().x);
}

void BrickBreakerCannonController::OnPointerUp() {
  // A release without a drag, or after StopAiming, ends here.
  if (!std::exchange(isDragging, false)) return;
  HidePath();
  // Letting go above the beach is how the player takes a shot back.
  if (!IsAboveBeach() && Level().CanAim()) Level().Throw(angle);
}

void BrickBreakerCannonController::OnUpdate() {
  const bool canAim = Level().CanAim();
  // Aiming can become impossible in the middle of a drag.
  if (isDragging && !canAim) StopAiming();
  if (isDragging && !IsAboveBeach()) ShowPath(Level().Field().Foresee(angle));
  const bool isWaiting =
      canAim && !isDragging && !Level().Field().IsAnyBallInMotion() && Level().Manager().GetTicketCount() > 0;
  inputlessTime = isWaiting ? inputlessTime + Engine::Time::Delta() : 0;
  if (inputlessTime < HintAfter) return;
  // So far below zero that adding frame times can't bring the hint back. Anything that ends the
  // waiting, such as a ball in motion, starts the count again from 0.
  inputlessTime = -1e9f;  // until the next touch
  Dispatch<RequestBrickBreakerAimTutorial>(true);
}

// The way of the ball

void BrickBreakerCannonController::ShowPath(const BrickBreakerField::Path& path) {
  // Both parts share one row of dots: the second goes on where the first ended, and those left
  // over are hidden.
  std::size_t used = PlaceDots(path.first, 0.46f, 1, 0);
  used = PlaceDots(path.second, 0.42f, 0.72f, used);
  for (; used < dots.size(); ++used) dots[used]->SetActive(false);
  aimDot->SetActive(path.hasTarget);
  if (path.hasTarget) aimDot->SetLocalPosition(path.first.back());
}

std::size_t BrickBreakerCannonController::PlaceDots(const std::vector<Vec2>& points, float gap, float size,
                                                    std::size_t next) {
  // They wander along the way.
  const auto phase = static_cast<float>(std::fmod(Engine::Time::Now() * 1.6, 1.0));
  // Distance from the current point to the next dot. With a gap of 0.46 and a phase of 0.5 the
  // first dot lies at 0.23.
  float left = gap * phase;
  for (std::size_t i = 1; i < points.size(); ++i) {
    const Vec2 way = points[i] - points[i - 1];
    const float length = way.Length();
    for (; left < length; left += gap, ++next) {
      // The row grows when a longer path needs it, and its dots are used again in later frames.
      if (next == dots.size()) dots.emplace_back(dotTemplate.Build(&Self()));
      dots[next]->SetActive(true);
      dots[next]->SetLocalPosition(points[i - 1] + way * (left / length));
      dots[next]->SetLocalScale({size, size, 1});
    }
    // Carries the rest round the corner: after dots at 0.23 and 0.69 on a piece of length 1, the
    // next lies 0.15 into the following piece.
    left -= length;
  }
  return next;
}

void BrickBreakerCannonController::HidePath() {
  for (const auto& dot : dots) dot->SetActive(false);
  aimDot->SetActive(false);
}

}  // namespace Game
