/*
 * Holds how a level is begun: from where, as a retry or not, and with which boosters.
 * SetStartedFrom must come before SetMultiplierBoosterAgain, which chooses by it between the saved
 * multiplier and the live one. Story and league each keep that multiplier in their own save data.
 */
#include "level/core/gameplay_start_config.h"

#include <algorithm>

#include "economy/multiplier_booster_manager.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/staged_level.h"

namespace Game {

GameplayStartConfig::GameplayStartConfig(const Options& options)
    : isRetry(options.isRetry),
      useHealth(options.useHealth),
      isGameStartedWithBonusLifeBooster(options.withBonusLifeBooster),
      withAutoSeat(options.withAutoSeatBooster) {
  SetStartedFrom(options.startedFrom);
}

void GameplayStartConfig::SetStartedFrom(std::string to) {
  startedFrom = std::move(to);
  // Compares the member, since `to` has been moved from and its text is unspecified.
  startedFromSave = startedFrom == StartFromCrash || startedFrom == StartFromWithoutCrash;
}

// Replaces the earlier choice: a booster missing from the list is switched off, so an empty list
// clears both.
void GameplayStartConfig::TakeBoosters(const std::vector<BoosterType>& chosen) {
  const auto has = [&](BoosterType type) { return std::find(chosen.begin(), chosen.end(), type) != chosen.end(); };
  isGameStartedWithBonusLifeBooster = has(BoosterType::BonusLife);
  withAutoSeat = has(BoosterType::AutoSeat);
}

bool GameplayStartConfig::IsMultiplierActiveNow() {
  return MultiplierBoosterManager::IsMultiplierBoosterActive() &&
         MultiplierBoosterRemoteConfig::IsMultiplierAvailable;
}

void GameplayStartConfig::SetMultiplierBoosterAgain() {
  // A level from the save keeps the multiplier it was saved with, even if the booster has run out
  // or begun since.
  withMultiplier = startedFromSave ? GetMultiplierFromSave() : IsMultiplierActiveNow();
  SetSavedMultiplierBoosterState(withMultiplier);
}

bool StagedBasedGameplayStartConfig::IsGameStartedWithAutoSeatBooster() const {
  const auto stage = stageLevelProperties.lock();
  // On a retry, or when the stage is gone, the config's own flag counts; otherwise the stage
  // decides, even against withAutoSeat.
  return isRetry || !stage ? withAutoSeat : stage->isStageStartWithAutoSeat;
}

bool StoryGameplayStartConfig::GetMultiplierFromSave() const {
  return StoryBasedLevelSaveData::_isStartedWithMultipleBooster;
}

void StoryGameplayStartConfig::SetSavedMultiplierBoosterState(bool to) {
  StagedLevelSave::Of<StoryBasedLevelSaveData>().SetStartedWithMultiplier(to);
}

bool SeatLeagueGameplayStartConfig::GetMultiplierFromSave() const {
  return SeatLeagueSaveData::_isStartedWithMultipleBooster;
}

void SeatLeagueGameplayStartConfig::SetSavedMultiplierBoosterState(bool to) {
  StagedLevelSave::Of<SeatLeagueSaveData>().SetStartedWithMultiplier(to);
}

}  // namespace Game
