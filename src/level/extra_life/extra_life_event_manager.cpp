/*
 * Counts won levels in a row and, once the row is long enough, marks the extra heart as earned.
 * Results come in through `OnGameplayFinishedCompletely`, and a level that was closed or crashed
 * counts as lost; both end in `OnWon` or `OnLost`. The state is static and shared through the save
 * class, so the heart itself is never stored: `IsActivated` derives it from the row each time.
 */
#include "level/extra_life/extra_life_event_manager.h"

#include "app/signals.h"
#include "engine/data/register.h"
#include "engine/storage/document_store.h"
#include "events/framework/event_analytics.h"
#include "events/framework/game_event_id.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(ExtraLifeEventManager)
REMOTE_CLASS(ExtraLifeEventRemoteConfig)
SAVED_CLASS(ExtraLifeEventSaveData)

using Config = ExtraLifeEventRemoteConfig;
using Save = ExtraLifeEventSaveData;

namespace {

constexpr EventAnalytics Analytics{"extra_life_event", "join"};

/// Where the first versions kept the row: an update takes no heart away.
const SDK::FirstValues olderName(
    [] {
      if (const auto row = Engine::DocumentStore::Main().Read("ExtraLifeEventSaveData", "currentStreak"))
        Engine::FromJsonText(*row, Save::currentStreak);
    },
    SDK::FirstValues::From::AnyDevice);

}  // namespace

void ExtraLifeEventSaveData::Save() { SDK::SaveManager::SaveClass<ExtraLifeEventSaveData>(); }

Game::GameEventID ExtraLifeEventManager::GameEventID() const { return Game::GameEventID::ExtraLife; }

bool ExtraLifeEventManager::IsCollecting() { return Save::Unlocked && Config::ExtraLifeEventActiveLevel > 0; }

bool ExtraLifeEventManager::IsActivated() {
  return IsCollecting() && Save::currentStreak >= Config::ExtraLifeEventWinRequirement;
}

void ExtraLifeEventManager::SetStartedAlertShown() {
  // Saved at once, so that a restart doesn't bring the alert back.
  Save::showEventStartedAlertInGame = false;
  Save::Save();
}

UnlockConditionsToBeOrd ExtraLifeEventManager::UnlockConditions() const {
  return {{{{{UnlockConditionType::StoryLevel, Config::ExtraLifeEventActiveLevel}}}}};
}

void ExtraLifeEventManager::OnCreate() {
  BaseEventManager::OnCreate();
  // Only the menu's notice is dropped here; the alert inside the level stays owed until it is
  // shown or a level is lost.
  Listen<Common::AppStateChanged>([](AppState, AppState to) {
    // The level tells it better.
    if (to == AppState::Gameplay) Save::isEventJustActivated = false;
  });
}

void ExtraLifeEventManager::OnRemoteConfigLoaded() {
  // The event may have moved away from a player who had it.
  if (!Locked() && !(Available() && UnlockConditions().Hold())) Lock();
}

void ExtraLifeEventManager::OnGameplayFinishedCompletely(const LevelResultDataContainer& result) {
  if (!IsCollecting() || !Levels.Contain(result)) return;
  result.isSuccess ? OnWon() : OnLost();
}

void ExtraLifeEventManager::OnGameIsClosedOrCrashedOnGameplay() {
  if (Levels.ContainLast()) OnLost();
}

void ExtraLifeEventManager::OnWon() {
  Save::lastStreak = Save::currentStreak++;
  // Equality makes this happen once in a row: with a requirement of 10 the tenth win announces the
  // heart, and the eleventh only counts on.
  if (Save::currentStreak == Config::ExtraLifeEventWinRequirement) {
    Save::isEventJustActivated = Save::showEventStartedAlertInGame = true;
    ++Save::activationCount;
    Analytics.Send(0, {});
  }
  Save::Save();
}

void ExtraLifeEventManager::IncreaseCurrentStreakFromSR(int amount) {
  while (amount-- > 0 && Save::currentStreak <= Config::ExtraLifeEventWinRequirement) OnWon();
}

void ExtraLifeEventManager::OnLost() {
  // Decided before the row is reset, since `IsActivated` reads it. With mode 0 and a requirement
  // of 10, a loss at 7 keeps the 7, while a loss at 10 or more ends the row.
  const bool isRowLost = IsActivated() || Config::ExtraLifeEventMode != 0;
  Save::isEventJustActivated = Save::showEventStartedAlertInGame = false;
  if (isRowLost) ResetCurrentStreak();
}

void ExtraLifeEventManager::ResetCurrentStreak() {
  // An empty row has nothing to lose, so neither the animation nor the signal is triggered.
  if (Save::currentStreak == 0) return;
  Save::requestResetAnimation = true;
  Save::currentStreak = 0;
  Save::Save();
  // Sent last, so that listeners already find the row at zero.
  Engine::Dispatch<ExtraLifeStreakReset>();
}

}  // namespace Game
