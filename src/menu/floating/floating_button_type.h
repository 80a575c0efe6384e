#pragma once

#include "engine/data/named_enum.h"

namespace UI {

/// What a button at the side of the home panel stands for.
NAMED_ENUM(FloatingButtonType, None = 0, CauldronEvent = 1, BrickBreakerEvent = 2, SecretRecipeEvent = 3,
           ClueHuntEvent = 4, CarnivalCatchEvent = 5, Race = 10, SeatLeague = 11, BadgeRace = 12, ChainRewards = 21,
           WinStreak = 31, BalloonRise = 32, DailyReward = 41, SeasonalOffer = 50, NoAds = 51, MediumPack = 52,
           AdventureOffer = 53, MissionsEvent = 54, SeatPass = 60, ExtraLife = 61, DailyChallenge = 62, Store = 63)

}  // namespace UI
