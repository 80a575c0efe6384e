#pragma once

#include <cstdint>
#include <functional>

#include "sdk/core/manager_base.h"

namespace SDK {

/// The device's game service: who the player is there. Achievements and lists of the best need a real service;
/// until then nothing takes them.
class SocialServiceManager : public ManagerBase {
 public:
  using Done = std::function<void(bool success)>;

  SocialServiceManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  static std::string PlatformId();
  /// Empty while signed out.
  static const std::string& PlatformUserId();
  static bool IsAuthenticated();
  /// Was signed in at the end of the last run that knew.
  static bool IsLoggedin();
  void Authenticate(const Done& done = {});

  void ReportAchievementProgress(const std::string& id, double progress, const Done& done = {});
  void ReportLeaderboardScore(const std::string& id, std::int64_t score, const Done& done = {});

  Engine::Event<> OnAuthenticated;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
};

}  // namespace SDK
