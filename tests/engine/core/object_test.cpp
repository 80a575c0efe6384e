/*
 * Checks the life of objects and components, the placing of rectangles, references to what is
 * gone, and signals. Components append the names of their hooks to one shared string, and a test
 * takes it out with Told after each step to compare the exact order. Time passes only where a test
 * runs a frame. Start and update hooks, and the end of an object given to Destroy, therefore wait
 * for RunFrame, while DestroyNow acts at once.
 */
#include <gtest/gtest.h>

#include "engine/core/time.h"
#include "engine/core/world.h"

namespace Engine {
namespace {

std::string story;
void Tell(std::string_view what) { story += std::string(story.empty() ? "" : " ") + std::string(what); }
// Takes the story and empties it in one step, so each expectation covers only what happened since
// the one before.
std::string Told() { return std::exchange(story, {}); }

// The name is read when a hook runs. A test that wants another one makes the object inactive, sets
// the name, and only then activates it.
struct Teller : Component {
  std::string name = "a";
  void OnCreate() override { Tell(name + ".create"); }
  void OnEnable() override { Tell(name + ".enable"); }
  void OnStart() override { Tell(name + ".start"); }
  void OnDisable() override { Tell(name + ".disable"); }
  void OnDestroy() override { Tell(name + ".destroy"); }
};
struct Updating : Teller {
  void OnUpdate() override { Tell(name + ".update"); }
  void OnLateUpdate() override { Tell(name + ".late"); }
};

/// Begins with nothing told: the world of an earlier test may have told of its end.
struct ToldWorld : World {
  ToldWorld() { story.clear(); }
};

struct Poked : Signal<int> {};

TEST(Object, RunsHooksInOrder) {
  ToldWorld world;
  Object& root = Object::Make("root", nullptr, false);
  root.Add<Updating>();
  Object& child = Object::Make("child", &root);
  child.Add<Teller>().name = "b";
  EXPECT_EQ(Told(), "");
  root.SetActive(true);
  // The whole tree is created before anything is enabled, parents before their children.
  EXPECT_EQ(Told(), "a.create b.create a.enable b.enable");
  // Start waits for the first frame and comes before every update. It is not repeated when the
  // object is switched on again below.
  world.RunFrame(0.1f);
  EXPECT_EQ(Told(), "a.start b.start a.update a.late");
  root.SetActive(false);
  world.RunFrame(0.1f);
  EXPECT_EQ(Told(), "a.disable b.disable");
  root.SetActive(true);
  world.RunFrame(0.1f);
  EXPECT_EQ(Told(), "a.enable b.enable a.update a.late");

  const Ref<Object> kept = child;
  // Destroy only marks the object: the reference still holds, and a last update runs. At the end
  // of that frame all are disabled first and then destroyed.
  root.Destroy();
  EXPECT_TRUE(kept);
  world.RunFrame(0.1f);
  EXPECT_FALSE(kept);
  EXPECT_EQ(Told(), "a.update a.late a.disable b.disable a.destroy b.destroy");
}

// The first one to be created stays. A later copy ends its own object from within the hook and
// must return at once, since it no longer exists. Teller's OnCreate is replaced, so "first" is
// told in place of "a.create".
struct Single : Teller {
  static inline Ref<Single> first;
  void OnCreate() override {
    if (first) return Self().DestroyNow();
    first = this;
    Tell("first");
  }
};

TEST(Object, SecondCopyEndsInItsCreateHook) {
  ToldWorld world;
  Object::Make("one").Add<Single>();
  Object& second = Object::Make("two", nullptr, false);
  second.Add<Single>();
  second.Add<Teller>().name = "never";
  second.SetActive(true);
  world.RunFrame(0.1f);
  // Of the second object only a.destroy is told: it was never enabled, and the component named
  // "never" did not even get its create hook.
  EXPECT_EQ(Told(), "first a.enable a.destroy a.start");
  EXPECT_EQ(world.Roots().size(), 1u);
}

TEST(Object, FindsItsPlaceOnDemand) {
  World world;
  Object& screen = Object::Make("screen");
  screen.SetSizeDelta({1080, 2000});
  Object& bar = Object::Make("bar", &screen);
  bar.SetAnchors({0, 1}, {1, 1});
  bar.SetPivot({0.5f, 1});
  bar.SetSizeDelta({-40, 100});
  // The anchors span the screen's width, so the bar is 1080 - 40 = 1040 wide, from -520 on. The
  // pivot lies on its upper edge, so it reaches from -100 to 0.
  EXPECT_EQ(bar.LocalRect(), (Rect{-520, -100, 1040, 100}));
  EXPECT_EQ(bar.Position(), (Vec3{0, 1000, 0}));
  Object& knob = Object::Make("knob", &bar);
  knob.SetAnchors({1, 0}, {1, 0});
  knob.SetAnchoredPosition({-20, 30});
  // Anchored to the bar's lower right corner at 520, 900, then moved by -20, 30.
  EXPECT_EQ(knob.Position(), (Vec3{500, 930, 0}));
  // No layout step follows: the knob's place comes out right when asked for, 250 - 20 = 230 and
  // 500 - 100 + 30 = 430.
  screen.SetSizeDelta({540, 1000});
  EXPECT_EQ(knob.Position(), (Vec3{230, 430, 0}));

  Object& other = Object::Make("other");
  other.SetLocalScale({2, 2, 1});
  other.SetLocalPosition({10, 10});
  // With true the knob keeps its place in the world, so its local x becomes (230 - 10) / 2 = 110.
  knob.SetParent(&other, true);
  EXPECT_NEAR(knob.Position().x, 230, 0.01f);
  EXPECT_NEAR(knob.LocalPosition().x, 110, 0.01f);
}

// Adds up what it is told and, if it has a victim, destroys that object in the middle of the
// dispatch.
struct Listener : Component {
  int heard = 0;
  Ref<Object> victim;
  void OnPoked(int by) {
    heard += by;
    if (victim) victim->DestroyNow();
  }
};

TEST(Object, AbsentOneIsAFaultThatEndsOnlyWhatWasDone) {
  World world;
  Object& asking = Object::Make("asking");
  auto& listener = asking.Add<Listener>();
  const Ref<Listener> absent;
  int heard = 0;
  // Uses an empty reference. The fault must end this listener alone, so that the next one still
  // counts.
  listener.Listen<Poked>([&] { absent->OnPoked(0); });
  listener.Listen<Poked>([&] { ++heard; });
  Dispatch<Poked>(0);
  EXPECT_EQ(heard, 1);
  // Outside a dispatch the fault reaches the caller, and its text names the missing type.
  try {
    (void)*absent;
    FAIL();
  } catch (const std::exception& fault) {
    EXPECT_NE(std::string(fault.what()).find("Listener"), std::string::npos) << fault.what();
  }
}

TEST(Signals, SurviveWhatHappensWhileTheyAreTold) {
  World world;
  Object& a = Object::Make("a");
  Object& b = Object::Make("b");
  auto& first = a.Add<Listener>();
  auto& second = b.Add<Listener>();
  first.Listen<Poked>(&Listener::OnPoked);
  first.Listen<Poked>(&Listener::OnPoked);
  second.Listen<Poked>(&Listener::OnPoked);
  a.SetActive(false);
  Dispatch<Poked>(2);
  EXPECT_EQ(first.heard, 2);  // once, though added twice, and though it is off
  EXPECT_EQ(second.heard, 2);

  int once = 0;
  // Declared before the listener, which captures it by reference in order to disconnect itself.
  Connection connection;
  connection = first.Listen<Poked>([&] {
    ++once;
    connection.Disconnect();
    // Must not come back to this listener, or it would call itself without end. Zero keeps the
    // other listeners' sums as they are.
    Dispatch<Poked>(0);
  });
  Dispatch<Poked>(0);
  EXPECT_EQ(once, 1);

  // The first listener destroys b before b's turn has come, so second still has its old sum. Only
  // the method of first is left to count then.
  first.victim = b;
  Dispatch<Poked>(1);
  EXPECT_EQ(second.heard, 2);
  EXPECT_EQ(SignalHub::Of<Poked>().Count(), 1u);
  SignalHub::ForgetAll();
  EXPECT_EQ(SignalHub::Of<Poked>().Count(), 0u);
}

}  // namespace
}  // namespace Engine
