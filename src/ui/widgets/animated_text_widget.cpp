/*
 * Types a text out by the clock: each late update works out from the time since the start how many
 * characters are due, and sets the text only when that number changes. When a round is over it
 * starts again or goes idle, which a negative start time stands for.
 */
#include "ui/widgets/animated_text_widget.h"

#include <algorithm>

#include "engine/canvas/text.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "engine/text/characters.h"

namespace UI {

using namespace Engine;

COMPONENT(AnimatedTextWidget)

void AnimatedTextWidget::OnCreate() {
  textMesh = Self().Get<Text>();
  if (textMesh) {
    // Read before `Show(0)` empties the text, as every later step cuts its piece from this copy.
    fullText = textMesh->Shown();
    textMesh->SetTags(false);
  }
  Show(0);
}

void AnimatedTextWidget::OnEnable() {
  if (startOnEnable) StartAnimation();
}

void AnimatedTextWidget::StartAnimation() {
  animationStartTime = Time::Now();
  Show(0);
}

void AnimatedTextWidget::OnLateUpdate() {
  if (animationStartTime < 0) return;
  const int length = static_cast<int>(CountCharacters(fullText));
  const double typing = Time::Now() - animationStartTime - startDelay;
  // The whole text stays for one character more.
  if (typing <= endDelay + timePerCharacter * (length + 1)) {
    // With 0.1 s a character and a delay of 0.5 s, 0.75 s after the start two characters are due.
    // Without a time per character the whole text comes at once.
    const int due = typing < 0 ? 0 : timePerCharacter > 0 ? static_cast<int>(typing / timePerCharacter) : length;
    if (std::min(due, length) != shown) Show(std::min(due, length));
    return;
  }
  if (loop)
    StartAnimation();
  else
    animationStartTime = -1;
  // Comes last, so that a listener that calls `StartAnimation` isn't overruled by the lines above.
  OnAnimationFinished();
}

void AnimatedTextWidget::Show(int characters) {
  shown = characters;
  if (textMesh) textMesh->SetText(FirstCharacters(fullText, characters));
}

}  // namespace UI
