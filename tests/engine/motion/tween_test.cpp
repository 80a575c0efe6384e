/*
 * Checks tweens, sequences, the animator, eases and curves by running a world in fixed frames and
 * comparing positions and the order of callbacks. Callbacks append words to one shared story,
 * which a test takes out and empties between phases, so each comparison covers just what happened
 * since the last. Most moves are linear, which lets the expected values be worked out from the
 * elapsed time.
 */
#include "engine/motion/tween.h"

#include <gtest/gtest.h>

#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/motion/tween_animator.h"

namespace Engine {
namespace {

/// Frames of a tenth of a second.
struct TweenTest : testing::Test {
  World world;
  Object& object = Object::Make("object");
  std::string story;

  // The word is captured by value because the callback runs long after the argument is gone; the
  // story is reached through the fixture.
  std::function<void()> Tell(std::string word) {
    return [this, word] { story += word + " "; };
  }
  // Empties the story while returning it, so a second look doesn't find old words.
  std::string Told() { return std::exchange(story, {}); }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) world.RunFrame(0.1f);
  }
  // Rounds to thousandths, so that sums of float frame times can be compared exactly.
  float X() const { return std::round(object.LocalPosition().x * 1000) / 1000; }
  Tween ToX(float x, float seconds) {
    // Same leaves an axis to whatever else sets it, here y and z.
    const Tween tween = LocalMoveTo(object, {x, Same, Same}, seconds);
    return tween.SetEase(Ease::Linear);
  }
};

TEST_F(TweenTest, RunsThroughItsLifeOnce) {
  ToX(10, 0.2f)
      .SetDelay(0.1f)
      .OnStart(Tell("start"))
      .OnUpdate([&] { story += std::to_string(static_cast<int>(X())) + " "; })
      .OnComplete(Tell("complete"))
      .OnComplete(Tell("too"))
      .OnEnd(Tell("end"));
  // Moved after the tween was made but before its delay is over. The start value is taken when the
  // tween starts, so it runs from 2 and passes 6 halfway to 10, while y stays 7. Being inactive
  // doesn't hold it up.
  object.SetLocalPosition({2, 7});
  object.SetActive(false);
  Run(1);
  EXPECT_EQ(Told(), "start 2 ");
  Run(1);
  EXPECT_EQ(Told(), "6 ");
  Run(5);
  EXPECT_EQ(Told(), "10 complete too end ");
  EXPECT_EQ(object.LocalPosition(), Vec3(10, 7));
}

TEST_F(TweenTest, EndsInThreeWays) {
  const Tween killed = ToX(10, 1);
  killed.OnComplete(Tell("complete")).OnEnd(Tell("killed"));
  Run(5);
  killed.Kill();
  // Once killed, a further Kill or Complete does nothing: x stays at 5 and no callback comes
  // twice.
  killed.Kill();
  killed.Complete();
  EXPECT_EQ(X(), 5);
  EXPECT_EQ(Told(), "killed ");

  const Tween jumped = ToX(10, 1);
  jumped.OnComplete(Tell("complete")).OnEnd(Tell("end"));
  // Works without any frame having run, and calls OnComplete before OnEnd.
  jumped.Complete();
  EXPECT_EQ(X(), 10);
  EXPECT_EQ(Told(), "complete end ");
  EXPECT_FALSE(jumped.IsRunning());

  Object& other = Object::Make("other");
  // The owner need not be the moved object. When it is destroyed the tween stops where it is, and
  // neither OnComplete nor OnEnd is told.
  ToX(0, 1).SetOwner(other).OnEnd(Tell("never"));
  ScaleTo(other, 2, 1).OnComplete(Tell("never")).OnEnd(Tell("never"));
  Run(5);
  other.DestroyNow();
  Run(10);
  EXPECT_EQ(X(), 5);
  EXPECT_EQ(Told(), "");
}

TEST_F(TweenTest, Loops) {
  const struct {
    Loop kind;
    // Below 0 it goes on without end.
    int passes;
    // A pass lasts 0.4 s, so the entries fall on the middle and the end of passes. At a seam
    // Restart already shows the next pass's 0, Yoyo turns round at 4, and Add builds on what was
    // reached.
    float after[7];  // x at the end of each second frame
  } rows[] = {
      {Loop::Restart, 2, {2, 0, 2, 4, 4, 4, 4}},
      {Loop::Yoyo, 3, {2, 4, 2, 0, 2, 4, 4}},
      {Loop::Add, -1, {2, 4, 6, 8, 10, 12, 14}},
  };
  for (const auto& row : rows) {
    object.SetLocalPosition({});
    const Tween tween = ToX(4, 0.4f);
    int loops = 0;
    tween.SetLoops(row.passes, row.kind).OnLoop([&] { ++loops; });
    for (const float x : row.after) {
      Run(2);
      EXPECT_EQ(X(), x) << static_cast<int>(row.kind);
    }
    // The end of the last pass counts too. The endless row runs 1.4 s and so passes the seams at
    // 0.4, 0.8 and 1.2 s.
    EXPECT_EQ(loops, row.passes < 0 ? 3 : row.passes);
    tween.Kill();
  }
}

TEST_F(TweenTest, SequencesLineUpTheirSteps) {
  // A joined step begins with the one added before it, that one's delay included.
  std::map<std::string, float> started;
  const auto step = [&](const char* name, float delay, float seconds) {
    // There is nothing to move; the tween serves only to note the moment it starts.
    const Tween tween = Animate(nullptr, 0, 1, seconds, [](double) {});
    return tween.SetDelay(delay).OnStart([&, name] { started[name] = static_cast<float>(Time::Now()); });
  };
  Sequence sequence;
  sequence.Join(Tween(step("wiggle", 0, 0.1f)).SetLoops(3, Loop::Yoyo)).Join(step("pop", 0.04f, 0.3f));
  sequence.Append(step("shrink", 0, 0.3f)).Join(step("grey", 0, 0.3f)).Join(step("colour", 0.15f, 0.25f));
  sequence.Join(step("bounce", 0.2f, 0.4f)).Wait(1).Append(step("last", 0, 0));
  // The first group ends at 0.04 + 0.3 = 0.34, so colour starts at 0.49 and bounce, joined to
  // colour, at 0.69. Bounce ends last, at 1.09, and the wait brings the whole to 2.09.
  EXPECT_NEAR(sequence.Length(), 0.69f + 0.4f + 1, 1e-5f);
  for (int i = 0; i < 300; ++i) world.RunFrame(0.01f);
  const std::pair<const char*, float> expected[] = {{"wiggle", 0},   {"pop", 0.04f},    {"shrink", 0.34f},
                                                    {"grey", 0.34f}, {"colour", 0.49f}, {"bounce", 0.69f},
                                                    {"last", 2.09f}};
  // A start is noticed in a frame, not between two, so the tolerance allows one frame of 0.01 s
  // around it.
  for (const auto& [name, time] : expected) EXPECT_NEAR(started[name], time + 0.01f, 0.0101f) << name;
}

TEST_F(TweenTest, SequencesGoBackAndStartAnew) {
  Sequence sequence;
  sequence.Append(ToX(2, 0.2f)).Call(Tell("call")).Append(ToX(0, 0.2f));
  // Reusable, it survives its completion and can be restarted. Paused, it lets three frames go by
  // without moving anything.
  sequence.SetReusable().OnComplete(Tell("complete")).Pause();
  Run(3);
  EXPECT_EQ(X(), 0);
  for (const char* expected : {"call complete ", "call complete "}) {
    // Also ends the pause. The first step must begin at 0 again, and the second at 2, which puts x
    // at 1 after three frames.
    sequence.Restart();
    Run(2);
    EXPECT_EQ(X(), 2);
    Run(1);
    EXPECT_EQ(X(), 1);
    Run(3);
    EXPECT_EQ(Told(), expected);
  }
  EXPECT_FALSE(sequence.IsRunning());
  sequence.Kill();

  // There and back, twice; on the way back each step finds its own start again.
  Sequence swing;
  swing.Append(ToX(2, 0.2f)).Append(ToX(6, 0.2f)).Call(Tell("far"));
  swing.SetLoops(4, Loop::Yoyo);
  std::string way;
  for (int i = 0; i < 16; ++i) {
    Run(1);
    way += std::to_string(static_cast<int>(X()));
  }
  // One digit a frame: 1, 2, 4, 6 on the way out and 4, 2, 1, 0 on the way back, twice.
  EXPECT_EQ(way, "1246421012464210");
  // Four passes, yet two calls: the way back doesn't tell it again.
  EXPECT_EQ(Told(), "far far ");

  // An ease over the whole bends the line of time, pauses included.
  Sequence bent;
  bent.Append(ToX(10, 0.5f)).Wait(0.5f).SetEase(Ease::InQuad);
  Run(5);
  // After half of the whole second InQuad gives 0.5 * 0.5 = 0.25. That is 0.25 s along the line of
  // steps, the middle of the move.
  EXPECT_EQ(X(), 5);
}

TEST_F(TweenTest, SequencesJumpToTheirEndQuietly) {
  Sequence inner;
  inner.Append(ToX(3, 1)).Call(Tell("inner"));
  Sequence outer;
  // A sequence can be a step of another. The endless scaling counts as a single pass, otherwise
  // the whole would have no length.
  outer.Append(inner).Append(RotateTo(object, 90, 1)).Append(ScaleTo(object, 2, 1).SetLoops(-1, Loop::Yoyo));
  outer.OnComplete(Tell("complete"));
  EXPECT_EQ(outer.Length(), 3);
  Run(3);
  outer.Complete();
  // The inner call lay ahead and was jumped over, so it isn't told, though the values all reach
  // their ends.
  EXPECT_EQ(Told(), "complete ");
  EXPECT_EQ(X(), 3);
  EXPECT_EQ(object.Rotation(), 90);
  EXPECT_EQ(object.LocalScale(), Vec3(2, 2, 1));
}

TEST_F(TweenTest, SequencesOutliveSomeOfWhatTheyMove) {
  Object &first = Object::Make("first"), &second = Object::Make("second");
  Sequence sequence;
  sequence.Append(ScaleTo(first, 2, 0.2f)).Append(ScaleTo(second, 2, 0.2f)).Wait(0.2f).Call(Tell("call"));
  sequence.OnEnd(Tell("end"));
  // Only the step of the lost object falls away; the second still grows in its turn.
  first.DestroyNow();
  Run(4);
  EXPECT_GT(second.LocalScale().x, 1);
  second.DestroyNow();
  Run(9);
  // With nothing left to move, the sequence ends without its call and without OnEnd.
  EXPECT_EQ(Told(), "");
  EXPECT_FALSE(sequence.IsRunning());

  Sequence empty;
  empty.OnComplete(Tell("empty"));
  // Even an empty sequence completes in the next frame and not at once, which leaves time to
  // attach callbacks.
  EXPECT_EQ(Told(), "");
  Run(1);
  EXPECT_EQ(Told(), "empty ");
}

TEST_F(TweenTest, KillsByTargetAndById) {
  Object& other = Object::Make("other");
  Sequence sequence;
  sequence.Append(ToX(10, 1)).Join(ScaleTo(other, 11, 1).SetEase(Ease::Linear));
  RotateTo(object, 90, 1).SetId("spin");
  KillTweens(object);  // the rest of the sequence goes on
  Run(5);
  EXPECT_EQ(X(), 0);
  EXPECT_EQ(object.Rotation(), 0);
  // The joined step wasn't aimed at the killed object: from 1 to 11, it is at 6 after half a
  // second.
  EXPECT_NEAR(other.LocalScale().x, 6, 0.01f);
  RotateTo(object, 90, 1).SetId("spin");
  KillTweens("spin");
  CompleteTweens(other);
  Run(5);
  EXPECT_EQ(object.Rotation(), 0);
}

TEST_F(TweenTest, CallsMayDoAnything) {
  const Tween endless = ToX(1, 0.1f);
  // Killing from inside its own callback must not upset the loop over running tweens, and OnEnd is
  // still told.
  endless.SetLoops(-1).OnLoop([&] { endless.Kill(); }).OnEnd(Tell("end"));
  // An exception in a callback stays there: it doesn't reach the frame, and this tween's OnEnd and
  // the other tweens carry on.
  ToX(1, 0.1f).OnComplete([] { throw std::runtime_error("on purpose"); }).OnEnd(Tell("goes on"));
  const Tween again = ToX(1, 0.1f);
  int runs = 0;
  again.OnComplete([&] {
    // Restarting a tween in the middle of its completion gives it another run; the third one is
    // left to end.
    if (++runs < 3) again.Restart();
  });
  Run(5);
  EXPECT_EQ(Told(), "end goes on ");
  EXPECT_EQ(runs, 3);
}

// Both parameters are taken by value, since the coroutine outlives the caller's temporaries while
// it is suspended.
Task<> WaitFor(Tween tween, std::function<void()> then) {
  co_await tween;
  then();
}

TEST_F(TweenTest, ReleasesWhoWaits) {
  Object& other = Object::Make("other");
  const Tween killed = ToX(1, 9), completed = ToX(1, 9), lost = ScaleTo(other, 2, 9);
  WaitFor(killed, Tell("killed")).Forget();
  WaitFor(completed, Tell("completed")).Forget();
  WaitFor(lost, Tell("lost")).Forget();
  // Even a tween of no length finishes in a frame and not when it is made.
  WaitFor(ToX(1, 0), Tell("instant")).Forget();
  EXPECT_EQ(Told(), "");
  Run(1);
  killed.Kill();
  completed.Complete();
  other.DestroyNow();
  Run(1);
  // Whoever waits is released however the tween ended, also by the loss of its object, where OnEnd
  // would stay silent.
  EXPECT_EQ(Told(), "instant killed completed lost ");
  // Waiting for a tween that is already over doesn't suspend.
  WaitFor(killed, Tell("at once")).Forget();
  EXPECT_EQ(Told(), "at once ");
  // Left waiting on purpose: the world has to go down with a coroutine still suspended.
  WaitFor(ToX(1, 9), Tell("never")).Forget();
}

struct Starter : Component {
  std::string steps;
  void OnStart() override { StartRoutine(Go()); }
  Task<> Go() {
    co_await LocalMoveTo(Self(), {1, 0}, 0.2f).SetEase(Ease::Linear).SetDelay(0.1f);
    steps += "moved ";
    Sequence both;
    both.Append(ScaleTo(Self(), 2, 0.1f)).Append(RotateTo(Self(), 90, 0.1f));
    // Both steps follow each other, so this takes 0.2 s.
    co_await both;
    steps += "both ";
  }
};

TEST_F(TweenTest, NoTimePassesInTheFrameThatBeginsIt) {
  auto& starter = object.Add<Starter>();
  // OnStart makes the tween during this frame, whose time isn't counted. The next frame uses up
  // the delay, the one after brings x to 0.5, and the fourth ends the move and begins the
  // sequence, again without time of its own.
  Run(1);
  EXPECT_EQ(X(), 0);
  Run(2);
  EXPECT_EQ(X(), 0.5f);
  Run(1);
  EXPECT_EQ(starter.steps, "moved ");
  Run(2);
  EXPECT_EQ(starter.steps, "moved both ");
}

TEST_F(TweenTest, FollowsItsOwnTime) {
  const Tween real = ToX(10, 1), twice = ScaleTo(object, 3, 1), still = RotateTo(object, 90, 1);
  real.SetUnscaled();
  twice.SetEase(Ease::Linear).SetSpeed(4);
  still.Pause();
  Time::SetScale(0.5f);
  Run(2);
  EXPECT_EQ(X(), 2);
  // Speed 4 at a time scale of 0.5 makes 0.2 s count as 0.4 s: 1 + 2 * 0.4 = 1.8.
  EXPECT_NEAR(object.LocalScale().x, 1.8f, 0.001f);
  EXPECT_EQ(object.Rotation(), 0);
  // Sets the position in time at once, without a frame.
  real.GoTo(0.7f);
  EXPECT_EQ(X(), 7);
  Run(1);
  EXPECT_EQ(X(), 8);
}

TEST_F(TweenTest, SpecialWaysEndWhereTheyShould) {
  object.SetLocalPosition({1, 2, 3});
  object.SetRotation(350);
  TurnTo(object, 10, 0.2f).SetEase(Ease::Linear);
  PunchPosition(object, {5, 5}, 0.4f, 10, 0.5f);
  Run(1);
  // The short way from 350 to 10 leads through 360 and ends at 370, so halfway is 360 and not 180.
  EXPECT_NEAR(object.Rotation(), 360, 0.01f);
  EXPECT_NE(object.LocalPosition(), Vec3(1, 2, 3));
  Run(4);
  // Punch and shake must give back the exact place, hence no tolerance; a rest left over would add
  // up with repeated use.
  EXPECT_EQ(object.LocalPosition(), Vec3(1, 2, 3));
  ShakePosition(object, {5, 5}, 0.35f);
  Run(2);
  EXPECT_NE(object.LocalPosition(), Vec3(1, 2, 3));
  Run(4);
  EXPECT_EQ(object.LocalPosition(), Vec3(1, 2, 3));

  object.SetLocalPosition({});
  JumpTo(object, {4, 0}, 3, 0.4f).SetEase(Ease::Linear);
  Run(2);
  EXPECT_NEAR(object.LocalPosition().x, 2, 0.001f);
  // Halfway through its single jump it is at the full height of 3.
  EXPECT_NEAR(object.LocalPosition().y, 3, 0.001f);
  Run(3);
  EXPECT_EQ(object.LocalPosition(), Vec3(4, 0));

  // Through a corner, at an even speed.
  object.SetLocalPosition({});
  MoveAlong(object, {{4, 0}, {4, 4}}, 1, {.local = true, .facing = true}).SetEase(Ease::Linear);
  float least = 9, most = 0, nearest = 9;
  for (int i = 0; i < 10; ++i) {
    const Vec2 before = object.LocalPosition();
    Run(1);
    const float step = (Vec2(object.LocalPosition()) - before).Length();
    least = std::min(least, step), most = std::max(most, step);
    nearest = std::min(nearest, (Vec2(object.LocalPosition()) - Vec2{4, 0}).Length());
  }
  // A step across the corner is measured in a straight line and so comes out shorter; the margin
  // allows for that.
  EXPECT_GT(least, most * 0.85f);
  // About 8 units in ten steps are 0.8 a step, so some frame ends within roughly 0.4 of the corner
  // if the way really goes through it.
  EXPECT_LT(nearest, 0.5f);
  EXPECT_NEAR(object.LocalPosition().y, 4, 0.001f);
  // It faces where it goes, and at the end that is straight up, near 90 degrees.
  EXPECT_GT(object.Rotation(), 80);
}

struct Lamp : Component {
  Color color;
  float power = 0;
};

TEST_F(TweenTest, ChangesAnythingElse) {
  auto& lamp = object.Add<Lamp>();
  FadeTo(lamp, 0, 0.2f).SetEase(Ease::Linear);
  Animate(lamp, lamp.power, 8, 0.2f).SetEase(Ease::Linear).From(4).SetLoops(2, Loop::Yoyo);
  // From takes effect right away, before any frame.
  EXPECT_EQ(lamp.power, 4);
  double counted = 0;
  Animate(
      lamp, [&] { return counted + 1; }, 100'000'001, 0.2f, [&](double v) { counted = v; });
  Run(1);
  EXPECT_NEAR(lamp.color.a, 0.5f, 0.001f);
  EXPECT_NEAR(lamp.power, 6, 0.001f);
  Run(4);
  EXPECT_EQ(lamp.color.a, 0);
  EXPECT_EQ(lamp.power, 4);
  EXPECT_EQ(counted, 100'000'001);
}

TEST_F(TweenTest, AnAnimatorTellsBothEndsOfEveryPass) {
  const TweenAnimationParams moving{.useMoveTween = true, .moveDuration = 0.45f, .endPosition = {10, 0}};
  auto& animator = object.Add<TweenAnimator>();
  animator.Initialize(&moving);
  animator.Play(true, Tell("complete"), Tell("start"));
  Run(5);
  // The pass of 0.45 s ends within the fifth frame, but the start of the next is told only in the
  // frame after it.
  EXPECT_EQ(Told(), "start complete ");
  Run(1);
  EXPECT_EQ(Told(), "start ");
  for (const bool looping : {true, false}) {
    // Replaces the pass still running from before, whose end is not told.
    animator.Play(looping, Tell("complete"), Tell("start"));
    Run(3);
    // Jumps to the end and tells it once; even when looping no new pass follows in the ten frames
    // after.
    animator.KillWithComplete();
    Run(10);
    EXPECT_EQ(Told(), "start complete ") << looping;
    EXPECT_EQ(X(), 10);
  }
}

TEST(Ease, EveryOneGoesFromStartToEnd) {
  // Relies on InOutBounce being the last of the enumeration.
  for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
    const Ease ease = static_cast<Ease>(i);
    EXPECT_EQ(Eased(ease, 0), 0) << i;
    EXPECT_EQ(Eased(ease, 1), 1) << i;
    float last = 0;
    for (float t = 0; t <= 1; t += 0.001f) {
      ASSERT_LT(std::abs(Eased(ease, t) - last), 0.05f) << i << " leaps at " << t;
      last = Eased(ease, t);
    }
    // "In" is late, "out" is early, and the halves of "in and out" mirror each other.
    if (i == 0) continue;
    // After the first, eases come in threes: in, out, in and out. A new one has to keep to that
    // order. For the quadratic pair 0.3 * 0.3 = 0.09 and 1 - 0.09 = 0.91 make 1.
    const Ease mirrored = i % 3 == 0 ? ease : Ease(i % 3 == 1 ? i + 1 : i - 1);
    EXPECT_NEAR(Eased(ease, 0.3f) + Eased(mirrored, 0.7f), 1, 1e-4f);
  }
  EXPECT_NEAR(Eased(Ease::InQuad, 0.5f), 0.25f, 1e-6f);
  EXPECT_GT(Eased(Ease::OutBack, 0.7f, 3), Eased(Ease::OutBack, 0.7f));
}

TEST(Curve, GoesThroughItsPoints) {
  const AnimationCurve curve{{{0, 0}, {0.6f, 1.1f}, {1, 1}}};
  // Outside its points the curve holds the value of the nearest end.
  EXPECT_EQ(curve.At(-1), 0);
  EXPECT_FLOAT_EQ(curve.At(0.3f), 0.55f);
  EXPECT_FLOAT_EQ(curve.At(0.6f), 1.1f);
  EXPECT_EQ(curve.At(2), 1);
  // A quarter of the way from 1 to 3 gives 10 + 10 / 4 = 12.5.
  EXPECT_FLOAT_EQ(AnimationCurve::Line(1, 10, 3, 20).At(1.5f), 12.5f);
}

}  // namespace
}  // namespace Engine
