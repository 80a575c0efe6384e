#pragma once

#include <concepts>
#include <functional>
#include <limits>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"
#include "engine/core/task.h"
#include "engine/motion/ease.h"

// Movements that run by themselves. They begin in the frame that makes them, go on while their object is
// switched off, and end without a word when it is destroyed.
//
//   ScaleTo(button, 1, 0.3f).From(0).SetEase(Ease::OutBack);
//   co_await AnchorTo(panel, {0, Same}, 0.5f);
//
//   Sequence pulse;
//   pulse.Append(ScaleTo(icon, 1.2f, 0.2f)).Join(FadeTo(glow, 1, 0.2f)).Wait(1).Call([this] { Show(); });
//   pulse.SetOwner(*this).SetLoops(-1, Loop::Yoyo);

namespace Engine {

class Object;
class TweenState;

/// What follows a pass: the same again, the way back, or another one from where it ended.
enum class Loop { Restart, Yoyo, Add };

/// For an axis that a movement leaves alone: `{100, Same}`.
constexpr float Same = std::numeric_limits<float>::quiet_NaN();

/// Names a running movement. Copies mean the same one; once it is over, every call does nothing.
/// Settings are made right after it was made, and before it is added to a sequence.
class Tween {
 public:
  Tween() = default;

  const Tween& SetEase(Ease ease, float overshoot = DefaultOvershoot) const;
  const Tween& SetEase(AnimationCurve curve) const;
  const Tween& SetDelay(float seconds) const;
  /// The number of single passes; below 0 it never ends, but inside a sequence it is one pass then.
  const Tween& SetLoops(int passes, Loop kind = Loop::Restart) const;
  /// Begins at this value, which is set at once. Else it begins at what it finds when its turn comes.
  const Tween& From(float everyAxis) const { return From(Vec3(everyAxis, everyAxis, everyAxis)); }
  const Tween& From(Vec3 value) const;
  const Tween& SetId(std::string_view id) const;
  /// Runs by real time, whatever the time scale is.
  const Tween& SetUnscaled() const;
  const Tween& SetSpeed(float factor) const;
  /// Ends with this too, and `KillTweens(owner)` finds it. For whatever calls back into `owner`.
  const Tween& SetOwner(Ref<Trackable> owner) const;
  /// Stays when it is complete, until it is killed or its owner ends, so that it can be started anew.
  const Tween& SetReusable() const;

  // Handlers add up.
  /// When it leaves its beginning, after the delay.
  const Tween& OnStart(std::function<void()> f) const;
  const Tween& OnUpdate(std::function<void()> f) const;
  /// After every pass.
  const Tween& OnLoop(std::function<void()> f) const;
  const Tween& OnComplete(std::function<void()> f) const;
  /// When it is over for good, complete or killed.
  const Tween& OnEnd(std::function<void()> f) const;

  /// Leaves everything where it is.
  void Kill() const;
  /// Jumps to the end and calls back. Inside a sequence calls are passed over, unless `innerCalls`.
  void Complete(bool innerCalls = false) const;
  const Tween& Pause() const;
  const Tween& Play() const;
  /// From the beginning, with its delay; also one that was complete and is reusable.
  const Tween& Restart() const;
  /// To this moment, counted without the delay; it goes on, or stays paused.
  const Tween& GoTo(float seconds) const;

  /// Neither complete nor killed; paused ones too.
  bool IsRunning() const;
  bool IsPlaying() const;
  /// With its delay and all passes; one pass of an endless one.
  float Length() const;
  /// How much of the length has gone by, from 0 to 1.
  float Progress() const;

  /// `co_await tween`: until it is complete or killed.
  struct Awaiter;
  Awaiter Wait() const;

  explicit Tween(TweenState& state);
  TweenState* State() const { return state.Get(); }

 private:
  Ref<TweenState> state;
};

struct Tween::Awaiter {
  Tween tween;
  Waiter waiter;
  bool await_ready() const { return !tween.IsRunning(); }
  void await_suspend(std::coroutine_handle<> coroutine);
  void await_resume() const {}
};

/// Several movements on one line of time. An ease on a sequence bends that line. It ends by itself when all that
/// it moves is gone; give it an owner when it calls back.
class Sequence : public Tween {
 public:
  Sequence();

  /// After everything so far.
  const Sequence& Append(const Tween& step) const;
  /// Beginning with what was added last, that one's delay included.
  const Sequence& Join(const Tween& step) const;
  const Sequence& Insert(float seconds, const Tween& step) const;
  const Sequence& Wait(float seconds) const;
  using Tween::Wait;
  /// Only on the way forwards.
  const Sequence& Call(std::function<void()> f) const;
  const Sequence& InsertCall(float seconds, std::function<void()> f) const;
};

// Objects. `MoveTo` goes by places in the world, `LocalMoveTo` by those in the parent, `AnchorTo` by those of
// rectangles. Mind the depth: `{x, y}` sets it to 0, `{x, y, Same}` leaves it.

Tween MoveTo(Object& object, Vec3 to, float seconds);
Tween LocalMoveTo(Object& object, Vec3 to, float seconds);
Tween AnchorTo(Object& object, Vec2 to, float seconds);
Tween SizeTo(Object& object, Vec2 to, float seconds);
Tween ScaleTo(Object& object, Vec3 to, float seconds);
/// Width and height alike.
Tween ScaleTo(Object& object, float to, float seconds);
/// Through as many turns as the numbers say.
Tween RotateTo(Object& object, float degrees, float seconds);
/// The shorter way round.
Tween TurnTo(Object& object, float degrees, float seconds);

struct PathOptions {
  /// Points are places in the parent.
  bool local = false;
  /// Three points for each piece: its end, and the two that pull the curve on its way there. Else the curve goes
  /// through all points.
  bool pulled = false;
  /// Turns the object's right side to where it goes.
  bool facing = false;
};
/// From where the object is, at an even speed before the ease.
Tween MoveAlong(Object& object, std::vector<Vec3> points, float seconds, PathOptions options = {});
/// In one or more hops over the straight line, in the parent's space.
Tween JumpTo(Object& object, Vec3 to, float height, float seconds, int jumps = 1);

/// Out and back like a spring, ending exactly where it began. `swings` count by the second; `elasticity` 0 never
/// swings to the other side.
Tween PunchPosition(Object& object, Vec3 strength, float seconds, int swings = 10, float elasticity = 1);
Tween PunchScale(Object& object, Vec3 strength, float seconds, int swings = 10, float elasticity = 1);
Tween PunchRotation(Object& object, float degrees, float seconds, int swings = 10, float elasticity = 1);
/// To and fro by chance, ending exactly where it began. `randomness` is how far from the way back, in degrees.
Tween ShakePosition(Object& object, Vec3 strength, float seconds, int swings = 10, float randomness = 90,
                    bool fadeOut = true);
Tween ShakeRotation(Object& object, float degrees, float seconds, int swings = 10, float randomness = 90,
                    bool fadeOut = true);

// Anything else: a variable of the target, `Animate(image, image.fillAmount, 1, 0.5f)`, or a function that is told
// each new value, `Animate(*this, 0, 100, 2, [this](double v) { ShowCount(v); })`.

Tween Animate(Ref<Trackable> target, float& value, float to, float seconds);
Tween Animate(Ref<Trackable> target, Vec2& value, Vec2 to, float seconds);
Tween Animate(Ref<Trackable> target, Color& value, Color to, float seconds);

/// A value, or a function that gives it when the movement begins.
template <class T>
struct StartValue {
  std::function<T()> get;
  StartValue(T value) : get([value] { return value; }) {}
  template <class F>
  requires std::is_invocable_r_v<T, F> StartValue(F get) : get(std::move(get)) {}
};
Tween Animate(Ref<Trackable> target, StartValue<double> from, double to, float seconds,
              std::function<void(double)> set);
Tween Animate(Ref<Trackable> target, StartValue<Vec2> from, Vec2 to, float seconds, std::function<void(Vec2)> set);
Tween Animate(Ref<Trackable> target, StartValue<Vec3> from, Vec3 to, float seconds, std::function<void(Vec3)> set);
Tween Animate(Ref<Trackable> target, StartValue<Color> from, Color to, float seconds,
              std::function<void(Color)> set);

/// The alpha of a graphic, a sprite or a group.
template <class T>
requires requires(T& t) { t.color.a; }
Tween FadeTo(T& target, float alpha, float seconds) { return Animate(target, target.color.a, alpha, seconds); }
template <class T>
requires requires(T& t) { t.alpha; }
Tween FadeTo(T& target, float alpha, float seconds) { return Animate(target, target.alpha, alpha, seconds); }

// Many at once

/// All whose target or owner this is. Steps of running sequences end too, and the rest goes on.
void KillTweens(const Trackable& target);
void KillTweens(std::string_view id);
void CompleteTweens(const Trackable& target);

}  // namespace Engine
