#pragma once

#include "engine/data/named_enum.h"

namespace Game {

/// Every live event, by the name that the calendar's texts use. `NoEvent` is a gap.
NAMED_ENUM(GameEventID, None = 0, BadgeRace = 1, SeatRace = 2, WinStreak = 3, BalloonRise = 4, Cauldron = 5,
           ExtraLife = 6, SeatPass = 7, WeeklyChallenge = 8, ClueHunt = 9, BrickBreaker = 10, SecretRecipe = 11,
           CarnivalCatch = 12, NoEvent = 100)

}  // namespace Game
