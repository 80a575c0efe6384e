/*
 * Tells the level download which episodes are wanted and when to look again. The list is worked
 * out anew from the saved play order, the configuration and the unlock status at each call. Buying
 * a series or earning progress in one asks for a new download.
 */
#include "app/item_types.h"
#include "app/reward_data.h"
#include "app/signals.h"
#include "features/series/multiple_series_config.h"
#include "features/series/multiple_series_save_data.h"
#include "features/series/series_signals.h"
#include "level/content/level_handlers.h"

namespace Game {
namespace {

/// Fetches the episodes of the series that were bought and not completed.
class SeriesBasedLevelHandler : public ALevelHandler {
 public:
  Game::GameBaseType GameBaseType() const override { return Game::GameBaseType::SeriesBased; }
  std::vector<std::string> GetLevelIds() const override;
  void SubscribeToGameEvents() override;
};

std::vector<std::string> SeriesBasedLevelHandler::GetLevelIds() const {
  std::vector<std::string> ids;
  // The play order decides the order of the ids. If A is purchased with 3 episodes, B completed
  // and C purchased with 2, the result is A's three ids followed by C's two.
  for (const std::string& id : MultipleSeriesSaveData::LastPlayedSerieOrder) {
    const SerieConfig* serie = MultipleSeriesConfigHelper::FindSerie(id);
    // The saved order can name series that the configuration no longer has, so the null check must
    // come first.
    if (!serie || !MultipleSeriesConfigHelper::IsSerieActiveInQueue(id) ||
        MultipleSeriesSaveHelper::GetSerieUnlockStatus(id) != UnlockableStatus::Purchased)
      continue;
    for (const EpisodeConfig& episode : serie->episodes) ids.push_back(episode.id);
  }
  return ids;
}

void SeriesBasedLevelHandler::SubscribeToGameEvents() {
  // Other changes of status, such as completion, add no episodes to the list.
  Listen<SerieUnlockStatusChanged>([this](const std::string&, UnlockableStatus status) {
    if (status == UnlockableStatus::Purchased) LevelDownloadRequested();
  });
  Listen<Common::ProgressEarned>([this](const ProgressSignalMeta& progress) {
    if (progress.progressItemType == ProgressItemType::SerieLevel) LevelDownloadRequested();
  });
}

const LevelHandler<SeriesBasedLevelHandler> handler;

}  // namespace
}  // namespace Game
