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

struct Word {
  std::string help;
  ScenarioWord::Run run;
};

/// Filled before `main`, from any file.
std::map<std::string, Word, std::less<>>& Words() {
  static std::map<std::string, Word, std::less<>> words;
  return words;
}
std::vector<ScenarioValue::Read>& Values() {
  static std::vector<ScenarioValue::Read> values;
  return values;
}

/// As numbers where both are; else as text without regard to case, since values say "True" and people "true".
int Compare(std::string_view actual, std::string_view wanted) {
  const auto a = ParseNumber<double>(actual), b = ParseNumber<double>(wanted);
  if (a && b) return *a < *b ? -1 : *a > *b;
  const auto lower = [](std::string_view s) {
    std::string t(s);
    std::transform(t.begin(), t.end(), t.begin(), [](unsigned char c) { return std::tolower(c); });
    return t;
  };
  return lower(actual).compare(lower(wanted));
}

std::string ReadValue(std::string_view name) {
  for (const auto& read : Values())
    if (const auto value = read(name)) return *value;
  throw ScenarioFailure("nothing is called " + std::string(name));
}

/// `wanted` may begin with `!=`, `<` or `>`.
bool Holds(std::string_view actual, std::string_view wanted) {
  std::string_view sign;
  for (const std::string_view known : {"!=", "<", ">"})
    if (wanted.starts_with(known)) sign = known;
  std::string_view value = wanted.substr(sign.size());
  while (!sign.empty() && value.starts_with(' ')) value.remove_prefix(1);
  const int order = Compare(actual, value);
  if (sign.empty()) return order == 0;
  return sign == "!=" ? order != 0 : sign == "<" ? order < 0 : order > 0;
}

const ScenarioWord expect("expect", "expect NAME [!=|<|>]VALUE", [](const ScenarioLine& line) {
  std::string wanted;
  for (std::size_t i = 2; i < line.size(); ++i) wanted += (i > 2 ? " " : "") + line[i];
  const std::string actual = ReadValue(line[1]);
  if (!Holds(actual, wanted)) throw ScenarioFailure(line[1] + " is \"" + actual + "\"");
});

const ScenarioWord print("print", "print NAME", [](const ScenarioLine& line) {
  std::printf("%s: %s\n", line[1].c_str(), ReadValue(line[1]).c_str());
  std::fflush(stdout);
});

/// Also while the game runs, as a player pulls at the window's edge.
const ScenarioWord window("window", "window WIDTH HEIGHT", [](const ScenarioLine& line) {
  Window::SetSize(std::atoi(line[1].c_str()), std::atoi(line[2].c_str()));
});

const ScenarioWord clock("clock", "clock 2026-03-02T09:30 [ZONE]", SetScenarioClock);

/// A log line that contains the text, since the start of the game: `expect log:"Level won" 1`.
const ScenarioValue logged([](std::string_view name) -> std::optional<std::string> {
  if (!name.starts_with("log:")) return {};
  const std::string_view text = name.substr(4);
  const auto& lines = Log::Recent();
  return std::to_string(std::count_if(lines.begin(), lines.end(), [&](const Log::Line& line) {
    return line.text.find(text) != std::string::npos;
  }));
});

}  // namespace

ScenarioWord::ScenarioWord(std::string_view word, std::string_view help, Run run) {
  Words()[std::string(word)] = {std::string(help), std::move(run)};
}

ScenarioValue::ScenarioValue(Read read) { Values().push_back(std::move(read)); }

ScenarioLine SplitScenarioLine(const std::string& text) {
  ScenarioLine line;
  for (std::size_t i = 0; i < text.size();) {
    if (std::isspace(static_cast<unsigned char>(text[i]))) {
      ++i;
      continue;
    }
    if (text[i] == '#') break;
    std::string word;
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

void PlayScenarioLine(const ScenarioLine& line) {
  const auto word = Words().find(line[0]);
  if (word == Words().end()) throw ScenarioFailure("unknown word \"" + line[0] + "\"");
  // Capital letters in the help stand for what must follow, those in brackets for what may.
  std::size_t needed = 0;
  for (const std::string& part : SplitScenarioLine(word->second.help)) {
    if (part[0] == '[') break;
    ++needed;
  }
  if (line.size() < needed) throw ScenarioFailure(word->second.help);
  word->second.run(line);
}

void SetScenarioClock(const ScenarioLine& line) {
  auto time = line.size() > 1 ? DateTime::FromIso(line[1]) : std::nullopt;
  if (!time) throw ScenarioFailure("clock 2026-03-02T09:30 [ZONE]");
  if (line.size() > 2 && !Clock::SetZone(line[2])) throw ScenarioFailure("no such zone: " + line[2]);
  Clock::Set(time->GetKind() == DateTime::Kind::Utc ? *time : time->WithKind(DateTime::Kind::Local).ToUtc());
}

std::string ScenarioHelp() {
  std::string help =
      "fresh\nstart [--debug]\nclose\nkill [WRITE]\nrestart\n"
      "delete FILE\ndamage FILE [PAGE]\n"
      "remote KEY VALUE\n";
  for (const auto& [name, word] : Words()) help += word.help + "\n";
  return help;
}

}  // namespace Engine
