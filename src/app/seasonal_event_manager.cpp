/*
 * Keeps the current season in step with the calendar and tells the rest of the game about it. The
 * calendar is settled when the remote config has loaded, and the season is detected then and again
 * at each `LiveOpsReset`. A season takes effect only if a look for it is found; it is then saved
 * and signalled.
 */
#include "app/seasonal_event_manager.h"

#include <algorithm>

#include "app/extensions.h"
#include "app/global_save_data.h"
#include "app/nullable_json_parser.h"
#include "app/signals.h"
#include "app/time_manager.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace Game {

REMOTE_CLASS(SeasonalEventRemoteConfig)
COMPONENT(SeasonalEventManager)

using Engine::DateTime;
using Engine::Dispatch;

void SeasonalEventManager::OnCreate() { Listen<LiveOpsReset>(&SeasonalEventManager::DetectCurrentSeason); }

void SeasonalEventManager::OnRemoteConfigLoaded() {
  if (seasonalEventDefaultSO) calendar = seasonalEventDefaultSO->config;
  // A remote calendar that parses replaces the shipped one as a whole; otherwise the shipped one
  // stays.
  if (auto remote =
          NullableJsonParser<SeasonalEventConfig>::Parse(SeasonalEventRemoteConfig::SeasonalEventConfigJson))
    calendar = std::move(*remote);
  DetectCurrentSeason();
}

void SeasonalEventManager::GuessFirstSeason() {
  // A saved season wins over the guess. The guess reads the shipped calendar directly, so it
  // doesn't depend on the remote config, and it sends no signals.
  if (GlobalSaveData::IsSeasonSaved()) return;
  const auto* shipped = Engine::FindAsset<SeasonalEventDefaultSO>("seasons/calendar");
  const SeasonInfo* running = shipped ? shipped->config.FindRunning(TimeManager::GetUtcTime()) : nullptr;
  if (running) GlobalSaveData::SetCurrentSavedSeasonType(running->season);
}

void SeasonalEventManager::DetectCurrentSeason() {
  const DateTime now = TimeManager::GetUtcTime();
  const SeasonInfo* running = calendar.FindRunning(now);
  // For a season over New Year this is the year of its end, so in December it is already the next
  // one.
  currentYear = running ? running->YearOf(now) : now.Year();
  // A running season without a look falls back to the default.
  if (!running || !SetSeason(running->season)) SetSeason(SeasonType::Default);
}

bool SeasonalEventManager::SetSeason(SeasonType to) {
  const auto* look = LookOf(to);
  // Leaving before anything is written keeps the previous season intact, and listeners always get
  // a look.
  if (!look) return false;
  currentSeason = to;
  GlobalSaveData::SetCurrentSavedSeasonType(to);
  Dispatch<PreCastSeasonalOfferChanged>(to);
  Dispatch<SeasonalEventChanged>(to, look);
  return true;
}

const SeasonalEventAssetDataBase* SeasonalEventManager::LookOf(SeasonType season) {
  return Engine::FindAsset<SeasonalEventAssetDataBase>("seasons/" + ToSnakeCaseString(season));
}

const SeasonInfo* SeasonalEventManager::GetSeasonInfo(SeasonType season) const {
  for (const SeasonInfo& info : calendar.seasons)
    if (info.season == season) return &info;
  return nullptr;
}

bool SeasonalEventManager::IsDateInSeasonRange(SeasonType season, DateTime utc) const {
  const SeasonInfo* info = GetSeasonInfo(season);
  return info && info->IsDateInRange(utc);
}

DateTime SeasonalEventManager::GetSeasonalEventEndDate(SeasonType season) const {
  const SeasonInfo* info = GetSeasonInfo(season);
  // `Min` stands both for a season missing from the calendar and for one that isn't running now.
  return info ? info->EndDateIfInRange(TimeManager::GetUtcTime()) : DateTime::Min;
}

}  // namespace Game
