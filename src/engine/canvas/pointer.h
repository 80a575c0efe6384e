#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/object.h"

namespace Engine {

class Camera;
class Canvas;
class Graphic;

/// What a touch met: the graphic that was drawn last of all that lie under the point and block touches, or the
/// button that has it in the room around itself.
struct Hit {
  Ref<Object> object;
  Ref<Canvas> canvas;
  explicit operator bool() const { return static_cast<bool>(object); }
};

/// One finger. Positions are screen pixels, 0, 0 at the lower left.
struct PointerEvent {
  /// The mouse is finger 0.
  int finger = 0;
  Vec2 position, pressPosition;
  /// The way since the last event of its kind; at the begin of a drag the way since the press.
  Vec2 delta;
  /// Of the wheel, in notches.
  Vec2 scroll;
  /// What lies under the finger now, and what was pressed.
  Hit hit, pressed;
  /// The press ended without the finger: its object was switched off, the game lost the focus.
  bool cancelled = false;
  /// Less than a second ago a tap at this place meant something else, which this one may still mean: 1 for the
  /// first of these, 2 for the next one, and so on.
  int echo = 0;

  /// In the plane of what was hit.
  Vec2 WorldPosition() const;
  /// In an object's own space, as the camera of what was pressed sees it.
  Vec2 PositionIn(const Object& object) const;
  Vec2 DeltaIn(const Object& object) const;
};

// What a component must be to hear of touches. An event goes to the nearest object from the hit one upwards
// that listens for it, and there to all that do. Every down is followed by one up, every begin by one end,
// unless the object is destroyed before.

#define ENGINE_POINTER_INTERFACE(Name, Method)    \
  class Name {                                    \
   public:                                        \
    virtual void Method(const PointerEvent&) = 0; \
                                                  \
   protected:                                     \
    ~Name() = default;                            \
  };

ENGINE_POINTER_INTERFACE(IPointerDown, OnPointerDown)
ENGINE_POINTER_INTERFACE(IPointerUp, OnPointerUp)
/// Pressed and let go on the same object, with no drag between.
ENGINE_POINTER_INTERFACE(IPointerClick, OnPointerClick)
ENGINE_POINTER_INTERFACE(IPointerMove, OnPointerMove)
/// Told to every object from the hit one upwards.
ENGINE_POINTER_INTERFACE(IPointerEnter, OnPointerEnter)
ENGINE_POINTER_INTERFACE(IPointerExit, OnPointerExit)
/// Comes with the press to what would be dragged.
ENGINE_POINTER_INTERFACE(IPotentialDrag, OnPotentialDrag)
/// Comes once the finger has left the press by the threshold; what was pressed then gets no click.
ENGINE_POINTER_INTERFACE(IBeginDrag, OnBeginDrag)
ENGINE_POINTER_INTERFACE(IDrag, OnDrag)
ENGINE_POINTER_INTERFACE(IEndDrag, OnEndDrag)
ENGINE_POINTER_INTERFACE(IScroll, OnScroll)
#undef ENGINE_POINTER_INTERFACE

/// For components that let touches through to what lies behind: a graphic is hit only where all filters on it and
/// above it agree.
class ITouchFilter {
 public:
  virtual bool LetsTouch(Vec2 world) const = 0;

 protected:
  ~ITouchFilter() = default;
};

/// Brings touches to what they mean. Runs as the frame's pointer step.
class Pointer {
 public:
  /// What a touch at a point of the screen means: what is seen there, or a button close beside it.
  static Hit HitAt(Vec2 screen);
  /// All that lies under it, from the top down.
  static std::vector<Hit> HitsAt(Vec2 screen);
  /// Who feels a press, a click or a drag that begins on this object: the nearest from it upwards.
  static Object* ListenerAt(Object& hit);
  /// Whether this finger is over anything of a canvas, or began there.
  static bool IsOverCanvas(int finger = 0);

  /// Off: while one finger is down, others don't count.
  static void SetMultiTouch(bool on);
};

/// Calls `call` on every running component of that interface on the object; tells whether there was one.
template <class I, class F>
bool TellHandlers(const Object& object, F&& call) {
  std::vector<Ref<I>> found;
  for (const auto& c : object.Components())
    if (auto* handler = c->IsRunning() ? dynamic_cast<I*>(c.get()) : nullptr) found.emplace_back(handler, *c);
  for (const auto& handler : found)
    if (handler) call(*handler);
  return !found.empty();
}

/// The same for every object above this one, from the nearest on.
template <class I, class F>
void TellParents(const Object& object, F&& call) {
  for (Ref<Object> parent = object.Parent(); parent; parent = parent->Parent()) TellHandlers<I>(*parent, call);
}

}  // namespace Engine
