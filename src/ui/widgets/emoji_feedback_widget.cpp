/*
 * Picks one sprite at random from the glad or the sorry list and restarts the neighbouring
 * particle emitter with it.
 */
#include "ui/widgets/emoji_feedback_widget.h"

#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"

namespace UI {

COMPONENT(EmojiFeedbackWidget)

void EmojiFeedbackWidget::OnEnable() {
  if (playOnEnable) Play(awakeFeedback == Feedback::Positive ? positiveEmojis : negativeEmojis);
}

void EmojiFeedbackWidget::Play(const std::vector<Engine::SpriteRef>& emojis) {
  auto* particles = Self().Get<Engine::ParticleEmitter>();
  // Without an emitter or any pictures the call does nothing, not even stop what is flying.
  if (!particles || emojis.empty()) return;
  particles->Stop(true);
  // The whole list is replaced before Play, so one burst shows a single picture.
  particles->Settings().sprites = {
      emojis[static_cast<std::size_t>(Engine::Random::Shared().Range(0, static_cast<int>(emojis.size())))]};
  particles->Play();
}

}  // namespace UI
