/*
 * Checks when delayed calls come, in which order, and what drops or hastens them, and then how a
 * pool reuses its objects. Calls only append words to a story, so one string shows both order and
 * number. Time moves with World::RunFrame alone, which makes the delays exact.
 */
#include "engine/motion/delayed_call.h"

#include <gtest/gtest.h>

#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/motion/pool.h"

namespace Engine {
namespace {

struct DelayedCallTest : testing::Test {
  World world;
  std::string story;
  // Nothing is written until the returned function is called; it holds the fixture's address and
  // its own copy of the word.
  std::function<void()> Tell(std::string word) {
    return [this, word] { story += word + " "; };
  }
  std::string Told() { return std::exchange(story, {}); }
};

// Runs its function in the next update, once. The field is emptied before the call, so the
// function could set a new one.
struct Early : Component {
  std::function<void()> f;
  void OnUpdate() override {
    if (f) std::exchange(f, nullptr)();
  }
};

TEST_F(DelayedCallTest, CallsInTheOrderOfTheirTimes) {
  CallLater(0.2, Tell("b"));
  CallLater(0.1, Tell("a"));
  CallLater(0.2, [this] {
    story += "c ";
    // Asked for from within a call, even a delay of 0 waits for the next frame.
    CallLater(0, Tell("next"));
  });
  CallLater(0.2, [] { throw std::runtime_error("on purpose"); });
  CallLater(0.2, Tell("d"));
  EXPECT_EQ(Told(), "");
  world.RunFrame(1);
  // The earlier time comes first, and equal times keep the order in which they were asked for. The
  // exception doesn't keep "d" from being called.
  EXPECT_EQ(Told(), "a b c d ");
  world.RunFrame(0);
  EXPECT_EQ(Told(), "next ");

  // No time passes in the frame that asks.
  Object::Make("early").Add<Early>().f = [this] { CallLater(0, Tell("zero")); };
  world.RunFrame(1);
  // The whole second of this frame doesn't count for a call that was asked for during its update.
  EXPECT_EQ(Told(), "");
  world.RunFrame(1);
  EXPECT_EQ(Told(), "zero ");
}

TEST_F(DelayedCallTest, CanBeCancelledFinishedAndDropped) {
  const DelayedCall cancelled = CallLater(0.1, Tell("never")), finished = CallLater(9, Tell("now"));
  EXPECT_GE(cancelled.Id(), 1);
  cancelled.Cancel();
  finished.Finish();
  finished.Finish();
  // Finish calls at once instead of after 9 seconds, and the second Finish does nothing.
  EXPECT_EQ(Told(), "now ");
  EXPECT_FALSE(cancelled.IsWaiting() || finished.IsWaiting());

  Object& owner = Object::Make("owner");
  CallLater(0.1, Tell("never"), {.owner = owner});
  CallLater(0.1, Tell("never"), {.group = 7});
  CallLater(0.1, Tell("last word"), {.group = 7, .finishWithGroup = true});
  CallLater(0.1, Tell("other"), {.group = 8});
  owner.DestroyNow();
  // The group's calls are dropped, except that finishWithGroup has its call made right now. The
  // call whose owner was destroyed is silent, and group 8 still waits for its time.
  CancelCalls(7);
  EXPECT_EQ(Told(), "last word ");
  world.RunFrame(1);
  EXPECT_EQ(Told(), "other ");
}

TEST_F(DelayedCallTest, KeepsTimeOverDays) {
  CallLater(7 * 86400 + 1.5, Tell("week"), {.unscaled = true});
  CallLater(1, Tell("never"));
  CallLater(1, Tell("real"), {.unscaled = true});
  // With the scale at 0 only unscaled calls come due; the one for "never" stays waiting.
  Time::SetScale(0);
  world.RunFrame(1);
  EXPECT_EQ(Told(), "real ");
  // With the second above this makes 604,801 seconds. Two quarters are left until 604,801.5, and
  // the call may come only with the second.
  for (int hour = 0; hour < 7 * 24; ++hour) world.RunFrame(3600);
  world.RunFrame(0.25f);
  EXPECT_EQ(Told(), "");
  world.RunFrame(0.25f);
  EXPECT_EQ(Told(), "week ");
}

TEST_F(DelayedCallTest, PoolsKeepWhatComesBack) {
  Pool<Object> pool({.create = [&]() -> Object& {
                       Tell("create")();
                       return Object::Make("item");
                     },
                     .get = [&](Object&) { Tell("get")(); },
                     .release = [&](Object&) { Tell("release")(); },
                     .destroy =
                         [&](Object& item) {
                           Tell("destroy")();
                           item.DestroyNow();
                         }},
                    1);
  Object &a = pool.Get(), &b = pool.Get();
  EXPECT_EQ(Told(), "create get create get ");
  pool.Release(a);
  pool.Release(a);
  // Giving the same object back twice counts once, or two later callers would share it.
  EXPECT_EQ(pool.FreeCount(), 1u);
  pool.Release(b);
  // The pool keeps one free object at most, so the second is released and then destroyed.
  EXPECT_EQ(Told(), "release release destroy ");
  EXPECT_EQ(&pool.Get(), &a);
  pool.Release(a);
  a.DestroyNow();
  Told();
  pool.Get();
  // The free object was destroyed behind the pool's back; it must be passed over and a new one
  // made.
  EXPECT_EQ(Told(), "create get ");
}

}  // namespace
}  // namespace Engine
