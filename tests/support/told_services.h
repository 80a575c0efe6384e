/*
 * Puts test services in the place of real analytics and attribution, and records what the SDK
 * tells them. All of them append to the one list told, so a test can check the order between
 * services as well as the words. A test lets the SDK build them, calls Start on the ones it wants
 * running, and collects the lines with TakeTold.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "sdk/analytics/analytics_platform.h"
#include "sdk/analytics/app_tracking_platform.h"
#include "sdk/core/service_module.h"

namespace SDK {

/// What the services below were told since the last time, in order: "Firebase level_up".
inline std::vector<std::string> told;
// Hands the lines over and leaves the list empty, so no line is seen twice.
inline std::vector<std::string> TakeTold() { return std::exchange(told, {}); }

/// Two services that start when the test says so, and note what they are told.
template <AnalyticPlatform Id>
struct Service : AnalyticsPlatformBase {
  // Each Id has its own pointer, so the two services do not overwrite each other's. The newest
  // instance wins, which lets a test reach the service of the SDK it has just built.
  static inline Service* current = nullptr;

  Service(MarketingSDK& sdk, const SDK::Settings& settings) : AnalyticsPlatformBase(sdk, settings) {
    current = this;
  }
  AnalyticPlatform PlatformID() const override { return Id; }
  // Only notes that it was asked. The SDK hears of the end when the test calls Start, so a test
  // can also look at the time in between.
  void Initialize(const UnifiedConsentStatus&) override { isAsked = true; }
  void Start() { InitializeFinished(); }
  void SetUserId(const std::string& id) override { userId = id; }
  void Note(const std::string& what) { told.push_back(Engine::Format("{0} {1}", Engine::NameOf(Id), what)); }

  void SetUserProperty(const std::string& name, const std::string& value) override {
    // FirstSessionTime stays out of the list, so exact comparisons need not expect it.
    if (name != "FirstSessionTime") Note(name + "=" + value);
  }
  void LogGenericEvent(const std::string& key) override { Note(key); }
  void LogGenericEventWithParams(const std::string& key, const AnalyticsParameters& parameters) override {
    // An event sent with an empty parameter list is marked: key "a" gives "Firebase refuses a",
    // while "a" with n = 1 gives "Firebase a n:1".
    std::string text = parameters.empty() ? "refuses " + key : key;
    for (const auto& [name, value] : parameters) text += " " + name + ":" + ToText(value);
    Note(text);
  }
  void LogLevelEvent(const LevelProgress& level) override { Note("level " + level.LevelId); }

  bool isAsked = false;
  std::string userId;
};
using FirstService = Service<AnalyticPlatform::Firebase>;
using SecondService = Service<AnalyticPlatform::Dummy>;
// These constants are constructed at program start, so a test only has to include this header for
// the SDK to find the services.
inline const ServiceModule<AnalyticsPlatformBase> firstService(ModuleType::Analytic, "TestA", "TestA",
                                                               MakePlatform<AnalyticsPlatformBase, FirstService>);
inline const ServiceModule<AnalyticsPlatformBase> secondService(ModuleType::Analytic, "TestB", "TestB",
                                                                MakePlatform<AnalyticsPlatformBase, SecondService>);

/// Notes what the attribution is told, and answers what the test says.
struct Attribution : AppTrackingPlatformBase {
  static inline Attribution* current = nullptr;

  Attribution(MarketingSDK& sdk, const SDK::Settings& settings) : AppTrackingPlatformBase(sdk, settings) {
    current = this;
  }
  void Initialize(const UnifiedConsentStatus&) override {}
  std::string DeepLinkReferrerIdKey() const override { return "invited_by"; }
  void TrackEvent(const std::string& name, const Values& values) override {
    std::string text = "Attribution " + name;
    for (const auto& [key, value] : values) text += " " + key + ":" + value;
    told.push_back(text);
  }
};
inline const ServiceModule<AppTrackingPlatformBase> attribution(ModuleType::AppTracking, "Test", "Test",
                                                                MakePlatform<AppTrackingPlatformBase, Attribution>);

}  // namespace SDK
