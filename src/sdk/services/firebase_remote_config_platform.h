#pragma once

#include <map>
#include <optional>

#include "sdk/core/remote_config_platform.h"
#include "sdk/core/remote_config_source.h"

namespace SDK {

/// A test that goes on for those who are in it.
struct ABTestConfig;

/// Fills the fields of all remote classes from the values that the service holds for this player.
class FirebaseRemoteConfigPlatform : public RemoteConfigPlatformBase {
 public:
  FirebaseRemoteConfigPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings);
  ~FirebaseRemoteConfigPlatform();

  std::string PlatformID() const override { return "Firebase"; }
  void Initialize(const UnifiedConsentStatus& consent) override;
  void DataSharableChanged(const UnifiedConsentStatus&) override {}
  void SetUserProperty(std::string_view name, std::string_view value) override;
  bool TrySetValueFromRemote(std::string_view key) override;
  void ExecuteFetchProcess(const RemoteConfigFetchRequest& request) override;

 private:
  Engine::Task<> Fetch(RemoteConfigFetchType type);
  bool HandleFetchComplete(RemoteConfigFetchType type, RemoteConfigSource::Outcome outcome);
  void SetValues();
  bool SetValue(std::string_view key, const Engine::Field& field);
  bool SetLongTermValue(std::string_view key, const Engine::Field& field);
  void CheckAndParseLongTermAbConfigs();
  void SetAbTestConfigValuesAndUpdate();
  void UpdateUserAbConfigs(bool checkEnrollAfterLoading);
  std::optional<UserABConfigData> ReadSlot(int slot, bool checkEnrollAfterLoading) const;
  void RemoveEndedTests(const std::vector<int>& seen);
  void UpdateStoreInfo();
  void WarnOfUnknownNames() const;
  const ABTestConfig* FindLongTermTest(int id) const;

  RemoteConfigSource source;
  std::vector<ABTestConfig> longTermAbTestConfigs;
  std::map<std::string_view, std::string> defaults;  // of keys that the service has changed, as JSON
  Engine::Routine fetching;
  bool hasStoreInfo = false;
};

}  // namespace SDK
