#pragma once

#include "engine/core/component.h"

namespace Engine {

/// A component that moves by itself, after the tweens and before the late updates. Only while it runs.
class Animated : public Component {
 public:
  /// Moves on by this much game time.
  virtual void Advance(float seconds) = 0;

 protected:
  /// Call this from an override.
  void OnEnable() override;
};

}  // namespace Engine
