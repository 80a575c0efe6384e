#include "app/global_save_data.h"

#include <algorithm>

#include "app/daily_limit.h"
#include "app/diff_info.h"
#include "app/remote_config.h"
#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "sdk/core/save_manager.h"

namespace Game {
namespace {

constexpr std::string_view SeasonKey = "CurrentSavedSeasonType";

struct KnownItems {
  std::vector<ConsumableItem*> consumable;
  std::vector<ProgressItem*> progress;
};
KnownItems& Known() {
  static KnownItems known;
  return known;
}

template <class T, class E>
T* FindItem(const std::vector<T*>& items, E type) {
  const auto found = std::find_if(items.begin(), items.end(), [&](T* item) { return item->ItemType() == type; });
  return found == items.end() ? nullptr : *found;
}

const KnownItem knownItems[] = {
    KnownItem(GlobalSaveData::Gold),
    KnownItem(GlobalSaveData::Health),
    KnownItem(GlobalSaveData::SkipIt),
    KnownItem(GlobalSaveData::HintBooster),
    KnownItem(GlobalSaveData::EraserBooster),
    KnownItem(GlobalSaveData::AutoSeatBooster),
    KnownItem(GlobalSaveData::BonusLifeBooster),
    KnownItem(GlobalSaveData::MultiplierBooster),
    KnownItem(GlobalSaveData::CauldronTicket),
    KnownItem(GlobalSaveData::ClueHuntTicket),
    KnownItem(GlobalSaveData::BrickBreakerTicket),
    KnownItem(GlobalSaveData::SecretRecipeTicket),
    KnownItem(GlobalSaveData::CarnivalCatchTicket),
    KnownItem(GlobalSaveData::Level),
    KnownItem(GlobalSaveData::Star),
    KnownItem(GlobalSaveData::Crown),
    KnownItem(GlobalSaveData::Badge),
    KnownItem(GlobalSaveData::WeeklyLeaderboardItem),
    KnownItem(GlobalSaveData::Race),
};

}  // namespace

SAVED_CLASS(GlobalSaveData)

KnownItem::KnownItem(ConsumableItem& item) { Known().consumable.push_back(&item); }
KnownItem::KnownItem(ProgressItem& item) { Known().progress.push_back(&item); }

ConsumableItem* GetConsumableItem(ConsumableItemType type) { return FindItem(Known().consumable, type); }
InfiniteConsumableItem* GetInfiniteConsumableItem(ConsumableItemType type) {
  return dynamic_cast<InfiniteConsumableItem*>(GetConsumableItem(type));
}
ProgressItem* GetProgressItem(ProgressItemType type) { return FindItem(Known().progress, type); }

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
  if (LevelAttemptCountsWithoutPlayOn.Erase(levelId)) SDK::SaveManager::SaveField(&LevelAttemptCountsWithoutPlayOn);
}

void GlobalSaveData::TryAddInfiniteMinutesOnUnlock(BoosterType booster) {
  if (booster == BoosterType::BonusLife) BonusLifeBooster.StartKeptMinutes({});
  if (booster == BoosterType::AutoSeat) AutoSeatBooster.StartKeptMinutes({});
}

// Continues for an advertisement

namespace {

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
  return static_cast<SeasonType>(Engine::Preferences::GetInt(SeasonKey, 0));
}

void GlobalSaveData::SetCurrentSavedSeasonType(SeasonType to) {
  Engine::Preferences::SetInt(SeasonKey, static_cast<int>(to));
}

}  // namespace Game
