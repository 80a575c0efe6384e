#include "engine/shell/debug_options.h"

#include <algorithm>
#include <boost/json/value.hpp>
#include <cstdio>
#include <cstdlib>
#include <set>

#include "engine/shell/scenario.h"

namespace Engine {
namespace {

/// Filled before `main`, from any file.
std::deque<DebugOption>& Options() {
  static std::deque<DebugOption> options;
  return options;
}

std::string PrintNumber(double number) {
  char text[32];
  std::snprintf(text, sizeof text, "%.10g", number);
  return text;
}

SCENARIO_WORD(debug, "OPTION [VALUE]",
              "Does what a touch on that line of the debug panel does: `debug AddGold`, `debug CurrentLevel 50`.") {
  const DebugOption* option = SROptions::Find(line[1]);
  if (!option) throw ScenarioFailure("the debug panel has no \"" + line[1] + "\"");
  if (option->run) return option->run();
  if (line.size() < 3 || !option->write || !option->write(line[2]))
    throw ScenarioFailure(line[1] + " can't be set to that");
}

SCENARIO_VALUE("debug:OPTION", "What stands in that line of the debug panel.") {
  const DebugOption* option = SROptions::Find(name);
  if (!option || !option->read) return {};
  return option->read();
}

}  // namespace

std::string PrintValue(const ValueType& type, const void* value) {
  const Json json = WriteValue(type, value);
  return json.is_string() ? std::string(json.get_string()) : WriteJson(json, 0);
}

void DebugOption::Step(int steps) const {
  if (!write) return;
  const std::string now = read();
  if (range) {
    const double to = std::strtod(now.c_str(), nullptr) + steps * range->step;
    write(PrintNumber(std::clamp(to, range->min, range->max)));
  } else if (!choices.empty()) {
    const int count = static_cast<int>(choices.size());
    const int at = static_cast<int>(std::find(choices.begin(), choices.end(), now) - choices.begin());
    write(choices[static_cast<std::size_t>(((at + steps) % count + count) % count)]);
  }
}

const std::deque<DebugOption>& SROptions::All() { return Options(); }

const DebugOption* SROptions::Find(std::string_view name) {
  const auto found = std::find_if(Options().begin(), Options().end(),
                                  [&](const DebugOption& option) { return option.name == name; });
  return found == Options().end() ? nullptr : &*found;
}

std::vector<std::string> SROptions::Categories() {
  std::set<std::string> categories;
  for (const DebugOption& option : Options()) categories.insert(option.category);
  return {categories.begin(), categories.end()};
}

void SROptions::Add(DebugOption option) { Options().push_back(std::move(option)); }

DebugAction::DebugAction(std::string_view category, std::string_view name, std::function<void()> run) {
  SROptions::Add({std::string(category), std::string(name), std::move(run), {}, {}, {}, {}});
}

}  // namespace Engine
