#pragma once

#include "app/diff_info.h"
#include "sdk/analytics/tallybird/event_types.h"

namespace Game {

/// What changed, in the words of the analytics.
NAMED_ENUM(DiffItemType, Consumable = 0, Progress = 1, NonConsumable = 2)
NAMED_ENUM(DiffItemId, unknown = 0, gold = 1, health = 2, piggy = 3, level = 4, star = 5, hint_booster = 6,
           frame = 7, avatar = 8, eraser_booster = 9, seat_league_level = 10, serie_level = 11, crown = 12,
           seat_pass_key = 13, badge = 14, balloon = 15, cauldron_ticket = 21, weekly_leaderboard = 22,
           seat_race = 23, skip_it = 24, auto_seat_booster = 25, bonus_life_booster = 26, multiplier_booster = 27,
           clue_hunt_ticket = 28, brickbreaker_ticket = 29, secret_recipe_ticket = 30, carnival_catch_ticket = 31)
using SDK::DiffType;

/// The change of one amount.
struct DiffEventPayload {
  Game::DiffInfo DiffInfo;
  Game::DiffItemId DiffItemId = Game::DiffItemId::unknown;
  Game::DiffItemType DiffItemType = Game::DiffItemType::Consumable;
  /// With its sign; `LastValue` is the amount before.
  std::int64_t ItemAmount = 0, LastValue = 0;
  Game::DiffType DiffType = Game::DiffType::Source;
};

}  // namespace Game
