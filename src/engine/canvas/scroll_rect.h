#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/canvas_part.h"
#include "engine/canvas/pointer.h"

namespace Engine {

/// Moves its content under a finger, the wheel or by code.
///
/// A drag whose first movement goes where this doesn't scroll is handed to the next area further up, so that a
/// list inside a sideways row does what the finger means.
///
/// Positions are normalised: 0 is the left or lower end, 1 the right or upper one; a list begins at y = 1. Where
/// nothing scrolls the position is the start: 0 and 1. They are computed when asked, so they are right at once
/// after a change of size.
class ScrollRect : public Component,
                   public IPotentialDrag,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IScroll {
 public:
  bool horizontal = false, vertical = true;
  /// The content goes on after the finger left, and slows down.
  bool inertia = true;
  /// It can be pulled beyond its ends and springs back; else it stops there.
  bool elastic = true;
  /// The part of the speed that is left after a second.
  float deceleration = 0.135f;
  float wheelStep = 120;
  /// Canvas units a second. Can be read after a drag ended, and be set.
  Vec2 velocity;

  /// With the normalised position, whenever the content has moved, by whatever it was moved.
  Event<Vec2> ValueChanged;

  Object* Content() const { return content.Get(); }
  void SetContent(Object* to) { content = to; }
  /// Its own object unless another is named.
  Object& Viewport() const;

  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 to);
  void SetNormalizedPosition(Axis axis, float to);
  void StopMovement() { velocity = {}; }
  bool IsDragged() const { return dragged; }

  /// How far the content reaches beyond the viewport.
  Vec2 ScrollableSize() const;
  bool IsVisible(const Object& item) const;
  /// Jumps so that the item lies in the middle, as far as the ends allow.
  void ScrollTo(const Object& item);
  /// The content position for that, to move there by a tween through `SetContentPosition`.
  Vec2 ContentPositionFor(const Object& item) const;

  void OnPotentialDrag(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnScroll(const PointerEvent& event) override;
  /// Every move that this makes passes here.
  virtual void SetContentPosition(Vec2 anchored);

 protected:
  void OnDisable() override;
  void OnLateUpdate() override;

  /// Whoever stops flying content with a finger doesn't tap what flew by.
  void StopUnder(const PointerEvent& event);
  /// For who moves the content by other means as well, and stops it then.
  virtual bool Flies() const;
  // The drag itself, for those who override the handlers to decide anew whose it is.
  void BeginOwnDrag(const PointerEvent& event);
  void OwnDrag(const PointerEvent& event);
  void EndOwnDrag();

 private:
  /// How far the content must go back to lie within its ends, once it was moved by `by`.
  Vec2 Beyond(Vec2 by) const { return Beyond(ContentInViewport(), by); }
  Vec2 Beyond(const Rect& rect, Vec2 by) const;
  Rect ContentInViewport() const;
  Object* NextAbove() const;
  void MoveContent(Vec2 anchored);
  /// False when it rests.
  bool Glide(const Rect& rect, float seconds);
  void Tell(const Rect& rect);

  Ref<Object> viewport, content;
  /// Seen only while the content is longer than the viewport; the handle's anchors follow the position.
  Ref<Object> bar, barHandle;
  Ref<Object> handedTo;
  Vec2 dragFrom, contentFrom, lastPosition;
  Rect toldContent, toldView;
  bool dragged = false;
  BOOST_DESCRIBE_CLASS(ScrollRect, (), (horizontal, vertical, inertia, elastic, deceleration, wheelStep), (),
                       (viewport, content, bar, barHandle))
};

}  // namespace Engine
