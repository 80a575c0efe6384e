/*
 * Slides a text panel in whenever it is enabled and back out when it is hidden. Both directions
 * share one tween, so it is killed before another replaces it.
 */
#include "level/gameplay/tutorial_text_panel.h"

#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(TutorialTextPanel)

using Engine::Same;

void TutorialTextPanel::SetTerm(std::string_view term,
                                std::vector<std::pair<std::string, std::string>> parameters) {
  text->SetTerm(term, std::move(parameters));
}

void TutorialTextPanel::Show() {
  // Switching off first makes OnEnable run even if the panel is already visible, so a new text
  // slides in from the start.
  Self().SetActive(false);
  Self().SetActive(true);
}

void TutorialTextPanel::SlideIn() {
  Self().SetAnchoredPosition({Self().AnchoredPosition().x, Self().Size().y});
  textFieldAnimTween = Engine::AnchorTo(Self(), {Same, textFieldAnimTo}, textFieldAnimDuration);
  textFieldAnimTween.SetEase(Engine::Ease::OutBack);
}

void TutorialTextPanel::Hide() {
  if (!IsRunning()) return Self().SetActive(false);
  textFieldAnimTween.Kill();
  textFieldAnimTween = Engine::AnchorTo(Self(), {Same, Self().Size().y}, textFieldAnimDuration / 2);
  // The panel is switched off only once it has left, since OnDisable would kill the tween midway.
  textFieldAnimTween.SetEase(Engine::Ease::InSine).SetOwner(*this).OnComplete([this] { Self().SetActive(false); });
}

}  // namespace UI
