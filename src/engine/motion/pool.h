#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/core/log.h"
#include "engine/core/ref.h"

namespace Engine {

/// Keeps objects or components that are used again and again. The handlers say what one goes through; all but
/// `create` may be left out.
///   Pool<Row> rows({.create = [this]() -> Row& { return MakeRow(); },
///                   .get = [](Row& row) { row.Self().SetActive(true); }});
template <class T>
class Pool {
 public:
  struct Handlers {
    std::function<T&()> create;
    std::function<void(T&)> get, release, destroy;
  };

  /// `most`: how many free ones are kept. What comes back beyond that is released, then destroyed.
  explicit Pool(Handlers handlers, std::size_t most = 10000) : on(std::move(handlers)), most(most) {}

  /// The one that came back last, or a new one.
  T& Get() {
    Ref<T> taken;
    while (!taken && !free.empty()) {  // some may have been destroyed meanwhile
      taken = free.back();
      free.pop_back();
    }
    T& item = taken ? *taken : on.create();
    if (on.get) on.get(item);
    return item;
  }

  void Release(T& item) {
    if (std::ranges::find(free, &item) != free.end())
      return Log::Write(LogLevel::Error, "pool", "Something was released that is already in the pool");
    if (on.release) on.release(item);
    if (free.size() < most)
      free.push_back(item);
    else if (on.destroy)
      on.destroy(item);
  }

  std::size_t FreeCount() const { return free.size(); }
  /// Destroys the free ones.
  void Clear() {
    for (const auto& item : std::exchange(free, {}))
      if (item && on.destroy) on.destroy(*item);
  }

 private:
  Handlers on;
  std::size_t most;
  std::vector<Ref<T>> free;
};

}  // namespace Engine
