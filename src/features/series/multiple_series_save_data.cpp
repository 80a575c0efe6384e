#include "features/series/multiple_series_save_data.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "engine/data/register.h"
#include "features/series/multiple_series_config.h"
#include "sdk/core/save_manager.h"

namespace Game {

RECORD(EpisodeSave)
RECORD(SeriesBasedSave)
SAVED_CLASS(MultipleSeriesSaveData)

const KnownItem episodes({ProgressItemType::SerieLevel, nullptr, DiffItemId::serie_level});

using Config = MultipleSeriesConfigHelper;
using Helper = MultipleSeriesSaveHelper;
using Save = MultipleSeriesSaveData;
using SDK::SaveManager;
using Status = UnlockableStatus;

namespace {

constexpr char Comma = ',';

SeriesBasedSave* Change(const std::string& serieId) { return Save::UnlockedSeries.Find(serieId); }
void SaveSeries() { SaveManager::SaveField(&Save::UnlockedSeries); }

template <class List>
bool Contains(const List& list, const std::string& id) {
  return std::find(list.begin(), list.end(), id) != list.end();
}

int CountCompleted(const SeriesBasedSave& serie) {
  return static_cast<int>(std::count_if(serie.UnlockedEpisodes.begin(), serie.UnlockedEpisodes.end(),
                                        [](const EpisodeSave& e) { return e.LockStatus == Status::Completed; }));
}

/// Nobody waits for an episode that is gone.
std::string BlockingEpisode(const SeriesBasedSave& serie, const SerieConfig& config, const EpisodeConfig& waiting) {
  for (const std::string& id : waiting.blockingEpisodeIds) {
    const EpisodeSave* episode = serie.FindEpisode(id);
    if (config.IndexOf(id) >= 0 && !(episode && episode->LockStatus == Status::Completed)) return id;
  }
  return {};
}

void OpenEpisodes(SeriesBasedSave& serie, const SerieConfig& config) {
  for (const EpisodeConfig& episode : config.episodes) {
    if (!BlockingEpisode(serie, config, episode).empty()) continue;
    EpisodeSave* save = serie.FindEpisode(episode.id);
    if (!save)
      serie.UnlockedEpisodes.push_back({.ID = episode.id});
    else if (save->LockStatus == Status::Purchasable)
      save->LockStatus = Status::Purchased;
  }
}

}  // namespace

const EpisodeSave* SeriesBasedSave::FindEpisode(const std::string& id) const {
  const auto it =
      std::find_if(UnlockedEpisodes.begin(), UnlockedEpisodes.end(), [&](const auto& e) { return e.ID == id; });
  return it == UnlockedEpisodes.end() ? nullptr : &*it;
}
EpisodeSave* SeriesBasedSave::FindEpisode(const std::string& id) {
  return const_cast<EpisodeSave*>(std::as_const(*this).FindEpisode(id));
}

// Questions

const SeriesBasedSave* Helper::Find(const std::string& serieId) { return Save::UnlockedSeries.Find(serieId); }

Status Helper::GetSerieUnlockStatus(const std::string& serieId) {
  const SeriesBasedSave* serie = Find(serieId);
  return serie ? serie->LockStatus : Status::Locked;
}

Status Helper::GetEpisodeUnlockStatus(const std::string& serieId, const std::string& episodeId) {
  const SeriesBasedSave* serie = Find(serieId);
  const EpisodeSave* episode = serie ? serie->FindEpisode(episodeId) : nullptr;
  return episode ? episode->LockStatus : Status::Locked;
}

int Helper::GetEpisodeCompleteCount(const std::string& serieId, const std::string& episodeId) {
  const SeriesBasedSave* serie = Find(serieId);
  const EpisodeSave* episode = serie ? serie->FindEpisode(episodeId) : nullptr;
  return episode ? episode->CompletionCount : -1;
}

std::string Helper::GetBlockingEpisode(const std::string& serieId, const std::string& episodeId) {
  const SeriesBasedSave* serie = Find(serieId);
  const SerieConfig* config = Config::FindSerie(serieId);
  const int index = config ? config->IndexOf(episodeId) : -1;
  if (!serie || index < 0) return {};
  return BlockingEpisode(*serie, *config, config->episodes[static_cast<std::size_t>(index)]);
}

int Helper::GetCompletedEpisodeCount(const std::string& serieId) {
  const SeriesBasedSave* serie = Find(serieId);
  return serie ? CountCompleted(*serie) : 0;
}

int Helper::GetCompletedSerieCount() {
  return static_cast<int>(
      std::count_if(Save::UnlockedSeries.begin(), Save::UnlockedSeries.end(),
                    [](const auto& serie) { return serie.second.LockStatus == Status::Completed; }));
}

int Helper::GetPurchasedSerieCount() {
  const auto& order = Config::SeriesOrder();
  return static_cast<int>(std::count_if(order.begin(), order.end(), [](const std::string& id) {
    return GetSerieUnlockStatus(id) >= Status::Purchased;
  }));
}

int Helper::GetTotalCompletedEpisodeCount() {
  int count = 0;
  for (const auto& [id, serie] : Save::UnlockedSeries) count += CountCompleted(serie);
  return count;
}

int Helper::GetTotalRemainingEpisodeCount() {
  return Config::GetTotalEpisodeCount() - GetTotalCompletedEpisodeCount();
}

// Series

void Helper::SetSerieUnlockStatus(const std::string& serieId, Status to) {
  if (to == Status::Locked) {
    Save::UnlockedSeries.Erase(serieId);
  } else if (to == Status::Purchasable) {
    if (!Find(serieId)) Save::UnlockedSeries.Set(serieId, {.ID = serieId});
  } else if (SeriesBasedSave* serie = Change(serieId)) {
    serie->LockStatus = to;
  } else {
    AppLog::Error("Serie Config not found for given id in UnlockedSeries : " + serieId, "SetSerieUnlockStatus");
  }
  SaveSeries();
}

void Helper::SetSeriePurchasedAmount(const std::string& serieId, int amount) {
  SeriesBasedSave* serie = Change(serieId);
  if (!serie) return;
  serie->PurchasedAmount = amount;
  SaveSeries();
}

bool Helper::CheckSerieCompletionStatus(const std::string& serieId) {
  SeriesBasedSave* serie = Change(serieId);
  const SerieConfig* config = Config::FindSerie(serieId);
  if (!serie || !config) return false;
  for (const EpisodeConfig& episode : config->episodes)
    if (GetEpisodeUnlockStatus(serieId, episode.id) != Status::Completed) return false;
  serie->LockStatus = Status::Completed;
  SaveSeries();
  return true;
}

// Episodes

void Helper::InitializeSerieEpisodes(const std::string& serieId) {
  SeriesBasedSave* serie = Change(serieId);
  const SerieConfig* config = Config::FindSerie(serieId);
  if (!serie || !config) return;
  serie->UnlockedEpisodes.clear();
  OpenEpisodes(*serie, *config);
  SaveSeries();
}

void Helper::Init() {
  for (auto& [id, serie] : Save::UnlockedSeries)
    if (const SerieConfig* config = Config::FindSerie(id); config && serie.LockStatus >= Status::Purchased)
      OpenEpisodes(serie, *config);
  SaveSeries();
}

void Helper::AddUnlockedEpisode(const std::string& serieId, const std::string& episodeId) {
  SeriesBasedSave* serie = Change(serieId);
  if (!serie || serie->FindEpisode(episodeId)) return;
  serie->UnlockedEpisodes.push_back({.ID = episodeId});
  SaveSeries();
}

void Helper::SetEpisodeCompleteStatus(const std::string& serieId, const std::string& episodeId) {
  SeriesBasedSave* serie = Change(serieId);
  EpisodeSave* episode = serie ? serie->FindEpisode(episodeId) : nullptr;
  if (!episode) return;
  episode->LockStatus = Status::Completed;
  ++episode->CompletionCount;
  SaveSeries();
}

void Helper::SetOtherEpisodeUnLockedStatus(const std::string& serieId) {
  SeriesBasedSave* serie = Change(serieId);
  const SerieConfig* config = Config::FindSerie(serieId);
  if (!serie || !config) return;
  OpenEpisodes(*serie, *config);
  SaveSeries();
}

// Orders

void Helper::ReOrganizeLastPlayedSerie(const std::string& serieId) {
  std::erase(Save::LastPlayedSerieOrder, serieId);
  Save::LastPlayedSerieOrder.insert(Save::LastPlayedSerieOrder.begin(), serieId);
  SaveManager::SaveField(&Save::LastPlayedSerieOrder);
}

void Helper::RemoveSerieFromLastPlayed(const std::string& serieId) {
  if (std::erase(Save::LastPlayedSerieOrder, serieId) > 0) SaveManager::SaveField(&Save::LastPlayedSerieOrder);
}

void Helper::SetAllSerieList() {
  const std::vector<std::string>& order = Config::SeriesOrder();
  const bool isFirst = Save::AllSeries.empty();
  const auto isGone = [&](const std::string& id) { return !Contains(order, id); };
  std::erase_if(Save::AllSeries, isGone);
  std::erase_if(Save::NewSeries, isGone);
  for (const std::string& id : order) {
    if (Contains(Save::AllSeries, id)) continue;
    Save::AllSeries.push_back(id);
    if (!isFirst) Save::NewSeries.push_back(id);
  }
  Engine::OrderedMap<std::string, bool> noticed;
  for (const std::string& id : order) noticed.Set(id, Save::UserNoticedEnoughCoins.Get(id));
  Save::UserNoticedEnoughCoins = std::move(noticed);
  SaveManager::SaveClass<Save>();
}

void Helper::RemoveNewSerieFromNewSerieList(const std::string& serieId) {
  if (std::erase(Save::NewSeries, serieId) > 0) SaveManager::SaveField(&Save::NewSeries);
}

std::vector<std::string> Helper::GetCompletedSerieOrder() {
  std::vector<std::string> order;
  const auto add = [&](const std::string& id) {
    if (GetSerieUnlockStatus(id) == Status::Completed && !Contains(order, id)) order.push_back(id);
  };
  const std::string& saved = Save::CompletedSerieOrder;
  for (std::size_t from = 0; from < saved.size();) {
    const std::size_t end = std::min(saved.find(Comma, from), saved.size());
    add(saved.substr(from, end - from));
    from = end + 1;
  }
  for (const auto& [id, serie] : Save::UnlockedSeries) add(id);
  return order;
}

void Helper::NewCompletedSerieAdd(const std::string& serieId) {
  if (!Save::CompletedSerieOrder.empty()) Save::CompletedSerieOrder += Comma;
  Save::CompletedSerieOrder += serieId;
  SaveManager::SaveField(&Save::CompletedSerieOrder);
}

// What the player was told

bool Helper::CanShowSerieModeUnlockPopup() { return Save::IsUnlocked && !Save::IsUnlockedPopupShowed; }

void Helper::SetSerieUnlockedNotified(const std::string& serieId) {
  SeriesBasedSave* serie = Change(serieId);
  if (!serie || serie->IsUnlockedNotified) return;
  serie->IsUnlockedNotified = true;
  SaveSeries();
}

bool Helper::IsSeriesUnlockedNotified(const std::string& serieId) {
  const SeriesBasedSave* serie = Find(serieId);
  return serie && serie->IsUnlockedNotified;
}

bool Helper::IsAllSeriesUnlockedNotified() {
  const auto& all = Save::UnlockedSeries;
  return Save::IsAnyUnlockedNotified && std::all_of(all.begin(), all.end(), [](const auto& serie) {
           return serie.second.IsUnlockedNotified || !Config::IsSerieActiveInQueue(serie.first);
         });
}

bool Helper::IsThereAStoryThatNeedToNotifyUserCanBuy() {
  const auto& noticed = Save::UserNoticedEnoughCoins;
  return std::any_of(noticed.begin(), noticed.end(), [](const auto& entry) {
    const SerieConfig* serie = entry.second ? nullptr : Config::FindSerie(entry.first);
    return serie && GetSerieUnlockStatus(serie->id) == Status::Purchasable &&
           GlobalSaveData::Gold.CanUse(serie->purchaseAmount);
  });
}

}  // namespace Game
