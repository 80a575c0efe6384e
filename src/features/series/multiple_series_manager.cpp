#include "features/series/multiple_series_manager.h"

#include "app/app_log.h"
#include "app/app_manager.h"
#include "app/chest_type.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/chests.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "features/series/multiple_series_config.h"
#include "features/series/serie_based_level_controller.h"
#include "features/series/series_signals.h"
#include "level/core/gameplay_controller.h"
#include "sdk/core/save_manager.h"

namespace Game {

COMPONENT(MultipleSeriesManager)

using Config = MultipleSeriesConfigHelper;
using Engine::Dispatch;
using Progress = MultipleSeriesSaveHelper;
using Save = MultipleSeriesSaveData;
using SDK::SaveManager;
using Status = UnlockableStatus;

namespace {

void Set(bool& field, bool to) {
  field = to;
  SaveManager::SaveField(&field);
}

}  // namespace

// One series that waits

bool SerieUnlockController::Locked() const { return !Progress::Find(serieId); }
bool SerieUnlockController::Available() const {
  return Config::GetMultipleSeriesConfig().isActive && Config::FindSerie(serieId);
}
UnlockConditionsToBeOrd SerieUnlockController::UnlockConditions() const {
  const SerieConfig* serie = Config::FindSerie(serieId);
  return serie ? serie->unlockCondition : UnlockConditionsToBeOrd();
}
void SerieUnlockController::Unlock() {
  MultipleSeriesManager::ChangeSerieStatus(serieId, Status::Purchasable);
  Dispatch<LockChanged>(this);
}
void SerieUnlockController::Lock() {
  MultipleSeriesManager::ChangeSerieStatus(serieId, Status::Locked);
  Dispatch<LockChanged>(this);
}

// All of them

void MultipleSeriesManager::OnCreate() {
  Listen<ProgressEarnedGiven>(&MultipleSeriesManager::OnProgressEarnedGiven);
  Listen<ConsumableConsumedGiven>(&MultipleSeriesManager::OnConsumableGiven);
}

void MultipleSeriesManager::OnDestroy() { Config::Dispose(); }

void MultipleSeriesManager::OnRemoteConfigLoaded() {
  if (!multipleSeriesConfigDefaults) return;
  SaveManager::SaveTogether([this] {
    Config::SetSeriesBasedConfigs(*multipleSeriesConfigDefaults);
    // Those that were switched off for a while aren't new.
    if (Available()) Progress::SetAllSerieList();
    Progress::Init();
    Dispatch<AddUnlockable>(this);
    for (const std::string& id : Config::SeriesOrder()) {
      serieUnlockControllers.push_back(std::make_unique<SerieUnlockController>(id));
      Dispatch<AddUnlockable>(serieUnlockControllers.back().get());
    }
  });
}

void MultipleSeriesManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  Config::SetPurchaseCostAndRewards();
  Dispatch<RequestUpdateSeriePopupCosts>();
}

bool MultipleSeriesManager::Available() const { return Config::GetMultipleSeriesConfig().isActive; }
UnlockConditionsToBeOrd MultipleSeriesManager::UnlockConditions() const {
  return Config::GetMultipleSeriesConfig().unlockCondition;
}

void MultipleSeriesManager::Unlock() {
  Set(Save::IsUnlocked, true);
  Dispatch<MultipleSeriesUnlocked>();
  Dispatch<LockChanged>(this);
}

void MultipleSeriesManager::Lock() {
  Set(Save::IsUnlocked, false);
  Dispatch<LockChanged>(this);
}

void MultipleSeriesManager::UnlockNotified() {
  Set(Save::IsAnyUnlockedNotified, true);
  Dispatch<MultipleSeriesUnlockedNotified>();
}

// Coins

void MultipleSeriesManager::NotifyEnoughCurrencyForStory() {
  for (auto& [id, noticed] : Save::UserNoticedEnoughCoins)
    if (CanPurchaseSerie(id)) noticed = true;
  SaveManager::SaveField(&Save::UserNoticedEnoughCoins);
}

void MultipleSeriesManager::OnConsumableGiven(const RewardSignalMeta& spent) {
  if (!spent.rewardData.Is(ConsumableItemType::Gold)) return;
  for (const auto& [id, serie] : Config::SerieConfigsDict())
    if (!CanPurchaseSerie(id)) Save::UserNoticedEnoughCoins.Set(id, false);
  SaveManager::SaveField(&Save::UserNoticedEnoughCoins);
  Dispatch<RequestChangeNotifyStateForEnoughCurrencyToBuyStory>();
}

bool MultipleSeriesManager::CanPurchaseSerie(const std::string& serieId) {
  const SerieConfig* serie = Config::FindSerie(serieId);
  return serie && GlobalSaveData::Gold.CanUse(serie->purchaseAmount);
}

bool MultipleSeriesManager::TryPurchaseSerie(const std::string& serieId) {
  if (Progress::GetSerieUnlockStatus(serieId) != Status::Purchasable || !CanPurchaseSerie(serieId)) return false;
  const int price = Config::FindSerie(serieId)->purchaseAmount;
  bool bought = false;
  SaveManager::SaveTogether([&] {
    bought = Pay(ConsumableItemType::Gold, price,
                 {DiffReason::story_buy_serie, DiffReasonAction::serie_purchase, {}, {}});
    if (!bought) return;
    Progress::ReOrganizeLastPlayedSerie(serieId);
    Progress::SetSeriePurchasedAmount(serieId, price);
    ChangeSerieStatus(serieId, Status::Purchased);
    Config::SetPurchaseCostAndRewards();
  });
  return bought;
}

// Progress

void MultipleSeriesManager::ChangeSerieStatus(const std::string& serieId, Status to) {
  if (Progress::GetSerieUnlockStatus(serieId) == to) return;
  Progress::SetSerieUnlockStatus(serieId, to);
  if (to == Status::Purchased) Progress::InitializeSerieEpisodes(serieId);
  Dispatch<SerieUnlockStatusChanged>(serieId, to);
}

SerieBasedLevelController* MultipleSeriesManager::LevelController() {
  const auto* gameplay = AppManager::GetManager<GameplayController>();
  return gameplay ? gameplay->GetMultipleLevelManager()->Controller<SerieBasedLevelController>() : nullptr;
}

bool MultipleSeriesManager::IsNextLevelExist() {
  const auto* played = LevelController();
  return played &&
         !Config::GetNextAfterGivenId(played->CurrentSelectedSerieId(), played->CurrentSelectedEpisodeId()).empty();
}

bool MultipleSeriesManager::IsEpisodeCompletedAlready() {
  const auto* played = LevelController();
  return played && played->WasWonBefore();
}

void MultipleSeriesManager::OnProgressEarnedGiven(const ProgressSignalMeta& progress, const DiffInfo& why) {
  const auto* played = LevelController();
  if (progress.progressItemType != ProgressItemType::SerieLevel || !played) return;
  const std::string serie = played->CurrentSelectedSerieId(), episode = played->CurrentSelectedEpisodeId();
  SaveManager::SaveTogether([&] {
    const std::string next = Config::GetNextAfterGivenId(serie, episode);
    if (!next.empty()) Progress::AddUnlockedEpisode(serie, next);
    Progress::SetEpisodeCompleteStatus(serie, episode);
    Progress::SetOtherEpisodeUnLockedStatus(serie);
    if (Progress::GetSerieUnlockStatus(serie) == Status::Purchased) {
      if (Progress::CheckSerieCompletionStatus(serie))
        CompleteSerie(serie);
      else
        Progress::ReOrganizeLastPlayedSerie(serie);
    }
    Dispatch<SeriesProgressEarned>(progress, why);
  });
}

void MultipleSeriesManager::CompleteSerie(const std::string& serieId) {
  Progress::RemoveSerieFromLastPlayed(serieId);
  Progress::NewCompletedSerieAdd(serieId);
  const std::vector<RewardData> rewards = GetRewardOfSerie(serieId);
  if (!rewards.empty())
    ChestManager::GiveChest(ChestData{{rewards, ""}, ChestType::PredefinedGiftBox},
                            {DiffReason::serie_completed, DiffReasonAction::serie_complete_claim, serieId, {}});
  Dispatch<SerieUnlockStatusChanged>(serieId, Status::Completed);
  Dispatch<NewSerieCompleted>(serieId);
}

std::vector<RewardData> MultipleSeriesManager::GetRewardOfSerie(const std::string& serieId) {
  const SerieConfig* serie = Config::FindSerie(serieId);
  if (!serie) {
    AppLog::Error("Serie Config not found for given id : " + serieId, "GetRewardOfSerie");
    return {};
  }
  std::vector<RewardData> rewards = serie->rewards;
  if (MultipleSeriesRemoteConfig::IsFinishCoinRewardActive < 1)
    std::erase_if(rewards, [](const RewardData& reward) { return reward.Is(ConsumableItemType::Gold); });
  return rewards;
}

// The album

bool MultipleSeriesManager::Earns(CollectionElementUnlockType type) const {
  return type == CollectionElementUnlockType::Serie || type == CollectionElementUnlockType::CompletedSerieCount;
}

bool MultipleSeriesManager::KnowsGoal(CollectionElementUnlockType type, const std::string& id, int) const {
  return type != CollectionElementUnlockType::Serie || Config::IsSerieActiveInQueue(id);
}

std::vector<std::string> MultipleSeriesManager::ReachedGoals(CollectionElementUnlockType) const {
  std::vector<std::string> completed;
  for (const auto& [id, serie] : MultipleSeriesSaveData::UnlockedSeries)
    if (serie.LockStatus == UnlockableStatus::Completed) completed.push_back(id);
  return completed;
}

}  // namespace Game
