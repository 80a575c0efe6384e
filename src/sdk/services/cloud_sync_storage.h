#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <string>

#include "engine/core/event.h"
#include "engine/data/named_enum.h"

namespace SDK {

NAMED_ENUM(CloudStorageErrorCode, None = 0, Generic = 1, NotInitialized = 2, InvalidParameter = 3,
           OperationInProgress = 4, AccountUnavailable = 5, DeviceIdMismatch = 6, NetworkError = 8,
           PermissionDenied = 9, CloudStorageFull = 10, DiskStorageFull = 11, ServiceUnavailable = 12,
           VersionConflict = 13, OperationCancelled = 14, PlatformNotSupported = 15, AuthenticationRequired = 16)

struct CloudStorageError {
  CloudStorageErrorCode ErrorCode = CloudStorageErrorCode::None;
  std::string Message, PlatformErrorCode;
};

/// Who wrote an entry, and when. It stands beside the entry itself.
struct CloudMetadata {
  /// Unix time in milliseconds.
  double Timestamp = 0;
  std::string DeviceId, DeviceName, UserIdentifier;
  BOOST_DESCRIBE_CLASS(CloudMetadata, (), (Timestamp, DeviceId, DeviceName, UserIdentifier), (), ())
};

/// Keeps texts under keys where the player's other devices find them.
class ACloudSyncStorage {
 public:
  using Done = std::function<void(bool success, const CloudStorageError& error)>;
  using Loaded = std::function<void(const std::string& value, const CloudMetadata& from, const CloudStorageError&)>;

  virtual ~ACloudSyncStorage() = default;
  virtual void Initialize(Done done) = 0;
  virtual void Authenticate(Done done) = 0;
  /// `shouldCheckDeviceId`: an entry of another device is left as it is.
  virtual void SaveToCloud(const std::string& key, const std::string& value, bool shouldCheckDeviceId,
                           Done done) = 0;
  /// An empty value without an error: there is nothing.
  virtual void LoadFromCloud(const std::string& key, Loaded loaded) = 0;
  virtual void DeleteFromCloud(const std::string& key, Done done) = 0;
  /// The entry counts as written now, by this device.
  virtual void UpdateMetaData(const std::string& key, Done done) = 0;
  void SetUserIdentifier(std::string to) { userIdentifier = std::move(to); }

 protected:
  std::string userIdentifier;
};

/// Stands where there is no such service, and says so each time.
class DummyCloudSyncStorage : public ACloudSyncStorage {
 public:
  /// There is nothing to start, so that works.
  void Initialize(Done done) override;
  void Authenticate(Done done) override { Refuse("Authenticate", done); }
  void SaveToCloud(const std::string&, const std::string&, bool, Done done) override {
    Refuse("SaveToCloud", done);
  }
  void LoadFromCloud(const std::string&, Loaded loaded) override;
  void DeleteFromCloud(const std::string&, Done done) override { Refuse("DeleteFromCloud", done); }
  void UpdateMetaData(const std::string&, Done done) override { Refuse("UpdateMetaData", done); }

 private:
  static void Refuse(std::string_view operation, const Done& done);
};

}  // namespace SDK
