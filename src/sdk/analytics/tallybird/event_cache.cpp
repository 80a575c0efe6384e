/*
 * Keeps events on disk until the service has taken them, as encrypted lines in numbered files.
 * CacheEvent appends to the current file; GetFiles names the ended ones, GetEvents reads one of
 * them, and OnTrackResult removes it or leaves in it what failed. The lock guards the list of
 * files, the current name and its count, while reading and rewriting an ended file happen outside
 * it.
 */
#include "sdk/analytics/tallybird/event_cache.h"

#include <algorithm>
#include <boost/json.hpp>
#include <filesystem>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/data/text_parts.h"
#include "engine/storage/files.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/security_utils.h"

namespace SDK {

using Engine::Files;

namespace {

bool IsEventFile(std::string_view name) { return name.starts_with("events_") && name.ends_with(".dat"); }

/// Drafts that a kill left, and whatever else doesn't belong here.
void RemoveStrangers() {
  // With an error code, a folder that can't be opened gives an empty loop instead of an exception.
  std::error_code error;
  const std::string folder = Files::Folder() + "/" + std::string(FileSystemEventCacher::Folder);
  for (const auto& entry : std::filesystem::directory_iterator(folder, error))
    if (!IsEventFile(entry.path().filename().string())) std::filesystem::remove(entry.path(), error);
}

}  // namespace

FileSystemEventCacher::FileSystemEventCacher(std::string password)
    : password(std::move(password)), startTime(Engine::Clock::UtcNow().UnixSeconds()) {
  RemoveStrangers();
  const std::string folder(Folder);
  // Files from earlier runs join the list, so their events are still sent.
  for (const std::string& name : Files::List(Folder)) files.push_back(folder + "/" + name);
  ChooseNewFile();
}

void FileSystemEventCacher::SetMaxEventCountInFile(int count) {
  const std::lock_guard guard(lock);
  maxEventCountInFile = std::clamp(count, 1, MostEventsInFile);
}

void FileSystemEventCacher::ChooseNewFile() {
  // The name is made of the start time and a number padded to five digits. The loop passes over
  // names already listed, as after two starts within one second.
  do currentFile = Engine::Format("{0}/events_{1}_{2:D5}.dat", Folder, startTime, ++lastNumber);
  while (std::find(files.begin(), files.end(), currentFile) != files.end());
  eventCountInFile = 0;
}

std::string FileSystemEventCacher::ToLine(const std::string& envelope) const {
  // The line break ends an event, and GetEvents splits by it, so encrypted text must not contain
  // one.
  return SecurityUtils::Encrypt(envelope, password) + "\n";
}

void FileSystemEventCacher::CacheEvent(const std::string& envelope) {
  // Encrypts before taking the lock, so other threads wait only for the file.
  const std::string line = ToLine(envelope);
  const std::lock_guard guard(lock);
  if (!Files::Append(currentFile, line)) return SDKLog::Error("An event is lost.", "CacheEvent");
  // A file is listed with its first event, so a name that was chosen but not yet written to
  // doesn't appear.
  if (++eventCountInFile == 1) files.push_back(currentFile);
  if (files.size() > MostFiles) {
    SDKLog::Info("Too many events wait for the service. The oldest are dropped.", "CacheEvent");
    Remove(files.front());
  }
  if (eventCountInFile > maxEventCountInFile) ChooseNewFile();
}

std::vector<std::string> FileSystemEventCacher::GetFiles(bool withCurrent) {
  const std::lock_guard guard(lock);
  // Moving on to a new name ends the current file, so it is returned with the others. Otherwise it
  // is left out, because CacheEvent still appends to it.
  if (withCurrent && eventCountInFile > 0) ChooseNewFile();
  std::vector<std::string> ended = files;
  std::erase(ended, currentFile);
  return ended;
}

std::vector<CachedEvent> FileSystemEventCacher::GetEvents(const std::string& file) {
  const auto text = Files::Read(file);
  std::vector<CachedEvent> events;
  for (const std::string_view line : Engine::Split(text ? std::string_view(*text) : "", '\n')) {
    if (line.empty()) continue;
    // Caught line by line: a damaged one costs its own event and not the rest of the file.
    try {
      std::string json = SecurityUtils::Decrypt(line, password);
      const auto envelope = Engine::ParseJson(json);
      events.push_back({std::string(envelope.value().at("event_uuid").as_string()), std::move(json)});
    } catch (const std::exception& error) {
      SDKLog::Warning(Engine::Format("Error when reading event: {0}! Skipping event...", error.what()),
                      "GetEventsFromFile");
    }
  }
  // Drops a file that was read but holds nothing usable, or that is gone. One that exists but
  // couldn't be read stays for another try. OnTrackResult takes the lock, so it must not be held
  // here.
  if (events.empty() && (text || !Files::Exists(file))) OnTrackResult(file, {});
  return events;
}

void FileSystemEventCacher::OnTrackResult(const std::string& file, const std::vector<CachedEvent>& failed) {
  std::string lines;
  // Cached events hold plain JSON, so those that failed are encrypted anew.
  for (const CachedEvent& event : failed) lines += ToLine(event.json);
  if (lines.empty()) {
    const std::lock_guard guard(lock);
    Remove(file);
  } else if (!Files::Write(file, lines)) {
    SDKLog::Warning("Events that were sent will be sent again.", "OnTrackResult");
  }
}

void FileSystemEventCacher::Forget() {
  const std::lock_guard guard(lock);
  while (!files.empty()) Remove(files.front());
  // Also sets the count back to zero; without that, the next event would not be the first of its
  // file and the file would not be listed.
  ChooseNewFile();
}

// Takes the name by value, because callers pass files.front(), and erasing would change that
// string before the file is removed. Callers hold the lock.
void FileSystemEventCacher::Remove(std::string file) {
  std::erase(files, file);
  Files::Remove(file);
}

}  // namespace SDK
