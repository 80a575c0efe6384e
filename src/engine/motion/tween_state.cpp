/*
 * Carries tweens along their line of time. Once a frame the runner's `Step` gives the time gone by
 * to `Advance`, which takes off the delay and calls `Reach`; that walks through the passes, and
 * `ApplyPass` bends the share by the ease before the derived class's `Apply` gets it. A callback
 * may end the tween it is called from, so `Tell` says whether it still lives, and `Reach` leaves
 * at once if not. What has ended waits in `remains` until the outermost `Busy` is gone.
 */
#include "engine/motion/tween_state.h"

#include <algorithm>

#include "engine/core/guard.h"
#include "engine/core/time.h"
#include "engine/core/world.h"

namespace Engine {

TweenState::TweenState(Ref<Trackable> target, double length)
    : target(target), length(length > 0 ? length : 0), hasTarget(target) {}

// The handle that comes back is empty when there is no runner or the target is gone already. The
// reference is taken before the move, which empties the pointer but leaves the object in its
// place.
Tween TweenState::Launch(std::unique_ptr<TweenState> state) {
  if (!TweenRunner::current || state->IsLost()) return {};
  TweenState& launched = *state;
  launched.born = static_cast<std::uint32_t>(Time::Frame());
  TweenRunner::current->Add(std::move(state));
  return Tween(launched);
}

bool TweenState::BelongsTo(const Trackable& other) const {
  return target == &other || (extras && extras->owner == &other);
}

// The line of time

void TweenState::Advance(float seconds) {
  elapsed += seconds * speed;
  if (elapsed >= delay) Reach(elapsed - delay, Calls::All);
}

// With `Calls::Own` this tween's listeners hear of it but those of its steps don't, hence `inner`.
// `Begin` runs only once until `Forget`: a `Rewind` keeps the start that was read.
void TweenState::Reach(double moment, Calls calls) {
  const Calls inner = calls == Calls::All ? Calls::All : Calls::None;
  if (at < 0) {
    at = 0;
    if (!std::exchange(begun, true)) Guarded("tween", [&] { Begin(); });
    if (!Tell(&Extras::start, calls)) return;
  }
  const double whole = Whole();
  moment = std::min(moment, whole);
  bool back = false;
  // Each pass left behind is brought to its end first. With length 2, 3 loops and moment 5, two
  // passes are finished, `pass` is 2 and the share below is 5 / 2 - 2 = 0.5. The last pass is
  // never counted past; `atEnd` finishes it.
  if (length > 0) {
    while (moment >= (pass + 1) * length && (loops < 0 || pass + 1 < loops)) {
      ApplyPass(1, inner);
      if (!IsAlive() || !Tell(&Extras::loop, calls)) return;
      ++pass;
      BeginPass();
    }
    for (; moment < pass * length; --pass) {
      back = true;
      ApplyPass(0, Calls::None);
    }
  }
  at = moment;
  const bool atEnd = moment >= whole;
  ApplyPass(atEnd || length <= 0 ? 1 : moment / length - pass, back ? Calls::None : inner);
  if (!IsAlive() || !Tell(&Extras::update, calls)) return;
  // Going back from the end clears `complete`, so reaching the end again is told again, while
  // staying there isn't.
  if (std::exchange(complete, atEnd) || !atEnd) return;
  if (!Tell(&Extras::loop, calls) || !Tell(&Extras::complete, calls)) return;
  if (extras) extras->waiting.ResumeAll();
}

// An endless tween has no end to go to, so the running pass counts as its last for the moment: in
// pass 4 of length 2 that is moment 10. `loops` is written after the callbacks, so the caller
// needs a `Busy` to keep this alive.
void TweenState::Complete(Calls calls) {
  if (complete) return;
  const int planned = loops;
  if (loops < 0) loops = pass + 1;
  elapsed = delay + Whole();
  Reach(Whole(), calls);
  loops = planned;
}

void TweenState::Rewind() {
  if (at < 0) return;
  Guarded("tween", [&] { PutBack(); });
  at = -1;
  pass = 0;
  complete = false;
}

void TweenState::Forget() {
  begun = complete = false;
  at = -1;
  pass = 0;
}

// Life ends before anyone is called, so a callback that ends this tween again finds nothing to do.
void TweenState::End(bool calls) {
  if (!IsAlive()) return;
  const bool heard = calls && !IsLost();
  EndLife();
  ForEachStep([&](TweenState& step) { step.End(calls); });
  if (!extras) return;
  if (heard && extras->end) Guarded("tween", extras->end);
  extras->waiting.ResumeAll();
}

void TweenState::ApplyPass(double share, Calls calls) {
  if (loopKind == Loop::Yoyo && pass % 2 == 1) share = 1 - share;
  if (extras && !extras->curve.keys.empty())
    share = extras->curve.At(static_cast<float>(share));
  else if (ease != Ease::Linear)
    share = Eased(ease, static_cast<float>(share), overshoot);
  // Added after the ease, so each pass goes on from the goal of the one before: a quarter into
  // pass 2 gives 2.25 when linear.
  if (loopKind == Loop::Add) share += pass;
  Guarded("tween", [&] { Apply(share, calls); });
}

bool TweenState::Tell(std::function<void()> Extras::*call, Calls calls) {
  if (!extras || calls == Calls::None || !((*extras).*call)) return true;
  Guarded("tween", (*extras).*call);
  return IsAlive();
}

// The runner

TweenRunner* TweenRunner::current = nullptr;

namespace {
// The step holds the runner and so keeps it alive; `current` only points to it.
const World::Module tweens([](World& world) {
  const auto runner = std::make_shared<TweenRunner>();
  TweenRunner::current = runner.get();
  world.AddStep(FrameStep::Tweens, [runner] { runner->Step(); });
});
}  // namespace

TweenRunner::~TweenRunner() {
  // The next world's runner may have taken the place already.
  if (current == this) current = nullptr;
  // Tasks that still wait belong to nobody and will never go on, but their lists must outlive them.
  static auto* const waiting = new std::vector<std::unique_ptr<TweenState::Extras>>;
  const std::function<void(TweenState&)> keep = [&](TweenState& state) {
    if (state.extras && !state.extras->waiting.IsEmpty()) waiting->push_back(std::move(state.extras));
    state.ForEachStep(keep);
  };
  for (const auto& state : all)
    if (state) keep(*state);
}

void TweenRunner::Add(std::unique_ptr<TweenState> state) {
  state->place = static_cast<std::uint32_t>(all.size());
  all.push_back(std::move(state));
}

// The slot stays empty instead of closing up, since `Step` may be walking through the list and the
// others' `place` must hold. `Step` closes the holes afterwards.
std::unique_ptr<TweenState> TweenRunner::Release(TweenState& state) {
  holes = true;
  return std::move(all[state.place]);
}

void TweenRunner::End(TweenState& state, bool calls) {
  const Busy busy;
  // A nested one belongs to its sequence and has no slot here.
  if (!state.nested) remains.push_back(Release(state));
  state.End(calls);
}

void TweenRunner::Step() {
  const Busy busy;
  const auto frame = static_cast<std::uint32_t>(Time::Frame());
  // Those that are made meanwhile wait for the next frame, so two that make each other don't hold up this one.
  for (std::size_t i = 0, count = all.size(); i < count; ++i) {
    if (!all[i]) continue;
    TweenState& state = *all[i];
    if (state.IsLost()) {
      End(state, false);
    } else if (!state.paused && !state.complete) {
      // In the frame of its making no time passes, so it shows its start first.
      state.Advance(state.born == frame ? 0 : state.unscaled ? Time::UnscaledDelta() : Time::Delta());
      if (state.complete && !state.reusable && state.IsAlive()) End(state, true);
    }
  }
  if (!std::exchange(holes, false)) return;
  std::erase(all, nullptr);
  for (std::size_t i = 0; i < all.size(); ++i) all[i]->place = static_cast<std::uint32_t>(i);
}

std::vector<Tween> TweenRunner::Find(const std::function<bool(const TweenState&)>& which) const {
  std::vector<Tween> found;
  const std::function<void(TweenState&)> visit = [&](TweenState& state) {
    if (!state.IsAlive()) return;
    if (which(state))
      found.emplace_back(state);
    else
      state.ForEachStep(visit);
  };
  for (const auto& state : all)
    if (state) visit(*state);
  return found;
}

TweenRunner::Busy::~Busy() {
  if (--depth > 0 || !current) return;
  // What the callbacks held may itself end more tweens.
  const auto freed = std::exchange(current->remains, {});
}

}  // namespace Engine
