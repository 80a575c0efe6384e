#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "sdk/core/manager_base.h"

namespace SDK {

/// Where an install came from.
struct AppTrackingConversionData {
  std::string Id, Name, NetworkName, CampaignName, AdSetName, AdName;
  bool IsOrganic = true;
  std::string Segment, CustomProductPage;
};

/// Attribution. No service is built in, so nothing is known about the install.
class AppTrackingManager : public ManagerBase {
 public:
  AppTrackingManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  std::optional<SDK::AppTrackingConversionData> AppTrackingConversionData;
  std::string AppTrackingUserId() const { return {}; }
  /// The last link that the game was opened with, by its parts; "link" is the whole of it.
  std::map<std::string, std::string> DeepLinkParams;
  Engine::Event<std::map<std::string, std::string>> OnDeepLinkReceived;
  /// For who waits for a new one: the last one is told again at each start.
  void ForgetDeepLink();
  void TrackEvent(std::string_view name, const std::map<std::string, std::string>& parameters = {});

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;

 private:
  /// The device has left one.
  void CheckLink();
};

}  // namespace SDK
