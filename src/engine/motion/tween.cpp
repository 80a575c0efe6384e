/*
 * Carries out the calls on a Tween handle by changing the TweenState it refers to. The handle's
 * Ref is tested before use, so calls on a tween that is over do nothing. Settings write to the
 * state, some of them through More(), while the controls move it with Reach, Rewind and Complete
 * or end it through the runner. The functions for many tweens first collect handles from the
 * runner and then call each one.
 */
#include "engine/motion/tween.h"

#include <algorithm>

#include "engine/motion/tween_state.h"

namespace Engine {
namespace {

void Add(std::function<void()>& to, std::function<void()> f) {
  // Handlers run in the order they were added. Calling an empty std::function throws, so the first
  // handler is stored alone instead of being chained.
  if (to)
    to = [first = std::move(to), then = std::move(f)] {
      first();
      then();
    };
  else
    to = std::move(f);
}

}  // namespace

Tween::Tween(TweenState& state) : state(state) {}

// Settings

const Tween& Tween::SetEase(Ease ease, float overshoot) const {
  if (state) {
    state->ease = ease;
    state->overshoot = overshoot;
  }
  return *this;
}
const Tween& Tween::SetEase(AnimationCurve curve) const {
  if (state) state->More().curve = std::move(curve);
  return *this;
}
const Tween& Tween::SetDelay(float seconds) const {
  if (state) state->delay = std::max(0.f, seconds);
  return *this;
}
const Tween& Tween::SetLoops(int passes, Loop kind) const {
  if (state) {
    // 0 passes count as one; a negative number is kept and means endless.
    state->loops = passes == 0 ? 1 : passes;
    state->loopKind = kind;
  }
  return *this;
}
const Tween& Tween::From(Vec3 value) const {
  if (state) state->SetFrom(value);
  return *this;
}
const Tween& Tween::SetId(std::string_view id) const {
  if (state) state->More().id = id;
  return *this;
}
const Tween& Tween::SetUnscaled() const {
  if (state) state->unscaled = true;
  return *this;
}
const Tween& Tween::SetSpeed(float factor) const {
  // A negative factor becomes 0, so time cannot be made to run backwards here.
  if (state) state->speed = std::max(0.f, factor);
  return *this;
}
const Tween& Tween::SetOwner(Ref<Trackable> owner) const {
  if (state) state->More().owner = owner;
  return *this;
}
const Tween& Tween::SetReusable() const {
  if (state) state->reusable = true;
  return *this;
}

const Tween& Tween::OnStart(std::function<void()> f) const {
  if (state) Add(state->More().start, std::move(f));
  return *this;
}
const Tween& Tween::OnUpdate(std::function<void()> f) const {
  if (state) Add(state->More().update, std::move(f));
  return *this;
}
const Tween& Tween::OnLoop(std::function<void()> f) const {
  if (state) Add(state->More().loop, std::move(f));
  return *this;
}
const Tween& Tween::OnComplete(std::function<void()> f) const {
  if (state) Add(state->More().complete, std::move(f));
  return *this;
}
const Tween& Tween::OnEnd(std::function<void()> f) const {
  if (state) Add(state->More().end, std::move(f));
  return *this;
}

// Controls

void Tween::Kill() const {
  if (state && TweenRunner::current) TweenRunner::current->End(*state, true);
}

void Tween::Complete(bool innerCalls) const {
  if (!state) return;
  const TweenRunner::Busy busy;
  // With its target gone there is nothing left to bring to the end, so it is ended without the
  // jump.
  if (state->IsLost()) return Kill();
  state->Complete(innerCalls ? TweenState::Calls::All : TweenState::Calls::Own);
  // Handlers may have ended the tween meanwhile, so `state` is tested again. Reusable tweens stay
  // for a Restart, and nested ones belong to their sequence.
  if (state && !state->reusable && !state->nested) Kill();
}

const Tween& Tween::Pause() const {
  if (state) state->paused = true;
  return *this;
}
const Tween& Tween::Play() const {
  if (state) state->paused = false;
  return *this;
}

const Tween& Tween::Restart() const {
  // The time of a nested step is set by its sequence, so it cannot be moved from here.
  if (!state || state->nested || state->IsLost()) return *this;
  const TweenRunner::Busy busy;
  state->Rewind();
  // `elapsed` counts the delay too, so 0 makes the delay run again.
  state->elapsed = 0;
  state->paused = false;
  return *this;
}

const Tween& Tween::GoTo(float seconds) const {
  if (!state || state->nested || state->IsLost()) return *this;
  const TweenRunner::Busy busy;
  // `elapsed` includes the delay, but Reach does not: with a delay of 0.5, GoTo(2) sets 2.5 and
  // reaches 2.
  state->elapsed = state->delay + std::max(0.f, seconds);
  state->Reach(std::max(0.f, seconds), TweenState::Calls::Own);
  return *this;
}

// A reusable tween keeps its state after completing, so having a state is not enough to be
// running.
bool Tween::IsRunning() const { return state && !state->complete; }
bool Tween::IsPlaying() const { return IsRunning() && !state->paused; }

float Tween::Length() const {
  return state ? static_cast<float>(state->delay + (state->loops < 0 ? state->length : state->Whole())) : 0;
}

float Tween::Progress() const {
  if (!state) return 1;
  // An endless tween has no total, so this is the share of the current pass: length 2, `at` 5 and
  // pass 2 give 0.5. Below 0, `at` means that it has not begun.
  if (state->loops < 0) return state->at < 0 ? 0 : static_cast<float>(state->at / state->length - state->pass);
  // The delay counts as progress: with a delay of 1 and one pass of 3, an elapsed time of 2 gives
  // 0.5.
  return state->complete ? 1 : std::min(1.f, static_cast<float>(state->elapsed) / Length());
}

Tween::Awaiter Tween::Wait() const { return {*this, {}}; }
void Tween::Awaiter::await_suspend(std::coroutine_handle<> coroutine) {
  // `state` needs no test here, because await_ready lets a coroutine suspend only on a running
  // tween.
  tween.state->More().waiting.Add(waiter, coroutine);
}

// Many at once

void KillTweens(const Trackable& target) {
  if (!TweenRunner::current) return;
  // Find gives handles, not bare states. If ending one tween also ends a later one in the list,
  // Kill on that one does nothing.
  for (const Tween& t : TweenRunner::current->Find([&](const TweenState& s) { return s.BelongsTo(target); }))
    t.Kill();
}

void KillTweens(std::string_view id) {
  if (!TweenRunner::current) return;
  // `extras` can be null, so it is tested before the id is read.
  const auto named = [&](const TweenState& s) { return s.extras && s.extras->id == id; };
  for (const Tween& t : TweenRunner::current->Find(named)) t.Kill();
}

void CompleteTweens(const Trackable& target) {
  if (!TweenRunner::current) return;
  for (const Tween& t : TweenRunner::current->Find([&](const TweenState& s) { return s.BelongsTo(target); }))
    t.Complete();
}

}  // namespace Engine
