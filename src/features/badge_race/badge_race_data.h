#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"

namespace Game {

NAMED_ENUM(BadgeRaceType, None = 0, Weekday = 1, Weekend = 2)
NAMED_ENUM(BadgeRaceEventState, None = 0, Locked = 1, AvailableForJoining = 2, JoinedButNotPlayedAny = 3,
           OnGoing = 4, WaitingForClaimReward = 5)

/// One race of the week.
struct BadgeRaceConfigurationItem {
  Game::BadgeRaceType badgeRaceType = Game::BadgeRaceType::None;
  /// By how much the badges of a level are multiplied, from the first win in a row on: "1,2,4".
  std::string multiplier;
  /// Monday is 1. It runs from the first of them to the last, from hour to hour.
  std::string availableDays = "1,2,3,4,5,6,7";

  std::vector<int> MultiplierArray() const;
  int FirstWeekday() const;
  int PeriodInDays() const;
  bool IsAvailable(Engine::DateTime utc, int startHour) const;
  /// Of the race that runs then.
  Engine::DateTime GetEndDate(Engine::DateTime utc, int startHour) const;
  BOOST_DESCRIBE_CLASS(BadgeRaceConfigurationItem, (), (badgeRaceType, multiplier, availableDays), (), ())
};

struct BadgeRaceRemoteConfig {
  static constexpr const char* ShippedRaces =
      R"([{"badgeRaceType":1,"multiplier":"1,2,4,6,10","availableDays":"1,2,3"},)"
      R"({"badgeRaceType":1,"multiplier":"1,2,4,6,10","availableDays":"3,4,5"},)"
      R"({"badgeRaceType":2,"multiplier":"1,5,10,30,100","availableDays":"5,6,7,1"}])";

  /// Minutes of unlimited lives, with the first won level of a race.
  static inline bool BadgeRaceEventInfiniteHealthActive = true;
  static inline int BadgeRaceEventInfiniteHealthTime = 30;
  static inline bool BadgeRaceEventIsActive = true;
  /// The invitation may come by itself.
  static inline bool BadgeRaceEventAutoPopup = true;
  static inline std::string BadgeRaceUnlockConditionJson = R"({"or":[{"and":[{"type":"0","count":25}]}]})";
  /// There are five hats: steps beyond the fifth count, but look like it.
  static inline std::string BadgeRaceConfigurationJson = ShippedRaces;
  static inline int BadgeRaceStartUTCTime = 8;
  IN_RANGE(BadgeRaceStartUTCTime, 0, 23)

  /// A list that can't be read, or leaves a moment of the week without a race, counts for nothing: then those are
  /// run that the game brings along.
  static std::vector<BadgeRaceConfigurationItem> BadgeRaceConfigurationItems();
  /// The race that runs at that moment.
  static BadgeRaceConfigurationItem GetBadgeRaceConfiguration(Engine::DateTime utc);

  BOOST_DESCRIBE_CLASS(BadgeRaceRemoteConfig, (),
                       (BadgeRaceEventInfiniteHealthActive, BadgeRaceEventInfiniteHealthTime,
                        BadgeRaceEventIsActive, BadgeRaceEventAutoPopup, BadgeRaceUnlockConditionJson,
                        BadgeRaceConfigurationJson, BadgeRaceStartUTCTime),
                       (), ())
};

/// Dates are UTC.
struct BadgeRaceSaveData {
  static inline Engine::DateTime EndDateUTCTime = Engine::DateTime::Min, StartDate = Engine::DateTime::Min;
  static inline bool Unlocked = false;
  /// Names the race for analytics: when it began.
  static inline std::int64_t LastJointEventId = 0;
  static inline bool IsInfoPanelShown = false, IsJoinPopupShown = false;
  static inline BadgeRaceConfigurationItem CurrentBadgeRaceConfigurationItem;
  /// How often each multiplier was reached.
  static inline Engine::OrderedMap<int, int> BadgeRaceWeightedMultipliers;
  /// Levels since the race has ended.
  static inline int PlayedLevelCountAfterBadgeFinished = 0;
  static inline BadgeRaceEventState CurrentState = BadgeRaceEventState::Locked;
  /// How often the invitation came by itself in this race.
  static inline int AutoPopCount = 0;
  static inline int CurrentMultiplierIndex = 0, BadgeRaceEventWinStreakCount = 0;
  /// What the player has seen of it; -1 before the first look.
  static inline int PreviouslyShownMultiplierIndex = -1;

  static void Save();
  static int GetCurrentMultiplier();

  BOOST_DESCRIBE_CLASS(BadgeRaceSaveData, (),
                       (EndDateUTCTime, StartDate, Unlocked, LastJointEventId, IsInfoPanelShown, IsJoinPopupShown,
                        CurrentBadgeRaceConfigurationItem, BadgeRaceWeightedMultipliers,
                        PlayedLevelCountAfterBadgeFinished, CurrentState, AutoPopCount, CurrentMultiplierIndex,
                        BadgeRaceEventWinStreakCount, PreviouslyShownMultiplierIndex),
                       (), ())
};

}  // namespace Game
