/*
 * Makes the tweens that lead one value to a goal. Each `Animate` picks a `Change`, which wraps
 * either a plain variable or a pair of functions as `Access` and launches a `ValueTween`. That one
 * reads its start in `Begin`, unless `SetFrom` gave it before, and writes a mixture of start and
 * goal at each `Apply`.
 */
#include "engine/motion/tween_state.h"

namespace Engine {
namespace {

// Doubles have their own, because the one below narrows the share to a float.
double Between(double from, double to, double share) { return from + (to - from) * share; }
template <class T>
T Between(const T& from, const T& to, double share) {
  return Lerp(from, to, static_cast<float>(share));
}

// The second argument's value is ignored; its type alone chooses which axes are taken.
double FromAxes(Vec3 value, double) { return value.x; }
float FromAxes(Vec3 value, float) { return value.x; }
Vec2 FromAxes(Vec3 value, Vec2) { return value; }
Vec3 FromAxes(Vec3 value, Vec3) { return value; }
Color FromAxes(Vec3 value, Color) { return {value.x, value.y, value.z}; }

/// From one value to another; `Access` knows where the value lives.
template <class T, class Access>
class ValueTween final : public TweenState {
 public:
  ValueTween(Ref<Trackable> target, Access access, T goal, float seconds)
      : TweenState(target, seconds), access(std::move(access)), goal(goal) {}

  // The value is set at once, even while a delay still runs, and `Begin` then doesn't read over
  // it.
  void SetFrom(Vec3 value) override {
    fromGiven = true;
    from = FromAxes(value, from);
    access.Set(from);
  }

 protected:
  void Begin() override {
    if (!fromGiven) from = access.Get();
  }
  // At exactly 1 the goal itself is written, so no rounding is left at the end. Shares beyond 1
  // pass through: from 0 to 10, a share of 1.1 gives 11.
  void Apply(double share, Calls) override { access.Set(share == 1 ? goal : Between(from, goal, share)); }

 private:
  Access access;
  T from{}, goal;
  bool fromGiven = false;
};

// Only points to the variable, which must live as long as the tween runs; the target should
// therefore be lost no later than it.
template <class T>
struct Variable {
  T* variable;
  T Get() const { return *variable; }
  void Set(const T& to) const { *variable = to; }
};

template <class T>
struct Functions {
  std::function<T()> get;
  std::function<void(T)> set;
  T Get() const { return get(); }
  void Set(const T& to) const { set(to); }
};

template <class T>
Tween Change(Ref<Trackable> target, T& value, T to, float seconds) {
  return TweenState::Make<ValueTween<T, Variable<T>>>(target, Variable<T>{&value}, to, seconds);
}
// Moves the functions out of `from` and `set`, so both are empty for the caller afterwards.
template <class T>
Tween Change(Ref<Trackable> target, StartValue<T>& from, T to, float seconds, std::function<void(T)>& set) {
  return TweenState::Make<ValueTween<T, Functions<T>>>(target, Functions<T>{std::move(from.get), std::move(set)},
                                                       to, seconds);
}

}  // namespace

Tween Animate(Ref<Trackable> target, float& value, float to, float seconds) {
  return Change(target, value, to, seconds);
}
Tween Animate(Ref<Trackable> target, Vec2& value, Vec2 to, float seconds) {
  return Change(target, value, to, seconds);
}
Tween Animate(Ref<Trackable> target, Color& value, Color to, float seconds) {
  return Change(target, value, to, seconds);
}

Tween Animate(Ref<Trackable> target, StartValue<double> from, double to, float seconds,
              std::function<void(double)> set) {
  return Change(target, from, to, seconds, set);
}
Tween Animate(Ref<Trackable> target, StartValue<Vec2> from, Vec2 to, float seconds, std::function<void(Vec2)> set) {
  return Change(target, from, to, seconds, set);
}
Tween Animate(Ref<Trackable> target, StartValue<Vec3> from, Vec3 to, float seconds, std::function<void(Vec3)> set) {
  return Change(target, from, to, seconds, set);
}
Tween Animate(Ref<Trackable> target, StartValue<Color> from, Color to, float seconds,
              std::function<void(Color)> set) {
  return Change(target, from, to, seconds, set);
}

}  // namespace Engine
