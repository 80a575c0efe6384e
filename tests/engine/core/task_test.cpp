/*
 * Checks when coroutines run, what ends them, and how their results, errors and time limits reach
 * whoever waits. A task runs up to its first wait at once and goes on as the test lets the world's
 * time pass. Routines and tasks started by a component are tied to its object in different ways,
 * which the first test sets side by side by counting steps.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/core/time.h"
#include "engine/core/world.h"

namespace Engine {
namespace {

struct Worker : Component {
  int steps = 0;
  Routine own;
  Task<> Count() {
    while (true) {
      ++steps;
      co_await NextFrame();
    }
  }
  // Waits on another task, so that ending the outer one must end the inner one too.
  Task<> Outer() { co_await Count(); }
  Task<> StopItself() {
    ++steps;
    co_await NextFrame();
    // Only possible after the first wait, since own is assigned when StartRoutine returns. Code
    // after Stop still runs up to the next wait and never comes back from it.
    own.Stop();
    ++steps;
    co_await NextFrame();
    steps = 100;
  }
};

TEST(Task, RoutinesEndWithTheirObject) {
  World world;
  Object& object = Object::Make("worker");
  auto& worker = object.Add<Worker>();
  worker.StartRoutine(worker.Outer());
  EXPECT_EQ(worker.steps, 1);
  world.RunFrame(0.1f);
  EXPECT_EQ(worker.steps, 2);
  object.SetActive(false);
  world.RunFrame(0.1f);
  object.SetActive(true);
  world.RunFrame(0.1f);
  // Switching the object off ended the routine for good; switching it on does not resume it.
  EXPECT_EQ(worker.steps, 2);

  worker.own = worker.StartRoutine(worker.StopItself());
  world.Run(0.1f);
  EXPECT_EQ(worker.steps, 4);
  EXPECT_FALSE(worker.own.IsRunning());

  // Unlike a routine, a task goes on while its object is off: one step at the start and one in the
  // frame make 6. Destroying the object ends it.
  const Routine task = worker.StartTask(worker.Count());
  object.SetActive(false);
  world.RunFrame(0.1f);
  EXPECT_EQ(worker.steps, 6);
  object.DestroyNow();
  EXPECT_FALSE(task.IsRunning());
}

Task<int> Later(float seconds, int value) {
  co_await Seconds(seconds);
  if (value < 0) throw std::runtime_error("negative");
  co_return value;
}
Task<int> Sum() {
  std::vector<Task<int>> parts;
  parts.push_back(Later(0.2f, 1));
  parts.push_back(Later(0.1f, 2));
  int sum = 0;
  const std::vector<int> all = co_await All(std::move(parts));
  // Results keep the order of the parts, not of their ends: the 1 arrives last, yet 1 * 10 + 2
  // gives 12.
  for (const int part : all) sum = sum * 10 + part;
  co_return sum;
}
Task<std::string> Catch() {
  try {
    co_await Later(0, -1);
  } catch (const std::exception& e) {
    co_return e.what();
  }
  co_return "nothing";
}
Task<bool> Impatient(Task<int> slow) {
  const bool inTime = co_await EndsWithin(slow, 0.5f);
  co_return inTime;
}

TEST(Task, GivesResultsErrorsAndTimeLimits) {
  World world;
  const Task<int> sum = Sum();
  // The parts wait side by side: one is done after 0.1 seconds, both after 0.2, where one after
  // the other would take 0.3.
  world.Run(0.15f);
  EXPECT_FALSE(sum.IsDone());
  world.Run(0.1f);
  EXPECT_EQ(sum.Result(), 12);
  EXPECT_EQ(Catch().Result(), "negative");  // a finished wait costs no frame

  // The time limit ends only the waiting. The slow task itself goes on and gives its 7 after a
  // second.
  const Task<int> slow = Later(1, 7);
  const Task<bool> waiting = Impatient(slow);
  world.Run(0.6f);
  EXPECT_EQ(waiting.Result(), false);
  world.Run(0.6f);
  EXPECT_EQ(slow.Result(), 7);
}

TEST(Task, CompletionsAnswerExactlyOnce) {
  World world;
  std::vector<bool> answers;
  const auto note = [&](bool answer) { answers.push_back(answer); };
  {
    const Completion<bool> given(note);
    const Completion<bool> copy = given;
    copy(true);
    given(false);
  }
  { const Completion<bool> dropped(note); }
  // The copies share one answer, so true counts and the later false is ignored. The second entry
  // comes from the completion dropped without an answer.
  EXPECT_EQ(answers, (std::vector<bool>{true, false}));

  auto [task, completion] = Pending<int>(-1);
  EXPECT_FALSE(task.IsDone());
  // Letting go of the last completion answers with the value given to Pending.
  completion = {};
  EXPECT_EQ(task.Result(), -1);
}

}  // namespace
}  // namespace Engine
