#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/task.h"
#include "engine/data/record.h"
#include "sdk/core/manager_base.h"
#include "sdk/core/remote_config_platform.h"

namespace SDK {

/// Sets the static members of all remote classes (`REMOTE_CLASS` in their .cpp) from outside: the member's name is
/// the key, its first value the default. The values stand when the loading screen ends; what a later fetch brings
/// is taken over key by key, with `TrySetValueFromRemote`.
class RemoteConfigManager : public ManagerBase {
 public:
  RemoteConfigManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  /// A fetch has ended, whatever came of it.
  bool IsRemoteFetched() const { return platform->IsRemoteFetched; }
  bool IsLoadingCompleted() const { return platform->IsLoadingCompleted; }
  const std::vector<UserABConfigData>& UserAbConfigDataList() const { return platform->UserAbConfigDataList; }

  /// The callback hears whether it succeeded. A segment belongs to the type `SegmentActivate`.
  void StartFetch(RemoteConfigFetchType type, Engine::Completion<bool> callback = {}, std::string segment = {});
  bool TrySetValueFromRemote(std::string_view key);
  /// From a text, as the service would send it.
  bool TrySetValue(std::string_view key, std::string_view text);
  /// What the field of that key holds now; `value` stays as it is when there is none, or one of another kind.
  template <class T>
  bool TryGetValue(std::string_view key, T& value) const {
    const Engine::Field* field = FindKey(key);
    return field && Engine::FromJsonText(Engine::WriteValueText(*field->type, field->fixed, 0), value);
  }

  /// By such properties of the player the service chooses what it sends.
  void SetUserProperty(std::string_view name, std::string_view value);
  bool TryGetUserProperty(std::string_view name, std::string& value) const;

  /// The game's loading screen has ended: from now on fetches leave the running game alone.
  void SetLoadingCompleted();

  /// The first fetch has ended: whether the loading screen still shows, seconds of the fetch, seconds since the
  /// start.
  Engine::Event<bool, float, float> OnRemoteFetched;
  Engine::Event<> OnLoadingCompleted;
  Engine::Event<bool, float> OnRefetchCompleted;
  /// The segment that values were fetched for.
  Engine::Event<std::string> OnSegmentedFetchCompleted;
  Engine::Event<bool> OnRestoredSaveFetchCompleted;
  Engine::Event<> OnUserABDataUpdated;
  Engine::Event<std::string, std::string, StoreInfoSource> OnStoreInfoUpdated;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override {
    platform->DataSharableChanged(consent);
  }

 private:
  const Engine::Field* FindKey(std::string_view key) const;

  std::unique_ptr<RemoteConfigPlatformBase> platform;
};

}  // namespace SDK
