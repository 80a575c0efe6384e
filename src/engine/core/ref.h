#pragma once

#include <cstdint>
#include <type_traits>

namespace Engine {

/// What a `Ref` can point at. Its life ends with its destructor, or earlier with `EndLife`.
class Trackable {
 public:
  Trackable() = default;
  Trackable(const Trackable&) = delete;
  Trackable& operator=(const Trackable&) = delete;

  bool IsAlive() const { return !ended; }

 protected:
  ~Trackable() { EndLife(); }
  /// From here on every `Ref` to this reads as absent.
  void EndLife();

 private:
  friend class Life;
  mutable std::uint32_t slot = 0;  // 0: nobody asked yet
  bool ended = false;
};

/// `asked` names the reference, as the compiler does.
[[noreturn]] void ThrowAbsent(const char* asked);

/// One life of one `Trackable`: a place in a table and how often that place was used before.
class Life {
 public:
  Life() = default;
  explicit Life(const Trackable& of);
  bool IsOver() const { return slot == 0 || generations[slot] != generation; }

 private:
  friend class Trackable;
  static std::uint32_t* generations;
  std::uint32_t slot = 0, generation = 0;
};

/// A reference that owns nothing and reads as absent once its object is destroyed. To use it then is a fault that
/// is thrown, and ends no more than what was just done. It may name a class that is only declared; it is as cheap
/// to copy as two pointers.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* to) : pointer(to), life(to ? Life(*to) : Life()) {}
  Ref(T& to) : Ref(&to) {}
  /// For an interface that is no `Trackable` itself: `life` is the object that carries it.
  Ref(T* to, const Trackable& carrier) : pointer(to), life(carrier) {}
  template <class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
      : pointer(other.pointer), life(other.life) {}

  T* Get() const { return life.IsOver() ? nullptr : pointer; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* present = Get()) return *present;
    ThrowAbsent(__PRETTY_FUNCTION__);
  }
  explicit operator bool() const { return Get() != nullptr; }
  /// It named something that is gone; false when it never named anything.
  bool IsLost() const { return pointer && life.IsOver(); }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }
  bool operator==(std::nullptr_t) const { return Get() == nullptr; }

 private:
  template <class U>
  friend class Ref;
  T* pointer = nullptr;
  Life life;
};

}  // namespace Engine
