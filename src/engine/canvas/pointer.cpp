/*
 * Turns the frame's touches and mouse into presses, and finds what a point of the screen means.
 * Fingers::Run feeds one Press for each finger. FindItems gathers the canvases by camera, walks
 * their items from the top down and gives those that IsHit accepts; HitAt and HitsAt build on it,
 * and HitAt also lets a button have a touch close beside it. Fingers::current links the static
 * queries to the presses.
 */
#include "engine/canvas/pointer.h"

#include <algorithm>
#include <memory>

#include "engine/canvas/canvas_walk.h"
#include "engine/canvas/mask.h"
#include "engine/canvas/press.h"
#include "engine/canvas/selectable.h"
#include "engine/core/application.h"
#include "engine/core/world.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"

namespace Engine {
namespace {

/// How far a finger moves before it drags, in units of the screen.
constexpr float DragThreshold = 16;

/// All fingers of one world.
class Fingers : public Owner {
 public:
  Fingers() {
    current = this;
    Listen<ApplicationFocus>([this](bool gained) {
      if (!gained) CancelAll();
    });
  }
  ~Fingers() {
    // Newer fingers may have taken over already, and must stay.
    if (current == this) current = nullptr;
  }

  void Run();
  void CancelAll() {
    for (const auto& press : presses) press->Cancel();
  }
  const Press* Find(int finger) const {
    for (const auto& press : presses)
      if (press->Event().finger == finger) return press.get();
    return nullptr;
  }

  static inline Fingers* current = nullptr;
  bool multiTouch = true;

 private:
  Press& Get(int finger) {
    if (const Press* found = Find(finger)) return const_cast<Press&>(*found);
    return *presses.emplace_back(std::make_unique<Press>(finger));
  }
  bool IsAnyDown() const {
    return std::any_of(presses.begin(), presses.end(), [](const auto& press) { return press->IsDown(); });
  }

  // Entries are only added, and each press has its own allocation, so references from Get stay
  // good while the list grows.
  std::vector<std::unique_ptr<Press>> presses;
};

void Fingers::Run() {
  const auto mouse = Input::Mouse();
  for (const auto& press : presses) {
    press->CheckTargets();
    // A lifted finger is over nothing any more, but the mouse still hovers as finger 0.
    if (!press->IsDown() && !(mouse && press->Event().finger == 0)) press->Leave();
  }
  const float pixels = DragThreshold * ScreenCanvas::PixelsOfUnit();
  // Goes over a copy, so that handlers can't disturb the loop by changing the input's list.
  for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
    Press& press = Get(touch.finger);
    switch (touch.phase) {
      case Touch::Phase::Began:
        if (multiTouch || !IsAnyDown()) press.Down(touch.position);
        break;
      case Touch::Phase::Ended:
        // The last stretch counts as a move first, so that it isn't lost when the finger goes up.
        if (press.IsDown()) press.Move(touch.position, pixels);
        press.Up(touch.position);
        break;
      case Touch::Phase::Cancelled:
        press.Cancel();
        break;
      default:
        if (press.IsDown()) press.Move(touch.position, pixels);
    }
  }
  if (mouse) {
    Press& press = Get(0);
    if (!press.IsDown()) press.Move(*mouse, pixels);
    if (Input::Wheel() != Vec2{}) press.Wheel(Input::Wheel());
  }
}

const World::Module pointers([](World& world) {
  world.AddStep(FrameStep::Pointer, [fingers = std::make_shared<Fingers>()] { fingers->Run(); });
});

// Hits

bool PassesFilters(const Object& object, Vec2 point) {
  // Filters are asked from the object upwards. A canvas with its own order ends the walk, so those
  // above it have no say.
  for (const Object* o = &object; o; o = o->Parent())
    for (const auto& component : o->Components()) {
      const auto* filter = component->IsRunning() ? dynamic_cast<const ITouchFilter*>(component.get()) : nullptr;
      if (filter && !filter->LetsTouch(point)) return false;
      const auto* canvas = dynamic_cast<const Canvas*>(component.get());
      if (canvas && canvas->ownOrder) return true;
    }
  return true;
}

bool IsHit(const CanvasWalk& walk, const CanvasWalk::Item& item, Vec2 world) {
  const auto contains = [&](const Transform2D& toWorld, const Rect& rect, Vec2& point) {
    // A transform flattened to a line or a point has no inverse, so nothing in it can be hit.
    if (toWorld.a * toWorld.d == toWorld.b * toWorld.c) return false;
    point = toWorld.Inverse().Apply(world);
    return rect.Contains(point);
  };
  Vec2 point;
  // Items without a graphic stand for the room around a button. HitAt measures their distance
  // itself, so here only masks and filters are tested for them.
  if (item.graphic && (!contains(item.toWorld, item.rect, point) || !item.graphic->IsHit(point))) return false;
  // Each mask names the next one outwards by its index, and a negative one ends the chain; all of
  // them have to open.
  for (int i = item.mask; i >= 0; i = walk.Masks()[i].outer) {
    const auto& shaped = walk.Masks()[i];
    if (!contains(shaped.toWorld, shaped.rect, point) || !shaped.mask->Opens(point, shaped.rect)) return false;
  }
  return PassesFilters(*item.object, world);
}

/// Gives what was hit, and the room around buttons, from the top down until `found` says that it has enough.
template <class F>
void FindItems(Vec2 screen, F&& found) {
  struct Picture {
    Camera* camera;
    Vec2 point;
    CanvasWalk walk;
  };
  const float pixels = ScreenCanvas::PixelsOfUnit();
  std::vector<Picture> pictures;
  for (Canvas* root : Canvas::Roots()) {
    Camera* camera = root->TouchCamera();
    if (!camera || !root->IsInReach(*camera)) continue;
    auto it = std::find_if(pictures.begin(), pictures.end(), [&](const auto& p) { return p.camera == camera; });
    if (it == pictures.end()) {
      // The second point lies one screen unit higher, so the difference is that unit's length in
      // this camera's world. Canvases with the same camera share one walk and so are sorted
      // together.
      const Vec2 point = camera->ScreenToWorld(screen), up = camera->ScreenToWorld(screen + Vec2{0, pixels});
      it = pictures.insert(it, {camera, point, CanvasWalk(point, up.y - point.y)});
    }
    it->walk.Add(*root);
  }
  std::stable_sort(pictures.begin(), pictures.end(),
                   [](const auto& a, const auto& b) { return a.camera->order > b.camera->order; });
  for (Picture& picture : pictures) {
    const auto& items = picture.walk.Sorted();
    for (auto item = items.rbegin(); item != items.rend(); ++item)
      if (IsHit(picture.walk, *item, picture.point) && found(*item, picture.point)) return;
  }
}

/// The button beside which a finger has come down.
struct Beside {
  Hit hit;
  Vec2 middle;
  float distance;
};

bool IsPartOf(const Object& object, const Object& whole) { return &object == &whole || object.IsInside(whole); }

/// Whether a touch beside the button counts for it: it can be touched in its middle, and what was really hit lies
/// below it there. A neighbour keeps its own touches.
bool IsMeant(const Beside& button, const Hit& hit) {
  const auto lie = Pointer::HitsAt(button.hit.canvas->TouchCamera()->WorldToScreen(button.middle));
  if (lie.empty() || !IsPartOf(*lie[0].object, *button.hit.object)) return false;
  // If something under the finger listens, the button wins only if that listener also lies behind
  // or around it, like a large panel that holds both.
  const Object* other = hit ? Pointer::ListenerAt(*hit.object) : nullptr;
  return !other ||
         std::any_of(lie.begin(), lie.end(), [&](const Hit& behind) { return IsPartOf(*behind.object, *other); });
}

}  // namespace

Hit Pointer::HitAt(Vec2 screen) {
  Hit hit;
  std::vector<Beside> buttons;
  // Collects the rooms of buttons on the way down and stops at the first graphic, so buttons that
  // come after it have no claim.
  FindItems(screen, [&](const CanvasWalk::Item& item, Vec2 point) {
    const Hit found{*item.object, item.canvas};
    if (item.graphic) return hit = found, true;
    if (const auto* control = item.object->Get<Selectable>(); control && !control->IsInteractable()) return false;
    const Rect rect = Around(item.toWorld, item.rect);
    // The nearest point of the rectangle: with x from 10 to 20, a touch at 25 at the same height
    // is 5 away, and one inside is 0 away.
    const Vec2 nearest{std::clamp(point.x, rect.x, rect.Max().x), std::clamp(point.y, rect.y, rect.Max().y)};
    buttons.push_back({found, rect.Center(), (point - nearest).Length()});
    return false;
  });
  std::stable_sort(buttons.begin(), buttons.end(),
                   [](const Beside& a, const Beside& b) { return a.distance < b.distance; });
  Hit nearest;
  for (const Beside& button : buttons) {
    // The button that was really hit is reached, so farther ones can't take the touch.
    if (hit && IsPartOf(*hit.object, *button.hit.object)) break;
    // A small one at the edge of a large one is beside both.
    if (nearest && !button.hit.object->IsInside(*nearest.object)) continue;
    if (IsMeant(button, hit)) nearest = button.hit;
  }
  return nearest ? nearest : hit;
}

Object* Pointer::ListenerAt(Object& hit) {
  const auto hears = [](const Component* c) {
    return c->IsRunning() && (dynamic_cast<const IPointerClick*>(c) || dynamic_cast<const IPointerDown*>(c) ||
                              dynamic_cast<const IBeginDrag*>(c) || dynamic_cast<const IDrag*>(c));
  };
  for (Object* o = &hit; o; o = o->Parent())
    for (const auto& component : o->Components())
      if (hears(component.get())) return o;
  return nullptr;
}

std::vector<Hit> Pointer::HitsAt(Vec2 screen) {
  std::vector<Hit> all;
  FindItems(screen, [&](const CanvasWalk::Item& item, Vec2) {
    if (item.graphic) all.push_back({*item.object, item.canvas});
    return false;
  });
  return all;
}

bool Pointer::IsOverCanvas(int finger) {
  const Press* press = Fingers::current ? Fingers::current->Find(finger) : nullptr;
  // A press that began on something keeps counting while it is down, even after the finger has
  // slid off.
  return press && (press->Event().hit || (press->IsDown() && press->Event().pressed));
}

// Kept by the current fingers, which must exist; new ones start with it on again.
void Pointer::SetMultiTouch(bool on) { Fingers::current->multiTouch = on; }

// PointerEvent

namespace {

Vec2 ToWorld(const Hit& hit, Vec2 screen) {
  Camera* camera = hit.canvas ? hit.canvas->TouchCamera() : Camera::Showing(0);
  return camera ? Vec2(camera->ScreenToWorld(screen)) : screen;
}

}  // namespace

// What was pressed goes before what lies under the finger, so a drag stays in one plane while it
// crosses others.
Vec2 PointerEvent::WorldPosition() const { return ToWorld(pressed ? pressed : hit, position); }

Vec2 PointerEvent::PositionIn(const Object& object) const {
  return object.ToWorld().Inverse().Apply(WorldPosition());
}

Vec2 PointerEvent::DeltaIn(const Object& object) const {
  const Vec2 before = ToWorld(pressed ? pressed : hit, position - delta);
  // Both ends go through the same camera before they are subtracted. Only a direction is brought
  // into the object's space, since where the object lies has no part in it.
  return object.ToWorld().Inverse().ApplyDirection(WorldPosition() - before);
}

}  // namespace Engine
