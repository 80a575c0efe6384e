#pragma once

#include "sdk/services/cloud_sync_storage.h"

namespace SDK {

/// Saved games of the player's account, one file for each: its first line says who wrote it, the rest is the text.
class FolderCloudSyncStorage : public ACloudSyncStorage {
 public:
  void Initialize(Done done) override { Authenticate(std::move(done)); }
  void Authenticate(Done done) override;
  void SaveToCloud(const std::string& key, const std::string& value, bool shouldCheckDeviceId, Done done) override;
  void LoadFromCloud(const std::string& key, Loaded loaded) override;
  void DeleteFromCloud(const std::string& key, Done done) override;
  void UpdateMetaData(const std::string& key, Done done) override;

 private:
  /// Empty when there can't be such a file; `error` says why.
  static std::string PathOf(const std::string& key, CloudStorageError& error);
  void Commit(const std::string& path, const std::string& value, const Done& done) const;
};

}  // namespace SDK
