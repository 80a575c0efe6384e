#pragma once

#include "engine/canvas/selectable.h"

namespace Engine {

/// A value that is dragged along the object's width.
class Slider : public Selectable, public IPotentialDrag, public IDrag {
 public:
  /// Also when the value is set by code, never when it stays the same.
  Event<float> Changed;

  float Value() const { return value; }
  void SetValue(float to);

  void OnPointerDown(const PointerEvent& event) override;
  void OnPotentialDrag(const PointerEvent&) override {}
  void OnDrag(const PointerEvent& event) override;

 protected:
  void OnCreate() override { ShowValue(); }

 private:
  void ShowValue();
  void Follow(const PointerEvent& event);

  float value = 0, min = 0, max = 1;
  bool wholeNumbers = false;
  /// Their anchors follow the value.
  Ref<Object> filling, handle;
  BOOST_DESCRIBE_CLASS(Slider, (Selectable), (), (), (value, min, max, wholeNumbers, filling, handle))
};

}  // namespace Engine
