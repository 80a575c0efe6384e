/*
 * Stands between the game and the platform that fetches remote values. The constructor creates the
 * platform and passes its events on as the manager's own; calls go the other way, to the
 * platform's fetch queue or straight to its methods. Keys are looked up in the platform's table of
 * fields, so setting a value writes to a static member of a remote class. User properties are
 * saved here as well as handed to the platform.
 */
#include "sdk/core/remote_config_manager.h"

#include "engine/core/log.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager_save_data.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"

namespace SDK {
namespace {

using Engine::Format;
using SaveData = RemoteConfigManagerSaveData;

const ManagerOf<RemoteConfigManager> manager(ManagerSlot::RemoteConfig);

}  // namespace

RemoteConfigManager* MarketingSDK::RemoteConfig() { return Find<RemoteConfigManager>(); }

RemoteConfigManager::RemoteConfigManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings),
      platform(ServiceModule<RemoteConfigPlatformBase>::Find()->Create(monoHandler, settings)) {
  // OnEcpmFetchCompleted is not among the events passed on, so the callback given to StartFetch is
  // how a user of the manager learns of that fetch.
  Listen(platform->OnFetchCompleted,
         [this](bool loading, float took, float since) { OnRemoteFetched(loading, took, since); });
  Listen(platform->OnRefetchCompleted, [this](bool success, float took) { OnRefetchCompleted(success, took); });
  // A failed segment fetch is only logged here, because the manager's event carries just the
  // segment and has no room for a failure. The callback of the request hears of both.
  Listen(platform->OnSegmentedFetchCompleted, [this](bool success, const std::string& segment) {
    SDKLog::Info(Format("Remote config segment activate completed. Success: {0}, Segment: {1}", success, segment));
    if (success) OnSegmentedFetchCompleted(segment);
  });
  Listen(platform->OnRestoredSaveFetchCompleted, [this](bool success) { OnRestoredSaveFetchCompleted(success); });
  Listen(platform->OnUserABDataUpdated, [this] { OnUserABDataUpdated(); });
  Listen(platform->OnStoreInfoUpdated,
         [this](const std::string& info, const std::string& version, StoreInfoSource source) {
           OnStoreInfoUpdated(info, version, source);
         });
}

void RemoteConfigManager::Initialize(const UnifiedConsentStatus& consent, bool, Engine::DateTime) {
  SDKLog::Info("Initializing Remote Config Manager.", "Initialize");
  platform->Initialize(consent);
}

void RemoteConfigManager::StartFetch(RemoteConfigFetchType type, Engine::Completion<bool> callback,
                                     std::string segment) {
  switch (type) {
    case RemoteConfigFetchType::Initial:
      return platform->StartFetch();
    case RemoteConfigFetchType::Refetch:
      return platform->StartRefetch(std::move(callback));
    case RemoteConfigFetchType::SegmentActivate:
      return platform->StartSegmentedRemoteFetch(std::move(segment), std::move(callback));
    case RemoteConfigFetchType::SaveRestore:
      return platform->StartRestoredSaveFetch(std::move(callback));
    case RemoteConfigFetchType::EcpmFetch:
      return platform->StartEcpmRemoteFetch(std::move(callback));
  }
}

bool RemoteConfigManager::TrySetValueFromRemote(std::string_view key) {
  // Needs the end of an Initial or SaveRestore fetch, successful or not, as the other types don't
  // set IsRemoteFetched. An empty key is refused too.
  if (IsRemoteFetched() && !key.empty()) return platform->TrySetValueFromRemote(key);
  SDKLog::Error("To set values, remote config must be fetched.", "TrySetValueFromRemote");
  return false;
}

const Engine::Field* RemoteConfigManager::FindKey(std::string_view key) const {
  const auto found = platform->PublicStaticFieldInfos.find(key);
  if (found != platform->PublicStaticFieldInfos.end()) return found->second;
  SDKLog::Error(Format("Given key couldn't be found. Key: {0}", key), "FindKey");
  return nullptr;
}

bool RemoteConfigManager::TrySetValue(std::string_view key, std::string_view text) {
  // FindKey logs an unknown key itself, so only a text that the field doesn't accept is logged
  // below.
  const Engine::Field* field = FindKey(key);
  std::string error;
  if (field && field->SetText(text, &error)) return true;
  if (field) SDKLog::Error(Format("Failed to set value - key : {0}\nException: {1}", key, error), "TrySetValue");
  return false;
}

void RemoteConfigManager::SetUserProperty(std::string_view name, std::string_view value) {
  // Kept and saved before the platform hears of it; TryGetUserProperty answers from this saved map
  // without asking the platform.
  SaveData::userProperties.Set(name, std::string(value));
  SaveManager::SaveField(&SaveData::userProperties);
  platform->SetUserProperty(name, value);
}

bool RemoteConfigManager::TryGetUserProperty(std::string_view name, std::string& value) const {
  const std::string* found = SaveData::userProperties.Find(name);
  if (found) value = *found;
  return found;
}

void RemoteConfigManager::SetLoadingCompleted() {
  // Makes a repeated call do nothing. The flag is set before the event, so listeners already find
  // loading completed.
  if (platform->IsLoadingCompleted) return;
  platform->SetLoadingCompleted();
  OnLoadingCompleted();
}

}  // namespace SDK
