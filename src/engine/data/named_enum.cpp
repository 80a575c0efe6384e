#include "engine/data/named_enum.h"

#include <algorithm>
#include <charconv>
#include <deque>

#include "engine/data/enum_type.h"

namespace Engine {

const std::vector<EnumName>& KeepEnumNames(std::string_view members) {
  static std::deque<std::string> texts;  // the names point into them
  static std::deque<std::vector<EnumName>> kept;
  std::vector<EnumName>& names = kept.emplace_back();
  std::int64_t next = 0;
  const auto trim = [](std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
  };
  while (!members.empty()) {
    const std::size_t end = std::min(members.find(','), members.size());
    std::string_view member = trim(members.substr(0, end));
    members.remove_prefix(std::min(end + 1, members.size()));
    if (const std::size_t equals = member.find('='); equals != member.npos) {
      const std::string_view number = trim(member.substr(equals + 1));
      std::from_chars(number.data(), number.data() + number.size(), next);
      member = trim(member.substr(0, equals));
    }
    if (member.ends_with('_')) member.remove_suffix(1);
    if (!member.empty()) names.push_back({texts.emplace_back(member).c_str(), next++});
  }
  return names;
}

std::string_view NameIn(const std::vector<EnumName>& names, std::int64_t value) {
  for (const EnumName& name : names)
    if (name.value == value) return name.name;
  return {};
}

}  // namespace Engine
