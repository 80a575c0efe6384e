#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "app/game_types.h"
#include "engine/data/record.h"

namespace Game {

/// One thing that the player has to reach. A negative count always holds.
struct UnlockCondition {
  UnlockConditionType type = UnlockConditionType::StoryLevel;
  int count = 0;

  bool Holds() const;
  /// "Level 12", "Day 3", "5 Star", in the player's language.
  std::string ToString() const;
  std::string ToStringWithLineBreak() const;

  bool operator==(const UnlockCondition&) const = default;
  BOOST_DESCRIBE_CLASS(UnlockCondition, (), (type, count), (), ())
};

/// All of them together.
struct UnlockConditionsToBeAnd {
  std::vector<UnlockCondition> and_;

  bool operator==(const UnlockConditionsToBeAnd&) const = default;
  BOOST_DESCRIBE_CLASS(UnlockConditionsToBeAnd, (), (and_), (), ())
};

JSON_NAMES(UnlockConditionsToBeAnd, "and")

/// When a feature unlocks: as soon as one of the groups holds. `{"or":[{"and":[{"type":"0","count":3}]}]}`
struct UnlockConditionsToBeOrd {
  std::vector<UnlockConditionsToBeAnd> or_;

  /// Empty for an empty or broken text.
  static UnlockConditionsToBeOrd FromJson(std::string_view text);
  /// Without any group there is no way to unlock.
  bool Hold() const;
  /// The count of the first condition of that type; -1 and a warning without one.
  int AmountOf(UnlockConditionType type) const;
  explicit operator bool() const { return !or_.empty(); }

  bool operator==(const UnlockConditionsToBeOrd&) const = default;
  BOOST_DESCRIBE_CLASS(UnlockConditionsToBeOrd, (), (or_), (), ())
};
JSON_NAMES(UnlockConditionsToBeOrd, "or")

}  // namespace Game
