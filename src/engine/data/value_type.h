#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/json.h"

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

template <class Type>
struct SingleType {
  static const ValueType& Get() {
    static const Type type;
    return type;
  }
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

}  // namespace Engine
