/*
 * Plays two entrances, a slide from the side and a growth, as tweens that overshoot a little
 * before they settle. Each run begins with `Reset`, which stops the tween before it and puts the
 * object at its start, so it can be played again midway.
 */
#include "ui/widgets/custom_animation.h"

#include "engine/data/register.h"

namespace UI {

COMPONENT(EnterFromSideAnimation)
COMPONENT(PopInAnimation)

void EnterFromSideAnimation::Reset() {
  Stop();
  // Half of its own width, measured from local x 0, where the slide ends: an object 800 wide
  // starts at 400 or -400.
  const float away = Self().Size().x / 2;
  const Engine::Vec3 place = Self().LocalPosition();
  Self().SetLocalPosition({fromRight ? away : -away, place.y, place.z});
}

void EnterFromSideAnimation::Animate(float duration) {
  Reset();
  movement = Engine::LocalMoveTo(Self(), {0, Engine::Same, Engine::Same}, duration);
  movement.SetEase(Engine::Ease::OutBack).OnComplete([this] { SendComplete(); });
}

void EnterFromSideAnimation::AnimateWithParams(const std::vector<float>& parameters) {
  // Only the first number counts, as seconds on top: 0.5 and {0.2} give 0.7.
  Animate(AnimDuration() + (parameters.empty() ? 0 : parameters[0]));
}

void PopInAnimation::Reset() {
  // A growth still running would write over the starting scale.
  Stop();
  Self().SetLocalScale({fromScale, fromScale, 1});
}

void PopInAnimation::Animate(float duration) {
  Reset();
  growth = Engine::ScaleTo(Self(), 1, duration);
  growth.SetEase(Engine::Ease::OutBack).OnComplete([this] { SendComplete(); });
}

void PopInAnimation::AnimateWithParams(const std::vector<float>& parameters) {
  Animate(AnimDuration() + (parameters.empty() ? 0 : parameters[0]));
}

}  // namespace UI
