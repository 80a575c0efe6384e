/*
 * Counts levels won in a row and treats the event as active once the row is long enough. Finished
 * levels arrive by signal and are sorted into wins and losses, while a game closed or crashed
 * during play goes straight to the loss. Whether the event is active isn't stored but worked out
 * from level, configuration and streak at each question, so a changed configuration acts at once.
 */
#include "economy/extra_life_event_manager.h"

#include "app/global_save_data.h"
#include "app/signals.h"
#include "app/analytics/tallybird_event_helper.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "app/level_result.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(ExtraLifeEventManager)
REMOTE_CLASS(ExtraLifeEventRemoteConfig)
SAVED_CLASS(ExtraLifeEventSaveData)

using Config = ExtraLifeEventRemoteConfig;
using Save = ExtraLifeEventSaveData;

namespace {

/// The tutorial, and what was won before, count for nothing.
bool Counts(const LevelResultDataContainer& result) {
  return result.gameBaseType != GameBaseType::StoryBasedTutorial && !result.wasAlreadyCompleted;
}

}  // namespace

void ExtraLifeEventSaveData::Save() { SDK::SaveManager::SaveClass<ExtraLifeEventSaveData>(); }

bool ExtraLifeEventManager::Available() {
  return Config::ExtraLifeEventActiveLevel > 0 &&
         GlobalSaveData::Level.Amount() >= Config::ExtraLifeEventActiveLevel;
}

bool ExtraLifeEventManager::IsActivated() {
  return Available() && Save::currentStreak >= Config::ExtraLifeEventWinRequirement;
}

void ExtraLifeEventManager::SetStartedAlertShown() {
  Save::showEventStartedAlertInGame = false;
  Save::Save();
}

void ExtraLifeEventManager::OnCreate() {
  Listen<GameplayFinishedCompletely>(&ExtraLifeEventManager::OnLevelFinished);
  Listen<GameIsClosedOrCrashedOnGameplay>(&ExtraLifeEventManager::OnLost);
}

void ExtraLifeEventManager::OnRemoteConfigLoaded() {
  // The event may have moved away from a player who had it.
  if (!Available() && Save::currentStreak > 0) {
    // Unlike a lost level, this asks for no animation and sends no signal.
    Save::currentStreak = 0;
    Save::Save();
  }
}

void ExtraLifeEventManager::OnLevelFinished(const LevelResultDataContainer& result) {
  if (!Counts(result)) return;
  if (!result.isSuccess)
    OnLost();
  else if (Available())
    OnWon();
}

void ExtraLifeEventManager::OnWon() {
  // The old value is kept before counting up: after the tenth win lastStreak is 9 and
  // currentStreak 10.
  Save::lastStreak = Save::currentStreak++;
  // Equality makes this happen once in a row of wins. With 10 required, the tenth win activates
  // the event and the eleventh only counts.
  if (Save::currentStreak == Config::ExtraLifeEventWinRequirement) {
    Save::isEventJustActivated = Save::showEventStartedAlertInGame = true;
    ++Save::activationCount;
    TallybirdEventHelper::SendGameEventEvent(
        {.eventType = "extra_life_event", .joinType = EventJoinType::auto_, .missionType = "join"});
  }
  Save::Save();
}

void ExtraLifeEventManager::OnLost() {
  // Must be worked out before the streak is cleared, because IsActivated reads it. In mode 0 with
  // 10 required, a loss at 4 keeps the 4, while a loss at 12 ends the row.
  const bool isRowLost = IsActivated() || Config::ExtraLifeEventMode != 0;
  Save::isEventJustActivated = Save::showEventStartedAlertInGame = false;
  if (!isRowLost || Save::currentStreak == 0) return;
  Save::requestResetAnimation = true;
  Save::currentStreak = 0;
  // Saved before the signal goes out, so its listeners run when the reset is already stored.
  Save::Save();
  Engine::Dispatch<ExtraLifeStreakReset>();
}

}  // namespace Game
