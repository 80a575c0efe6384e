/*
 * Registers functions, while the program's constants are set up, that tell which level was played
 * and which league is running. They read the static saves at each call, so the answer follows the
 * league's status at that moment.
 */
#include "app/analytics/player_data.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_level_save_data.h"

// What analytics are told of the story and of the league that follows it.

namespace Game {
namespace {

template <class Save>
PlayedLevel LevelOf() {
  // The saved index counts from 0, so 0 is told as stage 1.
  return {.StageId = Save::_lastPlayedLevelId,
          .LevelId = Save::_virtualLevelId,
          .StageIndex = Save::CurrentStageIndex + 1};
}

bool IsLeagueRunning() { return SeatLeagueSaveData::Status == LeagueStatus::Started; }

// The saved status picks the save, not the type that was asked for.
const PlayedLevelSource levels({GameBaseType::StoryBased, GameBaseType::SeatLeague}, [] {
  return IsLeagueRunning() ? LevelOf<SeatLeagueSaveData>() : LevelOf<StoryBasedLevelSaveData>();
});
const PlayedLevelSource tutorial({GameBaseType::StoryBasedTutorial}, [] {
  return PlayedLevel{.LevelId = StoryBasedLevelSaveData::_lastPlayedLevelId};
});

RunningLeague League() {
  if (!IsLeagueRunning()) return {};
  return {SeatLeagueSaveData::CurrentLeagueSetId, SeatLeagueSaveData::CompletedLevelCount + 1};
}
// The comma expression sets the source as a side effect of initializing this constant.
const bool isKnown = (RunningLeague::Source = &League, true);

}  // namespace
}  // namespace Game
