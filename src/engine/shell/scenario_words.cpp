/*
 * Gives scenario lines their meaning. Words and values enter two tables through the constructors
 * of ScenarioWord and ScenarioValue. A line is cut by SplitScenarioLine and goes to
 * PlayScenarioLine, which finds its first word in the table, checks how many words follow, and
 * runs it. What goes wrong on the way is thrown as ScenarioFailure. `expect` and `print` ask the
 * values in turn, and ScenarioHelp lists the entries of both tables.
 */
#include "engine/shell/scenario_words.h"

#include <algorithm>
#include <cstdlib>
#include <map>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/text_parts.h"
#include "engine/graphics/window.h"

namespace Engine {
namespace {

// `follows` is more than help: PlayScenarioLine counts its parts to learn how many words a line
// needs.
struct Word {
  std::string follows, meaning;
  ScenarioWord::Run run;
};

/// Its name has a part in capital letters that stands for any text; or none.
struct Value {
  std::string_view name, meaning;
  ScenarioValue::Read read;

  // The capitals split the name: `heard:NAME` has `heard:` before and nothing after, so
  // `heard:win` calls `read` with `win`. A name without capitals must match whole, and `read` then
  // gets an empty text.
  std::optional<std::string> Ask(std::string_view asked) const {
    constexpr std::string_view Capitals = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const std::size_t first = name.find_first_of(Capitals);
    if (first == std::string_view::npos) return asked == name ? read({}) : std::nullopt;
    const std::string_view before = name.substr(0, first), after = name.substr(name.find_last_of(Capitals) + 1);
    // The part between needs at least one character, so `heard:` alone finds nothing here. The
    // length check also keeps the subtraction below from wrapping round.
    if (asked.size() <= before.size() + after.size() || !asked.starts_with(before) || !asked.ends_with(after))
      return {};
    return read(asked.substr(before.size(), asked.size() - before.size() - after.size()));
  }
};

/// Filled before `main`, from any file.
std::map<std::string, Word, std::less<>>& Words() {
  // Made at the first call, so a registration from another file finds it whatever the order in
  // which files start up.
  static std::map<std::string, Word, std::less<>> words;
  return words;
}
std::vector<Value>& Values() {
  static std::vector<Value> values;
  return values;
}

/// As numbers where both are; else as text without regard to case, since values say "True" and people "true".
int Compare(std::string_view actual, std::string_view wanted) {
  // 10 against 9 is more as numbers, though as text it would be less.
  const auto a = ParseNumber<double>(actual), b = ParseNumber<double>(wanted);
  if (a && b) return *a < *b ? -1 : *a > *b;
  const auto lower = [](std::string_view s) {
    std::string t(s);
    std::transform(t.begin(), t.end(), t.begin(), [](unsigned char c) { return std::tolower(c); });
    return t;
  };
  return lower(actual).compare(lower(wanted));
}

// The first in order of registration that gives a text wins; one that gives none passes the
// question on.
std::string ReadValue(std::string_view name) {
  for (const Value& value : Values())
    if (const auto text = value.Ask(name)) return *text;
  throw ScenarioFailure("nothing is called " + std::string(name));
}

/// `wanted` may begin with `!=`, `<` or `>`.
bool Holds(std::string_view actual, std::string_view wanted) {
  std::string_view sign;
  for (const std::string_view known : {"!=", "<", ">"})
    if (wanted.starts_with(known)) sign = known;
  // With a sign, blanks after it don't count: `< 5` compares with `5`. Without one the text is
  // taken as it is.
  std::string_view value = wanted.substr(sign.size());
  while (!sign.empty() && value.starts_with(' ')) value.remove_prefix(1);
  const int order = Compare(actual, value);
  if (sign.empty()) return order == 0;
  return sign == "!=" ? order != 0 : sign == "<" ? order < 0 : order > 0;
}

SCENARIO_WORD(expect, "NAME [!=|<|>]VALUE",
              "Fails unless the value is that, isn't it (!=), or is less or more; the values are listed below.") {
  std::string wanted;
  for (std::size_t i = 2; i < line.size(); ++i) wanted += (i > 2 ? " " : "") + line[i];
  const std::string actual = ReadValue(line[1]);
  if (!Holds(actual, wanted)) throw ScenarioFailure(line[1] + " is \"" + actual + "\"");
}

SCENARIO_WORD(print, "NAME", "Prints a value that `expect` knows.") {
  std::printf("%s: %s\n", line[1].c_str(), ReadValue(line[1]).c_str());
  // Into a pipe or a file stdout is buffered, and a process that is killed loses what it hasn't
  // written.
  std::fflush(stdout);
}

SCENARIO_WORD(window, "WIDTH HEIGHT", "Changes the window's size, also while the game runs.") {
  Window::SetSize(std::atoi(line[1].c_str()), std::atoi(line[2].c_str()));
}

SCENARIO_WORD(clock, "2026-03-02T09:30 [ZONE]", "Sets the game's clock, in local time, and the zone.") {
  SetScenarioClock(line);
}

SCENARIO_VALUE("log:TEXT", "How many lines of the log have this text: `expect log:\"Level won\" 1`.") {
  const auto& lines = Log::Recent();
  return std::to_string(std::count_if(lines.begin(), lines.end(), [&](const Log::Line& line) {
    return line.text.find(name) != std::string::npos;
  }));
}

SCENARIO_VALUE("heard:NAME", "How often that sound was played: `expect heard:win 1`.") {
  const auto& lines = Log::Recent();
  // Here the whole text must be the name, not a part of it as with `log:`.
  return std::to_string(std::count_if(lines.begin(), lines.end(), [&](const Log::Line& line) {
    return line.area == "audio" && line.text == name;
  }));
}

}  // namespace

ScenarioWord::ScenarioWord(std::string_view word, std::string_view follows, std::string_view meaning, Run run) {
  Words()[std::string(word)] = {std::string(follows), std::string(meaning), run};
}

ScenarioValue::ScenarioValue(std::string_view name, std::string_view meaning, Read read) {
  Values().push_back({name, meaning, read});
}

// Only at the start of a word do # and ' mean something: `a#b` and `don't` stay as they are.
// Double quotes may open anywhere and are dropped, so `log:"Level won"` becomes the one word
// `log:Level won`.
ScenarioLine SplitScenarioLine(const std::string& text) {
  ScenarioLine line;
  for (std::size_t i = 0; i < text.size();) {
    if (std::isspace(static_cast<unsigned char>(text[i]))) {
      ++i;
      continue;
    }
    if (text[i] == '#') break;
    std::string word;
    // A ' without its partner is an ordinary character and falls through to the loop below.
    if (const std::size_t end = text[i] == '\'' ? text.find('\'', i + 1) : std::string::npos;
        end != std::string::npos) {
      line.push_back(text.substr(i + 1, end - i - 1));
      i = end + 1;
      continue;
    }
    for (bool quoted = false; i < text.size(); ++i) {
      if (text[i] == '"')
        quoted = !quoted;
      else if (!quoted && std::isspace(static_cast<unsigned char>(text[i])))
        break;
      else
        word += text[i];
    }
    line.push_back(std::move(word));
  }
  return line;
}

// The line must have a word: one that is blank or a comment is split into nothing, and `line[0]`
// would not exist.
void PlayScenarioLine(const ScenarioLine& line) {
  const auto word = Words().find(line[0]);
  if (word == Words().end()) throw ScenarioFailure("unknown word \"" + line[0] + "\"");
  const ScenarioLine follows = SplitScenarioLine(word->second.follows);
  // What comes before the first part in [ must be there. `WIDTH HEIGHT` has no such part, so
  // `optional` is at 2, and `window 540` with its size of 2 is refused. Words beyond the help are
  // let through.
  const auto optional =
      std::find_if(follows.begin(), follows.end(), [](const auto& part) { return part[0] == '['; });
  if (static_cast<std::ptrdiff_t>(line.size()) <= optional - follows.begin())
    throw ScenarioFailure(line[0] + " " + word->second.follows);
  word->second.run(line);
}

void SetScenarioClock(const ScenarioLine& line) {
  auto time = line.size() > 1 ? DateTime::FromIso(line[1]) : std::nullopt;
  if (!time) throw ScenarioFailure("clock 2026-03-02T09:30 [ZONE]");
  // Set before the conversion below, so that a local time is turned into UTC with the new zone in
  // place.
  if (line.size() > 2 && !Clock::SetZone(line[2])) throw ScenarioFailure("no such zone: " + line[2]);
  Clock::Set(time->GetKind() == DateTime::Kind::Utc ? *time : time->WithKind(DateTime::Kind::Local).ToUtc());
}

std::string ScenarioHelp() {
  std::string help =
      "A scenario has one deed a line. NAME is anything on the screen as `tree` calls it;\n"
      "\"Popup/Close\" is the one within that popup. \"In quotes\" several words are one, and # begins a "
      "comment.\n\n"
      "The game's life:\n\n";
  const auto add = [&help](std::string_view what, std::string_view meaning) {
    constexpr std::size_t Column = 32;
    help += "  " + std::string(what) + std::string(what.size() < Column ? Column - what.size() : 2, ' ');
    help += std::string(meaning) + "\n";
  };
  for (const auto& [what, meaning] : std::initializer_list<std::pair<std::string_view, std::string_view>>{
           {"start [--debug]", "Starts the game as a player does, or with its debug panel."},
           {"close", "Closes its window."},
           {"restart", "Closes the game and starts it again."},
           {"kill [WRITE]", "Ends it at once, or in the middle of that write to its files, counted from here."},
           {"fresh", "The next start is the first one on this device."},
           {"remote KEY VALUE", "Before a start: what the service of remote values will say."},
           {"delete FILE", "Removes a file or folder of the saved game."},
           {"damage FILE [PAGE]", "Spoils a page of it, as a worn-out memory does."}})
    add(what, meaning);
  help += "\nInside the game:\n\n";
  for (const auto& [name, word] : Words())
    add(word.follows.empty() ? name : name + " " + word.follows, word.meaning);
  help += "\nValues for `expect` and `print`:\n\n";
  // A copy is sorted, since the order of the table decides which value answers first in ReadValue.
  std::vector<Value> values = Values();
  std::sort(values.begin(), values.end(), [](const Value& a, const Value& b) { return a.name < b.name; });
  for (const Value& value : values) add(value.name, value.meaning);
  return help;
}

}  // namespace Engine
