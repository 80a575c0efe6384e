#include "app/analytics/event_log.h"

#include <algorithm>
#include <cstdlib>
#include <functional>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/storage/files.h"

namespace Game {
namespace {

std::string ToText(const SDK::AnalyticsValue& value) {
  if (const bool* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
  return std::visit([](const auto& v) { return std::string(Engine::ToText(v)); }, value);
}

/// A value with blanks stands in quotes; a line stays a line.
std::string Quoted(std::string text) {
  for (char& c : text)
    if (static_cast<unsigned char>(c) < ' ') c = ' ';
  return text.find(' ') == text.npos ? text : '"' + text + '"';
}

/// Calls with every line of that event, a blank at its end: " name field=value ".
void EachLine(std::string_view event, const std::function<void(std::string_view)>& visit) {
  const std::size_t slash = event.find('/');
  const std::string name = ' ' + std::string(event.substr(0, slash)) + ' ';
  const std::string field = slash == event.npos ? "" : ' ' + std::string(event.substr(slash + 1)) + ' ';
  for (const std::string_view file : {EventLog::OldFileName, EventLog::FileName}) {
    const auto text = Engine::Files::Read(file);
    for (std::string_view rest = text ? std::string_view(*text) : std::string_view(); !rest.empty();) {
      const std::string_view line = rest.substr(0, rest.find('\n'));
      rest.remove_prefix(std::min(rest.size(), line.size() + 1));
      const std::string padded = std::string(line.substr(std::min(line.size(), line.find(' ')))) + ' ';
      if (padded.starts_with(name) && padded.find(field) != padded.npos) visit(padded);
    }
  }
}

}  // namespace

void EventLog::Write(std::string_view name, const SDK::AnalyticsParameters& fields) {
  std::string line = Engine::Clock::UtcNow().Format("yyyy-MM-ddTHH:mm:ssZ") + ' ' + std::string(name);
  for (const auto& [key, value] : fields) line += ' ' + key + '=' + Quoted(ToText(value));
  Engine::Log::Write(Engine::LogLevel::Info, "event", line);
  if (Engine::Files::Size(FileName) > MostBytes && !Engine::Files::Rename(FileName, OldFileName)) return;
  if (!Engine::Files::Append(FileName, line + '\n')) Engine::Log::Warning("An event could not be kept");
}

std::optional<Engine::DateTime> EventLog::Begin() {
  auto text = Engine::Files::Read(OldFileName);
  if (!text) text = Engine::Files::Read(FileName);
  return text ? Engine::DateTime::FromIso(text->substr(0, text->find(' '))) : std::nullopt;
}

int EventLog::Count(std::string_view event) {
  int count = 0;
  EachLine(event, [&](std::string_view) { ++count; });
  return count;
}

std::int64_t EventLog::Sum(std::string_view event, std::string_view number) {
  const std::string key = ' ' + std::string(number) + '=';
  std::int64_t sum = 0;
  EachLine(event, [&](std::string_view line) {
    const std::size_t place = line.find(key);
    if (place != line.npos) sum += std::atoll(line.data() + place + key.size());
  });
  return sum;
}

}  // namespace Game
