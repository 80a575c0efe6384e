#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/canvas_part.h"

namespace Engine {

/// Fades and blocks everything below it. The three switches are independent.
class CanvasGroup : public CanvasPart {
 public:
  float alpha = 1;
  /// Off: touches pass through everything below, as if it weren't there.
  bool blocksTouches = true;
  /// Off: buttons and the like below can't be used; they still cover what lies behind them.
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool to);
  /// Groups further up don't count here.
  bool IgnoresParents() const { return ignoreParents; }
  void SetIgnoresParents(bool to);

  CanvasGroup() : CanvasPart(Groups) {}

  /// Whether the groups from here upwards let this object be used.
  static bool AllowUse(const Object& object);

 protected:
  void OnEnable() override { Tell(); }
  void OnDisable() override { Tell(); }

 private:
  void Tell();

  bool interactable = true, ignoreParents = false;
  BOOST_DESCRIBE_CLASS(CanvasGroup, (), (alpha, blocksTouches), (), (interactable, ignoreParents))
};

/// For components that must know when a group above them begins or ceases to let them be used.
class IGroupListener {
 public:
  virtual void OnCanvasGroupChanged() = 0;

 protected:
  ~IGroupListener() = default;
};

}  // namespace Engine
