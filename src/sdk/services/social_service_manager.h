#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "sdk/core/manager_base.h"

namespace SDK {

/// The device's game service. This one only knows who the player is, by the folder that their devices share, and is
/// used where none is built in. It is never asked to report anything while the player is signed out.
class SocialServicePlatformBase : public Engine::Owner {
 public:
  using Done = std::function<void(bool success)>;

  SocialServicePlatformBase(MarketingSDK&, const SDK::Settings&) {}
  virtual ~SocialServicePlatformBase() = default;

  virtual std::string PlatformID() const;
  /// Empty while signed out.
  virtual const std::string& PlatformUserId() const;
  virtual bool IsAuthenticated() const;
  virtual void Authenticate(const Done& done);
  virtual void ReportAchievementProgress(const std::string& /*id*/, double /*progress*/, const Done& done) {
    done(false);
  }
  virtual void ReportLeaderboardScore(const std::string& /*id*/, std::int64_t /*score*/, const Done& done) {
    done(false);
  }
  virtual void IncrementAchievement(const std::string& /*id*/, int /*steps*/) {}
  virtual void ShowAchievementUI() {}
  virtual void ShowLeaderboardUI() {}
};

/// Signs the player in to the game service, and passes on what they have achieved.
class SocialServiceManager : public ManagerBase {
 public:
  using Done = SocialServicePlatformBase::Done;

  SocialServiceManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  std::string PlatformId() const { return platform->PlatformID(); }
  const std::string& PlatformUserId() const { return platform->PlatformUserId(); }
  bool IsAuthenticated() const { return platform->IsAuthenticated(); }
  /// Was signed in at the end of the last run that knew.
  static bool IsLoggedin();
  void Authenticate(const Done& done = {});

  // Signed out, nothing of this is reported.
  void ReportAchievementProgress(const std::string& id, double progress, const Done& done = {});
  void ReportLeaderboardScore(const std::string& id, std::int64_t score, const Done& done = {});
  void IncrementAchievement(const std::string& id, int steps);
  // The service's own screens. Who is signed out is signed in first.
  void ShowAchievementUI();
  void ShowLeaderboardUI();

  Engine::Event<> OnAuthenticated;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;

 private:
  void WhenSignedIn(const std::function<void()>& show);

  std::unique_ptr<SocialServicePlatformBase> platform;
};

}  // namespace SDK
