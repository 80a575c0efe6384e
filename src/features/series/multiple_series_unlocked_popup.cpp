/*
 * Announces the series mode to the player and leads on to the list of series. The enforcer permits
 * the popup on the menu while the manager reports series as available and the save helper agrees.
 * Opening the popup records that it was shown; its play button then informs the manager.
 */
#include "features/series/multiple_series_unlocked_popup.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/introductions.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "features/series/multiple_series_manager.h"
#include "features/series/series_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(MultipleSeriesUnlockedPopup)
COMPONENT(SerieUnlockPopupEnforcer)

using Save = Game::MultipleSeriesSaveData;

const Game::Introduction introduction(Save::IsUnlockedPopupShowed);

void MultipleSeriesUnlockedPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(playButton->Clicked, &MultipleSeriesUnlockedPopup::OnPlayClicked);
}

void MultipleSeriesUnlockedPopup::On_UIOpen() {
  // The exchange sets the flag and returns its old value, so a later opening ends here without a
  // second save or sound.
  if (std::exchange(Save::IsUnlockedPopupShowed, true)) return;
  SDK::SaveManager::SaveField(&Save::IsUnlockedPopupShowed);
  Game::PlaySound(Game::AudioEnum::FeatureUnlock);
}

void MultipleSeriesUnlockedPopup::OnPlayClicked() {
  // Without a manager the popup still moves on to the list and closes.
  if (auto* series = Game::AppManager::GetManager<Game::MultipleSeriesManager>()) series->UnlockNotified();
  Engine::Dispatch<ShowMultipleStoriesPopup>();
  UI_Close();
}

void SerieUnlockPopupEnforcer::OnCreate() {
  Listen<Common::RemoteConfigFetched>(&SerieUnlockPopupEnforcer::RegisterForcePopup);
}

bool SerieUnlockPopupEnforcer::CanEnforcePopup() const {
  const auto* series = Game::AppManager::GetManager<Game::MultipleSeriesManager>();
  return Game::AppManager::CurrentAppState() == Game::AppState::Menu && series && series->Available() &&
         Game::MultipleSeriesSaveHelper::CanShowSerieModeUnlockPopup();
}

}  // namespace UI
