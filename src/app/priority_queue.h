#pragma once

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace Game {

/// Gives the lowest first. Equal ones leave in the order in which they came. The game itself doesn't use it.
template <class T>
class PriorityQueue {
 public:
  void Enqueue(T item) { items.insert(std::upper_bound(items.begin(), items.end(), item), std::move(item)); }
  T Dequeue() {
    if (items.empty()) throw std::out_of_range("Queue is empty.");
    T first = std::move(items.front());
    items.erase(items.begin());
    return first;
  }
  const T& Peek() const { return items.at(0); }
  int Count() const { return static_cast<int>(items.size()); }
  void Clear() { items.clear(); }

  template <class P>
  bool Contains(P matches) const {
    return std::any_of(items.begin(), items.end(), matches);
  }
  template <class P>
  bool RemoveFirst(P matches) {
    const auto found = std::find_if(items.begin(), items.end(), matches);
    if (found == items.end()) return false;
    items.erase(found);
    return true;
  }
  template <class P>
  int RemoveAll(P matches) {
    return static_cast<int>(std::erase_if(items, matches));
  }
  const std::vector<T>& Items() const { return items; }

 private:
  std::vector<T> items;
};

}  // namespace Game
