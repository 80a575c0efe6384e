/*
 * Turns a level's text into shared read-only data, works out the counters that end the level and
 * checks whether it can be played. ReadLevelData does no more than parse, so what it returns may
 * still be unplayable; FindFault is the separate step that tells. EndingConditions joins the
 * file's conditions with a remote value and the number of people to be seated, and keeps the
 * outcome inside the level.
 */
#include "level/core/level_data.h"

#include <algorithm>
#include <set>

#include "app/remote_config.h"
#include "engine/core/log.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"
#include "level/core/character_data.h"
#include "level/core/post_process_data.h"
#include "level/core/vfx_data.h"

namespace Game {

RECORD(LevelItemExport)
RECORD(CharacterExport)
RECORD(PropExport)
RECORD(SeatExport)
RECORD(PropOnSeatExport)
RECORD(EnvironmentExport)
RECORD(VfxExport)
RECORD(LevelExport)
RECORD(LevelQuestionsLocalizedDataContainer)
RECORD(LevelAddressableData)
RECORD(EndingConditionData)
RECORD(LevelQuestionData)
RECORD(SeatingInfo)
RECORD(QuestionBasedLevelData)

std::shared_ptr<const QuestionBasedLevelData> ReadLevelData(std::string_view json) {
  const auto level = std::make_shared<QuestionBasedLevelData>();
  // The object is filled while it can still be changed and becomes const on return; one that
  // failed to parse is dropped here.
  return Engine::FromJsonText(json, *level) ? level : nullptr;
}

int LevelExport::GetUnPinnedCharacterCount() const {
  return static_cast<int>(std::count_if(characters.begin(), characters.end(),
                                        [](const CharacterExport& c) { return !c.isPinnedLocation; }));
}

const std::vector<LevelEndingConditionData>& QuestionBasedLevelData::EndingConditions() const {
  // The first call fills the list and later calls return the same one, so a PlayerHealthCount that
  // changes afterwards no longer reaches this level.
  if (!conditions.empty()) return conditions;
  for (const EndingConditionData& authored : endingConditions) {
    const int value =
        authored.condition == LevelEndingCondition::Life ? RemoteConfig::PlayerHealthCount : authored.value;
    conditions.push_back({authored.condition, ReachResultType::Fail, ProgressType::Decreasing, value, {}});
  }
  // Added whatever the file says, and the one entry that leads to success. With 12 characters of
  // whom 2 are pinned it counts down from 10.
  conditions.push_back({LevelEndingCondition::SeatedCharacter,
                        ReachResultType::Success,
                        ProgressType::Decreasing,
                        levelExport.GetUnPinnedCharacterCount(),
                        {}});
  return conditions;
}

std::optional<std::string> QuestionBasedLevelData::FindFault() const {
  for (const EndingConditionData& c : endingConditions)
    if (c.condition != LevelEndingCondition::Life && c.condition != LevelEndingCondition::Time)
      return Engine::Format("Unknown ending condition type - {0}", static_cast<int>(c.condition));
  // LevelScaleRatio divides by the width, so 0 has to be refused.
  if (levelExport.width <= 0 || levelExport.height <= 0) return "the board has no size";
  if (levelExport.GetUnPinnedCharacterCount() == 0) return "nobody is to be seated";
  if (questions.empty()) return "there are no clues";
  std::set<std::string_view> seen;
  for (const CharacterExport& c : levelExport.characters) {
    if (!Engine::ParseNumber(c.characterId)) return "a character's id is no number: " + c.characterId;
    if (!seen.insert(c.characterId).second) return "two characters share the id " + c.characterId;
    // Find gives a pointer to the stored pointer: the first test catches an unknown id, the second
    // an id that is listed without data.
    const auto* data = levelAddressableData.characters.Find(c.characterId);
    if (!data || !*data) return "nothing is known of character " + c.characterId;
  }
  std::set<std::string_view> seats;
  for (const SeatExport& s : levelExport.seats) {
    if (!Engine::ParseNumber(s.seatId)) return "a seat's id is no number: " + s.seatId;
    if (!seats.insert(s.seatId).second) return "two seats share the id " + s.seatId;
  }
  return {};
}

}  // namespace Game
