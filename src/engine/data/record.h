#pragma once

#include "engine/data/container_types.h"
#include "engine/data/enum_type.h"
#include "engine/data/reference_types.h"

// A class says once which fields it has, in its header:
//
//   /// A gift and how often it is given.
//   struct Gift {
//     std::string item;
//     int amount = 1;
//     BOOST_DESCRIBE_CLASS(Gift, (), (item, amount), (), ())      // from <boost/describe/class.hpp>
//   };
//
// and in its .cpp: `RECORD(Gift)`, see `register.h`. From then on everybody can read and write it.

namespace Engine {

/// What a class told about one of its fields.
struct Field {
  std::string_view name;  // as it stands in JSON
  const ValueType* type;
  std::ptrdiff_t offset = 0;  // inside the object
  void* fixed = nullptr;      // the place of a static member

  void* In(void* object) const { return fixed ? fixed : static_cast<char*>(object) + offset; }

  // For static members
  Json Get() const;
  /// False when something was wrong with the value; it is logged, and what can't be used changes nothing.
  bool Set(const Json& value) const;
  /// From plain text: "1", "0.5", "gold_silver" for a list. `error` says why not.
  bool SetText(std::string_view text, std::string* error = nullptr) const;
  /// To what it was when the program started.
  void Reset() const;
};

/// A described class: its own fields and those of its described bases, bases first.
class RecordType final : public ValueType {
 public:
  std::string_view ClassName() const { return name; }
  const std::vector<Field>& Fields() const { return fields; }
  /// Upper and lower case don't matter.
  const Field* Find(std::string_view field) const;
  /// All static members, in one object.
  Json GetStatics() const;
  void ResetStatics() const;
  /// One with all its defaults.
  AnyValue New() const { return AnyValue(*this, make()); }

  std::string Name() const override { return std::string(name); }
  bool Read(const Json& json, void* to, Reader& reader) const override;
  void Write(const void* from, Json& json) const override;
  void* Copy(const void* value) const override { return copies->Copy(value); }
  void Assign(void* to, const void* from) const override { copies->Assign(to, from); }
  void Delete(void* copy) const override { copies->Delete(copy); }
  bool NeedsLink() const override;
  void Link(void* value, const std::vector<Object*>& objects) const override;

 private:
  friend struct RecordBuilder;
  std::string_view name;
  std::vector<Field> fields;
  // None for components and other classes without copies
  const ValueType* copies = nullptr;
  const void* (*make)() = nullptr;
  mutable std::optional<bool> needsLink;  // found out once; a record can hold others of its own kind
};

template <class T>
struct TypeFor {
  static const ValueType& Get() {
    if constexpr (std::is_enum_v<T>) {
      return SingleType<EnumTypeOf<T>>::Get();
    } else {
      static_assert(std::is_class_v<T>, "a record can't hold this type");
      return RecordOf<T>();
    }
  }
};

/// A class that announced itself with a macro of `register.h`.
struct Registered {
  enum Role { Record, Component, Saved, Remote, Asset, RoleCount };

  std::string_view name;
  const RecordType& (*record)();
  /// What stood behind the class in the macro: "Local" for SAVED_CLASS(DeviceSaveData, Local).
  std::string_view option;
  std::unique_ptr<Engine::Component> (*make)() = nullptr;  // components only

  /// By name.
  static const std::vector<Registered>& All(Role role);
  static const Registered* Find(Role role, std::string_view name);
};

/// The static field of a saved or remote class that lives at this address: `FindField(&PlayerSaveData::health)`.
struct FoundField {
  const RecordType* record = nullptr;
  const Field* field = nullptr;
};
FoundField FindField(const void* member);

bool ReadValue(const ValueType& type, const Json& json, void* to);
bool ReadValue(const ValueType& type, std::string_view text, void* to, std::string* error);
Json WriteValue(const ValueType& type, const void* from);
std::string WriteValueText(const ValueType& type, const void* from, int indent);

/// Reads what fits. What is missing keeps its value, numbers may come as text, case doesn't matter in names,
/// unknown members are ignored. False when something was of the wrong kind: that is logged with its place, and
/// keeps its value too.
template <class T>
bool FromJson(const Json& json, T& value) {
  return ReadValue(TypeOf<T>(), json, &value);
}
/// The same from a text. A text that is no JSON changes nothing; `error` says what is wrong with it.
template <class T>
bool FromJsonText(std::string_view text, T& value, std::string* error = nullptr) {
  return ReadValue(TypeOf<T>(), text, &value, error);
}
/// Members in their order, without those that are absent.
template <class T, class J = Json>
J ToJson(const T& value) {
  return WriteValue(TypeOf<T>(), &value);
}
template <class T>
std::string ToJsonText(const T& value, int indent = 0) {
  return WriteValueText(TypeOf<T>(), &value, indent);
}

/// Other names for the members in JSON, all of them in their order:
/// `JSON_NAMES(TestSlot, "test_id", "test_name")`, beside the class.
#define JSON_NAMES(T, ...) \
  inline std::vector<std::string_view> JsonNamesOf(T**) { return {__VA_ARGS__}; }

}  // namespace Engine
