#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "sdk/services/cloud_sync_storage.h"

namespace SDK {

enum class CloudOperationType { Initialize, Load, Save, Delete, UpdateMetadata };

struct CloudOperationEventArgs {
  CloudOperationType OperationType;
  bool Success = false;
  CloudStorageErrorCode ErrorCode = CloudStorageErrorCode::None;
  std::string Key;
};

/// The one way to what is saved for the player's other devices. Every call is answered; what is asked while it
/// starts is done afterwards. Without such a service each answer is `PlatformNotSupported`.
class CloudSyncStorageController {
 public:
  using Done = std::function<void(bool success, CloudStorageErrorCode code)>;
  using Loaded =
      std::function<void(const std::string& value, const CloudMetadata& from, CloudStorageErrorCode code)>;

  static void Initialize(Done done = {});
  static void Authenticate(Done done = {});
  static void SaveToCloud(const std::string& key, const std::string& value, bool shouldCheckDeviceId,
                          Done done = {});
  static void LoadFromCloud(const std::string& key, Loaded loaded);
  static void DeleteFromCloud(const std::string& key, Done done = {});
  static void UpdateMetadata(const std::string& key, Done done = {});
  static void Dispose();
  static bool IsAuthenticated();

  static std::string GetUserFriendlyErrorMessage(CloudStorageErrorCode code);
  static bool IsAccountError(CloudStorageErrorCode code);
  static bool IsNetworkError(CloudStorageErrorCode code);

  /// Whoever builds a service in makes its storage here. Without one it is the folder that the player's devices
  /// share.
  static inline std::function<std::unique_ptr<ACloudSyncStorage>()> MakeStorage;

  static inline Engine::Event<> OnAuthenticated;
  static inline Engine::Event<CloudOperationEventArgs> OnCloudOperation;
};

}  // namespace SDK
