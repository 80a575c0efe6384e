/*
 * Runs several tweens on one line of time. The Sequence calls hand each step to
 * SequenceState::Insert, which takes it over from the runner and files it by its start. Apply
 * turns the share of a pass into a moment on that line and moves the steps forwards or back to it,
 * depending on the moment reached before. `position` keeps that moment, and -1 stands for nothing
 * played yet.
 */
#include <algorithm>

#include "engine/core/log.h"
#include "engine/motion/tween_state.h"

namespace Engine {
namespace {

class SequenceState final : public TweenState {
 public:
  SequenceState() : TweenState(nullptr, 0) { ease = Ease::Linear; }

  void Insert(double when, TweenState& step) {
    if (step.nested || &step == this) {
      Log::Write(LogLevel::Error, "tween", "A step can stand in one sequence only");
      return;
    }
    // The delay becomes part of the start and is then cleared, so that it counts once. Inserted at
    // 2 with a delay of 0.5, the step starts at 2.5.
    lastStart = when + step.delay;
    step.delay = 0;
    // An endless step would leave the sequence without a length.
    step.loops = std::max(1, step.loops);
    step.nested = true;
    hasTarget |= step.hasTarget;
    length = std::max(length, lastStart + step.Whole());
    // Goes behind steps with the same start, so those run in the order they were added.
    const auto at = std::upper_bound(steps.begin(), steps.end(), lastStart,
                                     [](double start, const Step& s) { return start < s.start; });
    steps.insert(at, {lastStart, TweenRunner::current->Release(step)});
  }
  void Wait(float seconds) {
    // Join after a pause begins together with it, Append after it: at length 2, Wait(1) makes
    // these 2 and 3.
    lastStart = length;
    length += std::max(0.f, seconds);
  }
  double LastStart() const { return lastStart; }

  bool IsLost() const override {
    if (TweenState::IsLost()) return true;
    // Steps without a target, such as calls, do not keep the sequence going once the others are
    // lost.
    return hasTarget &&
           std::ranges::all_of(steps, [](const Step& s) { return !s.state->hasTarget || s.state->IsLost(); });
  }
  void ForEachStep(const std::function<void(TweenState&)>& f) override {
    for (const Step& step : steps) f(*step.state);
  }
  void Forget() override {
    TweenState::Forget();
    for (const Step& step : steps) step.state->Forget();
    position = -1;
  }

 protected:
  void Apply(double share, Calls calls) override {
    // An ease that overshoots is held to the ends of the line.
    const double to = std::clamp(loopKind == Loop::Add ? share - pass : share, 0., 1.) * length;
    // `exchange` returns the earlier moment. Coming from -1, even 0 counts as forwards, so steps
    // that start at 0 get their turn.
    if (to >= std::exchange(position, to))
      Forwards(to, calls);
    else
      Back(to, calls);
  }
  void PutBack() override {
    // Last step first: where several move the same value, the beginning of the earliest is what
    // remains.
    std::for_each(steps.rbegin(), steps.rend(), [](const Step& step) { step.state->Rewind(); });
    position = -1;
  }
  // Yoyo changes nothing here, so the next Apply finds a smaller moment than `position` and goes
  // back. Add makes the steps forget without rewinding them.
  void BeginPass() override {
    if (loopKind == Loop::Restart) PutBack();
    if (loopKind != Loop::Add) return;
    for (const Step& step : steps) step.state->Forget();
    position = -1;
  }

 private:
  struct Step {
    double start;
    std::unique_ptr<TweenState> state;
  };

  void Forwards(double to, Calls calls) {
    for (const Step& step : steps) {
      if (step.start > to) break;
      TweenState& state = *step.state;
      if (state.complete || !state.IsAlive()) continue;
      if (state.IsLost())
        state.End(false);
      else
        state.Reach(to - step.start, calls);
      // Callbacks run by a step can end this sequence, and then the remaining steps must not move.
      if (!IsAlive()) return;
    }
  }
  void Back(double to, Calls calls) {
    for (auto step = steps.rbegin(); step != steps.rend() && IsAlive(); ++step) {
      TweenState& state = *step->state;
      if (state.at < 0 || !state.IsAlive() || state.IsLost()) continue;
      // A step that starts at 1 and lasts 2 is left alone at 3.5, brought to 1 at moment 2, and
      // rewound at moment 1. A call lasts 0, so it is never reached on this way, only rewound.
      if (step->start >= to)
        state.Rewind();
      else if (to - step->start < state.Whole())
        state.Reach(to - step->start, calls);
    }
  }

  std::vector<Step> steps;  // by their start
  double position = -1, lastStart = 0;
};

/// A moment that lasts no time.
struct CallState final : TweenState {
  CallState() : TweenState(nullptr, 0) {}
  void Apply(double, Calls) override {}
};

Tween MakeCall(std::function<void()> f) { return TweenState::Make<CallState>().OnComplete(std::move(f)); }

// Null once the sequence is over, hence the tests in the callers. The cast relies on Sequence()
// having made a SequenceState.
SequenceState* Of(const Tween& sequence) { return static_cast<SequenceState*>(sequence.State()); }

}  // namespace

Sequence::Sequence() : Tween(TweenState::Make<SequenceState>()) {}

const Sequence& Sequence::Insert(float seconds, const Tween& step) const {
  if (Of(*this) && step.State()) Of(*this)->Insert(seconds, *step.State());
  return *this;
}
const Sequence& Sequence::Append(const Tween& step) const {
  if (Of(*this) && step.State()) Of(*this)->Insert(Of(*this)->length, *step.State());
  return *this;
}
const Sequence& Sequence::Join(const Tween& step) const {
  if (Of(*this) && step.State()) Of(*this)->Insert(Of(*this)->LastStart(), *step.State());
  return *this;
}
const Sequence& Sequence::Wait(float seconds) const {
  if (Of(*this)) Of(*this)->Wait(seconds);
  return *this;
}
const Sequence& Sequence::Call(std::function<void()> f) const { return Append(MakeCall(std::move(f))); }
const Sequence& Sequence::InsertCall(float seconds, std::function<void()> f) const {
  return Insert(seconds, MakeCall(std::move(f)));
}

}  // namespace Engine
