/*
 * Writes the game's own events member by member into a RecordWriter, under fixed names that do not
 * depend on those of the C++ fields. Records nest: a set adds its stages, a stage adds its
 * missions, and each has a Write of its own. The three live event records let SDK::EventData write
 * its members first and then add what their game needs. AtLeast and Length state the bounds of a
 * value beside it.
 */
#include "app/analytics/payload_records.h"

namespace Game {
namespace {

// Gives a seating the Write that the items of a list need. It only refers to the info, so it must
// not outlive the event; here it lives for one statement.
struct Seated {
  const SeatedCharacterInfo& info;
  void Write(RecordWriter& to) const { to.Add("id", info.id).Add("reason", info.reason).Add("time", info.time); }
};

}  // namespace

void CustomLevelAnalyticsData::Write(RecordWriter& to) const {
  // The bounds let old_level be 0, while new_level starts at 1.
  to.Add("old_level", event.oldLevel, AtLeast{0}).Add("new_level", event.newLevel, AtLeast{1});
  to.Add("progress_type", event.progressType).Add("progress_detail", Given(event.detail), Length{1, 50});
  to.Add("level_id", event.levelId).Add("level_session_id", event.levelSessionId);
  to.Add("level_time", event.levelTime).Add("waiting_characters", event.waitingCharacters);
  to.Add("remaining_try", event.remainingTry).Add("started_from", Given(event.startedFrom));
  to.Add("level_type", event.levelType).Add("serie_id", Given(event.serieId));
  to.Add("serie_level_index", event.serieLevelIndex).Add("remaining_time_amount", event.remainingTimeAmount);
  to.Add("daily_challenge_index", event.dailyChallengeIndex);
  to.Add("seating_order", std::vector<Seated>(event.seatings.begin(), event.seatings.end()));
  to.Add("stage_id", Given(event.stageId)).Add("stage_index", event.stageIndex).Add("stage_time", event.stageTime);
}

void CustomBrickBreakerEventData::Write(RecordWriter& to) const {
  EventData::Write(to);
  to.Add("canon_mult", CanonMultiplier, AtLeast{0}).Add("current_canon_count", CurrentCanonCount, AtLeast{0});
  to.Add("used_canon_count", UsedCanonCount, AtLeast{0}).Add("stage_id", StageId, Length{0, 50});
}

void CustomCarnivalCatchEventData::Write(RecordWriter& to) const {
  // Only this record gives the base's Write an argument of its own; the other two take its
  // default.
  EventData::Write(to, 64);
  to.Add("canon_mult", CanonMultiplier, AtLeast{0}).Add("current_canon_count", CurrentCanonCount, AtLeast{0});
  to.Add("used_canon_count", UsedCanonCount, AtLeast{0}).Add("stage_id", StageId, Length{0, 80});
  to.Add("used_item_detail", UsedItemDetail, Length{0, 8192}).Add("bot_score_info", BotScore, AtLeast{0});
}

void CustomClueHuntEventData::Write(RecordWriter& to) const {
  EventData::Write(to);
  to.Add("current_ticket_count", CurrentTicketCount, AtLeast{0});
  to.Add("used_ticket_count", UsedTicketCount, AtLeast{0}).Add("clue_order", ClueOrder, Length{0, 50});
  to.Add("used_clue_order", UsedClueOrder, Length{0, 50}).Add("stage_id", StageId, Length{0, 50});
}

void MissionInfo::Write(RecordWriter& to) const {
  to.Add("type", Type).Add("id", Id).Add("target", Target).Add("current", Current).Add("isCollected", IsCollected);
}

void Stage::Write(RecordWriter& to) const {
  to.Add("stage_id", StageId);
  // Names count from 1 while the index counts from 0, so Missions[0] goes as "mission_1". A stage
  // without missions writes just its stage_id.
  for (std::size_t i = 0; i < Missions.size(); ++i) to.Add("mission_" + std::to_string(i + 1), Missions[i]);
}

void StageData::Write(RecordWriter& to) const {
  for (std::size_t i = 0; i < Stages.size(); ++i) to.Add("stage_" + std::to_string(i + 1), Stages[i]);
}

void MissionEventEventData::Write(RecordWriter& to) const {
  // The type is a fixed text. The specs nest: inside them "stage_1" holds "mission_1" and so on.
  to.Add("challenge_type", "missions").Add("mission_start_ts", MissionStartTimestamp);
  to.Add("mission_model", MissionModel).Add("challenge_set_id", ChallengeSetId);
  to.Add("current_challenge", CurrentChallenge).Add("completed_challenge", CompletedChallenge);
  to.Add("total_challenge", TotalChallenge).Add("challenge_specs", MissionSpecs);
}

}  // namespace Game
