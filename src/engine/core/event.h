#pragma once

#include <concepts>
#include <cstring>
#include <memory>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/core/ref.h"

namespace Engine {

class Owner;

/// The part of a list of listeners that doesn't depend on what is told to them.
/// Listeners are called in the order in which they were added. One that is added during a call hears the
/// next; one that is removed during a call hears nothing more; calls may nest.
class ListenerList : public Trackable {
 public:
  explicit ListenerList(std::string_view name = {}) : name(name) {}

  std::size_t Count() const;
  void Remove(const Owner& owner);
  void Remove(std::uint32_t id);
  void RemoveAll();

 protected:
  using Method = unsigned char[16];
  struct Functor {
    virtual ~Functor() = default;
  };
  using Thunk = void (*)(void* object, const Method& method, Functor* functor, void* arguments);
  struct Entry {
    Owner* owner = nullptr;  // null: removed, and only waiting for the end of the running call
    void* object = nullptr;
    Thunk thunk = nullptr;
    Method method{};
    std::unique_ptr<Functor> functor;
    std::uint32_t id = 0;
  };

  /// The same method of the same owner counts once.
  std::uint32_t Add(Entry entry);
  void Remove(const Owner& owner, Thunk thunk, const Method& method);
  void Call(void* arguments);

 private:
  void Retire(Entry& entry);
  void Compact();

  std::string_view name;
  std::vector<Entry> entries;
  std::vector<std::unique_ptr<Functor>> retired;
  std::uint32_t lastId = 0;
  int depth = 0;
  bool holes = false;
};

/// What `Listen` gives back: takes off that one listener. Letting go of it changes nothing.
class Connection {
 public:
  Connection() = default;
  Connection(ListenerList& list, std::uint32_t id) : list(&list), id(id) {}
  void Disconnect() {
    if (auto* to = list.Get()) to->Remove(id);
    id = 0;
  }

 private:
  Ref<ListenerList> list;
  std::uint32_t id = 0;
};

/// Something that happens to one object, and who wants to know. A member: `Event<int> Finished;`
/// Listened to through the owner's `Listen`.
template <class... Args>
class Event : public ListenerList {
 public:
  using ListenerList::ListenerList;

  void operator()(const Args&... args) {
    Told arguments(args...);
    Call(&arguments);
  }

 private:
  friend class Owner;
  using Told = std::tuple<const Args&...>;

  // Handlers take all that is told, or only the first parts of it.
  template <class F, std::size_t... I>
  static constexpr bool Takes(std::index_sequence<I...>) {
    return std::is_invocable_v<F&, std::tuple_element_t<I, Told>...>;
  }
  template <class F, std::size_t... I>
  static void CallWithParts(F& f, Told& told, std::index_sequence<I...>) {
    f(std::get<I>(told)...);
  }
  template <std::size_t Count, class F>
  static void CallWith(F& f, Told& told) {
    using Parts = std::make_index_sequence<Count>;
    constexpr bool fits = Takes<F>(Parts());
    static_assert(fits || Count > 0, "A handler takes what is told, or the first parts of it; this one doesn't");
    if constexpr (fits)
      CallWithParts(f, told, Parts());
    else if constexpr (Count > 0)
      CallWith<Count - 1>(f, told);
  }
  template <class C, class M>
  static void CallMethod(void* object, const Method& method, Functor*, void* arguments) {
    M m;
    std::memcpy(&m, method, sizeof m);
    C& listener = *static_cast<C*>(object);
    const auto call = [&](auto&&... told) requires std::is_invocable_v<M, C&, decltype(told)...> {
      (listener.*m)(told...);
    };
    CallWith<sizeof...(Args)>(call, *static_cast<Told*>(arguments));
  }
  template <class F>
  struct Held : Functor {
    explicit Held(F f) : f(std::move(f)) {}
    F f;
  };
  template <class F>
  static void CallFunctor(void*, const Method&, Functor* functor, void* arguments) {
    CallWith<sizeof...(Args)>(static_cast<Held<F>*>(functor)->f, *static_cast<Told*>(arguments));
  }

  template <class C, class M>
  static Entry MakeEntry(C& listener, M method) {
    static_assert(sizeof(M) <= sizeof(Method));
    Entry entry;
    entry.owner = &listener;
    entry.object = &listener;
    entry.thunk = &CallMethod<C, M>;
    std::memcpy(entry.method, &method, sizeof method);
    return entry;
  }
  std::uint32_t AddMethod(Entry entry) { return Add(std::move(entry)); }
  template <class F>
  std::uint32_t AddFunctor(Owner& listener, F f) {
    Entry entry;
    entry.owner = &listener;
    entry.thunk = &CallFunctor<F>;
    entry.functor = std::make_unique<Held<F>>(std::move(f));
    return Add(std::move(entry));
  }
  void RemoveMethod(const Owner& owner, const Entry& like) { Remove(owner, like.thunk, like.method); }
};

}  // namespace Engine
