#pragma once

#include <boost/describe/class.hpp>

#include "engine/canvas/button_transition.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/text.h"
#include "engine/data/value_type.h"
#include "engine/motion/tween.h"

namespace Engine {

/// What buttons, toggles and sliders share: whether they can be used, and their answer to a press. One that can't
/// be used still covers what lies behind it. One that can also feels touches close beside it.
class Selectable : public CanvasPart,
                   public IPointerDown,
                   public IPointerUp,
                   public IPointerEnter,
                   public IPointerExit,
                   public IGroupListener {
 public:
  enum class State { Normal, Pressed, Disabled };

  /// Its own switch; groups above may still forbid the use.
  void SetInteractable(bool to);
  bool IsInteractable() const { return interactable && groupsAllow; }
  State CurrentState() const { return state; }

  Selectable() : CanvasPart(Reaches) {}

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnCanvasGroupChanged() override;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override { OnCanvasGroupChanged(); }
  /// By default the press answer: as its transition says, a little smaller, and back over its size.
  virtual void OnStateChanged(State before);
  const ButtonTransition& Transition() const { return transition ? *transition : ButtonTransition::Usual(); }

 private:
  void Refresh();
  void ShowLabel(bool disabled);

  bool interactable = true;
  /// Gives way when it is pressed.
  bool springs = true;
  const ButtonTransition* transition = nullptr;
  /// One takes the other's place while it can't be used.
  Ref<Object> enabledLook, disabledLook;
  /// Its words, and how they look then.
  Ref<Text> label;
  const TextStyle* disabledStyle = nullptr;
  bool groupsAllow = true, held = false, inside = false;
  State state = State::Normal;
  const TextStyle* enabledStyle = nullptr;
  Tween answer;
  /// The object's own scale, while the answer changes it.
  std::optional<Vec3> restScale;
  BOOST_DESCRIBE_CLASS(Selectable, (), (), (),
                       (interactable, springs, transition, enabledLook, disabledLook, label, disabledStyle))
};

extern template const RecordType& RecordOf<Selectable>();

}  // namespace Engine
