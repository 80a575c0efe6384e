#pragma once

#include <boost/container/flat_map.hpp>
#include <boost/describe/class.hpp>
#include <cstdint>
#include <functional>
#include <optional>
#include <queue>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/owner.h"
#include "engine/core/task.h"
#include "sdk/core/consent.h"

namespace Engine {
struct Field;
}

namespace SDK {

class MarketingSDK;
struct Settings;

enum class RemoteConfigFetchType { Initial, Refetch, SegmentActivate, SaveRestore, EcpmFetch };

std::string_view NameOf(RemoteConfigFetchType type);

struct RemoteConfigFetchRequest {
  RemoteConfigFetchType FetchType = RemoteConfigFetchType::Initial;
  Engine::Completion<bool> Callback;
  std::string SegmentValue;
};

/// A test that this player takes part in.
struct UserABConfigData {
  std::string remoteConfigSource;
  bool isForNewUser = false;
  std::int64_t testId = 0;
  std::string testName, testVariant, abConfigVersion;
  bool isAbExclusive = false;
  BOOST_DESCRIBE_CLASS(UserABConfigData, (),
                       (remoteConfigSource, isForNewUser, testId, testName, testVariant, abConfigVersion,
                        isAbExclusive),
                       (), ())
};

enum class StoreInfoSource { Firebase, Orvelle };

/// A source of remote values. It fetches one request at a time, in the order in which they were asked for, and
/// answers each exactly once with `OnFetchProcessCompleted`.
class RemoteConfigPlatformBase : public Engine::Owner {
 public:
  RemoteConfigPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings);
  virtual ~RemoteConfigPlatformBase() = default;

  bool IsInitialized = false;
  bool IsRemoteFetched = false;
  /// The loading screen has finished: what arrives now no longer changes the running game by itself.
  bool IsLoadingCompleted = false;
  std::vector<UserABConfigData> UserAbConfigDataList;
  /// Every static member of every remote class, by its name, which is its key.
  boost::container::flat_map<std::string_view, const Engine::Field*> PublicStaticFieldInfos;

  Engine::Event<> OnInitializeFinished;
  /// Whether the loading screen still shows, seconds that the fetch took, seconds since the start.
  Engine::Event<bool, float, float> OnFetchCompleted;
  Engine::Event<bool, float> OnRefetchCompleted;
  Engine::Event<bool, std::string> OnSegmentedFetchCompleted;
  Engine::Event<bool> OnRestoredSaveFetchCompleted;
  Engine::Event<bool> OnEcpmFetchCompleted;
  Engine::Event<> OnUserABDataUpdated;
  /// The catalogue as text, a version, who sent it.
  Engine::Event<std::string, std::string, StoreInfoSource> OnStoreInfoUpdated;

  virtual std::string PlatformID() const = 0;
  virtual void Initialize(const UnifiedConsentStatus& consent) = 0;
  virtual void DataSharableChanged(const UnifiedConsentStatus& consent) = 0;
  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  /// Takes the fetched value of one key over into its field.
  virtual bool TrySetValueFromRemote(std::string_view key) = 0;
  virtual void ExecuteFetchProcess(const RemoteConfigFetchRequest& request) = 0;

  void StartFetch();
  void StartRefetch(Engine::Completion<bool> callback);
  void StartSegmentedRemoteFetch(std::string segment, Engine::Completion<bool> callback);
  void StartEcpmRemoteFetch(Engine::Completion<bool> callback);
  void StartRestoredSaveFetch(Engine::Completion<bool> callback);
  void SetLoadingCompleted() { IsLoadingCompleted = true; }

 protected:
  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;

  void InitializeFinished();
  void OnFetchProcessCompleted(bool success);
  void UserABDataUpdated() { OnUserABDataUpdated(); }
  void StoreInfoUpdated(const std::string& info, const std::string& version, StoreInfoSource source);

 private:
  void EnqueueFetch(RemoteConfigFetchRequest request);
  void ProcessNextFetch();

  std::queue<RemoteConfigFetchRequest> fetchQueue;
  std::optional<RemoteConfigFetchRequest> currentFetch;
  double appOpenTime, fetchStartTime = 0;
};

}  // namespace SDK
