#pragma once

#include "engine/core/object.h"
#include "engine/motion/tween_state.h"

namespace Engine {

/// Changes the place, size, scale or rotation of one object. A rotation counts as an x.
class ObjectTween : public TweenState {
 public:
  enum class Part { World, Local, Anchored, Size, Scale, Rotation };

  ObjectTween(Object& object, Part part, float seconds) : TweenState(object, seconds), object(object), part(part) {}

  Vec3 Read() const;
  void Write(Vec3 value) const;

 protected:
  /// Where it was at the beginning.
  void Begin() override { from = Read(); }
  void PutBack() override { Write(from); }

  Object& object;
  const Part part;
  Vec3 from;
};

}  // namespace Engine
