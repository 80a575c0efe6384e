#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"

namespace Engine {

class Component;

/// A thing in the tree of a scene: a place, its components, its children. The tree owns it; everybody else
/// holds a `Ref`.
///
/// An object has either a plain place (`SetLocalPosition`) or a rectangle that follows its parent's
/// (`SetAnchors` and what stands beside it). Both end in the same space, so sprites and screens, cameras and
/// touches all speak of one world. Nothing is cached: a rectangle or a world position is right at any moment.
class Object final : public Trackable {
 public:
  /// A new object at the end of `parent`'s children, or a root of the scene without one.
  static Object& Make(std::string_view name, Object* parent = nullptr, bool active = true);
  ~Object();

  // The tree
  const std::string& Name() const { return name; }
  void SetName(std::string_view to) { name = to; }
  Object* Parent() const { return parent; }
  const std::vector<std::unique_ptr<Object>>& Children() const { return children; }
  /// With `keepWorld` the object stays where it is seen; else its local values stay.
  void SetParent(Object* to, bool keepWorld = false);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void MoveToFront() { SetSiblingIndex(1 << 30); }
  bool IsInside(const Object& ancestor) const;
  /// The first descendant of that name, nearest first within each branch; inactive ones too.
  Object* Find(std::string_view name) const;

  // Life
  /// Hooks run inside the call, for everything below that changes with it.
  void SetActive(bool to);
  bool IsActive() const { return active; }
  bool IsActiveInTree() const { return activeInTree; }
  /// At the end of the frame.
  void Destroy();
  /// Inside the call; only the memory waits for the end of the frame.
  void DestroyNow();

  // Components
  template <class T, class... Args>
  T& Add(Args&&... args) {
    auto made = std::make_unique<T>(std::forward<Args>(args)...);
    T& component = *made;
    Attach(std::move(made));
    return component;
  }
  void Attach(std::unique_ptr<Component> component);
  /// By class or by interface.
  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;
  /// Depth first, this object included.
  template <class T>
  T* GetInChildren(bool inactiveToo = true) const;
  template <class T>
  std::vector<T*> AllInChildren(bool inactiveToo = true) const;
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

  // Place
  Vec3 LocalPosition() const;
  void SetLocalPosition(Vec3 to);
  Vec3 LocalScale() const { return scale; }
  void SetLocalScale(Vec3 to) { scale = to; }
  float Rotation() const { return rotation; }
  void SetRotation(float degrees) { rotation = degrees; }
  Vec3 Position() const;
  void SetPosition(Vec3 world);
  float WorldRotation() const;
  /// From this object's own space to the world.
  Transform2D ToWorld() const;
  Transform2D ToParent() const;

  // Rectangle
  bool HasRect() const { return hasRect; }
  void UseRect() { hasRect = true; }
  /// Where the edges hang, as fractions of the parent's rectangle.
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 AnchorMin() const { return anchorMin; }
  Vec2 AnchorMax() const { return anchorMax; }
  Vec2 Pivot() const { return pivot; }
  void SetPivot(Vec2 to);
  /// From the anchors' reference point to the pivot.
  Vec2 AnchoredPosition() const { return {position.x, position.y}; }
  void SetAnchoredPosition(Vec2 to);
  /// The size beyond what the anchors span; the plain size where both anchors are one point.
  Vec2 SizeDelta() const { return sizeDelta; }
  void SetSizeDelta(Vec2 to);
  /// Gives the rectangle this size, whatever the anchors are.
  void SetSize(Vec2 to);
  Vec2 Size() const;
  /// In own space: the pivot is at 0, 0.
  Rect LocalRect() const;
  /// The same where the parent's rectangle is already known, for walks from the top down.
  Vec2 SizeIn(const Rect& parentRect) const;
  Transform2D ToParentIn(const Rect& parentRect) const;
  /// Does its own size follow the parent's?
  bool SpansWidth() const { return anchorMin.x != anchorMax.x; }
  bool SpansHeight() const { return anchorMin.y != anchorMax.y; }
  // For layouts, which spread the news themselves. Each tells whether the size changed.
  /// This far from the parent's left (upper) edge, with this size.
  bool PlaceFromLeft(float distance, float width);
  bool PlaceFromTop(float distance, float height);
  /// With the anchors as they are.
  bool Fit(Vec2 size);
  void TellRectChanged();

  // Marks
  /// Which cameras see it.
  int Layer() const { return layer; }
  void SetLayer(int to, bool descendantsToo = true);
  const std::string& Tag() const { return tag; }
  void SetTag(std::string_view to) { tag = to; }

  /// Size, order or activity changed, or what it asks for: whoever lays out this object looks again.
  void NoteChange(bool resized = false);

 private:
  friend class World;

  /// Where the anchors' reference point lies, seen from the parent's pivot.
  Vec2 AnchorPoint() const;
  void Collect(std::vector<Component*>& all) const;
  void SetActiveInTree(bool to);
  /// Brings hooks into line with what `activeInTree` became.
  void RunActivityHooks();
  std::unique_ptr<Object> TakeOut();

  std::string name, tag;
  Object* parent = nullptr;
  std::vector<std::unique_ptr<Object>> children;
  std::vector<std::unique_ptr<Component>> components;
  Vec3 position, scale{1, 1, 1};
  float rotation = 0;
  int layer = 0;
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, sizeDelta{100, 100};
  bool hasRect = false, active = true, activeInTree = false, destroyed = false;
  bool changeNoted = false, resizeNoted = false;
};

}  // namespace Engine

#include "engine/core/component.h"

namespace Engine {

template <class T>
T* Object::Get() const {
  for (const auto& c : components)
    if (auto* found = dynamic_cast<T*>(c.get())) return found;
  return nullptr;
}

template <class T>
T* Object::GetInParents() const {
  for (const Object* o = this; o; o = o->parent)
    if (auto* found = o->Get<T>()) return found;
  return nullptr;
}

template <class T>
T* Object::GetInChildren(bool inactiveToo) const {
  if (!inactiveToo && !activeInTree) return nullptr;
  if (auto* found = Get<T>()) return found;
  for (const auto& child : children)
    if (auto* found = child->GetInChildren<T>(inactiveToo)) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Object::AllInChildren(bool inactiveToo) const {
  std::vector<T*> all;
  const auto visit = [&](const auto& self, const Object& object) -> void {
    if (!inactiveToo && !object.activeInTree) return;
    for (const auto& c : object.components)
      if (auto* found = dynamic_cast<T*>(c.get())) all.push_back(found);
    for (const auto& child : object.children) self(self, *child);
  };
  visit(visit, *this);
  return all;
}

}  // namespace Engine
