/*
 * Switches the Google Play Games port on at construction and writes the outcome of achievement
 * increments to the log.
 */
#include "sdk/vendors/google_play_games_platform.h"

#include "engine/core/log.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/settings.h"

namespace SDK {

GooglePlayGamesPlatform::GooglePlayGamesPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings,
                                                 std::unique_ptr<GooglePlayGamesPort> to)
    : SocialServicePlatformBase(monoHandler, settings), port(std::move(to)) {
  // Debug mode needs a level above Warning; at Warning itself it stays off.
  port->Activate(settings.LogLevel > static_cast<int>(LogLevel::Warning));
}

void GooglePlayGamesPlatform::IncrementAchievement(const std::string& id, int steps) {
  // The answer can come after this method has returned, so id and steps are captured as copies.
  port->IncrementAchievement(id, steps, [id, steps](bool success) {
    if (success)
      SDKLog::Debug(Engine::Format("Achievement {0} incremented by {1}", id, steps));
    else
      SDKLog::Error(Engine::Format("Achievement {0} failed to increment by {1}", id, steps));
  });
}

}  // namespace SDK
