#include "level/core/drag_controller.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "app/audio_manager.h"
#include "engine/canvas/canvas.h"
#include "engine/core/application.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/input/input.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_character.h"
#include "level/core/level_seat.h"
#include "level/core/multiple_level_manager.h"
#include "ui/frame/ui_signals.h"

namespace Game {

REMOTE_CLASS(DragControllerRemoteConfigs)
COMPONENT(DragController)

using Config = DragControllerRemoteConfigs;
using Engine::Dispatch;
using Engine::Vec2;

namespace {

/// The finger must have gone so far before a seat answers.
constexpr float DragThreshold = 0.095f;
/// A finger that lets go before any seat answers means one if it has gone so far; otherwise it was a tap.
constexpr float FlickDistance = 1;
constexpr float IdleSeconds = 9.25f;
constexpr float PickUpSeconds = 0.175f;
/// A mouse holds people by their laps, so far below their middle, as a share of their height: whoever points at a
/// seat has them on it. Hanging by the hair, they would be over the seat in front of it.
constexpr float LapDepth = 0.25f;

/// Slow machines catch up faster.
float FollowSpeed(float frame) {
  const float share = std::clamp((1 / frame - 5) / 55, 0.f, 1.f);
  return 80 - 40 * share;
}

}  // namespace

void DragController::OnCreate() {
  Listen<CharacterPicked>(&DragController::OnCharacterPicked);
  Listen<ZoomAmountUpdated>([this](float amount) { zoom = amount; });
  Listen<BoardRoomChanged>([this](const Engine::Rect& to) { room = to; });
  Listen<Engine::ApplicationPreFocus>([this](bool focused) {
    if (!focused) ResetDragInput();
  });
  Listen<CoffeeBreakRequested>([this] {
    onBreak = true;
    ResetDragInput();
  });
  Listen<CoffeeBreakEnded>([this] { onBreak = false; });
  Listen<RequestDragReset>(&DragController::ResetDragInput);
  // The settings, by the back key: nobody is dropped behind them.
  Listen<UI::CurrentWindowChanged>(&DragController::ResetDragInput);
}

void DragController::Initialize(LevelCharacterController& all, LevelSeatController& allSeats,
                                Engine::Camera& levelCamera) {
  characters = all;
  seats = allSeats;
  camera = levelCamera;
  dragging = onBreak = false;
  closestSeat = nullptr;
  zoom = 1;
}

void DragController::OnCharacterPicked(int number, const Engine::Rect& picture, const Engine::Vec3& picturePlace) {
  if (!characters || !camera) return;
  const Engine::Touch* finger = Engine::Input::FindTouch(0);
  LevelCharacter* picked = characters->Find(std::to_string(number));
  if (!picked) return Engine::Log::Error("Character id does not exist: " + std::to_string(number));
  if (!finger || !finger->IsDown()) return;
  ResetDragInput();
  PlaySound(AudioEnum::CharacterPicked);
  character = picked;
  closestSeat = nullptr;
  listPlace = Vec2(camera->ScreenToWorld(picturePlace));
  isMouse = finger->isMouse;
  dragStart = Vec2(camera->ScreenToWorld(isMouse ? finger->start : finger->position));

  picked->SetRendererLayer(DragLayer);
  picked->Show();
  picked->Self().SetRotation(0);
  picked->Self().SetPosition(isMouse ? listPlace : dragStart);
  // As large as it was in the list.
  const float worldWidth = picture.width * 2 * camera->size / Engine::ScreenCanvas::Get().Size().y;
  const float scale = worldWidth / picked->GetSprite()->WorldSize().x;
  listScale = {scale, scale, scale};
  picked->Self().SetLocalScale(listScale);
  pickUp.Kill();
  pickUp = Engine::ScaleTo(picked->Self(), picked->InitialScale(), PickUpSeconds).SetEase(Engine::Ease::OutSine);

  dragging = true;
  sincePick = idle = 0;
  Dispatch<IdlePlayCancelled>();
}

void DragController::OnUpdate() {
  if (dragging) {
    const Engine::Touch* finger = Engine::Input::FindTouch(0);
    if (character && finger && finger->IsDown())
      Follow(Vec2(camera->ScreenToWorld(finger->position)));
    else
      Drop();
  } else {
    CountIdleTime();
  }
  if (onBreak) ResetDragInput();
}

Vec2 DragController::PlaceOverMouse(Vec2 mouse) const {
  return mouse + Vec2{0, LapDepth * character->GetSprite()->WorldSize().y * character->InitialScale().x};
}

Vec2 DragController::PlaceFor(Vec2 finger) const {
  if (isMouse) {
    const Vec2 taken = finger + (listPlace - dragStart) * (character->Self().LocalScale().x / listScale.x);
    return Lerp(taken, PlaceOverMouse(finger), std::min(sincePick / PickUpSeconds, 1.f));
  }
  const Vec2 held = finger + Vec2{0, Config::DragItemInitialGapY * zoom};
  if (Config::IsDirectDragActive) return held;
  return dragStart + (held - dragStart) * Vec2{Config::DragItemSensitivityX, Config::DragItemSensitivityY};
}

void DragController::Follow(Vec2 finger) {
  const float frame = Engine::Time::Delta();
  Engine::Object& body = character->Self();
  const Engine::Vec3 now = body.Position();
  const bool isDirect = isMouse || Config::IsDirectDragActive;
  const float share = isDirect ? 1 : std::min(frame * FollowSpeed(frame), 1.f);
  body.SetPosition({Lerp(Vec2(now), PlaceFor(finger), share), now.z});
  sincePick += frame;
  if (sincePick >= Config::PlacementDelayOnPickup) FindSeat(finger);
}

Vec2 DragController::FingerFor(Vec2 place) const {
  const Vec2 share{Config::DragItemSensitivityX, Config::DragItemSensitivityY};
  const Vec2 held = Config::IsDirectDragActive ? place : dragStart + (place - dragStart) / share;
  return held - Vec2{0, Config::DragItemInitialGapY * zoom};
}

LevelSeat* DragController::NearestSeat(Vec2 place) const {
  LevelSeat* nearest = nullptr;
  const float reach = seatReach * character->Self().LocalScale().x;
  float best = std::numeric_limits<float>::infinity();
  // Whoever carries somebody back to the list doesn't aim at a seat that is hidden behind it.
  const auto isSeen = [this](Vec2 point) { return room.Contains(camera->WorldToView(point)); };
  for (const auto& seat : seats->Seats()) {
    if (!seat || !seat->CanCharacterSnap() || !isSeen(Vec2(seat->Position()))) continue;
    // The place of a stool is high above it, where people are when they sit.
    const float distance = (Vec2(seat->Position()) - place).Length();
    const bool isThere = distance < reach || (isSeen(place) && seat->Covers(place));
    if (distance >= best || !isThere) continue;
    nearest = seat.Get();
    best = distance;
  }
  return nearest;
}

void DragController::FindSeat(Vec2 finger) {
  const Engine::Ref<LevelSeat> before = std::exchange(closestSeat, nullptr);
  // A mouse over the list means no seat beside it. A finger can be there while the character is on the board.
  const bool isOnBoard = !isMouse || room.Contains(camera->WorldToView(finger));
  if (isOnBoard && (finger - dragStart).Length() >= DragThreshold) {
    closestSeat = NearestSeat(isMouse ? PlaceOverMouse(finger) : Vec2(character->Self().Position()));
    // A gondola's seat is far below its roof.
    if (!closestSeat && isMouse) closestSeat = NearestSeat(finger);
  }
  if (closestSeat != before) Dispatch<DragSnapChanged>(static_cast<bool>(closestSeat), character, closestSeat);
}

void DragController::Drop() {
  // A flick can be over before any seat answers, and a mouse can go on in the very frame in which it lets go.
  if (const Engine::Touch* finger = Engine::Input::FindTouch(0); character && finger) {
    const Vec2 place = Vec2(camera->ScreenToWorld(finger->position));
    if (isMouse || (place - dragStart).Length() >= FlickDistance * zoom) FindSeat(place);
  }
  const Engine::Ref<LevelCharacter> dropped = character;
  const Engine::Ref<LevelSeat> seat = closestSeat;
  EndDrag();
  if (!dropped) return;
  Dispatch<DragFinished>({.character = dropped,
                          .seat = seat,
                          .listPlace = listPlace,
                          .listScale = listScale,
                          .layer = dropped->HomeLayer()});
}

void DragController::ResetDragInput() {
  if (!dragging) return;
  const Engine::Ref<LevelCharacter> dropped = character;
  EndDrag();
  if (!dropped) return;
  Dispatch<DragFinished>({.character = dropped,
                          .listPlace = listPlace,
                          .listScale = listScale,
                          .layer = DefaultLayer,
                          .isForced = true});
}

void DragController::EndDrag() {
  dragging = false;
  pickUp.Kill();
  character = nullptr;
  closestSeat = nullptr;
}

void DragController::CountIdleTime() {
  idle += Engine::Time::Delta();
  if (idle < IdleSeconds) return;
  idle = 0;
  Dispatch<IdlePlayDetected>();
}

}  // namespace Game
