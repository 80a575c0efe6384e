/*
 * Turns each logged event into a call on a platform and offers it to the services when AfterSaving
 * runs it. Tell then decides for each service: the call is dropped if the player has declined,
 * made if the service is ready, and otherwise queued. Consent comes in through Initialize and
 * OnDataSharableChanged and starts the services; OnPlatformStarted empties a service's queue when
 * it reports back. User properties go another way: they are saved, told directly, and repeated
 * when a service starts.
 */
#include "sdk/analytics/analytics_manager.h"

#include "engine/core/log.h"
#include "engine/data/register.h"
#include "sdk/core/after_saving.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/time_helper.h"

namespace SDK {

using Engine::Format;
using Engine::NameOf;
using Save = AnalyticsManagerSaveData;

SAVED_CLASS(AnalyticsManagerSaveData)

namespace {
const ManagerOf<AnalyticsManager> manager(ManagerSlot::Analytics);
}

AnalyticsManager* MarketingSDK::Analytics() { return Find<AnalyticsManager>(); }

std::string ToText(const AnalyticsValue& value) {
  // The Engine:: is needed: a plain ToText would find this very function, turn the value back into
  // a variant and call itself without end.
  return std::visit([](const auto& v) { return Engine::ToText(v); }, value);
}

AnalyticsManager::AnalyticsManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  InitializeTime = ManagerInitializeTime::ConsentResult;
  for (const auto* module : ServiceModule<AnalyticsPlatformBase>::Installed()) {
    SDKLog::Info(Format("Creating analytics platform with name {0}.", module->ClassName), ".ctor");
    AddPlatform(module->Create(monoHandler, settings));
  }
  IsDummy = services.empty();
}

void AnalyticsManager::AddPlatform(std::unique_ptr<AnalyticsPlatformBase> platform) {
  // The listener below keeps this reference, so each Service has its own allocation; stored
  // directly in the vector, it would move when the vector grows.
  Service& service = *services.emplace_back(std::make_unique<Service>());
  service.platform = std::move(platform);
  // Listening begins before anyone can call Initialize, because a platform may report that it is
  // finished from within that call.
  Listen(service.platform->OnInitializeFinished, [this, &service] { OnPlatformStarted(service); });
}

// Their life

void AnalyticsManager::Initialize(const UnifiedConsentStatus& consent, bool firstSession, Engine::DateTime) {
  isFirstSession = firstSession;
  // Must be set before the next call, which returns at once while there is no answer.
  isAnswered = true;
  OnDataSharableChanged(consent);
}

void AnalyticsManager::OnDataSharableChanged(const UnifiedConsentStatus& consent) {
  if (!isAnswered) return;
  for (const auto& service : services) {
    // A service is initialized once at most, since isStarting is never reset. Later changes of
    // consent, in either direction, reach it through DataSharableChanged instead.
    if (service->isStarting)
      service->platform->DataSharableChanged(consent);
    else if (consent.dataSharable && !std::exchange(service->isStarting, true))
      service->platform->Initialize(consent);
    // What was queued before the answer is thrown away on a refusal, so agreeing later doesn't
    // send it after all.
    if (!consent.dataSharable) service->waiting.clear();
  }
}

void AnalyticsManager::ApplicationPauseChanged(bool paused, bool) {
  for (const auto& service : services)
    if (service->isStarting) service->platform->ApplicationPauseChanged(paused);
}

void AnalyticsManager::OnPlatformStarted(Service& service) {
  AnalyticsPlatformBase& platform = *service.platform;
  SDKLog::Info(Format("Applying cached data to analytics platform: {0} with {1} records.",
                      NameOf(platform.PlatformID()), service.waiting.size()),
               "Flush");
  while (!service.waiting.empty()) {
    // Taken out of the queue before it runs, so the call stays whole even if it leads to a change
    // of consent that clears the queue.
    const Call call = std::move(service.waiting.front());
    service.waiting.pop_front();
    call(platform);
  }
  // Comes after the queued records, and once for each service, as each has its own start.
  if (isFirstSession) {
    platform.LogGenericEvent("FirstSession");
    platform.SetUserProperty("FirstSessionTime", Engine::ToText(TimeHelper::GetUtcNowUnixSeconds()));
  }
  // A copy, so that a property set while a platform is being told can't disturb the loop.
  const auto properties = Save::customUserProperties;
  for (const auto& [name, value] : properties) platform.SetUserProperty(name, value);
}

// Events

void AnalyticsManager::Tell(Service& service, const Call& call) {
  // Before the player has answered, IsDeclined is false, so early events get as far as the queue.
  if (IsDeclined()) return;
  if (service.platform->IsInitialized) return call(*service.platform);
  // The limit is for each service. With 8191 waiting one more still fits; after that the newest
  // are dropped and the oldest kept.
  if (service.waiting.size() < MaxRecordCount) return service.waiting.push_back(call);
  SDKLog::Info(Format("Max record count reached at {0}, discarding analytic event.", service.waiting.size()),
               "Enqueue");
}

void AnalyticsManager::ForEach(const Call& call) {
  // The call is captured by value because the caller's may be gone by then. Consent and readiness
  // are judged when this runs, not when the event was logged.
  AfterSaving([this, call] {
    for (const auto& service : services) Tell(*service, call);
  });
}

void AnalyticsManager::TellOnly(AnalyticPlatform id, const Call& call) {
  AfterSaving([this, id, call] {
    // Stops at the first service with this id; if none is built in, nothing is sent.
    for (const auto& service : services)
      if (service->platform->PlatformID() == id) return Tell(*service, call);
  });
}

void AnalyticsManager::LogGenericEvent(std::string_view key) {
  SDKLog::Info(Format("Sending generic log event with key '{0}'", key), "LogGenericEvent");
  Log(&AnalyticsPlatformBase::LogGenericEvent, std::string(key));
}

void AnalyticsManager::LogGenericEventWithParams(std::string_view key, const AnalyticsParameters& parameters) {
  SDKLog::Info(Format("Sending generic parametered log event with key '{0}'", key), "LogGenericEventWithParams");
  Log(&AnalyticsPlatformBase::LogGenericEventWithParams, std::string(key), parameters);
}

void AnalyticsManager::LogLevelEvent(int levelProgressIndex, std::string_view levelId,
                                     std::string_view levelSessionId, LevelStatus status, float time,
                                     const AnalyticsParameters& parameters) {
  SDKLog::Info(Format("Sending level event {0} of level {1}", NameOf(status), levelProgressIndex), "LogLevelEvent");
  const LevelProgress level{levelProgressIndex, std::string(levelId), std::string(levelSessionId), status, time,
                            parameters};
  // The property travels with the event, so a queued level sets it in the right order. It goes
  // straight to the platform and not into customUserProperties, so it isn't repeated at the next
  // start.
  ForEach([level](AnalyticsPlatformBase& platform) {
    platform.LogLevelEvent(level);
    platform.SetUserProperty("level", Engine::ToText(level.LevelProgressIndex));
  });
}

void AnalyticsManager::LogGenericEvent(std::string_view key, AnalyticPlatform only) {
  SDKLog::Info(Format("Sending generic {0} log event with key '{1}'", NameOf(only), key), "LogGenericEvent");
  TellOnly(only, [key = std::string(key)](AnalyticsPlatformBase& platform) { platform.LogGenericEvent(key); });
}

void AnalyticsManager::LogGenericEventWithValue(std::string_view key, float value, AnalyticPlatform only,
                                                const AnalyticsParameters& parameters) {
  SDKLog::Info(Format("Sending generic valued {0} log event with key '{1}'", NameOf(only), key),
               "LogGenericEventWithValue");
  TellOnly(only, [key = std::string(key), value, parameters](AnalyticsPlatformBase& platform) {
    platform.LogGenericEventWithValue(key, value, parameters);
  });
}

// The player

void AnalyticsManager::SetUserId(const std::string& id) {
  for (const auto& service : services) service->platform->SetUserId(id);
}

void AnalyticsManager::SetUserProperty(std::string_view name, std::string_view value) {
  // An unchanged value costs neither a save nor a message to the services.
  if (const std::string* known = Save::customUserProperties.Find(name); known && *known == value) return;
  SDKLog::Info(Format("Setting user property with name-value '{0}' : '{1}' ", name, value), "SetUserProperty");
  Save::customUserProperties[name] = value;
  SaveManager::SaveClass<Save>();
  // Saving comes before this check, so a value set after a refusal is still there for a service
  // that starts later.
  if (IsDeclined()) return;
  for (const auto& service : services) service->platform->SetUserProperty(std::string(name), std::string(value));
}

bool AnalyticsManager::TryGetUserProperty(std::string_view name, std::string& value) const {
  const std::string* found = Save::customUserProperties.Find(name);
  if (found) value = *found;
  return found;
}

void AnalyticsManager::RemoveUserProperty(std::string_view name) {
  std::string* found = Save::customUserProperties.Find(name);
  if (!found) return;
  // The name stays with an empty value: TryGetUserProperty still finds it, and a service that
  // starts later is told the empty text.
  found->clear();
  SaveManager::SaveClass<Save>();
}

std::vector<std::pair<std::string, std::string>> AnalyticsManager::GetUserIdsEachPlatform() const {
  std::vector<std::pair<std::string, std::string>> ids;
  for (const auto& service : services)
    ids.emplace_back(NameOf(service->platform->PlatformID()), service->platform->UserId());
  return ids;
}

}  // namespace SDK
