/*
 * Slides a header in and out by tweening its anchored height between 0 and a closed position
 * beyond its own size. Showing, hiding and touches all end in MoveTo, while CloseAtOnce jumps
 * there without a tween.
 */
#include "features/clue_hunt/clue_hunt_tutorial_header_panel.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/input/input.h"

namespace UI {

COMPONENT(ClueHuntTutorialHeaderPanel)

void ClueHuntTutorialHeaderPanel::HandlePrepareHeader(const std::string& term, bool closeOnClick) {
  if (term.empty()) return HandleHeaderDispose();
  isClosedByTouch = closeOnClick;
  localize->SetTerm(term);
  MoveTo(0);
}

void ClueHuntTutorialHeaderPanel::HandleHeaderDispose() {
  isClosedByTouch = false;
  MoveTo(ClosedHeaderPosition());
}

void ClueHuntTutorialHeaderPanel::CloseAtOnce() {
  isClosedByTouch = false;
  moving.Kill();
  Self().SetAnchoredPosition({Self().AnchoredPosition().x, ClosedHeaderPosition()});
}

// The old tween is killed first, or both would pull at the same position. A panel 200 high closes
// at 240.
void ClueHuntTutorialHeaderPanel::MoveTo(float y) {
  moving.Kill();
  moving = Engine::AnchorTo(Self(), {Engine::Same, y}, 0.5f).SetEase(Engine::Ease::InOutSine);
}

void ClueHuntTutorialHeaderPanel::OnUpdate() {
  if (!isClosedByTouch) return;
  const Engine::Touch* finger = Engine::Input::FindTouch(0);
  // Only a touch that begins now counts; a finger already resting on the screen doesn't close it.
  if (finger && finger->phase == Engine::Touch::Phase::Began) HandleHeaderDispose();
}

}  // namespace UI
