/*
 * Announces the feature once and leads to its panel. The enforcer registers after the remote
 * config has come and allows the popup only in the menu; the popup marks itself as seen when it
 * opens, which makes the enforcer's condition false from then on.
 */
#include "features/daily_challenge/daily_challenge_unlock_popup.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/introductions.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_config.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "features/daily_challenge/daily_challenge_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(DailyChallengeUnlockPopup)
COMPONENT(DailyChallengeUnlockedPopupEnforcer)

using Save = Game::DailyChallengeSaveData;

const Game::Introduction introduction(Save::IsUnlockedPopupShowed);

void DailyChallengeUnlockPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen(playButton->Clicked, [this] {
    // The answer to this signal queues the daily challenge panel in the menu.
    Engine::Dispatch<Game::OnShowDailyChallengePopup>();
    UI_Close();
  });
}

void DailyChallengeUnlockPopup::On_UIOpen() {
  // Sound and save belong to the first opening only. The panel sets the same flag when the player
  // gets there first.
  if (Save::IsUnlockedPopupShowed) return;
  Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  Save::IsUnlockedPopupShowed = true;
  SDK::SaveManager::SaveField(&Save::IsUnlockedPopupShowed);
}

void DailyChallengeUnlockedPopupEnforcer::OnCreate() {
  Listen<Common::RemoteConfigFetched>([this] {
    // Availability is known only after the fetch, so registering waits for it.
    if (Game::DailyChallengeRemoteConfig::DailyChallengeAvailable) RegisterForcePopup();
  });
}

bool DailyChallengeUnlockedPopupEnforcer::CanEnforcePopup() const {
  return Game::DailyChallengeSaveHelper::CanShowUnlockPopup() &&
         Game::AppManager::CurrentAppState() == Game::AppState::Menu;
}

}  // namespace UI
