/*
 * Turns the touches of one pointer into calls to the components under it. Down picks who gets the
 * press, the click and the drag; later moves update the hit but don't pick these anew. Passing the
 * drag threshold takes the click away and may end the press, and Up or Cancel releases what is
 * left. Handler lists are copied or moved out of the members before anyone is told, so a handler
 * may call back in and change them.
 */
#include "engine/canvas/press.h"

#include <algorithm>
#include <typeinfo>
#include <utility>

#include "engine/canvas/canvas_walk.h"
#include "engine/core/guard.h"
#include "engine/core/time.h"

namespace Engine {
namespace {

template <class... Interfaces>
std::vector<Ref<Component>> Handlers(const Object& object) {
  std::vector<Ref<Component>> found;
  for (const auto& c : object.Components())
    if (c->IsRunning() && (dynamic_cast<Interfaces*>(c.get()) || ...)) found.emplace_back(*c);
  return found;
}

/// Those of the nearest object that has any.
template <class... Interfaces>
std::vector<Ref<Component>> NearestHandlers(const Hit& hit) {
  // Returns handlers of a single object. Since press, click and drag are searched separately, a
  // button inside a list can take the press while the list takes the drag.
  for (const Object* o = hit.object.Get(); o; o = o->Parent())
    if (auto found = Handlers<Interfaces...>(*o); !found.empty()) return found;
  return {};
}

// Such a list comes from one object, so its first entry stands for all; an empty list or a lost
// first entry gives an empty reference.
Ref<Object> ObjectOf(const std::vector<Ref<Component>>& handlers) {
  return handlers.empty() || !handlers[0] ? Ref<Object>() : Ref<Object>(handlers[0]->Self());
}

// The lists are gathered for any of several interfaces, so the cast passes over components without
// this one, and empty references as well.
template <class I>
void Tell(const std::vector<Ref<Component>>& handlers, void (I::*method)(const PointerEvent&),
          const PointerEvent& event) {
  for (const auto& handler : handlers)
    if (auto* listener = dynamic_cast<I*>(handler.Get()))
      Guarded(typeid(*handler).name(), [&] { (listener->*method)(event); });
}

}  // namespace

void Press::Follow(Vec2 position) {
  event.position = position;
  event.hit = Pointer::HitAt(position);
}

void Press::Down(Vec2 position) {
  // A second touch without an Up between ends the old press as cancelled, so its handlers still
  // hear of the end.
  if (down) Cancel();
  Follow(position);
  down = true;
  event.cancelled = false;
  event.delta = {};
  event.pressPosition = movedFrom = position;
  event.pressed = event.hit;
  Enter(event.hit);
  pressed = NearestHandlers<IPointerDown, IPointerUp>(event.hit);
  clicked = ObjectOf(NearestHandlers<IPointerClick>(event.hit));
  dragged = NearestHandlers<IBeginDrag, IDrag, IEndDrag>(event.hit);
  // IsEcho compares `clicked` with the last tap, so this has to come after `clicked` is set and
  // before the handlers read the event.
  event.echo = IsEcho() ? event.echo + 1 : 0;
  Tell(Targets(pressed), &IPointerDown::OnPointerDown, event);
  Tell(Targets(dragged), &IPotentialDrag::OnPotentialDrag, event);
  // OnlyStops leaves the address of this event during the calls above. The exchange clears the
  // mark as it is read; then the press ends as cancelled and the click is dropped, but `dragged`
  // stays, so the same finger can still scroll.
  if (std::exchange(stopping, nullptr) != &event) return;
  clicked = nullptr;
  EndPress(true);
}

// An echo is a touch within a second of the last tap and close to it that would click something
// else, as when the tap has changed what lies there. A repeated tap on the same living object is
// none, and the initial time of -1 rules out echoes before the first tap.
bool Press::IsEcho() const {
  constexpr double Seconds = 1;
  const bool isSame = clicked == tap.on && !tap.on.IsLost();
  return tap.time >= 0 && Time::UnscaledNow() - tap.time < Seconds && !isSame &&
         (event.position - tap.at).Length() < LeastTouchArea / 2 * ScreenCanvas::PixelsOfUnit();
}

void Press::Move(Vec2 position, float dragThreshold) {
  if (position == event.position) return;
  event.delta = position - event.position;
  Follow(position);
  Enter(event.hit);
  // While the finger is down, moves go to what was pressed, wherever the finger is now.
  Tell(NearestHandlers<IPointerMove>(down ? event.pressed : event.hit), &IPointerMove::OnPointerMove, event);
  if (!down || dragged.empty()) return;
  if (!dragging && (position - event.pressPosition).Length() < dragThreshold) return;
  // From here on delta counts from the last drag event, so the first one includes the way covered
  // before the threshold was passed.
  event.delta = position - movedFrom;
  if (!dragging) {
    // Where frames are long, one of them sees a whole swipe: it counts from where a finger begins to drag.
    const Vec2 way = position - event.pressPosition;
    // With a threshold of 10 and a swipe of 200 in one frame, OnBeginDrag sees the point 10 along
    // the way and OnDrag the full 200. The max avoids a division by zero.
    event.position = event.pressPosition + way * (dragThreshold / std::max(way.Length(), 1.f));
    BeginDrag();
    event.position = position;
  }
  Tell(Targets(dragged), &IDrag::OnDrag, event);
  movedFrom = position;
}

void Press::BeginDrag() {
  dragging = true;
  clicked = nullptr;
  // An object that takes both press and drag, like a slider, keeps its press until the finger
  // lifts; any other press ends here, without counting as cancelled.
  if (ObjectOf(pressed) != ObjectOf(dragged)) EndPress(false);
  Tell(Targets(dragged), &IBeginDrag::OnBeginDrag, event);
}

void Press::Up(Vec2 position) {
  if (!down) return;
  Follow(position);
  event.delta = position - movedFrom;
  // Taken out before any handler runs, so that an OnPointerUp which cancels this press can't
  // change what is clicked below.
  const Ref<Object> click = std::exchange(clicked, nullptr);
  EndPress(false);
  // Who goes on tapping still means the same, also while nothing lies there.
  if (event.echo > 0) tap.time = Time::UnscaledNow();
  if (click && click == ObjectOf(NearestHandlers<IPointerClick>(event.hit))) {
    if (event.echo == 0) tap = {click, position, Time::UnscaledNow()};
    Tell(Handlers<IPointerClick>(*click), &IPointerClick::OnPointerClick, event);
  }
  EndDrag(false);
  down = false;
}

void Press::Cancel() {
  clicked = nullptr;
  EndPress(true);
  EndDrag(true);
  down = false;
  Leave();
}

void Press::Leave() {
  event.hit = {};
  Enter({});
}

void Press::EndPress(bool cancelled) {
  event.cancelled = cancelled;
  // Emptying the member first means that a second call, as from Up after a drag has ended the
  // press, finds nobody to tell.
  Tell(std::exchange(pressed, {}), &IPointerUp::OnPointerUp, event);
  event.cancelled = false;
}

void Press::EndDrag(bool cancelled) {
  event.cancelled = cancelled;
  const Targets told = std::exchange(dragged, {});
  // A touch that never passed the threshold just drops its targets, without an OnEndDrag.
  if (std::exchange(dragging, false)) Tell(told, &IEndDrag::OnEndDrag, event);
  event.cancelled = false;
}

void Press::Wheel(Vec2 notches) {
  event.scroll = notches;
  Tell(NearestHandlers<IScroll>(event.hit), &IScroll::OnScroll, event);
  event.scroll = {};
}

void Press::CheckTargets() {
  if (!down) return;
  const auto takeOff = [](Targets& all) {
    Targets off;
    // Components that still exist but no longer run are removed and told of a cancelled end; those
    // that are gone are only removed.
    std::erase_if(all, [&](const Ref<Component>& c) {
      if (c && c->IsRunning()) return false;
      if (c) off.push_back(c);
      return true;
    });
    return off;
  };
  event.cancelled = true;
  Tell(takeOff(pressed), &IPointerUp::OnPointerUp, event);
  if (const Targets off = takeOff(dragged); dragging) Tell(off, &IEndDrag::OnEndDrag, event);
  event.cancelled = false;
  if (clicked && !clicked->IsActiveInTree()) clicked = nullptr;
}

// Compares the whole chain from the object hit up to the root with the previous one, so a parent
// hears nothing while the pointer passes between its children. Exits are told before enters.
void Press::Enter(const Hit& hit) {
  std::vector<Ref<Object>> now;
  for (Object* o = hit.object.Get(); o; o = o->Parent()) now.emplace_back(*o);
  if (now == entered) return;
  // The new chain is stored before anyone is told, so a call to Enter from within a handler
  // compares with the current state.
  const auto before = std::exchange(entered, now);
  const auto contains = [](const auto& all, const Ref<Object>& one) {
    return std::find(all.begin(), all.end(), one) != all.end();
  };
  for (const auto& object : before)
    if (object && !contains(now, object))
      Tell(Handlers<IPointerExit>(*object), &IPointerExit::OnPointerExit, event);
  for (const auto& object : now)
    if (object && !contains(before, object))
      Tell(Handlers<IPointerEnter>(*object), &IPointerEnter::OnPointerEnter, event);
}

}  // namespace Engine
