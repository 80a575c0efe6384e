/*
 * Joins what can be selected with what can be clicked, and offers the click as an event without
 * arguments.
 */
#pragma once

#include "engine/canvas/selectable.h"

namespace Engine {

/// `Listen(playButton->Clicked, &PreLevelPopup::OnPlay);`
class Button : public Selectable, public IPointerClick {
 public:
  Event<> Clicked;

  void OnPointerClick(const PointerEvent& event) override;

  BOOST_DESCRIBE_CLASS(Button, (Selectable), (), (), ())
};

}  // namespace Engine
