#pragma once

#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/ref.h"
#include "engine/data/json.h"
#include "engine/data/ordered_map.h"

// How values of every type that a record can hold are read, written and copied without knowing their type.
// Most code needs only `record.h`.

namespace Engine {

class Object;
class Component;
class DateTime;
class Sprite;
class Template;
class Reader;
class RecordType;

class ValueType {
 public:
  /// For messages: "a number", "a RewardData".
  virtual std::string Name() const = 0;
  /// False when nothing of it could be used, and the value is as it was.
  virtual bool Read(const Json& json, void* to, Reader& reader) const = 0;
  virtual void Write(const void* from, Json& json) const = 0;
  /// From plain text, as it stands in a remote value or as a map's key.
  virtual bool ReadText(std::string_view, void*) const { return false; }
  /// Left out by the record that holds it.
  virtual bool IsAbsent(const void*) const { return false; }

  virtual void* Copy(const void* value) const = 0;
  virtual void Assign(void* to, const void* from) const = 0;
  virtual void Delete(void* copy) const = 0;

  /// Copies need something of their own: the objects of their tree behind a `Ref`, or their own shared records.
  virtual bool NeedsLink() const { return false; }
  virtual void Link(void*, const std::vector<Object*>&) const {}

 protected:
  ~ValueType() = default;
};

template <class T>
struct TypeFor;

template <class T>
const ValueType& TypeOf() {
  return TypeFor<T>::Get();
}

/// Instantiated where `RECORD(T)` or one of its kin stands. An "undefined reference" to this names a class
/// without one.
template <class T>
const RecordType& RecordOf();
const ValueType& AsValueType(const RecordType& type);

/// Copies and assigns; for everything that stands below.
template <class T, class Base>
class Typed : public Base {
  void* Copy(const void* value) const final { return new T(*static_cast<const T*>(value)); }
  void Assign(void* to, const void* from) const final { *static_cast<T*>(to) = *static_cast<const T*>(from); }
  void Delete(void* copy) const final { delete static_cast<T*>(copy); }
};

/// A value of any type, and its owner.
class AnyValue {
 public:
  AnyValue() = default;
  AnyValue(const ValueType& type, const void* from) : type(&type), value(type.Copy(from)) {}
  AnyValue(AnyValue&& other) noexcept : type(other.type), value(std::exchange(other.value, nullptr)) {}
  AnyValue& operator=(AnyValue other) noexcept {
    std::swap(type, other.type);
    std::swap(value, other.value);
    return *this;
  }
  ~AnyValue() {
    if (value) type->Delete(value);
  }
  void* Get() const { return value; }

 private:
  const ValueType* type = nullptr;
  void* value = nullptr;
};

// Plain values

#define ENGINE_PLAIN_VALUE(T)      \
  template <>                      \
  struct TypeFor<T> {              \
    static const ValueType& Get(); \
  };
ENGINE_PLAIN_VALUE(bool)
ENGINE_PLAIN_VALUE(signed char)
ENGINE_PLAIN_VALUE(unsigned char)
ENGINE_PLAIN_VALUE(short)
ENGINE_PLAIN_VALUE(unsigned short)
ENGINE_PLAIN_VALUE(int)
ENGINE_PLAIN_VALUE(unsigned)
ENGINE_PLAIN_VALUE(long)
ENGINE_PLAIN_VALUE(unsigned long)
ENGINE_PLAIN_VALUE(long long)
ENGINE_PLAIN_VALUE(unsigned long long)
ENGINE_PLAIN_VALUE(float)
ENGINE_PLAIN_VALUE(double)
ENGINE_PLAIN_VALUE(std::string)
ENGINE_PLAIN_VALUE(std::vector<bool>)
ENGINE_PLAIN_VALUE(std::vector<int>)
ENGINE_PLAIN_VALUE(std::vector<float>)
ENGINE_PLAIN_VALUE(std::vector<std::string>)
ENGINE_PLAIN_VALUE(DateTime)
ENGINE_PLAIN_VALUE(struct TimeSpan)
ENGINE_PLAIN_VALUE(struct Vec2)
ENGINE_PLAIN_VALUE(struct Vec3)
ENGINE_PLAIN_VALUE(struct Rect)
ENGINE_PLAIN_VALUE(struct Color)
ENGINE_PLAIN_VALUE(Json)
ENGINE_PLAIN_VALUE(Template)
#undef ENGINE_PLAIN_VALUE

// Enumerations: written as numbers, read from numbers and names

struct EnumName {
  const char* name;
  std::int64_t value;
};

/// The numbers and names of an enumeration with more members than BOOST_DESCRIBE_ENUM takes:
/// `LARGE_ENUM(ScreenId, None, Loading, …)` beside it.
#define LARGE_ENUM(E, ...)                                                          \
  inline const std::vector<::Engine::EnumName>& LargeEnumNames(E) {                 \
    using enum E;                                                                   \
    static const auto names = ::Engine::MakeEnumNames(#__VA_ARGS__, {__VA_ARGS__}); \
    return names;                                                                   \
  }
std::vector<EnumName> MakeEnumNames(const char* names, const std::vector<std::int64_t>& values);
template <class E>
std::vector<EnumName> MakeEnumNames(const char* names, std::initializer_list<E> values) {
  std::vector<std::int64_t> numbers;
  for (const E value : values) numbers.push_back(static_cast<std::int64_t>(value));
  return MakeEnumNames(names, numbers);
}

template <class E>
const std::vector<EnumName>& EnumNames() {
  if constexpr (requires { LargeEnumNames(E{}); }) {
    return LargeEnumNames(E{});
  } else {
    static const auto names = [] {
      std::vector<EnumName> all;
      if constexpr (boost::describe::has_describe_enumerators<E>::value)
        boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto e) {
          all.push_back({e.name, static_cast<std::int64_t>(e.value)});
        });
      return all;
    }();
    return names;
  }
}

class EnumType : public ValueType {
 public:
  std::string Name() const final { return "a name or number of the list"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool ReadText(std::string_view text, void* to) const final;

 protected:
  virtual const std::vector<EnumName>& Names() const = 0;
  virtual std::int64_t Get(const void* value) const = 0;
  virtual bool Set(void* value, std::int64_t to) const = 0;
};

template <class E>
class EnumTypeOf final : public Typed<E, EnumType> {
  const std::vector<EnumName>& Names() const final { return EnumNames<E>(); }
  std::int64_t Get(const void* value) const final {
    return static_cast<std::int64_t>(*static_cast<const E*>(value));
  }
  bool Set(void* value, std::int64_t to) const final {
    const auto number = static_cast<std::underlying_type_t<E>>(to);
    if (static_cast<std::int64_t>(number) != to) return false;
    *static_cast<E*>(value) = static_cast<E>(number);
    return true;
  }
};

// Lists, maps and what may be absent

class ListType : public ValueType {
 public:
  std::string Name() const final { return "a list"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  /// Parts between "_"; an empty text is an empty list.
  bool ReadText(std::string_view text, void* to) const final;
  bool NeedsLink() const final { return Item().NeedsLink(); }
  void Link(void* value, const std::vector<Object*>& objects) const final;

 protected:
  virtual const ValueType& Item() const = 0;
  virtual std::size_t Size(const void* list) const = 0;
  virtual void Resize(void* list, std::size_t size) const = 0;
  virtual void* At(void* list, std::size_t index) const = 0;
};

template <class T>
class ListTypeOf final : public Typed<std::vector<T>, ListType> {
  static std::vector<T>& In(const void* list) { return *static_cast<std::vector<T>*>(const_cast<void*>(list)); }
  const ValueType& Item() const final { return TypeOf<T>(); }
  std::size_t Size(const void* list) const final { return In(list).size(); }
  void Resize(void* list, std::size_t size) const final { In(list).resize(size); }
  void* At(void* list, std::size_t index) const final { return In(list).data() + index; }
};

class MapType : public ValueType {
 public:
  std::string Name() const final { return "an object"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool NeedsLink() const final { return Item().NeedsLink(); }
  void Link(void* value, const std::vector<Object*>& objects) const final;

 protected:
  using Visitor = void (*)(const void* key, void* value, void* context);
  virtual const ValueType& Key() const = 0;
  virtual const ValueType& Item() const = 0;
  virtual void Visit(void* map, Visitor visit, void* context) const = 0;
  virtual void Clear(void* map) const = 0;
  virtual bool ReadEntry(std::string_view key, const Json& json, void* map, Reader& reader) const = 0;
};

template <class K, class V>
class MapTypeOf final : public Typed<OrderedMap<K, V>, MapType> {
  static OrderedMap<K, V>& In(const void* map) { return *static_cast<OrderedMap<K, V>*>(const_cast<void*>(map)); }
  const ValueType& Key() const final { return TypeOf<K>(); }
  const ValueType& Item() const final { return TypeOf<V>(); }
  void Visit(void* map, MapType::Visitor visit, void* context) const final {
    for (auto& [key, value] : In(map)) visit(&key, &value, context);
  }
  void Clear(void* map) const final { In(map).Clear(); }
  bool ReadEntry(std::string_view text, const Json& json, void* map, Reader& reader) const final {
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
  virtual void* Get(void* optional) const = 0;
  virtual void* Fill(void* optional) const = 0;
  virtual void Clear(void* optional) const = 0;
};

template <class T>
class OptionalTypeOf final : public Typed<std::optional<T>, OptionalType> {
  static std::optional<T>& In(void* optional) { return *static_cast<std::optional<T>*>(optional); }
  const ValueType& Item() const final { return TypeOf<T>(); }
  void* Get(void* optional) const final { return In(optional) ? &*In(optional) : nullptr; }
  void* Fill(void* optional) const final { return &In(optional).emplace(); }
  void Clear(void* optional) const final { In(optional).reset(); }
};

// Shared records, which may be of a derived class

/// One class that stands behind a `std::shared_ptr<Base>`; see RECORD_KIND.
struct RecordKind {
  const RecordType& (*type)();
  std::shared_ptr<void> (*make)(const void* like);  // a copy, or a new one
  const void* (*derived)(const void* base);         // none when the object is of another class
  bool (*fits)(const Json& json);                   // none: for whatever no other kind fits
};

template <class Base>
std::vector<RecordKind>& KindsOf() {
  static std::vector<RecordKind> kinds;
  return kinds;
}

class SharedType : public ValueType {
 public:
  std::string Name() const final;
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool NeedsLink() const final { return true; }
  void Link(void* value, const std::vector<Object*>& objects) const final;

 protected:
  /// The class of an object, and where the object itself begins.
  std::pair<const RecordKind*, const void*> KindOf(const void* base) const;
  virtual const std::vector<RecordKind>& Kinds() const = 0;
  virtual const void* Get(const void* pointer) const = 0;
  virtual void Set(void* pointer, std::shared_ptr<void> to) const = 0;
  virtual const RecordKind* Own() const = 0;  // none for an abstract class
};

template <class Base, class T>
RecordKind MakeRecordKind(bool (*fits)(const Json&)) {
  return {&RecordOf<T>,
          // The pointer that is kept is one to the base.
          [](const void* like) -> std::shared_ptr<void> {
            const auto made = like ? std::make_shared<T>(*static_cast<const T*>(like)) : std::make_shared<T>();
            return {made, static_cast<Base*>(made.get())};
          },
          [](const void* base) -> const void* {
            if constexpr (std::is_polymorphic_v<Base>)
              if (typeid(*static_cast<const Base*>(base)) != typeid(T)) return nullptr;
            return static_cast<const T*>(static_cast<const Base*>(base));
          },
          fits};
}

template <class T>
class SharedTypeOf final : public Typed<std::shared_ptr<T>, SharedType> {
  const std::vector<RecordKind>& Kinds() const final { return KindsOf<T>(); }
  const void* Get(const void* pointer) const final {
    return static_cast<const std::shared_ptr<T>*>(pointer)->get();
  }
  void Set(void* pointer, std::shared_ptr<void> to) const final {
    *static_cast<std::shared_ptr<T>*>(pointer) = std::static_pointer_cast<T>(std::move(to));
  }
  const RecordKind* Own() const final {
    if constexpr (std::is_abstract_v<T>) {
      return nullptr;
    } else {
      static const RecordKind own = MakeRecordKind<T, T>(nullptr);
      return &own;
    }
  }
};

// What templates and data files name

/// What a `const T*` field finds by its name. Data assets of class T, unless there is a version of this for T.
template <class T>
struct Named;
template <>
struct Named<Sprite> {
  static constexpr std::string_view What = "picture";
  static const Sprite* Find(std::string_view name);
  /// A picture that is missing is a picture too, which says so.
  static bool IsThere(const Sprite& sprite);
};

class NamedType : public ValueType {
 public:
  std::string Name() const final { return "the name of a " + std::string(What()); }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;

 protected:
  virtual std::string_view What() const = 0;
  virtual const void* Find(std::string_view name) const = 0;
  virtual bool IsThere(const void* found) const = 0;
};

template <class T>
class NamedTypeOf final : public Typed<const T*, NamedType> {
  std::string_view What() const final { return Named<T>::What; }
  bool IsThere([[maybe_unused]] const void* found) const final {
    if constexpr (requires(const T& t) { Named<T>::IsThere(t); })
      return Named<T>::IsThere(*static_cast<const T*>(found));
    else
      return true;
  }
  const void* Find(std::string_view name) const final { return Named<T>::Find(name); }
};

/// An object or component inside a template's tree, by the object's name.
class RefType : public ValueType {
 public:
  std::string Name() const final { return "the name of an object in the tree"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool NeedsLink() const final { return true; }

  /// Stands in a template's own values, until `Link` puts the object of a built tree in its place.
  struct Target : Trackable {
    std::size_t object;
    explicit Target(std::size_t object) : object(object) {}
  };

 protected:
  virtual void Set(void* ref, const Target& target) const = 0;
  virtual bool IsComponent() const = 0;
  virtual bool Fits(const Component& component) const = 0;
};

template <class T>
class RefTypeOf final : public Typed<Ref<T>, RefType> {
  static constexpr bool IsObject = std::is_same_v<T, Object>;

  void Link(void* value, const std::vector<Object*>& objects) const final;
  // Nobody looks through this pointer but `Link`.
  void Set(void* ref, const RefType::Target& target) const final {
    *static_cast<Ref<T>*>(ref) = Ref<T>(reinterpret_cast<T*>(const_cast<RefType::Target*>(&target)), target);
  }
  bool IsComponent() const final { return !IsObject; }
  bool Fits(const Component& component) const final;
};

// Which is which

template <class T>
struct TypeFor {
  static const ValueType& Get() {
    if constexpr (std::is_enum_v<T>) {
      static const EnumTypeOf<T> type;
      return type;
    } else {
      static_assert(std::is_class_v<T>, "a record can't hold this type");
      return AsValueType(RecordOf<T>());
    }
  }
};
template <class T, class Type>
struct SingleType {
  static const ValueType& Get() {
    static const Type type;
    return type;
  }
};
template <class T>
struct TypeFor<std::vector<T>> : SingleType<std::vector<T>, ListTypeOf<T>> {};
template <class K, class V>
struct TypeFor<OrderedMap<K, V>> : SingleType<OrderedMap<K, V>, MapTypeOf<K, V>> {};
template <class T>
struct TypeFor<std::optional<T>> : SingleType<std::optional<T>, OptionalTypeOf<T>> {};
template <class T>
struct TypeFor<std::shared_ptr<T>> : SingleType<std::shared_ptr<T>, SharedTypeOf<T>> {};
template <class T>
struct TypeFor<const T*> : SingleType<const T*, NamedTypeOf<T>> {};
template <class T>
struct TypeFor<Ref<T>> : SingleType<Ref<T>, RefTypeOf<T>> {};

}  // namespace Engine
