/*
 * Builds tables of names and values from the text of an enumeration's member list, and searches
 * them.
 */
#include "engine/data/named_enum.h"

#include <charconv>
#include <deque>

#include "engine/data/enum_type.h"
#include "engine/data/text_parts.h"

namespace Engine {

const std::vector<EnumName>& KeepEnumNames(std::string_view members) {
  // A deque doesn't move its entries when it grows, so the pointers and the references handed out
  // stay good.
  static std::deque<std::string> texts;  // the names point into them
  static std::deque<std::vector<EnumName>> kept;
  std::vector<EnumName>& names = kept.emplace_back();
  std::int64_t next = 0;
  // For "A, B = 5, C_" the values are 0, 5 and 6, and the last name is "C". An empty piece uses up
  // no number.
  for (std::string_view member : Split(members, ',')) {
    member = Trimmed(member);
    if (const std::size_t equals = member.find('='); equals != member.npos) {
      const std::string_view number = Trimmed(member.substr(equals + 1));
      std::from_chars(number.data(), number.data() + number.size(), next);
      member = Trimmed(member.substr(0, equals));
    }
    if (member.ends_with('_')) member.remove_suffix(1);
    if (!member.empty()) names.push_back({texts.emplace_back(member).c_str(), next++});
  }
  return names;
}

std::string_view NameIn(const std::vector<EnumName>& names, std::int64_t value) {
  // When several members share a value, the first one gives the name.
  for (const EnumName& name : names)
    if (name.value == value) return name.name;
  return {};
}

std::optional<std::int64_t> ValueIn(const std::vector<EnumName>& names, std::string_view name, bool ignoreCase) {
  for (const EnumName& known : names)
    if (ignoreCase ? SameIgnoringCase(known.name, name) : known.name == name) return known.value;
  return {};
}

}  // namespace Engine
