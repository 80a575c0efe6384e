#include "sdk/services/social_service_manager.h"

#include "engine/core/log.h"
#include "engine/storage/preferences.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/settings.h"
#include "sdk/services/google_play_games_controller.h"

namespace SDK {
namespace {

const ManagerOf<SocialServiceManager> manager(ManagerSlot::SocialService);
constexpr const char* LoggedInKey = "SocialPlatformLoggedin";

}  // namespace

SocialServiceManager* MarketingSDK::SocialServiceManager() { return Find<SDK::SocialServiceManager>(); }

SocialServiceManager::SocialServiceManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  IsDummy = GooglePlayGamesController::Folder().empty();
}

std::string SocialServiceManager::PlatformId() {
  return GooglePlayGamesController::Folder().empty() ? "Dummy" : "GooglePlay";
}
const std::string& SocialServiceManager::PlatformUserId() { return GooglePlayGamesController::PlayerId(); }
bool SocialServiceManager::IsAuthenticated() { return GooglePlayGamesController::IsAuthenticated(); }
bool SocialServiceManager::IsLoggedin() { return Engine::Preferences::GetInt(LoggedInKey) == 1; }

void SocialServiceManager::Initialize(const UnifiedConsentStatus&, bool, Engine::DateTime) {
  if (!IsDummy && (Settings.GameServiceAutoLogin || IsLoggedin())) Authenticate();
}

void SocialServiceManager::Authenticate(const Done& done) {
  const auto finish = [&](bool success) {
    if (success && !IsLoggedin()) Engine::Preferences::SetInt(LoggedInKey, 1);
    if (done) done(success);
  };
  if (IsAuthenticated()) return finish(true);
  if (IsDummy) return finish(false);
  GooglePlayGamesController::AuthenticateSilently([&](bool success) {
    if (success) OnAuthenticated();
    finish(success);
  });
}

void SocialServiceManager::ReportAchievementProgress(const std::string& id, double progress, const Done& done) {
  SDKLog::Debug(Engine::Format("Achievement {0} failed to report with progress {1}", id, progress));
  if (done) done(false);
}

void SocialServiceManager::ReportLeaderboardScore(const std::string& id, std::int64_t score, const Done& done) {
  SDKLog::Debug(Engine::Format("Leaderboard {0} failed to report with score {1}", id, score));
  if (done) done(false);
}

}  // namespace SDK
