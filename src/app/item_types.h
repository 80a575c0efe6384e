#pragma once

#include "app/game_types.h"

// What the player can own.

namespace Game {

NAMED_ENUM(ConsumableItemType, Gold = 0, Health = 1, HintBooster = 2, EraserBooster = 3, SeatPassKey = 4,
           SkipIt = 5, AutoSeatBooster = 6, BonusLifeBooster = 7, CauldronTicket = 11, ClueHuntTicket = 12,
           BrickBreakerTicket = 13, SecretRecipeTicket = 14, MultiplierBooster = 15, CarnivalCatchTicket = 16)

NAMED_ENUM(NonConsumableItemType, Frame = 0, Avatar = 1)

NAMED_ENUM(ProgressItemType, StoryLevel = 0, Star = 1, SerieLevel = 2, SeatLeagueLevel = 3, Crown = 4, Badge = 5,
           WeeklyLeaderboard = 6, BalloonRise = 7, SeatRace = 8)

/// How something earned or spent is shown on the menu. Two kinds of tickets share a number.
NAMED_ENUM(MenuOperationType, GoldProcess = 0, UnlimitedHealth = 1, SkipItTicket = 2, LevelEndProgressiveEvent = 10,
           LevelChestProgress = 11, StarChestProgress = 12, ChestProgress = 13, SeatLeagueProgress = 14,
           SeatPassProgress = 15, BadgeRaceProgress = 16, CauldronTicket = 17, BalloonRiseProgress = 18,
           SeatRaceProgress = 19, MultiplierBooster = 20, ClueHuntTicket = 21, BrickBreakerTicket = 22,
           CarnivalCatchTicket = 22, SecretRecipeTicket = 23)

}  // namespace Game
