/*
 * Looks up how a series and a status are drawn in the "series_visuals" asset. A missing asset or
 * entry leads to an empty record, so callers always get a valid reference.
 */
#include "features/series/serie_based_visual_data.h"

#include "app/app_log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"

namespace UI {

RECORD(SerieUICardVisualData)
RECORD(CommonSerieData)
DATA_ASSET(SerieBasedVisualDataSo)

namespace {

const SerieBasedVisualDataSo& All() {
  // Static, because the function returns a reference that has to outlive the call.
  static const SerieBasedVisualDataSo none;
  const auto* all = Engine::FindAsset<SerieBasedVisualDataSo>("series_visuals");
  return all ? *all : none;
}

}  // namespace

const SerieUICardVisualData& MultipleSeriesCommonDataHelper::GetSerieCardData(const std::string& serieId) {
  static const SerieUICardVisualData none;
  if (const auto* found = All().serieBasedVisuals.Find(serieId)) return *found;
  Game::AppLog::Error("SerieCardVisualData not found for serie id: " + serieId, "GetSerieCardData");
  return none;
}

const CommonSerieData& MultipleSeriesCommonDataHelper::GetCommonData(Game::UnlockableStatus status) {
  static const CommonSerieData none;
  // A status without an entry gives the empty record with no message, unlike a missing series.
  const auto* found = All().commonSerieData.Find(status);
  return found ? *found : none;
}

}  // namespace UI
