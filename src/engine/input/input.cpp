/*
 * Queues what the hands do and turns it into one steady state per frame. Press, Move and their
 * like only append to `waiting`. The Input step lets the window add its events, then BeginFrame
 * clears what held for one frame and feeds the queue to Take until it is empty or an entry must
 * wait. The getters read the result and change nothing.
 */
#include "engine/input/input.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <deque>

#include "engine/core/world.h"
#include "engine/graphics/window.h"

namespace Engine {
namespace {

struct Happening {
  enum Kind { Press, Move, Release, Cancel, Hover, Scroll, Text, Key } kind;
  int finger = 0;
  // A point, but for Scroll the notches.
  Vec2 at;
  std::string text;
  Engine::Key key{};
  bool isMouse = false;
};

std::deque<Happening> waiting;
std::vector<Touch> touches;
std::optional<Vec2> mouse;
Vec2 wheel;
std::string typed;
std::vector<Key> keys;

Touch* Find(int finger) {
  const auto found =
      std::find_if(touches.begin(), touches.end(), [&](const Touch& t) { return t.finger == finger; });
  return found == touches.end() ? nullptr : &*found;
}

/// False when this finger already did something in this frame: the rest waits for the next one, so that nobody has
/// to expect two things at once.
bool Take(const Happening& now) {
  Touch* touch = Find(now.finger);
  switch (now.kind) {
    case Happening::Press:
      // The finger was lifted in this frame and is still listed as such. The new press waits until
      // BeginFrame has removed the old touch.
      if (touch && !touch->IsDown()) return false;
      if (!touch) touches.push_back({now.finger, now.isMouse, Touch::Phase::Began, now.at, now.at, now.at});
      return true;
    case Happening::Move:
      if (!touch || !touch->IsDown()) return true;
      // A touch stays where it began for its first frame. A move to another point waits, one to
      // the same point is used up.
      if (touch->phase == Touch::Phase::Began) return now.at == touch->position;
      // Several moves in a frame become one: from 10 to 12 and then 15 gives position 15 with
      // previous still 10.
      touch->position = now.at;
      if (touch->position != touch->previous) touch->phase = Touch::Phase::Moved;
      return true;
    case Happening::Release:
    case Happening::Cancel:
      if (!touch || !touch->IsDown()) return true;
      // Began and Moved are shown for a whole frame before the end. A press and release queued
      // together give Began in the first frame and Ended in the second; the touch is gone in the
      // third.
      if (touch->phase != Touch::Phase::Resting) return false;
      touch->phase = now.kind == Happening::Release ? Touch::Phase::Ended : Touch::Phase::Cancelled;
      return true;
    case Happening::Hover:
      mouse = now.at;
      return true;
    case Happening::Scroll:
      wheel += now.at;
      return true;
    case Happening::Text:
      typed += now.text;
      return true;
    case Happening::Key:
      keys.push_back(now.key);
      return true;
  }
  return true;
}

// Lifted touches have been seen for one frame and go before the queue is read, else a new press of
// the same finger would be held back again. An entry that Take refuses stays in front and holds up
// all behind it, keys and text too, so the order is kept.
void BeginFrame() {
  std::erase_if(touches, [](const Touch& touch) { return !touch.IsDown(); });
  for (Touch& touch : touches) {
    touch.phase = Touch::Phase::Resting;
    touch.previous = touch.position;
  }
  wheel = {};
  typed.clear();
  keys.clear();
  while (!waiting.empty() && Take(waiting.front())) waiting.pop_front();
}

// The reset comes first so that no old touch or queued entry reaches the new steps. Reading before
// BeginFrame makes fresh events count in this very frame.
const World::Module hands([](World& world) {
  Input::Reset();
  world.AddStep(FrameStep::Input, [] {
    Window::ReadEvents();
    BeginFrame();
  });
});

}  // namespace

const std::vector<Touch>& Input::Touches() { return touches; }
// Points into `touches`, which BeginFrame erases from and appends to, so don't keep it for the
// next frame.
const Touch* Input::FindTouch(int finger) { return Find(finger); }
bool Input::IsTouchBeginning() {
  return std::any_of(touches.begin(), touches.end(), [](const Touch& t) { return t.phase == Touch::Phase::Began; });
}
std::optional<Vec2> Input::Mouse() { return mouse; }
Vec2 Input::Wheel() { return wheel; }
const std::string& Input::Text() { return typed; }
const std::vector<Key>& Input::Keys() { return keys; }
bool Input::IsPressed(Key key) { return std::find(keys.begin(), keys.end(), key) != keys.end(); }

void Input::SetTyping(bool on) {
  if (!Window::IsOpen()) return;
  on ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Input::Press(int finger, Vec2 at, bool isMouse) {
  waiting.push_back({.kind = Happening::Press, .finger = finger, .at = at, .isMouse = isMouse});
}
void Input::Move(int finger, Vec2 to) { waiting.push_back({Happening::Move, finger, to}); }
void Input::Release(int finger) { waiting.push_back({Happening::Release, finger}); }
void Input::Cancel(int finger) { waiting.push_back({Happening::Cancel, finger}); }
void Input::MoveMouse(Vec2 to) { waiting.push_back({.kind = Happening::Hover, .at = to}); }
void Input::Scroll(Vec2 notches) { waiting.push_back({.kind = Happening::Scroll, .at = notches}); }
void Input::Type(std::string_view text) { waiting.push_back({.kind = Happening::Text, .text = std::string(text)}); }
void Input::PressKey(Key key) { waiting.push_back({.kind = Happening::Key, .key = key}); }

// Touches vanish here without passing through Ended or Cancelled.
void Input::Reset() {
  waiting.clear();
  touches.clear();
  mouse.reset();
  wheel = {};
  typed.clear();
  keys.clear();
}

}  // namespace Engine
