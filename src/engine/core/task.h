#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace Engine {

// Tasks are coroutines of the main thread. They start at once and run to their first wait inside the call
// that starts them; a finished wait costs no frame.
//
//   Task<bool> Popup::LoadPicture(std::string key) {      // parameters by value, always
//     if (!co_await Content::Download(key)) co_return false;
//     co_await Seconds(0.2f);
//     co_return true;
//   }
//
// A task that nobody keeps runs on; what it throws is logged. `co_await Step()` makes the step a part of the
// waiting task, stopped together with it; `co_await step`, of a variable, only waits.
// No lambda with captures may be a coroutine, and no `co_await` stands inside `?:` or a braced list. Nor does a
// `?:` make an argument of what is awaited, as in `co_await Load(isNew ? NewName() : name)`: GCC 12 destroys that
// object wrongly. Give it a name first.

/// A coroutine that waits for something. It leaves its list by itself when it is stopped.
class Waiter {
 public:
  Waiter() = default;
  /// Only before it waits.
  Waiter(Waiter&&) noexcept {}
  Waiter& operator=(const Waiter&) = delete;
  ~Waiter() { Leave(); }
  void Leave();

 private:
  friend class WaitList;
  std::coroutine_handle<> coroutine;
  Waiter *previous = nullptr, *next = nullptr;
};

/// Coroutines that wait for the same thing, in the order in which they came.
class WaitList {
 public:
  WaitList() { ends.previous = ends.next = &ends; }
  void Add(Waiter& waiter, std::coroutine_handle<> coroutine);
  /// Resumes those that wait now; who begins to wait meanwhile stays for the next call.
  void ResumeAll();
  bool IsEmpty() const { return ends.next == &ends; }

 private:
  friend class Waiter;
  Waiter ends;
};

/// What all tasks share, whatever they give back.
class TaskState : public std::enable_shared_from_this<TaskState> {
 public:
  virtual ~TaskState();
  bool IsDone() const { return done; }
  /// Ends the task where it waits; from inside its own step it ends at the next wait. Whoever waits for it
  /// goes on with an empty result.
  void Stop();
  /// Nobody will wait for this task: what it throws is logged at once.
  void Disown();

 protected:
  template <class T>
  friend class TaskPromiseBase;
  template <class T>
  friend struct TaskPromise;
  template <class T>
  friend class Task;
  template <class A>
  friend struct CheckedWait;
  void Finish();
  void LogError();

  std::coroutine_handle<> coroutine;
  std::exception_ptr error;
  WaitList waiting;
  bool done = false, stepping = true, stopAsked = false, disowned = false;
};

template <class T>
struct TaskResult : TaskState {
  std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskState {};

/// Every wait of a task passes here, so that a task can be stopped from inside its own step.
template <class A>
struct CheckedWait {
  A awaited;
  TaskState& task;

  bool await_ready() { return !task.stopAsked && awaited.await_ready(); }
  void await_suspend(std::coroutine_handle<> coroutine) {
    task.stepping = false;
    if (task.stopAsked)
      task.Stop();
    else
      awaited.await_suspend(coroutine);
  }
  decltype(auto) await_resume() {
    task.stepping = true;
    return awaited.await_resume();
  }
};

template <class T>
class Task;

template <class T>
class TaskPromiseBase {
 public:
  std::suspend_never initial_suspend() noexcept { return {}; }
  std::suspend_never final_suspend() noexcept {
    const auto keep = state;
    state->coroutine = nullptr;
    state->Finish();
    return {};
  }
  void unhandled_exception() { state->error = std::current_exception(); }
  template <class A>
  auto await_transform(A&& awaited) {
    if constexpr (requires { awaited.await_ready(); })
      return CheckedWait<A>{std::forward<A>(awaited), *state};
    else
      return CheckedWait<decltype(std::forward<A>(awaited).Wait())>{std::forward<A>(awaited).Wait(), *state};
  }

 protected:
  std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
};

template <class T>
struct TaskPromise : TaskPromiseBase<T> {
  Task<T> get_return_object();
  template <class U>
  void return_value(U&& value) {
    this->state->value.emplace(std::forward<U>(value));
  }
};
template <>
struct TaskPromise<void> : TaskPromiseBase<void> {
  Task<void> get_return_object();
  void return_void() {}
};

template <class T = void>
class [[nodiscard]] Task {
 public:
  using promise_type = TaskPromise<T>;

  Task() = default;
  explicit Task(std::shared_ptr<TaskResult<T>> state) : state(std::move(state)) {}

  bool IsDone() const { return !state || state->done; }
  void Stop() {
    if (state) state->Stop();
  }
  /// Lets the task run on by itself.
  void Forget() {}
  /// What came out, once it is done: empty after a stop or an exception.
  const std::optional<T>& Result() const requires(!std::is_void_v<T>) { return state->value; }
  const std::shared_ptr<TaskResult<T>>& State() const { return state; }

  /// Gives the result, throws what the task threw. A stopped task gives an empty value.
  template <bool Owns>
  struct Awaiter {
    std::shared_ptr<TaskResult<T>> state;
    Waiter waiter;

    explicit Awaiter(std::shared_ptr<TaskResult<T>> state) : state(std::move(state)) {}
    ~Awaiter() {
      waiter.Leave();
      if (Owns && state && !state->done) state->Stop();
    }
    bool await_ready() const { return !state || state->done; }
    void await_suspend(std::coroutine_handle<> coroutine) { state->waiting.Add(waiter, coroutine); }
    T await_resume() {
      if (state && state->error) std::rethrow_exception(std::exchange(state->error, nullptr));
      if constexpr (!std::is_void_v<T>) {
        if (state && state->value) {
          if constexpr (std::is_copy_constructible_v<T>)
            return *state->value;
          else
            return std::move(*state->value);
        }
        return T{};
      }
    }
  };
  Awaiter<true> Wait() && { return Awaiter<true>(std::move(state)); }
  Awaiter<false> Wait() const& { return Awaiter<false>(state); }

 private:
  std::shared_ptr<TaskResult<T>> state;
};

template <class T>
Task<T> TaskPromise<T>::get_return_object() {
  this->state->coroutine = std::coroutine_handle<TaskPromise>::from_promise(*this);
  return Task<T>(this->state);
}
inline Task<void> TaskPromise<void>::get_return_object() {
  state->coroutine = std::coroutine_handle<TaskPromise>::from_promise(*this);
  return Task<void>(state);
}

/// A running task that belongs to a component.
class Routine {
 public:
  Routine() = default;
  explicit Routine(std::shared_ptr<TaskState> state) : state(std::move(state)) {}
  bool IsRunning() const { return state && !state->IsDone(); }
  void Stop() {
    if (const auto stopped = std::move(state)) stopped->Stop();
    state = nullptr;
  }

 private:
  std::shared_ptr<TaskState> state;
};

/// An answer that is owed exactly once. The first answer counts; when the last copy goes without one, the
/// answer is `failed`, so whoever waits never waits for ever.
template <class T = void>
class Completion {
 public:
  Completion() = default;
  template <std::invocable<T> F>
  Completion(F answer, T failed = {}) : debt(std::make_shared<Debt>(std::move(answer), std::move(failed))) {}
  explicit operator bool() const { return debt && debt->answer; }
  void operator()(T value) const {
    if (!debt) return;
    if (const auto answer = std::exchange(debt->answer, nullptr)) answer(std::move(value));
  }

 private:
  struct Debt {
    std::function<void(T)> answer;
    T failed;
    Debt(std::function<void(T)> answer, T failed) : answer(std::move(answer)), failed(std::move(failed)) {}
    Debt(const Debt&) = delete;
    ~Debt() {
      if (answer) answer(std::move(failed));
    }
  };
  std::shared_ptr<Debt> debt;
};

template <>
class Completion<void> {
 public:
  Completion() = default;
  template <class F>
  requires(std::invocable<F> && !std::same_as<std::remove_cvref_t<F>, Completion>) Completion(F answer)
      : debt([answer = std::move(answer)](bool) mutable { answer(); }) {}
  explicit operator bool() const { return static_cast<bool>(debt); }
  void operator()() const { debt(true); }

 private:
  Completion<bool> debt;
};

/// A task that is done when its completion is answered: `auto [task, completion] = Pending<bool>();`
template <class T>
std::pair<Task<T>, Completion<T>> Pending(T failed = {}) {
  struct Open : TaskResult<T> {
    void Answer(T value) {
      if (this->done) return;
      this->value.emplace(std::move(value));
      this->Finish();
    }
  };
  const auto state = std::make_shared<Open>();
  return {Task<T>(state), Completion<T>([state](T value) { state->Answer(std::move(value)); }, std::move(failed))};
}

// Waits

/// To the next frame's tasks.
struct NextFrame {
  Waiter waiter;
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<> coroutine);
  void await_resume() const {}
};

/// To the end of this frame, when everything has its place and is drawn.
struct EndOfFrame {
  Waiter waiter;
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<> coroutine);
  void await_resume() const {}
};

/// Game time; stands still while the time scale is 0.
Task<> Seconds(float seconds);
Task<> UnscaledSeconds(float seconds);
/// Asks once at once, then each frame.
Task<> Until(std::function<bool()> condition);
Task<> All(std::vector<Task<>> tasks);
/// The index of the first that ends; the others run on.
Task<int> First(std::vector<Task<>> tasks);

template <class T>
Task<std::vector<T>> All(std::vector<Task<T>> tasks) {
  std::vector<T> results;
  for (const auto& task : tasks) results.push_back(co_await task);
  co_return results;
}

/// Waits no longer than this (unscaled); the task itself goes on. Gives whether it ended in time.
Task<bool> EndsWithin(std::shared_ptr<TaskState> task, float seconds);
template <class T>
Task<bool> EndsWithin(const Task<T>& task, float seconds) {
  return EndsWithin(std::static_pointer_cast<TaskState>(task.State()), seconds);
}

/// The frame's part for tasks.
void ResumeNextFrameTasks();
void ResumeEndOfFrameTasks();

}  // namespace Engine
