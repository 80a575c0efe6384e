#pragma once

#include "app/game_types.h"

namespace Game {

/// Events as their analytics call them.
NAMED_ENUM(GameEventType, daily_mission = 0, race = 1, win_streak_event = 2, seat_league = 3, extra_life_event = 4,
           seat_pass = 5, daily_challenge = 6, balloon_rise = 7, weekly_leaderboard = 8, hat_race = 9,
           cauldron = 10, clue_hunt = 11, brick_breaker = 12, secret_recipe = 13, carnival_catch = 14)

/// The ticket games, by number in the order in which they came. `Quillfen` is the cauldron, `DuneRampart` the brick
/// breaker.
NAMED_ENUM(MiniGameType, Quillfen = 0, ClueHunt = 1, DuneRampart = 2, SecretRecipe = 3, CarnivalCatch = 4)

}  // namespace Game
