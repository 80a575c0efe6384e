#pragma once

#include <cstdint>
#include <string>

#include "engine/motion/tween.h"

namespace Engine {

/// What a `Tween` names. The line of time (delay, passes, calls) is here; what changes along it is the derived
/// class's.
class TweenState : public Trackable {
 public:
  /// Who hears of it: nobody, whoever listens to this one, or to its steps too.
  enum class Calls { None, Own, All };

  explicit TweenState(Ref<Trackable> target, double length);
  virtual ~TweenState() = default;

  /// Hands it to the runner, which moves it from this frame on.
  template <class T, class... Args>
  static Tween Make(Args&&... args) {
    return Launch(std::make_unique<T>(std::forward<Args>(args)...));
  }

  /// One frame.
  void Advance(float seconds);
  /// Brings everything to this moment after the delay, forwards or back.
  void Reach(double moment, Calls calls);
  void Complete(Calls calls);
  /// To before its beginning; what it changed is as it was.
  void Rewind();
  /// Over for good: handles forget it, waiters go on. Without `calls` nobody else hears of it.
  void End(bool calls);

  /// All passes; the delay doesn't count.
  double Whole() const { return loops < 0 ? std::numeric_limits<double>::infinity() : length * loops; }
  /// What it changes was destroyed, or its owner.
  virtual bool IsLost() const { return target.IsLost() || (extras && extras->owner.IsLost()); }
  bool BelongsTo(const Trackable& other) const;

  // The derived class's part

  virtual void SetFrom(Vec3) {}
  virtual void ForEachStep(const std::function<void(TweenState&)>&) {}
  /// The start counts as unknown again.
  virtual void Forget();

  /// What only some have.
  struct Extras {
    std::function<void()> start, update, loop, complete, end;
    std::string id;
    AnimationCurve curve;
    Ref<Trackable> owner;
    WaitList waiting;
  };
  Extras& More() {
    if (!extras) extras = std::make_unique<Extras>();
    return *extras;
  }

  const Ref<Trackable> target;
  double length;       // of one pass
  double at = -1;      // the moment it has reached; below 0 before it begins
  double elapsed = 0;  // with the delay
  float delay = 0, speed = 1, overshoot = DefaultOvershoot;
  int loops = 1, pass = 0;
  std::uint32_t place = 0, born = 0;  // among the runner's; in which frame
  Ease ease = DefaultEase;
  Loop loopKind = Loop::Restart;
  bool unscaled = false, paused = false, reusable = false, complete = false;
  bool nested = false;  // a step of a sequence
  bool hasTarget;       // or a step of it has
  std::unique_ptr<Extras> extras;

 protected:
  /// Reads where it starts.
  virtual void Begin() {}
  /// 0 is the start, 1 the goal; beyond both where the ease swings over.
  virtual void Apply(double share, Calls calls) = 0;
  /// As it was before the beginning.
  virtual void PutBack() { Apply(0, Calls::None); }
  virtual void BeginPass() {}

 private:
  static Tween Launch(std::unique_ptr<TweenState> state);
  void ApplyPass(double share, Calls calls);
  /// False when it ended meanwhile.
  bool Tell(std::function<void()> Extras::*call, Calls calls);

  bool begun = false;
};

/// Moves all tweens of a world. What ends while something runs keeps its memory until that is back.
class TweenRunner {
 public:
  ~TweenRunner();
  void Step();
  void Add(std::unique_ptr<TweenState> state);
  /// Gives it away, to a sequence or to its end.
  std::unique_ptr<TweenState> Release(TweenState& state);
  void End(TweenState& state, bool calls);
  /// Steps too, but not those inside what is found already.
  std::vector<Tween> Find(const std::function<bool(const TweenState&)>& which) const;

  /// The current world's; null between worlds.
  static TweenRunner* current;

  /// Stands wherever something may call back.
  class Busy {
   public:
    Busy() { ++depth; }
    ~Busy();

   private:
    static inline int depth = 0;
  };

 private:
  std::vector<std::unique_ptr<TweenState>> all, remains;
  bool holes = false;
};

}  // namespace Engine
