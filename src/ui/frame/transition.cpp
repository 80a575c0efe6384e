#include "ui/frame/transition.h"

#include "app/audio_manager.h"
#include "engine/canvas/canvas_group.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(PopupTransition)
COMPONENT(FadeTransition)

using Engine::Ease;

namespace {

Engine::CanvasGroup& GroupOf(Engine::Object& screen) {
  auto* group = screen.Get<Engine::CanvasGroup>();
  return group ? *group : screen.Add<Engine::CanvasGroup>();
}

}  // namespace

void Transition::Animate(Engine::Object& screen, std::function<void()> finished) {
  Stop();
  pending = std::move(finished);
  running = Play(screen);
  running.SetOwner(*this).OnEnd([this] { Finish(); });
}

void Transition::Stop() {
  running.Kill();
  Finish();
}

void Transition::Finish() {
  if (const auto finished = std::exchange(pending, nullptr)) finished();
}

Engine::Tween PopupTransition::Play(Engine::Object& screen) {
  Game::PlaySound(sound);
  Engine::Object& grown = body ? *body : screen;
  auto& group = GroupOf(screen);
  Engine::Sequence sequence;
  if (out) {
    sequence.Append(Engine::ScaleTo(grown, 0.85f, 0.16f).SetEase(Ease::InQuad));
    sequence.Join(Engine::FadeTo(group, 0, 0.16f));
    return sequence;
  }
  grown.SetLocalScale({0.8f, 0.8f, 1});
  group.alpha = 0;
  sequence.Append(Engine::ScaleTo(grown, 1.04f, 0.18f).SetEase(Ease::OutQuad));
  sequence.Join(Engine::FadeTo(group, 1, 0.12f));
  sequence.Append(Engine::ScaleTo(grown, 1, 0.12f).SetEase(Ease::InOutSine));
  return sequence;
}

Engine::Tween FadeTransition::Play(Engine::Object& screen) {
  auto& group = GroupOf(screen);
  group.alpha = fadeOut ? 1 : 0;
  return Engine::FadeTo(group, fadeOut ? 0 : 1, fadeDuration).SetEase(Ease::Linear);
}

}  // namespace UI
