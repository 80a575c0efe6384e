/*
 * Plays the coming or going of a screen as a tween and tells the waiting callback once. `Animate`
 * keeps the callback and starts what the subclass builds in `Play`; a natural end and `Stop` both
 * lead to `Finish`. Stopping therefore completes the opening or closing and doesn't just cancel
 * it.
 */
#include "ui/frame/transition.h"

#include "app/audio_manager.h"
#include "engine/canvas/canvas_group.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"

namespace UI {

COMPONENT(PopupTransition)
COMPONENT(FadeTransition)
COMPONENT(FinishPopupAnimation)
COMPONENT(LegacyAnimationScreenTransition)

using Engine::Ease;

namespace {

Engine::CanvasGroup& GroupOf(Engine::Object& screen) {
  auto* group = screen.Get<Engine::CanvasGroup>();
  return group ? *group : screen.Add<Engine::CanvasGroup>();
}

}  // namespace

void Transition::Animate(Engine::Object& screen, std::function<void()> finished) {
  // Must come before the new callback is stored: it calls the one still pending, and would
  // otherwise report the new animation as over before it began.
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
  // Emptied first, so a callback that stops this transition again finds nothing left to call.
  if (const auto finished = std::exchange(pending, nullptr)) finished();
}

Engine::Tween PopupTransition::Play(Engine::Object& screen) {
  Game::PlaySound(sound);
  Engine::Object& grown = body ? *body : screen;
  auto& group = GroupOf(screen);
  Engine::Sequence sequence;
  // Going sets no starting values and carries on from the size and alpha that the screen has.
  if (out) {
    sequence.Append(Engine::ScaleTo(grown, 0.85f, 0.16f).SetEase(Ease::InQuad));
    sequence.Join(Engine::FadeTo(group, 0, 0.16f));
    return sequence;
  }
  grown.SetLocalScale({0.8f, 0.8f, 1});
  group.alpha = 0;
  // Grows from 0.8 past its size to 1.04 in 0.18, then settles at 1 in another 0.12. The fade
  // joins the first step and is full before that ends.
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

Engine::Tween FinishPopupAnimation::Play(Engine::Object& screen) {
  // At 0.6 of the time the move has gone 1.1 of its way: coming from 100 above, the screen is 10
  // below its rest.
  static const Engine::AnimationCurve overshoot{{{0, 0}, {0.6f, 1.1f}, {1, 1}}};
  // Remembered at the first play only. Read each time, it would take the place where the last
  // going ended for the rest, and the screen would wander.
  if (!rest) rest = screen.LocalPosition();
  if (!fadeOut) screen.SetLocalPosition(*rest + Engine::Vec3{0, upOffset});
  const Engine::Vec3 goal = fadeOut ? *rest + Engine::Vec3{0, downOffset} : *rest;
  return Engine::LocalMoveTo(screen, goal, duration).SetEase(overshoot);
}

Engine::Tween LegacyAnimationScreenTransition::Play(Engine::Object& screen) {
  auto* player = screen.Get<Engine::ClipPlayer>();
  if (!player) {
    Engine::Log::Error("[LegacyAnimationScreenTransition] No Animation component in " + screen.Name());
    return Engine::Animate(*this, 0, 1, 0, [](double) {});  // over at once
  }
  const float length = player->Length(clip);
  // Puts up the starting pose before the tween's first step; in reverse that is the end of the
  // clip, as time runs from `length` down to 0.
  playReverse ? player->ShowLast(clip) : player->ShowFirst(clip);
  const auto show = [player](double seconds) { player->GoTo(static_cast<float>(seconds)); };
  return Engine::Animate(*player, playReverse ? length : 0.f, playReverse ? 0 : length, length, show)
      .SetEase(Ease::Linear);
}

}  // namespace UI
