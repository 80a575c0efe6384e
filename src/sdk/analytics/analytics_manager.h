#pragma once

#include <boost/describe/class.hpp>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/ordered_map.h"
#include "sdk/analytics/analytics_platform.h"
#include "sdk/core/manager_base.h"

namespace SDK {

struct AnalyticsManagerSaveData {
  static inline Engine::OrderedMap<std::string, std::string> customUserProperties;
  BOOST_DESCRIBE_CLASS(AnalyticsManagerSaveData, (), (customUserProperties), (), ())
};

/// Hands every event to every analytics service that is built in. They start at different times, and none before
/// the player has agreed: what is told earlier waits for each of them. Who declines is told of nothing at all.
class AnalyticsManager : public ManagerBase {
 public:
  static constexpr std::size_t MaxRecordCount = 8192;

  AnalyticsManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  /// Kept, and told again to each service when it has started.
  void SetUserProperty(std::string_view name, std::string_view value);
  bool TryGetUserProperty(std::string_view name, std::string& value) const;
  void RemoveUserProperty(std::string_view name);
  void SetUserId(const std::string& id);

  void LogGenericEvent(std::string_view key);
  void LogGenericEventWithValue(std::string_view key, float value, AnalyticPlatform only,
                                const AnalyticsParameters& parameters = {});
  void LogGenericEventWithParams(std::string_view key, const AnalyticsParameters& parameters);
  void LogLevelEvent(int levelProgressIndex, std::string_view levelId, std::string_view levelSessionId,
                     LevelStatus status, float time = 0, const AnalyticsParameters& parameters = {});
  /// Any other event, by the service's own function:
  ///   analytics->Log(&AnalyticsPlatformBase::LogPurchaseEvent, purchase);
  template <class... Parameters, class... Args>
  void Log(void (AnalyticsPlatformBase::*operation)(Parameters...), const Args&... args) {
    ForEach([operation, args...](AnalyticsPlatformBase& platform) { (platform.*operation)(args...); });
  }
  /// To one service only.
  void LogGenericEvent(std::string_view key, AnalyticPlatform only);

  /// The name of each service, and how it calls this player.
  std::vector<std::pair<std::string, std::string>> GetUserIdsEachPlatform() const;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnDataSharableChanged(const UnifiedConsentStatus& consent) override;
  void ApplicationPauseChanged(bool paused, bool fromSdk) override;

 private:
  using Call = std::function<void(AnalyticsPlatformBase&)>;
  struct Service {
    std::unique_ptr<AnalyticsPlatformBase> platform;
    std::deque<Call> waiting;
    bool isStarting = false;
  };

  void AddPlatform(std::unique_ptr<AnalyticsPlatformBase> platform);
  void ForEach(const Call& call);
  void Tell(Service& service, const Call& call);
  void TellOnly(AnalyticPlatform id, const Call& call);
  void OnPlatformStarted(Service& service);
  bool IsDeclined() const { return isAnswered && !ConsentStatus.dataSharable; }

  std::vector<std::unique_ptr<Service>> services;  // they hear by address
  bool isFirstSession = false, isAnswered = false;
};

}  // namespace SDK
