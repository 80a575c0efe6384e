#include "sdk/analytics/analytics_manager.h"

#include "engine/core/log.h"
#include "engine/storage/preferences.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {

using Engine::Format;

const ManagerOf<AnalyticsManager> manager(ManagerSlot::Analytics);

std::string PropertyKey(std::string_view name) { return "UserProperty_" + std::string(name); }

std::string ToText(const AnalyticsParameters& parameters) {
  std::string text;
  for (const auto& [name, value] : parameters) {
    if (!text.empty()) text += ", ";
    text += name + " " + std::visit([](const auto& v) { return Engine::ToText(v); }, value);
  }
  return text;
}

}  // namespace

AnalyticsManager* MarketingSDK::Analytics() { return Find<AnalyticsManager>(); }

AnalyticsManager::AnalyticsManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  IsDummy = true;
  InitializeTime = ManagerInitializeTime::ConsentResult;
}

void AnalyticsManager::SetUserProperty(std::string_view name, std::string_view value) {
  if (Engine::Preferences::GetString(PropertyKey(name)) == value) return;
  Engine::Preferences::SetString(PropertyKey(name), value);
  SDKLog::Debug(Format("Dummy SetUserProperty triggered with {0}, {1} params.", name, value));
}

bool AnalyticsManager::TryGetUserProperty(std::string_view name, std::string& value) const {
  if (!Engine::Preferences::Has(PropertyKey(name))) return false;
  value = Engine::Preferences::GetString(PropertyKey(name));
  return true;
}

void AnalyticsManager::LogGenericEvent(std::string_view key) {
  SDKLog::Debug(Format("Dummy LogGenericEvent triggered with {0} params.", key));
}

void AnalyticsManager::LogGenericEventWithParams(std::string_view key, const AnalyticsParameters& parameters) {
  SDKLog::Debug(Format("Dummy LogGenericEventWithParams triggered with {0}, {1} params.", key, ToText(parameters)));
}

void AnalyticsManager::LogLevelEvent(int levelProgressIndex, std::string_view levelId,
                                     std::string_view levelSessionId, LevelStatus status, float time,
                                     const AnalyticsParameters& parameters) {
  SDKLog::Debug(Format("Dummy LogLevelEvent triggered with {0}, {1}, {2}, {3}, {4}, {5} params.",
                       levelProgressIndex, levelId, levelSessionId, static_cast<int>(status), time,
                       ToText(parameters)));
  SetUserProperty("level", Engine::ToText(levelProgressIndex));
}

}  // namespace SDK
