#pragma once

#include "engine/core/owner.h"
#include "engine/core/task.h"

namespace Engine {

class CanvasPart;
class Object;

/// What an object can do. Override the hooks that you need; a frame hook that nobody overrides costs nothing.
///
/// Order of the hooks: create (once, when the object is first active in the tree), enable, start (before its
/// first frame), then each frame the updates, disable, destroy. When a whole subtree becomes active, all its
/// create hooks run before the first enable hook.
class Component : public Owner {
 public:
  virtual ~Component() = default;

  /// The object that this belongs to.
  Object& Self() const { return *object; }
  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool to);
  /// Enabled, and its object is active in the tree.
  bool IsRunning() const { return running; }
  /// Takes this component off its object at the end of the frame.
  void Remove();

  /// Runs a task that ends when the object is switched off or destroyed. The task has already run to its
  /// first wait when it arrives here.
  Routine StartRoutine(Task<> task);
  void StopRoutines();
  /// Runs a task that ends only when the component does, and goes on while the object is switched off.
  Routine StartTask(Task<> task);

  /// Canvases ask this of every component in every frame; a cast would take too long.
  virtual CanvasPart* AsCanvasPart() { return nullptr; }

 protected:
  /// It has its object, and its fields when it comes from a template. Called for inactive objects too, while the
  /// tree around may be half built.
  virtual void OnAttach() {}
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  /// The rectangle has another size. Comes with the frame's layout, before drawing.
  virtual void OnRectChanged() {}
  /// The object, or one above it, was moved to another parent.
  virtual void OnParentChanged() {}

 private:
  friend class Object;
  friend class World;

  // Not for calling from an override: whoever arrives here is taken out of the frame's lists.
  virtual void OnFixedUpdate();
  virtual void OnUpdate();
  virtual void OnLateUpdate();

  void Create();
  void Enable();
  void Disable();
  void End();

  Object* object = nullptr;
  std::vector<Routine> routines, tasks;
  unsigned char idleHooks = 0;    // frame hooks that proved to be nobody's
  unsigned char listedHooks = 0;  // frame lists that this stands in
  bool enabled = true, created = false, running = false, started = false, ended = false;
};

}  // namespace Engine
