/*
 * Builds and runs the tree of objects: who owns whom, which are on, where they lie and how large
 * they are. Parents own their children, and the current `World` owns the roots. Switching first
 * settles `activeInTree` for the whole branch and then runs the components' hooks, which may
 * change the tree themselves. Places and sizes aren't stored in world terms but worked out along
 * the parents when asked for. `NoteChange` queues objects with a rectangle in the `World`, and
 * destroyed objects move to its remains instead of being freed on the spot.
 */
#include "engine/core/object.h"

#include <algorithm>
#include <typeinfo>
#include <utility>

#include "engine/core/guard.h"
#include "engine/core/world.h"

namespace Engine {

Object& Object::Make(std::string_view name, Object* parent, bool active) {
  auto made = std::unique_ptr<Object>(new Object);
  Object& object = *made;
  object.name = name;
  object.active = active;
  object.parent = parent;
  if (parent) {
    object.layer = parent->layer;
    object.hasRect = parent->hasRect;
  }
  // The rule kept throughout: an object is on in the tree when it is on itself and its parent is
  // on in the tree.
  object.activeInTree = active && (!parent || parent->activeInTree);
  (parent ? parent->children : World::Current().roots).push_back(std::move(made));
  object.NoteChange();
  return object;
}

// For an object that went through `DestroyNow` this is the second call of `EndLife`.
Object::~Object() { EndLife(); }

// The tree

int Object::SiblingIndex() const {
  const auto& siblings = parent ? parent->children : World::Current().roots;
  const auto it = std::find_if(siblings.begin(), siblings.end(), [&](const auto& o) { return o.get() == this; });
  return static_cast<int>(it - siblings.begin());
}

// The caller must keep what it gets, or the object dies. `parent` still names the old one.
std::unique_ptr<Object> Object::TakeOut() {
  auto& siblings = parent ? parent->children : World::Current().roots;
  const auto it = siblings.begin() + SiblingIndex();
  auto taken = std::move(*it);
  siblings.erase(it);
  return taken;
}

void Object::SetSiblingIndex(int index) {
  auto& siblings = parent ? parent->children : World::Current().roots;
  const int last = static_cast<int>(siblings.size()) - 1, from = SiblingIndex();
  const int to = std::clamp(index, 0, last);
  if (from == to) return;
  const auto at = siblings.begin();
  // Rotating shifts the ones in between by one place. In A B C D, moving index 1 to 3 gives A C D
  // B, and 3 to 1 gives A D B C.
  if (from < to)
    std::rotate(at + from, at + from + 1, at + to + 1);
  else
    std::rotate(at + to, at + from, at + from + 1);
  NoteChange();
}

void Object::SetParent(Object* to, bool keepWorld) {
  // Moving below itself or a descendant would close a ring, and the walks up the parents would
  // never end.
  if (to == parent || destroyed || (to && (to == this || to->IsInside(*this)))) return;
  // Measured while the old parents still count; after the move these would give other values.
  const Transform2D world = ToWorld();
  const float turned = WorldRotation();
  if (parent) parent->NoteChange();
  auto self = TakeOut();
  parent = to;
  (to ? to->children : World::Current().roots).push_back(std::move(self));
  if (keepWorld) {
    // The new place is the old world transform seen from the new parent. A turn of 30 under a
    // parent turned by 90 becomes -60.
    const Transform2D local = to ? to->ToWorld().Inverse() * world : world;
    rotation = turned - (to ? to->WorldRotation() : 0);
    const float across = std::hypot(local.a, local.b), up = std::hypot(local.c, local.d);
    // Lengths lose the sign, so a mirrored axis takes it from the old scale.
    scale = {scale.x < 0 ? -across : across, scale.y < 0 ? -up : up, scale.z};
    // Needs the new `parent` to be set, as the anchor point is taken from it. z stays as it was
    // locally.
    SetLocalPosition({local.tx, local.ty, position.z});
  }
  NoteChange();
  const bool now = active && (!parent || parent->activeInTree);
  std::vector<Component*> all;
  Collect(all);
  if (now != activeInTree) {
    SetActiveInTree(now);
    RunActivityHooks();
  }
  for (Component* c : all)
    if (c->IsRunning()) Guarded(typeid(*c).name(), [&] { c->OnParentChanged(); });
}

bool Object::IsInside(const Object& ancestor) const {
  // Starts at the parent, so an object isn't inside itself.
  for (const Object* o = parent; o; o = o->parent)
    if (o == &ancestor) return true;
  return false;
}

Object* Object::Find(std::string_view wanted) const {
  // All direct children are looked at before any grandchild; after that each branch is searched to
  // its end in turn.
  for (const auto& child : children)
    if (child->name == wanted) return child.get();
  for (const auto& child : children)
    if (Object* found = child->Find(wanted)) return found;
  return nullptr;
}

// Life

void Object::SetActive(bool to) {
  if (active == to || destroyed) return;
  active = to;
  NoteChange(to);  // what is off isn't told of another size
  // Below a parent that is off only the wish is kept; it takes effect when the parent goes on.
  if (parent && !parent->activeInTree) return;
  SetActiveInTree(to);
  RunActivityHooks();
}

void Object::SetActiveInTree(bool to) {
  activeInTree = to;
  // Children that are off themselves have `activeInTree` false already, and so has all that lies
  // below them.
  for (const auto& child : children)
    if (child->active) child->SetActiveInTree(to);
}

void Object::Collect(std::vector<Component*>& all) const {
  for (const auto& c : components) all.push_back(c.get());
  for (const auto& child : children) child->Collect(all);
}

void Object::RunActivityHooks() {
  // Hooks may change the tree; what they take out keeps its memory until the end of the frame.
  std::vector<Component*> all;
  all.reserve(64);
  // Most that lies below a screen is off by itself, and stays off.
  const auto collect = [&](const auto& self, const Object& object) -> void {
    for (const auto& c : object.components) all.push_back(c.get());
    for (const auto& child : object.children)
      if (child->active) self(self, *child);
  };
  collect(collect, *this);
  // Every `Create` comes before the first `Enable`, so a component being enabled finds the others
  // created. The state is read afresh for each one, since an earlier hook may have switched its
  // object.
  for (Component* c : all)
    if (c->object->activeInTree) c->Create();
  for (Component* c : all)
    if (c->object->activeInTree)
      c->Enable();
    else
      c->Disable();
}

void Object::Destroy() {
  // Only marks. An object can be marked twice; `DestroyNow` returns at once for one that is
  // already destroyed.
  if (!destroyed) World::Current().marked.push_back(this);
}

void Object::DestroyNow() {
  if (destroyed) return;
  World& world = World::Current();
  const bool wasActive = activeInTree;
  // Switched off first, so `Disable` still runs on an object that isn't marked as destroyed.
  SetActiveInTree(false);
  if (wasActive) RunActivityHooks();
  if (destroyed) return;  // by one of its own hooks
  std::vector<Component*> all;
  Collect(all);
  // Set before `End`, so that a hook which destroys, moves or switches this object again gets
  // nowhere.
  destroyed = true;
  for (Component* c : all) c->End();
  if (parent) parent->NoteChange();
  const auto end = [](const auto& self, Object& object) -> void {
    object.destroyed = true;
    object.EndLife();
    for (const auto& child : object.children) self(self, *child);
  };
  end(end, *this);
  // The remains keep the memory, so pointers held further up the call stack still point to an
  // object.
  world.objectRemains.push_back(TakeOut());
}

void Object::Attach(std::unique_ptr<Component> component) {
  Component& added = *component;
  added.object = this;
  components.push_back(std::move(component));
  added.OnAttach();
  // On an object that is off, `Create` and `Enable` wait until `RunActivityHooks` reaches it.
  if (!activeInTree) return;
  added.Create();
  added.Enable();
}

// Place

Vec2 Object::AnchorPoint() const {
  if (!hasRect || !parent || !parent->hasRect) return {};
  const Rect around = parent->LocalRect();
  // In a parent of 100 by 50 with its pivot in the middle, `Min` is (-50, -25); anchors at (1, 1)
  // then give (50, 25), the upper right corner.
  return around.Min() + around.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
}

Vec3 Object::LocalPosition() const { return position + Vec3(AnchorPoint()); }
void Object::SetLocalPosition(Vec3 to) { position = to - Vec3(AnchorPoint()); }
void Object::SetAnchoredPosition(Vec2 to) { position = {to, position.z}; }

Transform2D Object::ToParent() const { return Transform2D::Make(LocalPosition(), rotation, Vec2(scale)); }

Transform2D Object::ToWorld() const {
  Transform2D all = ToParent();
  // The parent goes on the left, as the right side of `*` is applied first.
  for (const Object* o = parent; o; o = o->parent) all = o->ToParent() * all;
  return all;
}

Vec3 Object::Position() const {
  const Transform2D world = ToWorld();
  float z = 0;
  // Depth is a plain sum and ignores turns and scales; `SetPosition` takes the same sum off again.
  for (const Object* o = this; o; o = o->parent) z += o->position.z;
  return {world.tx, world.ty, z};
}

void Object::SetPosition(Vec3 world) {
  if (!parent) return SetLocalPosition(world);
  float z = 0;
  for (const Object* o = parent; o; o = o->parent) z += o->position.z;
  SetLocalPosition({parent->ToWorld().Inverse().Apply(world), world.z - z});
}

float Object::WorldRotation() const {
  float all = 0;
  // Not brought back into one turn: 350 below 20 gives 370.
  for (const Object* o = this; o; o = o->parent) all += o->rotation;
  return all;
}

// Rectangle

void Object::SetAnchors(Vec2 min, Vec2 max) {
  // Set before the change is noted, because `NoteChange` queues nothing without a rectangle.
  hasRect = true;
  if (anchorMin == min && anchorMax == max) return;
  anchorMin = min;
  anchorMax = max;
  NoteChange(true);
}

void Object::SetPivot(Vec2 to) {
  hasRect = true;
  pivot = to;
}

void Object::SetSizeDelta(Vec2 to) {
  hasRect = true;
  if (sizeDelta == to) return;
  sizeDelta = to;
  NoteChange(true);
}

void Object::SetSize(Vec2 to) {
  if (Fit(to)) NoteChange(true);
}

bool Object::Fit(Vec2 size) {
  const Vec2 around = parent && parent->hasRect ? parent->Size() : Vec2{};
  // `sizeDelta` is what comes on top of the stretched part. For a width of 280 in a parent of 300
  // with anchors from 0 to 1 it is -20. The caller has to note the change when this returns true.
  const Vec2 delta = size - around * (anchorMax - anchorMin);
  hasRect = true;
  return delta != std::exchange(sizeDelta, delta);
}

void Object::TellRectChanged() {
  // References rather than pointers: a handler may do away with a component that is still to be
  // told.
  std::vector<Ref<Component>> told;
  for (const auto& c : components)
    if (c->IsRunning()) told.emplace_back(*c);
  for (const auto& c : told)
    if (c) Guarded(typeid(*c).name(), [&] { c->OnRectChanged(); });
}

Vec2 Object::Size() const {
  if (!hasRect) return {};
  const Vec2 spanned = anchorMax - anchorMin;
  // Without stretching the parent's size doesn't matter, which saves the way up the tree.
  if (spanned == Vec2{} || !parent || !parent->hasRect) return sizeDelta;
  return parent->Size() * spanned + sizeDelta;
}

Rect Object::LocalRect() const {
  const Vec2 size = Size();
  return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Vec2 Object::SizeIn(const Rect& around) const {
  return hasRect ? around.Size() * (anchorMax - anchorMin) + sizeDelta : Vec2{};
}

// Like `ToParent`, but within a rectangle the caller gives, without asking the parent.
Transform2D Object::ToParentIn(const Rect& around) const {
  Vec2 at = position;
  if (hasRect) at += around.Min() + around.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
  return Transform2D::Make(at, rotation, Vec2(scale));
}

bool Object::PlaceFromLeft(float distance, float width) {
  // Compared before the anchors and the size are overwritten; the caller has to note the change.
  const bool resized = anchorMin.x != anchorMax.x || sizeDelta.x != width;
  hasRect = true;
  anchorMin.x = anchorMax.x = 0;
  sizeDelta.x = width;
  // The position is that of the pivot: distance 10, width 40 and pivot 0.5 give 30, and the left
  // edge lies at 30 - 20 = 10.
  position.x = distance + width * pivot.x;
  return resized;
}

bool Object::PlaceFromTop(float distance, float height) {
  const bool resized = anchorMin.y != anchorMax.y || sizeDelta.y != height;
  hasRect = true;
  anchorMin.y = anchorMax.y = 1;
  sizeDelta.y = height;
  // y points up, so going down is negative: distance 10, height 40 and pivot 0.5 give -30, with
  // the upper edge at -10.
  position.y = -distance - height * (1 - pivot.y);
  return resized;
}

void Object::SetLayer(int to, bool descendantsToo) {
  layer = to;
  if (descendantsToo)
    for (const auto& child : children) child->SetLayer(to, true);
}

void Object::NoteChange(bool resized) {
  // Kept even if the object is queued already, so a move followed by a resize still counts as a
  // resize.
  resizeNoted |= resized;
  // While `changeNoted` is set the object isn't queued a second time.
  if (changeNoted || !hasRect) return;
  changeNoted = true;
  World::Current().changed.push_back(this);
}

}  // namespace Engine
