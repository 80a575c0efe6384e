/*
 * Turns what a class tells through BOOST_DESCRIBE_CLASS into a RecordType and makes the class
 * known at program start. Each macro defines a static bool whose initialiser calls Register, which
 * adds the class to the list of its role, together with the function RecordOf that builds the
 * record once. BuildRecord collects the fields of the bases first, then own members, then static
 * ones. The end of the file resolves references, which needs the full Component class.
 */
#pragma once

#include <bit>
#include <boost/describe.hpp>

#include "engine/core/object.h"
#include "engine/data/record.h"

// Only for .cpp files: each of these stands once, in the file of its class, inside its namespace.
//
//   RECORD(Gift)                                 can be read and written
//   RECORD_KIND(ItemGift, Gift, type, GiftType::Item)   read for a std::shared_ptr<Gift> whose "type" is Item
//   RECORD_KIND(ChestGift, Gift, chest)          … or that has a "chest"
//   COMPONENT(StartButton)                       can stand in templates
//   SAVED_CLASS(PlayerSaveData)                  its static members are saved; (…, Local): only on this device
//   REMOTE_CLASS(PlayerRemoteConfig)             its static members can be set from outside
//   DATA_ASSET(CharacterData)                    can be a file under assets/data

#define RECORD(T) ENGINE_REGISTER(T, Record, "", nullptr)
#define COMPONENT(T) ENGINE_REGISTER(T, Component, "", &::Engine::MakeComponent<T>)
#define SAVED_CLASS(T, ...) ENGINE_REGISTER(T, Saved, #__VA_ARGS__, nullptr)
#define REMOTE_CLASS(T) ENGINE_REGISTER(T, Remote, "", nullptr)
#define DATA_ASSET(T) ENGINE_REGISTER(T, Asset, "", nullptr)
// With a value behind the member, the kind fits when the member equals it; without one, the member
// only has to be there. The comma expression turns the push_back into a bool that can be
// initialised.
#define RECORD_KIND(T, Base, member, ...)                                                                     \
  RECORD(T)                                                                                                   \
  [[maybe_unused]] static const bool ENGINE_NAME(kind) =                                                      \
      (::Engine::KindsOf<Base>().push_back(::Engine::MakeRecordKind<Base, T>([](const ::Engine::Json& json) { \
        return ::Engine::IsKind(json, #member __VA_OPT__(, ) __VA_ARGS__);                                    \
      })),                                                                                                    \
       true);

#define ENGINE_REGISTER(T, role, option, make)                 \
  [[maybe_unused]] static const bool ENGINE_NAME(registered) = \
      ::Engine::Register<T>(::Engine::Registered::role, option, make);
#define ENGINE_NAME(prefix) ENGINE_JOIN(prefix, __COUNTER__)
// This extra step expands __COUNTER__ before ## pastes it. Pasted directly, two uses in one file
// would define the same name.
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)
#define ENGINE_JOIN2(a, b) a##b

namespace Engine {

template <class T>
constexpr std::string_view ClassNameOf() {
  // GCC writes "[with T = Engine::Gift; …]" and Clang "[T = Engine::Gift]"; both are cut down to
  // "Gift". The search relies on the parameter being called T.
  std::string_view text = __PRETTY_FUNCTION__;
  text = text.substr(text.find("T = ") + 4);
  text = text.substr(0, text.find_first_of(";]"));
  return text.substr(text.rfind(':') + 1);
}

/// Puts a description together; what depends on the class is kept small.
struct RecordBuilder {
  explicit RecordBuilder(std::string_view name);
  void AddBase(const RecordType& base, std::ptrdiff_t offset);
  void AddField(const char* name, const ValueType& type, std::ptrdiff_t offset);
  void AddStatic(const char* name, const ValueType& type, void* place);
  void Rename(std::size_t inherited, const std::vector<std::string_view>& names);
  void SetCopies(const ValueType& copies, const void* (*make)()) {
    type.copies = &copies;
    type.make = make;
  }
  std::size_t Count() const { return type.fields.size(); }

  template <class M, class C>
  void Add(const char* name, M C::*pointer) {
    // In the Itanium C++ ABI a pointer to a data member is simply its byte offset, which is what
    // Field needs. The check stops the build where the size differs.
    static_assert(sizeof pointer == sizeof(std::ptrdiff_t));
    AddField(name, TypeOf<M>(), std::bit_cast<std::ptrdiff_t>(pointer));
  }
  template <class M>
  void Add(const char* name, M* place) {
    AddStatic(name, TypeOf<M>(), place);
  }

  RecordType type;
};

/// Lends a record its copies.
class CopiesOnly : public ValueType {
  // These three are not used: RecordType has its own and passes on only Copy, Assign and Delete.
  std::string Name() const final { return {}; }
  bool Read(const Json&, void*, Reader&) const final { return false; }
  void Write(const void*, Json&) const final {}
};

template <class T, unsigned Which>
void AddMembers(RecordBuilder& builder) {
  using namespace boost::describe;
  [&]<template <class...> class L, class... Members>(L<Members...>) {
    (builder.Add(Members::name, Members::pointer), ...);
  }(describe_members<T, mod_any_access | Which>());
}

template <class T>
RecordType BuildRecord() {
  using namespace boost::describe;
  static_assert(has_describe_members<T>::value, "BOOST_DESCRIBE_CLASS is missing");
  RecordBuilder builder(ClassNameOf<T>());
  [&]<template <class...> class L, class... Bases>(L<Bases...>) {
    // Any address that isn't null shows where a base lies.
    [[maybe_unused]] T* const object = reinterpret_cast<T*>(std::uintptr_t{1} << 20);
    (builder.AddBase(
         RecordOf<typename Bases::type>(),
         reinterpret_cast<char*>(static_cast<typename Bases::type*>(object)) - reinterpret_cast<char*>(object)),
     ...);
  }(describe_bases<T, mod_any_access>());
  // Counted before the class's own fields are added, so that Rename leaves inherited names alone.
  [[maybe_unused]] const std::size_t inherited = builder.Count();
  AddMembers<T, 0>(builder);
  AddMembers<T, mod_static>(builder);
  // The parameter is T** because a pointer to a derived class converts to one to its base, but a
  // pointer to such a pointer doesn't. So a derived class never picks up the JSON names of its
  // base.
  if constexpr (requires { JsonNamesOf(static_cast<T**>(nullptr)); })
    builder.Rename(inherited, JsonNamesOf(static_cast<T**>(nullptr)));
  // A class that can't be copied keeps both pointers null: it can be read and written in place,
  // but Copy, Assign, Delete and New must not be called.
  if constexpr (std::is_copy_constructible_v<T> && std::is_copy_assignable_v<T>) {
    static const Typed<T, CopiesOnly> copies;
    if constexpr (std::is_default_constructible_v<T>)
      builder.SetCopies(copies, []() -> const void* {
        static const T defaults{};
        return &defaults;
      });
    else
      builder.SetCopies(copies, nullptr);
  }
  // A member of a local variable isn't moved on return by itself; without std::move the record
  // would be copied.
  return std::move(builder.type);
}

template <class T>
[[gnu::used]] const RecordType& RecordOf() {
  // Lives until the program ends, so others can keep its address. Building T must not call
  // RecordOf<T> again, as re-entering the initialisation of a static is undefined; RecordKind
  // therefore works with the function, not the record.
  static const RecordType type = BuildRecord<T>();
  return type;
}

template <class T>
std::unique_ptr<Component> MakeComponent() {
  return std::make_unique<T>();
}

void AddRegistered(Registered::Role role, Registered registered);
template <class T>
bool Register(Registered::Role role, std::string_view option, std::unique_ptr<Component> (*make)()) {
  // The values that static members start with are noted now, before anything can change them.
  if (role == Registered::Saved || role == Registered::Remote) RecordOf<T>();
  // For records, components and assets only the function is handed over, and the record is built
  // when somebody first asks.
  AddRegistered(role, {ClassNameOf<T>(), &RecordOf<T>, option, make});
  return true;
}

const Json* FindMember(const Json& json, std::string_view name);
// A member that is there but null counts as well.
inline bool IsKind(const Json& json, std::string_view member) { return FindMember(json, member) != nullptr; }
/// A missing member counts as 0.
template <class E>
bool IsKind(const Json& json, std::string_view member, E kind) {
  E found{};
  if (const Json* value = FindMember(json, member)) ReadValue(TypeOf<E>(), *value, &found);
  return found == kind;
}

// Meant for a fresh copy of a template's value, and once only: afterwards the pointer is a real T
// and can't be read as a Target any more.
template <class T>
void RefTypeOf<T>::Link(void* value, const std::vector<Object*>& objects) const {
  auto& ref = *static_cast<Ref<T>*>(value);
  T* const held = ref.Get();
  // Without objects, as when static members are noted or reset, the Target stays in place.
  if (!held || objects.empty()) return;
  // The Target holds an index, so the objects must come in the order in which the reader counted
  // them.
  Object& object = *objects[reinterpret_cast<const RefType::Target*>(held)->object];
  // Cleared first, so that an object without a fitting component leaves an empty reference and not
  // a Target posing as a T.
  ref = nullptr;
  if constexpr (IsObject) {
    ref = object;
  } else {
    for (const auto& component : object.Components())
      if (T* found = dynamic_cast<T*>(component.get())) {
        ref = Ref<T>(found, *component);
        return;
      }
  }
}

template <class T>
bool RefTypeOf<T>::Fits(const Component& component) const {
  // RefType::Read passes no check for plain objects, so this answer matters for components only.
  if constexpr (IsObject)
    return false;
  else
    return dynamic_cast<const T*>(&component) != nullptr;
}

}  // namespace Engine
