/*
 * Turns each record that the analytics SDK hands over into one line of text, logs it at once and
 * returns a job that appends it to a file. Begin, Count and Sum later answer from the files, so
 * numbers can be read back across runs. Lines still waiting to be written would be missed, so
 * these three first let the work line of writes finish. The old file is read before the current
 * one, which keeps the lines in the order of time.
 */
#include "app/analytics/event_log.h"

#include <algorithm>
#include <boost/json.hpp>
#include <cstdlib>
#include <functional>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/work_line.h"
#include "engine/data/text_parts.h"
#include "engine/storage/files.h"
#include "sdk/analytics/tallybird/tallybird.h"

namespace Game {
namespace {

// The comma makes the assignment part of setting up this constant, so the hook is in place without
// anyone calling for it.
const bool isReading = (SDK::Tallybird::Reader = &EventLog::Write, true);

/// Lists as "1,2,3", what belongs together as "12:clue:40".
std::string ToText(const Engine::Json& value) {
  std::string text;
  if (value.is_string()) return std::string(value.get_string());
  if (value.is_array())
    for (const auto& item : value.get_array()) text += (text.empty() ? "" : ",") + ToText(item);
  else if (value.is_object())
    for (const auto& [name, member] : value.get_object()) text += (text.empty() ? "" : ":") + ToText(member);
  else
    text = Engine::WriteJson(value);
  return text;
}

/// The head of the record, and what nobody may read who reads a log: who plays, and what they paid with.
bool IsHidden(std::string_view member) {
  constexpr std::string_view hidden[] = {
      "event_name", "event_schema_version", "receipt_info",   "identifications", "username",
      "client_ip",  "redundant_user_id",    "reference_token"};
  return std::ranges::find(hidden, member) != std::end(hidden);
}

/// A value with blanks stands in quotes; a line stays a line.
std::string Quoted(std::string text) {
  // Line breaks and tabs become blanks before the check for quotes, so a text that had them is
  // quoted too.
  for (char& c : text)
    if (static_cast<unsigned char>(c) < ' ') c = ' ';
  return text.find(' ') == text.npos ? text : '"' + text + '"';
}

/// Calls with every line of that event, a blank at its end: " name field=value ".
void EachLine(std::string_view event, const std::function<void(std::string_view)>& visit) {
  const std::size_t slash = event.find('/');
  const std::string name = ' ' + std::string(event.substr(0, slash)) + ' ';
  Engine::WorkLine::Writes().Finish();
  const std::string field = slash == event.npos ? "" : ' ' + std::string(event.substr(slash + 1)) + ' ';
  for (const std::string_view file : {EventLog::OldFileName, EventLog::FileName}) {
    const auto text = Engine::Files::Read(file);
    for (const std::string_view line : Engine::Split(text ? std::string_view(*text) : std::string_view(), '\n')) {
      // Cuts off the time: "2026-03-02T09:30:12Z click button_name=play" becomes " click
      // button_name=play ". The blanks on both sides let only whole words match, so "click" does
      // not find "click_more".
      const std::string padded = std::string(line.substr(std::min(line.size(), line.find(' ')))) + ' ';
      if (padded.starts_with(name) && padded.find(field) != padded.npos) visit(padded);
    }
  }
}

}  // namespace

std::function<void()> EventLog::Write(const Engine::Json& record) {
  const auto& event = record.get_object();
  const auto* logType = event.if_contains("log_type");
  const auto* message = event.if_contains("message");
  std::string line = Engine::Clock::UtcNow().Format("yyyy-MM-ddTHH:mm:ssZ") + ' ';
  // A log event goes by its log_type and shows its message; without a log_type the event_name
  // stands here and the event's own members may follow.
  line += (logType ? *logType : event.at("event_name")).get_string();
  if (!logType || message)
    for (const auto& [name, value] : message ? message->get_object() : event)
      if (!IsHidden(name) && !value.is_null())
        line.append(" ").append(name).append("=").append(Quoted(ToText(value)));
  Engine::Log::Write(Engine::LogLevel::Info, "event", line);
  return [line = std::move(line) + '\n'] {
    // A full file becomes the old one, and the append starts a new one. If the rename fails the
    // line is given up, so the file grows no further.
    if (Engine::Files::Size(FileName) > MostBytes && !Engine::Files::Rename(FileName, OldFileName)) return;
    if (!Engine::Files::Append(FileName, line)) Engine::Log::Warning("An event could not be kept");
  };
}

std::optional<Engine::DateTime> EventLog::Begin() {
  Engine::WorkLine::Writes().Finish();
  constexpr std::size_t enough = 32;  // bytes; a line begins with its time
  // The old file holds the oldest lines; the current one is asked only without it.
  auto text = Engine::Files::Read(OldFileName, enough);
  if (!text) text = Engine::Files::Read(FileName, enough);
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
    // The number ends at the blank after it: "item_amount=-50 " adds -50.
    if (place != line.npos) sum += std::atoll(line.data() + place + key.size());
  });
  return sum;
}

}  // namespace Game
