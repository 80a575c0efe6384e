#pragma once

#include "engine/canvas/selectable.h"

namespace Engine {

/// On or off, and changed by a tap.
class Toggle : public Selectable, public IPointerClick {
 public:
  Event<bool> Changed;

  bool IsOn() const { return on; }
  void SetOn(bool to);
  /// Nobody is told.
  void SetOnSilently(bool to);

  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void OnCreate() override { ShowState(); }
  /// At once, whoever has changed it.
  virtual void ShowState();

 private:
  bool on = false;
  /// Seen only while it is on, or off.
  Ref<Object> onLook, offLook;
  BOOST_DESCRIBE_CLASS(Toggle, (Selectable), (), (), (on, onLook, offLook))
};

}  // namespace Engine
