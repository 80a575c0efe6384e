/*
 * Tests unlock rules, an "or" over groups of "and" conditions, against the player's level, stars
 * and day count, and words single conditions for display. Rules are parsed from JSON, and text
 * that yields no value becomes a rule without groups, which doesn't hold.
 */
#include "app/unlock_conditions.h"

#include <algorithm>

#include "app/app_log.h"
#include "app/global_save_data.h"
#include "app/nullable_json_parser.h"
#include "app/time_manager.h"
#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"

namespace Game {

RECORD(UnlockCondition)
RECORD(UnlockConditionsToBeAnd)
RECORD(UnlockConditionsToBeOrd)

namespace {

std::string Write(const UnlockCondition& condition, std::string_view form) {
  const auto count = std::to_string(condition.count);
  switch (condition.type) {
    case UnlockConditionType::Star:
      return Engine::Format(form, count, Engine::Localise("Common/Star"));
    case UnlockConditionType::Day:
      return Engine::Format(form, Engine::Localise("Common/Day"), count);
    default:
      // Both level types end up here, so a SerieLevel condition reads like a StoryLevel one.
      return Engine::Format(form, Engine::Localise("Common/Level"), count);
  }
}

}  // namespace

bool UnlockCondition::Holds() const {
  // This comes before the switch, so a negative count holds even for SerieLevel, which otherwise
  // fails.
  if (count < 0) return true;
  switch (type) {
    case UnlockConditionType::StoryLevel:
      return GlobalSaveData::Level.Amount() >= count;
    case UnlockConditionType::Star:
      return GlobalSaveData::Star.Amount() >= count;
    case UnlockConditionType::Day:
      return TimeManagerHelper::CurrentDayIndex() >= count;
    case UnlockConditionType::SerieLevel:
      return false;  // series count nowhere else
  }
  return false;
}

std::string UnlockCondition::ToString() const { return Write(*this, "{0} {1}"); }
std::string UnlockCondition::ToStringWithLineBreak() const { return Write(*this, "{0}\n{1}"); }

UnlockConditionsToBeOrd UnlockConditionsToBeOrd::FromJson(std::string_view text) {
  return NullableJsonParser<UnlockConditionsToBeOrd>::Parse(text).value_or(UnlockConditionsToBeOrd());
}

bool UnlockConditionsToBeOrd::Hold() const {
  // A group without conditions holds, because all_of is true for an empty range, and one such
  // group fulfils the whole rule.
  return std::any_of(or_.begin(), or_.end(), [](const UnlockConditionsToBeAnd& group) {
    return std::all_of(group.and_.begin(), group.and_.end(), [](const UnlockCondition& c) { return c.Holds(); });
  });
}

int UnlockConditionsToBeOrd::AmountOf(UnlockConditionType type) const {
  for (const UnlockConditionsToBeAnd& group : or_)
    for (const UnlockCondition& condition : group.and_)
      if (condition.type == type) return condition.count;
  AppLog::Warning("Unlock Condition Type not found in Unlock Condition", "GetUnlockConditionAmount");
  // A condition may itself carry -1, so this result alone doesn't prove that the type is absent.
  return -1;
}

}  // namespace Game
