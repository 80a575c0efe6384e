/*
 * Gives each kind of reward a number for its turn, and names the remote text these numbers are
 * read from.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace UI {

/// When each kind of reward is shown: lower ones first, equal ones together.
struct RewardPriorities {
  // The names are also the keys of the default text, so a field and its key must be renamed
  // together. By that text gold at the end of a level has 4 and health 5, so gold comes first, and
  // a league crown with 4 comes along with the gold.
  int LevelEndLevelProgress = 0, LevelEndStarProgress = 0, LevelEndTournamentRank = 0, LevelEndGold = 0,
      LevelEndHealth = 0, LevelEndPiggyBank = 0, LevelEndSeatPassKey = 0, ProgressiveEventFillBar = 0,
      ProgressiveEventGold = 0, ProgressiveEventHealth = 0, OtherSourceGold = 0, OtherSourceHealth = 0,
      SeatLeagueCrown = 0, CauldronTicket = 0, ClueHuntTicket = 0, BrickBreakerTicket = 0, SecretRecipeTicket = 0,
      CarnivalCatchTicket = 0, BadgeRaceProgress = 0, BalloonRiseProgress = 0, SeatRaceProgress = 0,
      OtherSourceSkipIt = 0, MultiplierBoosterReward = 0;
  // Boost.Describe knows only the members listed here, so a new field must be added to this list
  // too.
  BOOST_DESCRIBE_CLASS(RewardPriorities, (),
                       (LevelEndLevelProgress, LevelEndStarProgress, LevelEndTournamentRank, LevelEndGold,
                        LevelEndHealth, LevelEndPiggyBank, LevelEndSeatPassKey, ProgressiveEventFillBar,
                        ProgressiveEventGold, ProgressiveEventHealth, OtherSourceGold, OtherSourceHealth,
                        SeatLeagueCrown, CauldronTicket, ClueHuntTicket, BrickBreakerTicket, SecretRecipeTicket,
                        CarnivalCatchTicket, BadgeRaceProgress, BalloonRiseProgress, SeatRaceProgress,
                        OtherSourceSkipIt, MultiplierBoosterReward),
                       (), ())
};

struct RewardPrioritiesRemoteConfig {
  static const char* const Default;
  /// What it leaves out counts as 0.
  static std::string RewardPrioritiesConfigJson;

  /// Those by default where the text can't be read.
  static RewardPriorities Get();

  // Default is left out, so only the text itself is described.
  BOOST_DESCRIBE_CLASS(RewardPrioritiesRemoteConfig, (), (RewardPrioritiesConfigJson), (), ())
};

}  // namespace UI
