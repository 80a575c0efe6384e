#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "sdk/core/manager_base.h"

namespace SDK {

enum class LevelStatus { Fail, Success, Start, Skip, Retry, Halt };

using AnalyticsValue = std::variant<bool, std::int64_t, double, std::string>;
/// In the order in which they are sent.
using AnalyticsParameters = std::vector<std::pair<std::string, AnalyticsValue>>;

/// Sends events to every analytics service that is built in; there is none yet, so they end in the log.
class AnalyticsManager : public ManagerBase {
 public:
  AnalyticsManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  void SetUserProperty(std::string_view name, std::string_view value);
  bool TryGetUserProperty(std::string_view name, std::string& value) const;
  void LogGenericEvent(std::string_view key);
  void LogGenericEventWithParams(std::string_view key, const AnalyticsParameters& parameters);
  void LogLevelEvent(int levelProgressIndex, std::string_view levelId, std::string_view levelSessionId,
                     LevelStatus status, float time = 0, const AnalyticsParameters& parameters = {});
};

}  // namespace SDK
