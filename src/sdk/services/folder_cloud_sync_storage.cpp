#include "sdk/services/folder_cloud_sync_storage.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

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
  return ::gethostname(name, sizeof name - 1) == 0 && *name ? name : DeviceUtils::DeviceModel();
}

struct Entry {
  std::string value;
  CloudMetadata from;
};

/// What can't be read of the first line costs only that line.
Entry Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  Entry entry;
  std::string about;
  std::getline(file, about);
  std::string problem;
  if (!about.empty() && !Engine::FromJsonText(about, entry.from, &problem)) {
    SDKLog::Warning("Nobody knows who saved " + path + ": " + problem, "LoadFromCloud");
    entry.from = {};
  }
  std::ostringstream rest;
  rest << file.rdbuf();
  entry.value = rest.str();
  return entry;
}

}  // namespace

RECORD(CloudMetadata)

void FolderCloudSyncStorage::Authenticate(Done done) {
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
  const Entry entry = Read(path);
  if (entry.value.empty()) error = {Code::None, "No data found", "EmptyData"};
  loaded(entry.value, entry.from, error);
}

void FolderCloudSyncStorage::SaveToCloud(const std::string& key, const std::string& value, bool shouldCheckDeviceId,
                                         Done done) {
  CloudStorageError error;
  const std::string path = PathOf(key, error);
  if (path.empty()) return done(false, error);
  const std::string writer = Read(path).from.DeviceId;
  if (shouldCheckDeviceId && !writer.empty() && writer != DeviceUtils::DeviceUniqueIdentifier())
    return done(false, {Code::DeviceIdMismatch, "The saved game belongs to another device", ""});
  Commit(path, value, done);
}

/// The old entry or the new one, never a part.
void FolderCloudSyncStorage::Commit(const std::string& path, const std::string& value, const Done& done) const {
  const CloudMetadata about{static_cast<double>(Engine::Clock::UtcNow().UnixSeconds()) * 1000,
                            DeviceUtils::DeviceUniqueIdentifier(), DeviceName(), userIdentifier};
  const std::string beside = path + ".new";
  std::ofstream file(beside, std::ios::binary);
  file << Engine::ToJsonText(about) << '\n' << value << std::flush;
  std::error_code error;
  if (file) fs::rename(beside, path, error);
  if (file && !error) return done(true, {});
  fs::remove(beside, error);
  done(false, {Code::CloudStorageFull, "Failed to save game data", ""});
}

void FolderCloudSyncStorage::DeleteFromCloud(const std::string& key, Done done) {
  CloudStorageError error;
  const std::string path = PathOf(key, error);
  if (path.empty()) return done(false, error);
  std::error_code ignored;
  fs::remove(path, ignored);
  done(true, {});
}

void FolderCloudSyncStorage::UpdateMetaData(const std::string& key, Done done) {
  CloudStorageError error;
  const std::string path = PathOf(key, error);
  if (path.empty()) return done(false, error);
  const std::string value = Read(path).value;
  if (value.empty()) return done(false, {Code::None, "No data found to update metadata", "EmptyData"});
  Commit(path, value, done);
}

}  // namespace SDK
