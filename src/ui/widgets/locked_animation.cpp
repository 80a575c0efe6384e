/*
 * Plays a sound and a punch of scale joined with a shake of rotation, both 0.35 seconds long, and
 * leaves the tween with the caller.
 */
#include "ui/widgets/locked_animation.h"

#include "app/audio_manager.h"
#include "engine/core/object.h"

namespace UI {

void PlayLockedAnimation(Engine::Object& target, Engine::Tween& running) {
  constexpr float Seconds = 0.35f;
  Game::PlaySound(Game::AudioEnum::LockedButton);
  running.Kill();
  // A killed shake can leave the target swollen or tilted. The new one must start from rest, which
  // is taken to be scale 1 and rotation 0.
  target.SetLocalScale({1, 1, 1});
  target.SetRotation(0);
  Engine::Sequence shake;
  shake.Append(Engine::PunchScale(target, {0.1f, 0.1f}, Seconds).SetEase(Engine::Ease::Linear));
  shake.Join(Engine::ShakeRotation(target, 20, Seconds).SetEase(Engine::Ease::Linear));
  running = shake;
}

}  // namespace UI
