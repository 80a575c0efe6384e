/*
 * Moves the letters of a text by two curves, driven by one endless linear tween whose value is the
 * seconds since the wave began. Disabling kills the tween and puts the letters back.
 */
#include "ui/widgets/letter_wave.h"

#include <algorithm>

#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(LetterWave)

void LetterWave::OnEnable() {
  const auto* text = Self().Get<Engine::Text>();
  if (!text) return;
  // The last letter is done one letterDelay before the pause is counted. Ten letters take 0.5 +
  // 0.4 + 1.2 = 2.1 seconds; the count is read once, when the wave begins.
  const float length = letterSeconds + letterDelay * static_cast<float>(text->LetterCount()) + pause;
  wave = Engine::Animate(*this, 0, length, length, [this](double time) { Show(static_cast<float>(time)); });
  wave.SetEase(Engine::Ease::Linear).SetLoops(-1);
}

void LetterWave::OnDisable() {
  wave.Kill();
  if (auto* text = Self().Get<Engine::Text>()) text->ResetLetters();
}

void LetterWave::Show(float time) {
  auto& text = *Self().Get<Engine::Text>();
  for (std::size_t i = 0; i < text.LetterCount(); ++i) {
    // Letter 5 sets out at 0.2 seconds and is halfway at 0.45; the clamp holds it at the curves'
    // ends before and after its turn.
    const float part = std::clamp((time - letterDelay * static_cast<float>(i)) / letterSeconds, 0.0f, 1.0f);
    Engine::LetterLook& letter = text.Letter(i);
    letter.offset.y = riseCurve.At(part) * rise;
    letter.rotation = rotationCurve.At(part) * degrees;
  }
}

}  // namespace UI
