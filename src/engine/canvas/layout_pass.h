#pragma once

#include <vector>

#include "engine/canvas/layout.h"

namespace Engine {

/// One run over the layouts that something changed for, and over those that change with them.
class LayoutPass {
 public:
  /// Everything that changed since the last frame.
  static void RunPending();
  /// One object and all below it, whether anything changed or not.
  static void RunBelow(Object& root);
  static LayoutPass* Running() { return running; }

  /// To be called by whoever changed a size during the run.
  void Resized(Object& object, Axis axis);

 private:
  LayoutPass() : id(++lastId) {}
  struct Level {
    std::vector<LayoutPart*> sizers, groups;
  };

  void Queue(Object& object);
  void QueueAllBelow(Object& object);
  void Solve();
  void Measure(Axis axis);
  void Place(Axis axis);
  void TellResized();

  static LayoutPass* running;
  static unsigned lastId;
  const Object* only = nullptr;
  const unsigned id;
  std::vector<Level> levels;
  std::vector<Ref<Object>> resized;
};

}  // namespace Engine
