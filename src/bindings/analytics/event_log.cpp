/*
 * Keeps analytics events as lines of text on the device and counts them again. `Write` and
 * `CountIn` share one line format: time, event name, then key=value fields, parted by single
 * blanks. Once the current file has outgrown its limit it is moved to the old name, and `Count`
 * adds up both.
 */
#include "bindings/analytics/event_log.h"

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
  // The cast keeps bytes above 127, as in UTF-8 letters, from counting as negative and being
  // blanked.
  for (char& c : text)
    if (static_cast<unsigned char>(c) < ' ') c = ' ';
  return text.find(' ') == text.npos ? text : '"' + text + '"';
}

int CountIn(std::string_view file, std::string_view event, std::string_view field) {
  const auto text = Engine::Files::Read(file);
  int count = 0;
  for (std::string_view rest = text ? std::string_view(*text) : std::string_view(); !rest.empty();) {
    const std::string_view line = rest.substr(0, rest.find('\n'));
    // The last line may lack its newline; the minimum keeps this from cutting past the end.
    rest.remove_prefix(std::min(rest.size(), line.size() + 1));
    const std::size_t name = line.find(' ') + 1;
    // The added blank lets the last field match as a whole word: "n=1" is found at the end but not
    // within "n=10".
    const std::string padded = std::string(line.substr(name)) + ' ';
    const bool matches = padded.starts_with(std::string(event) + ' ') &&
                         (field.empty() || padded.find(' ' + std::string(field) + ' ') != padded.npos);
    count += matches;
  }
  return count;
}

}  // namespace

void EventLog::Write(std::string_view name, const SDK::AnalyticsParameters& fields) {
  std::string line = Engine::Clock::UtcNow().Format("yyyy-MM-ddTHH:mm:ssZ") + ' ' + std::string(name);
  for (const auto& [key, value] : fields) line += ' ' + key + '=' + Quoted(ToText(value));
  Engine::Log::Write(Engine::LogLevel::Info, "event", line);
  // If the full file can't be moved, the event reaches only the log and the file grows no further.
  if (Engine::Files::Size(FileName) > MostBytes && !Engine::Files::Rename(FileName, OldFileName)) return;
  if (!Engine::Files::Append(FileName, line + '\n')) Engine::Log::Warning("An event could not be kept");
}

int EventLog::Count(std::string_view event) {
  const std::size_t slash = event.find('/');
  const std::string_view name = event.substr(0, slash);
  const std::string_view field = slash == event.npos ? std::string_view() : event.substr(slash + 1);
  return CountIn(OldFileName, name, field) + CountIn(FileName, name, field);
}

}  // namespace Game
