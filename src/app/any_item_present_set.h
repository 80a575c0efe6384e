#pragma once

#include <algorithm>
#include <functional>
#include <vector>

namespace Game {

/// Reasons for something: tells when there is a first one, and when the last is gone. The game itself doesn't
/// use it.
template <class T>
class AnyItemPresentSet {
 public:
  AnyItemPresentSet(std::function<void()> onFirst, std::function<void()> onNone)
      : onFirst(std::move(onFirst)), onNone(std::move(onNone)) {}

  void AddItem(const T& item) {
    if (std::find(items.begin(), items.end(), item) != items.end()) return;
    items.push_back(item);
    if (items.size() == 1) onFirst();
  }
  void RemoveItem(const T& item) {
    if (std::erase(items, item) && items.empty()) onNone();
  }
  void RemoveAll(bool notify) {
    if (items.empty()) return;
    items.clear();
    if (notify) onNone();
  }
  bool IsAnyItemPresent() const { return !items.empty(); }

 private:
  std::vector<T> items;
  std::function<void()> onFirst, onNone;
};

}  // namespace Game
