/*
 * Describes vectors, ordered maps and optionals to the code that reads and writes values. For each
 * kind there is a base class with the shared logic, which sees the container only as a void
 * pointer, and a small template that casts this pointer back and does the few typed operations.
 * The TypeFor lines at the end tie each C++ container to its template. Element types are asked for
 * through TypeOf, so containers can be nested.
 */
#pragma once

#include <optional>

#include "engine/data/ordered_map.h"
#include "engine/data/value_type.h"

// Lists, maps and what may be absent.

namespace Engine {

class ListType : public ValueType {
 public:
  std::string Name() const final { return "a list"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  /// Parts between "_"; an empty text is an empty list.
  bool ReadText(std::string_view text, void* to) const final;
  // Only the elements can hold something to link, so their type decides whether the list has to be
  // walked at all.
  bool NeedsLink() const final { return Item().NeedsLink(); }
  void Link(void* value, const std::vector<Object*>& objects) const final;

 protected:
  virtual const ValueType& Item() const = 0;
  virtual std::size_t Size(const void* list) const = 0;
  virtual void Resize(void* list, std::size_t size) const = 0;
  // Points into the list's own storage, so a later Resize may make it invalid.
  virtual void* At(void* list, std::size_t index) const = 0;
};

template <class T>
class ListTypeOf final : public Typed<std::vector<T>, ListType> {
  // The const is cast away so that one helper serves reading and changing; whoever passes a const
  // list must not change it through this.
  static std::vector<T>& In(const void* list) { return *static_cast<std::vector<T>*>(const_cast<void*>(list)); }
  const ValueType& Item() const final { return TypeOf<T>(); }
  std::size_t Size(const void* list) const final { return In(list).size(); }
  // New elements are default-made, so T needs a default constructor.
  void Resize(void* list, std::size_t size) const final { In(list).resize(size); }
  void* At(void* list, std::size_t index) const final { return In(list).data() + index; }
};

class MapType : public ValueType {
 public:
  std::string Name() const final { return "an object"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  // Keys are never linked, only values.
  bool NeedsLink() const final { return Item().NeedsLink(); }
  void Link(void* value, const std::vector<Object*>& objects) const final;

 protected:
  using Visitor = void (*)(const void* key, void* value, void* context);
  virtual const ValueType& Key() const = 0;
  virtual const ValueType& Item() const = 0;
  virtual void Visit(void* map, Visitor visit, void* context) const = 0;
  virtual void Clear(void* map) const = 0;
  // Returns false when either the key or the value can't be read; the map is then left without
  // this entry.
  virtual bool ReadEntry(std::string_view key, const Json& json, void* map, Reader& reader) const = 0;
};

template <class K, class V>
class MapTypeOf final : public Typed<OrderedMap<K, V>, MapType> {
  static OrderedMap<K, V>& In(const void* map) { return *static_cast<OrderedMap<K, V>*>(const_cast<void*>(map)); }
  const ValueType& Key() const final { return TypeOf<K>(); }
  const ValueType& Item() const final { return TypeOf<V>(); }
  void Visit(void* map, MapType::Visitor visit, void* context) const final {
    // The value is handed over by address and may be changed in place, as linking does. The
    // visitor must not add or remove entries while this loop runs.
    for (auto& [key, value] : In(map)) visit(&key, &value, context);
  }
  void Clear(void* map) const final { In(map).Clear(); }
  bool ReadEntry(std::string_view text, const Json& json, void* map, Reader& reader) const final {
    // Both are built outside the map first, so a failure leaves no half-read entry behind. The key
    // is tried before the value, which is not read at all under a bad key.
    K key{};
    V value{};
    if (!Key().ReadText(text, &key) || !Item().Read(json, &value, reader)) return false;
    In(map).Set(key, std::move(value));
    return true;
  }
};

/// Left out of a record when it is empty; a null empties it.
class OptionalType : public ValueType {
 public:
  std::string Name() const final { return Item().Name(); }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool ReadText(std::string_view text, void* to) const final;
  bool IsAbsent(const void* value) const final { return !Get(const_cast<void*>(value)); }
  bool NeedsLink() const final { return Item().NeedsLink(); }
  void Link(void* value, const std::vector<Object*>& objects) const final;

 protected:
  virtual const ValueType& Item() const = 0;
  // Null when the optional is empty, which is how the base class tells the two states apart.
  virtual void* Get(void* optional) const = 0;
  virtual void* Fill(void* optional) const = 0;
  virtual void Clear(void* optional) const = 0;
};

template <class T>
class OptionalTypeOf final : public Typed<std::optional<T>, OptionalType> {
  static std::optional<T>& In(void* optional) { return *static_cast<std::optional<T>*>(optional); }
  const ValueType& Item() const final { return TypeOf<T>(); }
  void* Get(void* optional) const final { return In(optional) ? &*In(optional) : nullptr; }
  // Makes a new default value and drops any old one, so the base class calls it only when the
  // optional is empty.
  void* Fill(void* optional) const final { return &In(optional).emplace(); }
  void Clear(void* optional) const final { In(optional).reset(); }
};

// A vector of optionals, for example, gets ListTypeOf, whose Item in turn finds OptionalTypeOf.
template <class T>
struct TypeFor<std::vector<T>> : SingleType<ListTypeOf<T>> {};
template <class K, class V>
struct TypeFor<OrderedMap<K, V>> : SingleType<MapTypeOf<K, V>> {};
template <class T>
struct TypeFor<std::optional<T>> : SingleType<OptionalTypeOf<T>> {};

}  // namespace Engine
