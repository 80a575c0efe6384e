/*
 * Signs the player in to the game service and passes achievements and scores to it. Calls go from
 * the manager to its platform; the base platform falls back on GooglePlayGamesController, where an
 * empty folder means that there is no account to use. A successful sign-in is noted in the
 * preferences, and that note makes the next start sign in by itself. Reports are dropped while
 * signed out, whereas the service's screens sign the player in first.
 */
#include "sdk/services/social_service_manager.h"

#include "engine/core/log.h"
#include "engine/storage/preferences.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/settings.h"
#include "sdk/services/google_play_games_controller.h"

namespace SDK {
namespace {

const ManagerOf<SocialServiceManager> manager(ManagerSlot::SocialService);
constexpr const char* LoggedInKey = "SocialPlatformLoggedin";

/// Tells whoever asked, and the log, what became of it.
SocialServiceManager::Done Reported(const std::string& what, const std::string& value,
                                    const SocialServiceManager::Done& done) {
  // Captures copies, since the service may answer long after the caller's strings are gone. The
  // caller's callback may be empty and is checked here, so the platform can call this one without
  // asking.
  return [=](bool success) {
    if (done) done(success);
    const std::string line = what + (success ? " reported with " : " failed to report with ") + value;
    success ? SDKLog::Debug(line) : SDKLog::Error(line);
  };
}

}  // namespace

// The player's account without a real service

std::string SocialServicePlatformBase::PlatformID() const {
  return GooglePlayGamesController::Folder().empty() ? "Dummy" : "GooglePlay";
}
const std::string& SocialServicePlatformBase::PlatformUserId() const {
  return GooglePlayGamesController::PlayerId();
}
bool SocialServicePlatformBase::IsAuthenticated() const { return GooglePlayGamesController::IsAuthenticated(); }
void SocialServicePlatformBase::Authenticate(const Done& done) {
  // Called unchecked, so a callback must be given; the manager hands over its own, which is never
  // empty.
  if (GooglePlayGamesController::Folder().empty()) return done(false);
  GooglePlayGamesController::AuthenticateSilently(done);
}

// The manager

SocialServiceManager* MarketingSDK::SocialServiceManager() { return Find<SDK::SocialServiceManager>(); }

SocialServiceManager::SocialServiceManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings),
      platform(
          CreatePlatform<SocialServicePlatformBase, SocialServicePlatformBase>(monoHandler, settings, IsDummy)) {
  // A shared folder makes the manager real even when no service is built in; without this,
  // Initialize would never sign in through it.
  IsDummy = IsDummy && GooglePlayGamesController::Folder().empty();
}

bool SocialServiceManager::IsLoggedin() { return Engine::Preferences::GetInt(LoggedInKey) == 1; }

void SocialServiceManager::Initialize(const UnifiedConsentStatus&, bool, Engine::DateTime) {
  // Signs in at the start when the settings say so or when an earlier sign-in succeeded.
  if (!IsDummy && (Settings.GameServiceAutoLogin || IsLoggedin())) Authenticate();
}

void SocialServiceManager::Authenticate(const Done& done) {
  // Read before the platform is asked, so that OnAuthenticated is raised only when this call
  // changed something.
  const bool wasAuthenticated = IsAuthenticated();
  // The answer may come after the manager is gone: the preference is still written and the caller
  // still told, but the event needs a living manager.
  const auto finish = [self = Engine::Ref<SDK::SocialServiceManager>(*this), wasAuthenticated, done](bool success) {
    if (success && !IsLoggedin()) Engine::Preferences::SetInt(LoggedInKey, 1);
    if (success && !wasAuthenticated && self) self->OnAuthenticated();
    if (done) done(success);
  };
  // Who is signed in already gets the answer at once, before this function returns.
  wasAuthenticated ? finish(true) : platform->Authenticate(finish);
}

void SocialServiceManager::ReportAchievementProgress(const std::string& id, double progress, const Done& done) {
  // Does not sign the player in; the caller is told false straight away.
  if (IsAuthenticated())
    platform->ReportAchievementProgress(
        id, progress, Reported("Achievement " + id, Engine::Format("progress {0}", progress), done));
  else if (done)
    done(false);
}

void SocialServiceManager::ReportLeaderboardScore(const std::string& id, std::int64_t score, const Done& done) {
  if (IsAuthenticated())
    platform->ReportLeaderboardScore(id, score,
                                     Reported("Leaderboard " + id, Engine::Format("score {0}", score), done));
  else if (done)
    done(false);
}

void SocialServiceManager::IncrementAchievement(const std::string& id, int steps) {
  if (IsAuthenticated()) platform->IncrementAchievement(id, steps);
}

void SocialServiceManager::WhenSignedIn(const std::function<void()>& show) {
  Authenticate([self = Engine::Ref<SDK::SocialServiceManager>(*this), show](bool success) {
    // The functions passed in hold a bare pointer to the manager, so they may run only while it
    // lives.
    if (self && success) show();
  });
}
void SocialServiceManager::ShowAchievementUI() {
  WhenSignedIn([this] { platform->ShowAchievementUI(); });
}
void SocialServiceManager::ShowLeaderboardUI() {
  WhenSignedIn([this] { platform->ShowLeaderboardUI(); });
}

}  // namespace SDK
