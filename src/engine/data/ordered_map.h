#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <list>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

/// A map that keeps the order in which its keys were added, also through saving and loading. References to its
/// values hold until that value is erased.
template <class K, class V>
class OrderedMap {
 public:
  using Entry = std::pair<const K, V>;
  using key_type = K;
  using mapped_type = V;
  using value_type = Entry;
  using iterator = typename std::list<Entry>::iterator;
  using const_iterator = typename std::list<Entry>::const_iterator;
  /// Texts are looked up without making a string.
  using Key = std::conditional_t<std::is_convertible_v<const K&, std::string_view>, std::string_view, const K&>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> all) {
    for (const Entry& entry : all) Set(entry.first, entry.second);
  }
  OrderedMap(const OrderedMap& other) : entries(other.entries) { Rebuild(); }
  OrderedMap(OrderedMap&& other) noexcept { swap(other); }
  OrderedMap& operator=(OrderedMap other) noexcept {
    swap(other);
    return *this;
  }
  void swap(OrderedMap& other) noexcept {
    entries.swap(other.entries);
    slots.swap(other.slots);
  }

  /// None when the key isn't there.
  V* Find(Key key) {
    const iterator found = Locate(key);
    return found == entries.end() ? nullptr : &found->second;
  }
  const V* Find(Key key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(Key key) const { return Find(key) != nullptr; }
  V Get(Key key, V otherwise = {}) const {
    const V* found = Find(key);
    return found ? *found : std::move(otherwise);
  }

  /// Adds the key at the end when it isn't there.
  V& operator[](Key key) {
    if (V* found = Find(key)) return *found;
    entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::forward_as_tuple());
    Enter(std::prev(entries.end()));
    return entries.back().second;
  }
  /// A key that was there keeps its place.
  V& Set(Key key, V value) { return (*this)[key] = std::move(value); }
  bool Erase(Key key) {
    const iterator found = Locate(key);
    if (found == entries.end()) return false;
    Erase(found);
    return true;
  }
  iterator Erase(iterator at) {
    at = entries.erase(at);
    Rebuild();
    return at;
  }
  void Clear() {
    entries.clear();
    slots.clear();
  }

  std::size_t Size() const { return entries.size(); }
  bool IsEmpty() const { return entries.empty(); }
  iterator begin() { return entries.begin(); }
  iterator end() { return entries.end(); }
  const_iterator begin() const { return entries.begin(); }
  const_iterator end() const { return entries.end(); }
  std::size_t size() const { return entries.size(); }
  bool empty() const { return entries.empty(); }
  /// The same entries in the same order.
  bool operator==(const OrderedMap& other) const { return entries == other.entries; }

 private:
  /// Up to here walking the list is as fast as anything.
  static constexpr std::size_t Small = 12;

  static std::size_t Hash(Key key) { return std::hash<std::remove_cvref_t<Key>>()(key) * 0x9E3779B97F4A7C15u >> 7; }

  iterator Locate(Key key) {
    if (slots.empty()) {
      iterator at = entries.begin();
      while (at != entries.end() && !(at->first == key)) ++at;
      return at;
    }
    for (std::size_t i = Hash(key);; ++i) {
      const iterator at = slots[i & (slots.size() - 1)];
      if (at == iterator() || at->first == key) return at == iterator() ? entries.end() : at;
    }
  }
  void Enter(iterator added) {
    if (entries.size() * 2 > slots.size()) return Rebuild();
    std::size_t i = Hash(added->first);
    while (slots[i & (slots.size() - 1)] != iterator()) ++i;
    slots[i & (slots.size() - 1)] = added;
  }
  void Rebuild() {
    slots.clear();
    if (entries.size() <= Small) return;
    std::size_t size = 64;
    while (size < entries.size() * 4) size *= 2;
    slots.resize(size);
    for (iterator at = entries.begin(); at != entries.end(); ++at) Enter(at);
  }

  std::list<Entry> entries;
  std::vector<iterator> slots;  // open addressing; empty for a small map
};

}  // namespace Engine
