/*
 * Changes the player's saved state where a plain assignment isn't enough. Set marks the whole
 * class as changed, while the attempt counts are handed to the save manager as a single field. The
 * season is kept apart in the preferences, so reading it needs no loaded save data.
 */
#include "app/global_save_data.h"

#include "app/daily_limit.h"
#include "app/diff_info.h"
#include "app/remote_config.h"
#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "sdk/core/save_manager.h"

namespace Game {
namespace {

constexpr std::string_view SeasonKey = "CurrentSavedSeasonType";

}  // namespace

SAVED_CLASS(GlobalSaveData)

void GlobalSaveData::HandleValueChange() { SDK::SaveManager::MarkChanged<GlobalSaveData>(); }

void GlobalSaveData::ForgetInterruptedLevel() {
  Set(IsGameplayFinished, true);
  Set(GameTypeBeforeCrash, -1);
}

void GlobalSaveData::IncreaseLevelAttemptCountsWithoutPlayOn(std::string_view levelId) {
  if (levelId.empty()) return;
  ++LevelAttemptCountsWithoutPlayOn[levelId];
  SDK::SaveManager::SaveField(&LevelAttemptCountsWithoutPlayOn);
}

void GlobalSaveData::RemoveIdFromLevelAttemptCountsWithoutPlayOn(std::string_view levelId) {
  // Saved only when there was an entry to erase.
  if (LevelAttemptCountsWithoutPlayOn.Erase(levelId)) SDK::SaveManager::SaveField(&LevelAttemptCountsWithoutPlayOn);
}

// Boosters other than these two are left alone. Starting the kept minutes also empties them, so a
// second call adds nothing.
void GlobalSaveData::TryAddInfiniteMinutesOnUnlock(BoosterType booster) {
  if (booster == BoosterType::BonusLife) BonusLifeBooster.StartKeptMinutes({});
  if (booster == BoosterType::AutoSeat) AutoSeatBooster.StartKeptMinutes({});
}

// Continues for an advertisement

namespace {

// Made anew for each call from the same four values, so asking and using follow one rule.
DailyLimit PlayOnLimit() {
  return {GlobalSaveData::CoinEcoPlayOnDailyRvLimit, GlobalSaveData::CoinEcoPlayOnDailyRvResetTime,
          GlobalSaveData::LastTimeUsedPlayOnRv, RemoteConfig::CoinEcoPlayOnDailyRvLimit};
}

}  // namespace

int GlobalSaveData::GetRemainingCoinEcoPlayOnDailyRvLimit() { return PlayOnLimit().Remaining(); }
void GlobalSaveData::DecreaseCoinEcoPlayOnDailyRvLimit(bool dontUpdateLastUsageTime) {
  PlayOnLimit().Use(dontUpdateLastUsageTime);
}

// Before anything is loaded

SeasonType GlobalSaveData::CurrentSavedSeasonType() {
  // Without a saved season this gives 0, which is Default; IsSeasonSaved tells the two cases
  // apart.
  return static_cast<SeasonType>(Engine::Preferences::GetInt(SeasonKey, 0));
}

bool GlobalSaveData::IsSeasonSaved() { return Engine::Preferences::Has(SeasonKey); }

void GlobalSaveData::SetCurrentSavedSeasonType(SeasonType to) {
  Engine::Preferences::SetInt(SeasonKey, static_cast<int>(to));
}

}  // namespace Game
