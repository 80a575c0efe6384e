#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/object.h"

namespace Engine {

/// Where a module takes its turn in the frame; updates, tasks and late updates lie between them as named.
enum class FrameStep {
  Input,       // devices are read
  Pointer,     // touches reach what they hit; then: updates, tasks
  Tweens,      // and delayed calls
  Animations,  // clips, particles; then: late updates
  Layout,
  Draw,  // then: end-of-frame waits, destruction
};

/// The tree of everything and the frame that drives it.
class World {
 public:
  World();
  ~World();
  World(const World&) = delete;

  /// The one that exists now.
  static World& Current();

  /// One frame, this many seconds after the last.
  void RunFrame(float seconds);
  /// Many frames of a sixtieth.
  void Run(float seconds);

  /// Steps of the same place run in the order in which they were added.
  void AddStep(FrameStep step, std::function<void()> run);
  /// What an engine module adds to every world that is made. It stands once in the module's own source file:
  /// `const World::Module clips([](World& world) { world.AddStep(FrameStep::Animations, &RunClips); });`
  struct Module {
    explicit Module(void (*join)(World&));
  };

  struct Change {
    Ref<Object> object;
    bool resized = false;
  };
  /// Objects with rectangles whose size, order or activity changed since the last call.
  std::vector<Change> TakeChanged();

  const std::vector<std::unique_ptr<Object>>& Roots() const { return roots; }
  Object* Find(std::string_view name) const;
  Object* FindByTag(std::string_view tag) const;
  /// The first component of that class in the tree, inactive ones too.
  template <class T>
  T* FindComponent() const {
    for (const auto& root : roots)
      if (auto* found = root->GetInChildren<T>()) return found;
    return nullptr;
  }

 private:
  friend class Object;
  friend class Component;
  enum Hook { FixedUpdates, Updates, LateUpdates, Starts, HookCount };

  /// Puts a component into the lists of the frame that it still needs.
  void Enlist(Component& component);
  void RunHooks(Hook hook);
  void RunSteps(FrameStep step);
  void DestroyMarked();
  void FreeRemains();

  static World* current;
  std::vector<std::unique_ptr<Object>> roots;
  std::vector<Component*> hooked[HookCount];
  std::vector<std::function<void()>> steps[6];
  std::vector<Ref<Object>> changed, marked;
  std::vector<Ref<Component>> markedComponents;
  std::vector<std::unique_ptr<Object>> objectRemains;
  std::vector<std::unique_ptr<Component>> componentRemains;
  float fixedDebt = 0;
};

}  // namespace Engine
