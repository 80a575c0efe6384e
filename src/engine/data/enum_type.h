/*
 * Gives enumerations a table of names with 64-bit values, and a value type that reads and writes
 * them. `EnumNames` finds or builds the table, `EnumNamed` and `EnumNamedIgnoringCase` search it,
 * and `EnumTypeOf` hands it to `EnumType`, whose shared code works on untyped memory. That memory
 * must hold an `E`, as `Get` and `Set` cast to it unchecked.
 */
#pragma once

#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>

#include "engine/data/value_type.h"

// Enumerations are written as numbers, and read from numbers and names.

namespace Engine {

struct EnumName {
  const char* name;
  std::int64_t value;
};

/// From BOOST_DESCRIBE_ENUM, or from NAMED_ENUM, which takes any number of members.
template <class E>
const std::vector<EnumName>& EnumNames() {
  // Chosen when a function of that name takes the enumeration; a description by Boost isn't needed
  // then.
  if constexpr (requires { LargeEnumNames(E{}); }) {
    return LargeEnumNames(E{});
  } else {
    static_assert(boost::describe::has_describe_enumerators<E>::value,
                  "include the header that lists the members of this enumeration");
    // Built once, at the first call, and kept, so the reference stays good.
    static const auto names = [] {
      std::vector<EnumName> all;
      boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto e) {
        all.push_back({e.name, static_cast<std::int64_t>(e.value)});
      });
      return all;
    }();
    return names;
  }
}

/// `EnumNamed<Fruit>("Pear")`; nothing when no member is called so.
template <class E>
std::optional<E> EnumNamed(std::string_view name) {
  const auto value = ValueIn(EnumNames<E>(), name, false);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}
/// Also "pear".
template <class E>
std::optional<E> EnumNamedIgnoringCase(std::string_view name) {
  const auto value = ValueIn(EnumNames<E>(), name, true);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

class EnumType : public ValueType {
 public:
  std::string Name() const final { return "a name or number of the list"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool ReadText(std::string_view text, void* to) const final;
  bool IsMember(const void* value) const;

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
    // A number that the underlying type can't hold comes back changed: in 8 unsigned bits 300
    // becomes 44. The old value is left alone then.
    if (static_cast<std::int64_t>(number) != to) return false;
    *static_cast<E*>(value) = static_cast<E>(number);
    return true;
  }
};

}  // namespace Engine
