/*
 * Defines a scenario word that marks tutorials, unlock notices and introductory popups as already
 * seen, so that they don't come between a scenario and its subject. It sets the flags in the
 * static save data of each feature and stores them right away. The win streak comes last, because
 * its part is skipped below level 16.
 */
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/profile_creation_manager.h"
#include "economy/booster_config.h"
#include "economy/multiplier_booster_manager.h"
#include "engine/shell/scenario.h"
#include "features/collection/collection_manager.h"
#include "features/daily_chain/daily_chain_reward_manager.h"
#include "features/daily_challenge/daily_challenge_save_data.h"
#include "features/rate_us/rate_us_manager.h"
#include "features/series/multiple_series_save_data.h"
#include "features/win_streak/win_streak_event_data.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "sdk/core/save_manager.h"

namespace UI {
namespace {

/// For scenarios about something else: as if the player had been told long ago.
const Engine::ScenarioWord skipIntroductions(
    "skip_introductions", "skip_introductions", [](const Engine::ScenarioLine&) {
      using Game::BoosterType;
      for (const BoosterType type :
           {BoosterType::Hint, BoosterType::Eraser, BoosterType::BonusLife, BoosterType::AutoSeat})
        Game::BoosterSystemSaveData::SetBoosterUnlockNotifyStatus(type, true);
      using Save = Game::GlobalSaveData;
      // Pointers, so that Set receives the static fields themselves and not copies of their
      // values.
      for (bool* passed : {&Save::IsHighlightCharacterTutorialPassed, &Save::IsZoomPinchTutorialPassed})
        Save::Set(*passed, true);
      using Heart = Game::ExtraLifeEventSaveData;
      Heart::IsPreLevelTutorialShow = Heart::isInfoPopupOpenedBefore = true;
      Heart::Save();
      // From here on the assignment sets the value and SaveField is given the address of the field
      // to store, so both lines of a pair have to name the same one.
      Game::MultiplierBoosterSaveData::IsPreLevelTutorialShow = true;
      SDK::SaveManager::SaveField(&Game::MultiplierBoosterSaveData::IsPreLevelTutorialShow);
      Game::RateUsManager::NoteShown();
      Game::DailyChallengeSaveData::IsUnlockedPopupShowed = true;
      SDK::SaveManager::SaveField(&Game::DailyChallengeSaveData::IsUnlockedPopupShowed);
      Game::ProfileCreationSaveData::IsEverOpened = true;
      SDK::SaveManager::SaveField(&Game::ProfileCreationSaveData::IsEverOpened);
      Game::DailyChainRewardSaveData::IsUnlockPopupShown = true;
      SDK::SaveManager::SaveField(&Game::DailyChainRewardSaveData::IsUnlockPopupShown);
      Game::MultipleSeriesSaveData::IsUnlockedPopupShowed = true;
      SDK::SaveManager::SaveField(&Game::MultipleSeriesSaveData::IsUnlockedPopupShowed);
      if (auto* album = Game::AppManager::GetManager<Game::CollectionManager>()) {
        album->OnStoryLevel();
        album->ClearWaitingEarnedRewards();
      }
      // Only for who is past it: a scenario about it begins one level earlier.
      using Climb = Game::WinStreakEventSaveData;
      // The level is read when this word runs, so a scenario has to set its level first: at 15 the
      // event stays untouched, at 16 it is set up as below. Whatever is added after this line is
      // skipped for early levels too.
      if (Save::Level.Amount() < 16) return;
      Climb::unlocked = Climb::IsJoinPopupShown = true;
      Climb::state = Game::WinStreakEventState::AvailableForJoining;
      // The latest possible date, so that no next start falls due during a scenario.
      Climb::nextEventStartDateUTCTime = Engine::DateTime::Max;
      Climb::AutoPopCount = 2;
      Climb::Save();
    });

}  // namespace
}  // namespace UI
