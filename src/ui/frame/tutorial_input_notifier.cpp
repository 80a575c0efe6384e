/*
 * Passes each click it receives on as a signal that carries the position of the click.
 */
#include "ui/frame/tutorial_input_notifier.h"

#include "app/signals.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(TutorialInputNotifier)

void TutorialInputNotifier::OnPointerClick(const Engine::PointerEvent& event) {
  Engine::Dispatch<Common::TutorialPopupPointerClick>(event.position);
}

}  // namespace UI
