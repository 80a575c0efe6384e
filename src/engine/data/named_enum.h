#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

struct EnumName;

const std::vector<EnumName>& KeepEnumNames(std::string_view members);

/// An enumeration that knows the names of its members, so that they can stand in data, logs and events:
/// `NAMED_ENUM(Fruit, Apple, Pear = 4)`. A "_" at the end, as in `auto_`, is no part of the name.
#define NAMED_ENUM(E, ...)                                            \
  enum class E { __VA_ARGS__ };                                       \
  inline const std::vector<::Engine::EnumName>& LargeEnumNames(E) {   \
    static const auto& names = ::Engine::KeepEnumNames(#__VA_ARGS__); \
    return names;                                                     \
  }

std::string_view NameIn(const std::vector<EnumName>& names, std::int64_t value);
/// The value of the first name that fits.
std::optional<std::int64_t> ValueIn(const std::vector<EnumName>& names, std::string_view name, bool ignoreCase);
/// "Pear"; empty for a value without a name. Of several names for one value it is the first.
template <class E>
std::string_view NameOf(E value) {
  return NameIn(LargeEnumNames(value), static_cast<std::int64_t>(value));
}

}  // namespace Engine
