/*
 * Scrolls a content object within a viewport by changing its anchored position. Drag, wheel and
 * code each work out a wanted position, Beyond tells how far that must go back to lie within the
 * ends, and MoveContent applies it. While nobody drags, OnLateUpdate lets the content glide or
 * spring back; during a drag it measures the velocity that the glide will start with. The same
 * update informs the bar and the listeners by comparing rectangles, so moves made by other means
 * are noticed too.
 */
#include "engine/canvas/scroll_rect.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/canvas_walk.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/press.h"
#include "engine/core/time.h"
#include "engine/data/register.h"

namespace Engine {

COMPONENT(ScrollRect)
namespace {

constexpr float springTime = 0.1f;

/// Brings a value to its aim like a damped spring, without passing it.
float Spring(float from, float to, float& speed, float seconds) {
  // A critically damped spring, where `decay` approximates e to the power of -x. At 0.02 seconds a
  // frame, x is 0.4 and `decay` about 0.67, so a value at rest 100 away from its aim is about 93.8
  // away after one step.
  const float omega = 2 / springTime, x = omega * seconds;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float away = from - to, pull = (speed + omega * away) * seconds;
  speed = (speed - omega * pull) * decay;
  const float now = to + (away + pull) * decay;
  // If both comparisons agree, the step has gone past the aim; it then ends exactly there, with no
  // speed left.
  if ((to > from) != (now > to)) return now;
  speed = 0;
  return to;
}

/// The further it is pulled beyond an end, the less it follows.
float Stretch(float beyond, float view) {
  // Without a size there is nothing to divide by. In a view of 400, a pull of 100 shows as about
  // 48, and no pull reaches the full 400.
  if (view <= 0) return 0;
  return (1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view * (beyond < 0 ? -1.f : 1.f);
}

float& Of(Vec2& v, Axis axis) { return axis == Axis::X ? v.x : v.y; }

}  // namespace

Object& ScrollRect::Viewport() const { return viewport ? *viewport : Self(); }

Rect ScrollRect::ContentInViewport() const {
  if (!content) return {};
  const Object& view = Viewport();
  const bool isNext = content->Parent() == &view;  // nearly always, and asked in every frame
  const Transform2D toView = isNext ? content->ToParent() : view.ToWorld().Inverse() * content->ToWorld();
  Rect rect = Around(toView, content->LocalRect());
  // What is shorter than the viewport counts as long as it, so it stays where its pivot holds it.
  const Vec2 missing = view.Size() - rect.Size(), pivot = content->Pivot();
  // Content 60 high in a view of 100 lacks 40: with a pivot of 1 all of it is added below, so the
  // top edge stays, and with a pivot of 0 all of it above.
  if (missing.x > 0) rect = {rect.x - missing.x * pivot.x, rect.y, rect.width + missing.x, rect.height};
  if (missing.y > 0) rect = {rect.x, rect.y - missing.y * pivot.y, rect.width, rect.height + missing.y};
  return rect;
}

Vec2 ScrollRect::Beyond(const Rect& rect, Vec2 by) const {
  if (!content) return {};
  const Rect view = Viewport().LocalRect();
  const auto correct = [](float low, float high, float viewLow, float viewHigh) {
    // The rect is at least as long as the view, as ContentInViewport sees to, so a gap can open at
    // one end only. For a view from 0 to 100 and content whose upper end has come down to 80, the
    // result is 20. The tolerance keeps rounding errors from counting as a gap.
    if (high < viewHigh - 0.001f) return viewHigh - high;
    return low > viewLow + 0.001f ? viewLow - low : 0;
  };
  const Vec2 low = rect.Min() + by, high = rect.Max() + by;
  return {horizontal ? correct(low.x, high.x, view.x, view.Max().x) : 0,
          vertical ? correct(low.y, high.y, view.y, view.Max().y) : 0};
}

// Position

Vec2 ScrollRect::ScrollableSize() const { return ContentInViewport().Size() - Viewport().Size(); }

Vec2 ScrollRect::NormalizedPosition() const {
  const Rect view = Viewport().LocalRect(), rect = ContentInViewport();
  const Vec2 hidden = rect.Size() - view.Size();
  // With 200 hidden and the content starting 50 before the view, the position is 0.25. The limit
  // of 0.01 avoids dividing by next to nothing.
  return {hidden.x > 0.01f ? (view.x - rect.x) / hidden.x : 0, hidden.y > 0.01f ? (view.y - rect.y) / hidden.y : 1};
}

void ScrollRect::SetNormalizedPosition(Vec2 to) {
  SetNormalizedPosition(Axis::X, to.x);
  SetNormalizedPosition(Axis::Y, to.y);
}

void ScrollRect::SetNormalizedPosition(Axis axis, float to) {
  if (!content) return;
  // The distance below depends on sizes, so layouts are settled before these are read.
  SettleLayouts();
  const float hidden = Along(ScrollableSize(), axis);
  // A higher position means content further towards the lower end: going from 0.25 to 0.75 with
  // 200 hidden moves it by -100.
  Vec2 position = content->AnchoredPosition();
  // What fits may still lie where something longer was left.
  Of(position, axis) +=
      hidden > 0.01f ? (Along(NormalizedPosition(), axis) - to) * hidden : Along(Beyond({}), axis);
  // Otherwise the next frame would glide on from the place jumped to.
  Of(velocity, axis) = 0;
  MoveContent(position);
}

void ScrollRect::SetContentPosition(Vec2 anchored) {
  if (content) content->SetAnchoredPosition(anchored);
}

void ScrollRect::MoveContent(Vec2 anchored) {
  // Equal positions are left out, so overrides of SetContentPosition hear only of real changes
  // from here.
  if (content && content->AnchoredPosition() != anchored) SetContentPosition(anchored);
}

bool ScrollRect::IsVisible(const Object& item) const {
  const Rect seen =
      Overlap(Around(item.ToWorld(), item.LocalRect()), Around(Viewport().ToWorld(), Viewport().LocalRect()));
  return seen.width > 0 && seen.height > 0;
}

Vec2 ScrollRect::ContentPositionFor(const Object& item) const {
  if (!content) return {};
  SettleLayouts();
  const Object& view = Viewport();
  const Vec2 middle = (view.ToWorld().Inverse() * item.ToWorld()).Apply(item.LocalRect().Center());
  Vec2 by = view.LocalRect().Center() - middle;
  if (!horizontal) by.x = 0;
  if (!vertical) by.y = 0;
  // `by` would bring the item to the middle, and Beyond takes back what would pass an end. For the
  // first item of a list at its start the two cancel out, and the content stays.
  return content->AnchoredPosition() + by + Beyond(by);
}

void ScrollRect::ScrollTo(const Object& item) {
  velocity = {};
  MoveContent(ContentPositionFor(item));
}

// Touch

bool ScrollRect::Flies() const {
  constexpr float Flying = 300;
  return velocity.Length() > Flying;
}

void ScrollRect::StopUnder(const PointerEvent& event) {
  // Flies reads the velocity, so it has to be asked before that is cleared.
  const bool flies = Flies();
  velocity = {};
  // Only a touch on something within the content is marked as a mere stop; one beside it keeps its
  // press and click.
  for (const Object* o = event.pressed.object.Get(); flies && o; o = o->Parent())
    if (o == content) return Press::OnlyStops(event);
}

void ScrollRect::OnPotentialDrag(const PointerEvent& event) {
  StopUnder(event);
  // Press tells just the nearest object that takes drags. Passing the touch on from area to area
  // lets the outer ones stop their movement as well.
  if (Object* above = NextAbove())
    TellHandlers<IPotentialDrag>(*above, [&](IPotentialDrag& area) { area.OnPotentialDrag(event); });
}

Object* ScrollRect::NextAbove() const {
  for (Object* o = Self().Parent(); o; o = o->Parent())
    if (auto* area = o->Get<IBeginDrag>(); area && o->IsActiveInTree()) return o;
  return nullptr;
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  const float across = std::abs(event.delta.x), up = std::abs(event.delta.y);
  // In a list that scrolls only vertically, a first movement of 30 across and 10 up goes to the
  // next area above; equal parts stay here. Without such an area `handedTo` is empty and the drag
  // is this one's own. The choice holds until OnEndDrag.
  handedTo = (!horizontal && across > up) || (!vertical && up > across) ? NextAbove() : nullptr;
  if (handedTo)
    TellHandlers<IBeginDrag>(*handedTo, [&](IBeginDrag& area) { area.OnBeginDrag(event); });
  else
    BeginOwnDrag(event);
}

void ScrollRect::OnDrag(const PointerEvent& event) {
  if (handedTo)
    TellHandlers<IDrag>(*handedTo, [&](IDrag& area) { area.OnDrag(event); });
  else
    OwnDrag(event);
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
  if (const auto area = std::exchange(handedTo, nullptr))
    TellHandlers<IEndDrag>(*area, [&](IEndDrag& handler) { handler.OnEndDrag(event); });
  else
    EndOwnDrag();
}

void ScrollRect::BeginOwnDrag(const PointerEvent& event) {
  if (!content || !IsRunning()) return;
  dragged = true;
  dragFrom = event.PositionIn(Viewport());
  contentFrom = content->AnchoredPosition();
}

void ScrollRect::OwnDrag(const PointerEvent& event) {
  // After OnDisable, or without a successful BeginOwnDrag, further drag events move nothing.
  if (!dragged || !content) return;
  // Counted from where the drag began, not from the previous event, so the stretch taken off below
  // doesn't add up.
  Vec2 to = contentFrom + event.PositionIn(Viewport()) - dragFrom;
  const Vec2 now = content->AnchoredPosition();
  if (!horizontal) to.x = now.x;
  if (!vertical) to.y = now.y;
  const Vec2 back = Beyond(to - now), view = Viewport().Size();
  // First back to the end, then part of the pull is given again: 100 too far in a view of 400
  // makes `back` -100, and the content ends about 48 beyond.
  to += back;
  if (elastic) to -= {Stretch(back.x, view.x), Stretch(back.y, view.y)};
  MoveContent(to);
}

void ScrollRect::EndOwnDrag() { dragged = false; }

void ScrollRect::OnScroll(const PointerEvent& event) {
  if (!content) return;
  // An area that scrolls only sideways also takes the vertical wheel: with a step of 120, a
  // `scroll.y` of -1 moves the content by 120 in x.
  const Vec2 by{horizontal ? (vertical ? event.scroll.x : event.scroll.x - event.scroll.y) * wheelStep : 0,
                vertical ? -event.scroll.y * wheelStep : 0};
  velocity = {};
  MoveContent(content->AnchoredPosition() + by + Beyond(by));
}

// Frame

void ScrollRect::OnDisable() {
  dragged = false;
  velocity = {};
}

void ScrollRect::OnLateUpdate() {
  if (!content) return;
  const float seconds = Time::UnscaledDelta();
  Rect rect = ContentInViewport();
  // Glide moves the content, so the rect measured before it is out of date for Tell.
  if (!dragged && seconds > 0 && Glide(rect, seconds)) rect = ContentInViewport();
  const Vec2 now = content->AnchoredPosition();
  // Smooths the measured speed: at 0.02 seconds a frame each new value counts for a fifth, so a
  // single uneven frame matters little and a resting finger lets the speed fade. `lastPosition` is
  // also kept up outside of drags, so the first dragged frame measures from the one before.
  if (dragged && inertia && seconds > 0)
    velocity = Lerp(velocity, (now - lastPosition) / seconds, std::min(1.f, seconds * 10));
  lastPosition = now;
  Tell(rect);
}

bool ScrollRect::Glide(const Rect& rect, float seconds) {
  const Vec2 back = Beyond(rect, {});
  if (back == Vec2{} && velocity == Vec2{}) return false;
  Vec2 to = content->AnchoredPosition();
  for (const Axis axis : {Axis::X, Axis::Y}) {
    float &speed = Of(velocity, axis), &at = Of(to, axis);
    // Each axis is handled on its own, so one can spring back while the other still glides. The
    // spring takes over the present speed, which carries flying content a little past the end.
    if (elastic && Along(back, axis) != 0) {
      at = Spring(at, at + Along(back, axis), speed, seconds);
    } else if (inertia) {
      // The power makes slowing down independent of the frame rate: at 0.135, a speed of 1000 is
      // 135 after a second, however many frames that took.
      speed *= std::pow(deceleration, seconds);
      at += speed * seconds;
    } else {
      speed = 0;
    }
    // Slowing down alone only comes near zero, and Glide would never report rest.
    if (std::abs(speed) < 1) speed = 0;
  }
  // Beyond measures the content where it still lies, so it needs the planned move and not the new
  // position.
  if (!elastic) to += Beyond(to - content->AnchoredPosition());
  MoveContent(to);
  return true;
}

void ScrollRect::Tell(const Rect& rect) {
  const Rect view = Viewport().LocalRect();
  if (rect == toldContent && view == toldView) return;
  toldContent = rect;
  toldView = view;
  const Vec2 position = NormalizedPosition();
  if (bar) bar->SetActive(rect.height > view.height + 0.01f);
  if (barHandle) {
    // Content of 400 in a view of 100 gives a handle length of 0.25, which spans 0.75 to 1 at the
    // start of a list. The clamp keeps the handle on its track while the content is pulled beyond
    // an end.
    const float length = view.height / std::max(rect.height, 1.f),
                low = (1 - length) * std::clamp(position.y, 0.f, 1.f);
    barHandle->SetAnchors({0, low}, {1, low + length});
  }
  ValueChanged(position);
}

}  // namespace Engine
