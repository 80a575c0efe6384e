/*
 * Maps the social service interface onto a port for Google Play Games. Most calls pass straight
 * through with the caller's callback, so success or failure is told by the port. The platform
 * keeps no login state: it reads the user id from the port each time it is asked.
 */
#pragma once

#include <memory>

#include "sdk/services/social_service_manager.h"

namespace SDK {

/// What is called of the library of Google Play Games. It answers on the main thread.
class GooglePlayGamesPort {
 public:
  using Done = SocialServicePlatformBase::Done;

  // Needed because the platform destroys the port through this base.
  virtual ~GooglePlayGamesPort() = default;
  virtual void Activate(bool isDebug) = 0;
  /// Empty while signed out.
  virtual const std::string& GetUserId() const = 0;
  virtual void AuthenticateSilently(const Done& done) = 0;
  virtual void ReportProgress(const std::string& achievement, double progress, const Done& done) = 0;
  virtual void ReportScore(const std::string& leaderboard, std::int64_t score, const Done& done) = 0;
  // Unlike the reports above, the callback here comes from the platform itself, which only logs
  // the result.
  virtual void IncrementAchievement(const std::string& id, int steps, const Done& done) = 0;
  virtual void ShowAchievementsUI() = 0;
  virtual void ShowLeaderboardUI() = 0;
};

/// Achievements and leaderboards of Google Play Games.
class GooglePlayGamesPlatform : public SocialServicePlatformBase {
 public:
  // The port is taken over and used right in the constructor, so it must not be null.
  GooglePlayGamesPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                          std::unique_ptr<GooglePlayGamesPort> port);

  std::string PlatformID() const override { return "GooglePlay"; }
  // A reference to what the port holds, not a copy. Copy the text if it has to outlast a change of
  // user.
  const std::string& PlatformUserId() const override { return port->GetUserId(); }
  // Derived from the id, so it follows a sign-in or sign-out without a flag that could fall out of
  // step.
  bool IsAuthenticated() const override { return !PlatformUserId().empty(); }
  void Authenticate(const Done& done) override { port->AuthenticateSilently(done); }
  void ReportAchievementProgress(const std::string& id, double progress, const Done& done) override {
    port->ReportProgress(id, progress, done);
  }
  void ReportLeaderboardScore(const std::string& id, std::int64_t score, const Done& done) override {
    port->ReportScore(id, score, done);
  }
  void IncrementAchievement(const std::string& id, int steps) override;
  void ShowAchievementUI() override { port->ShowAchievementsUI(); }
  void ShowLeaderboardUI() override { port->ShowLeaderboardUI(); }

 private:
  std::unique_ptr<GooglePlayGamesPort> port;
};

}  // namespace SDK
