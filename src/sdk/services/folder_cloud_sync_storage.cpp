/*
 * Keeps saved games as files in the signed-in account's folder, with a line of JSON metadata
 * before the text. Each operation on a key gets its path from PathOf, which refuses when nobody is
 * signed in or the key is unfit, and reports through its callback before it returns. Saving and
 * updating metadata both read the old file first and end in Commit, which writes the whole file
 * anew.
 */
#include "sdk/services/folder_cloud_sync_storage.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <optional>

#include "engine/core/clock.h"
#include "engine/data/register.h"
#include "engine/storage/files.h"
#include "sdk/core/device_utils.h"
#include "sdk/core/sdk_log.h"
#include "sdk/services/google_play_games_controller.h"

namespace SDK {
namespace {

using Code = CloudStorageErrorCode;
namespace fs = std::filesystem;

/// As its owner calls it.
std::string DeviceName() {
  char name[64] = {};
  // One byte less than the buffer is offered, so the last stays zero and ends even a name that was
  // cut off.
  return ::gethostname(name, sizeof name - 1) == 0 && *name ? name : DeviceUtils::DeviceModel();
}

struct Entry {
  std::string value;
  CloudMetadata from;
};

/// Empty where there is none, nothing where it can't be read now. A broken first line costs only that line.
std::optional<Entry> Read(const std::string& path) {
  const auto text = Engine::Files::ReadOutside(path);
  std::error_code error;
  // SaveToCloud relies on this difference: it may write where no file is, but must not replace a
  // file whose writer it can't learn.
  if (!text) return fs::exists(path, error) || error ? std::nullopt : std::optional<Entry>(Entry());
  // For "{}\nabc" the end is 2, the metadata is "{}" and the value "abc". Without a newline the
  // end is the text's size, so all of it is metadata and the value is empty.
  const std::size_t end = std::min(text->find('\n'), text->size());
  const std::string_view about = std::string_view(*text).substr(0, end);
  Entry entry{text->substr(std::min(end + 1, text->size())), {}};
  std::string problem;
  if (!about.empty() && !Engine::FromJsonText(about, entry.from, &problem)) {
    SDKLog::Warning("Nobody knows who saved " + path + ": " + problem, "LoadFromCloud");
    entry.from = {};
  }
  return entry;
}

const CloudStorageError Unreadable{Code::ServiceUnavailable, "The saved game can't be read now", ""};

}  // namespace

RECORD(CloudMetadata)

void FolderCloudSyncStorage::Authenticate(Done done) {
  // Capturing `done` by reference works because AuthenticateSilently calls back before it returns.
  GooglePlayGamesController::AuthenticateSilently([&](bool success) {
    done(success, success ? CloudStorageError()
                          : CloudStorageError{Code::AccountUnavailable, "Google Play Games authentication failed.",
                                              "AuthenticationFailed"});
  });
}

std::string FolderCloudSyncStorage::PathOf(const std::string& key, CloudStorageError& error) {
  if (!GooglePlayGamesController::IsAuthenticated()) {
    error = {Code::NotInitialized, "Cloud storage is not initialized", ""};
    return {};
  }
  if (!Engine::Files::IsName(key) || key.find('/') != std::string::npos) {
    error = {Code::InvalidParameter, "\"" + key + "\" is no name for a saved game", ""};
    return {};
  }
  return GooglePlayGamesController::Folder() + key + ".saved";
}

void FolderCloudSyncStorage::LoadFromCloud(const std::string& key, Loaded loaded) {
  CloudStorageError error;
  const std::string path = PathOf(key, error);
  if (path.empty()) return loaded({}, {}, error);
  const auto entry = Read(path);
  if (!entry) return loaded({}, {}, Unreadable);
  // A missing file and one without a value look the same to the caller: an empty value with
  // "EmptyData" and the code None.
  if (entry->value.empty()) error = {Code::None, "No data found", "EmptyData"};
  loaded(entry->value, entry->from, error);
}

void FolderCloudSyncStorage::SaveToCloud(const std::string& key, const std::string& value, bool shouldCheckDeviceId,
                                         Done done) {
  CloudStorageError error;
  const std::string path = PathOf(key, error);
  if (path.empty()) return done(false, error);
  const auto old = Read(path);
  if (!old) return done(false, Unreadable);
  const std::string& writer = old->from.DeviceId;
  // The check passes when there is no file yet, when the metadata names no device, or when this
  // device wrote last.
  if (shouldCheckDeviceId && !writer.empty() && writer != DeviceUtils::DeviceUniqueIdentifier())
    return done(false, {Code::DeviceIdMismatch, "The saved game belongs to another device", ""});
  Commit(path, value, done);
}

void FolderCloudSyncStorage::Commit(const std::string& path, const std::string& value, const Done& done) const {
  const CloudMetadata about{static_cast<double>(Engine::Clock::UtcNow().UnixSeconds()) * 1000,
                            DeviceUtils::DeviceUniqueIdentifier(), DeviceName(), userIdentifier};
  // Read splits at the first newline, so the metadata must stay on one line, while the value may
  // hold newlines of its own.
  if (Engine::Files::WriteOutside(path, Engine::ToJsonText(about) + '\n' + value)) return done(true, {});
  done(false, {Code::CloudStorageFull, "Failed to save game data", ""});
}

void FolderCloudSyncStorage::DeleteFromCloud(const std::string& key, Done done) {
  CloudStorageError error;
  const std::string path = PathOf(key, error);
  if (path.empty()) return done(false, error);
  std::error_code problem;
  // Removing a file that isn't there sets no error, so deleting twice succeeds both times.
  fs::remove(path, problem);
  if (problem) error = {Code::ServiceUnavailable, "The saved game can't be removed: " + problem.message(), ""};
  done(!problem, error);
}

void FolderCloudSyncStorage::UpdateMetaData(const std::string& key, Done done) {
  CloudStorageError error;
  const std::string path = PathOf(key, error);
  if (path.empty()) return done(false, error);
  const auto entry = Read(path);
  if (!entry) return done(false, Unreadable);
  if (entry->value.empty()) return done(false, {Code::None, "No data found to update metadata", "EmptyData"});
  // Writes the same value with a new time and this device as its writer, so a later checked save
  // from the former device is refused.
  Commit(path, entry->value, done);
}

}  // namespace SDK
