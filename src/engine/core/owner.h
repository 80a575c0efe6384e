#pragma once

#include "engine/core/signal.h"

namespace Engine {

/// Whoever listens. What was listened to is let go of when the owner ends, never before: an owner that is
/// switched off still hears.
class Owner : public Trackable {
 public:
  ~Owner() { StopListening(); }

  /// Listens to a signal: `Listen<LevelPrepared>(&Window::OnLevelPrepared)`, or with a lambda.
  template <class S, class H>
  Connection Listen(H handler) {
    return Listen(SignalHub::Of<S>(), std::move(handler));
  }
  /// Listens to what happens to one object: `Listen(timer->Ended, &Window::OnTimerEnded)`.
  template <class... Args, class H>
  Connection Listen(Event<Args...>& event, H handler) {
    std::uint32_t id;
    if constexpr (std::is_member_function_pointer_v<H>)
      id = event.AddMethod(event.MakeEntry(static_cast<ClassOf<H>&>(*this), handler));
    else
      id = event.AddFunctor(*this, std::move(handler));
    Remember(event);
    return {event, id};
  }
  template <class S, class H>
  void StopListening(H handler) {
    StopListening(SignalHub::Of<S>(), handler);
  }
  /// Taking off what was never added does nothing.
  template <class... Args, class H>
  void StopListening(Event<Args...>& event, H handler) {
    event.RemoveMethod(*this, event.MakeEntry(static_cast<ClassOf<H>&>(*this), handler));
  }
  /// Lets go of everything.
  void StopListening();

 private:
  template <class H>
  struct MethodClass;
  template <class R, class C, class... A>
  struct MethodClass<R (C::*)(A...)> {
    using Type = C;
  };
  template <class R, class C, class... A>
  struct MethodClass<R (C::*)(A...) const> {
    using Type = C;
  };
  template <class H>
  using ClassOf = typename MethodClass<H>::Type;

  void Remember(ListenerList& list);

  std::vector<Ref<ListenerList>> heard;
};

}  // namespace Engine
