#pragma once

#include "app/game_types.h"

namespace Game {

/// Where an amount changed. The names are sent with every change.
NAMED_ENUM(DiffReason, none = 0, level_end = 1, progressive_event = 2, health = 3, race = 4, store = 5,
           gameplay = 6, chapter = 7, buy_booster_popup = 8, no_ads_popup = 9, welcome_back = 10, level_fail = 11,
           adventure_offer = 12, more_health = 13, daily_challenge = 14, first_session = 15, story_buy_serie = 17,
           serie_completed = 18, banner_offer_area = 20, chain_rewards_event = 21, medium_pack_offer = 23,
           win_streak_event = 24, serie_mode_reached_unlock_level = 25, league_completed = 27, daily_chain = 29,
           unknown = 30, episode_end = 31, bright_data_offer = 32, collection = 33, seat_pass = 34,
           balloon_rise = 37, badge_race_completed = 38, badge_race = 39, weekly_leaderboard_completed = 40,
           cauldron_event = 41, brick_breaker_event = 43, secret_recipe_event = 45, carnival_catch_event = 46,
           multiplier_booster = 49, promotion = 50, clue_hunt_event = 52, fail_favor_offer = 56,
           ticket_favor_offer = 58, more_health_banner_offer = 59, mission_event = 62, almedia = 63,
           christmas_pack_offer = 70, valentines_pack_offer = 71, easter_pack_offer = 72, summer_pack_offer = 73,
           autumn_pack_offer = 74, halloween_pack_offer = 75, black_friday_pack_offer = 76)

/// What the player did there, or what happened.
NAMED_ENUM(DiffReasonAction, none = 0, health_renew = 1, init_health = 2, keep_playing = 3, use = 4,
           chapter_reward_claim = 5, race_claimed = 6, buy = 7, welcome_back_claimed = 8, buy_booster_by_coin = 9,
           level_end_success = 10, first_session_gold = 11, unlock = 12, daily_challenge_claimed = 15,
           serie_purchase = 18, serie_complete_claim = 19, level_end_next = 20, level_end_rewarded_claim = 21,
           buy_refill_by_coin = 24, race_join = 25, store_daily_reward = 26, medium_pack_offer_claimed = 27,
           serie_mode_unlocked = 28, league_completed_claim = 29, win_streak_collect = 30, league_completed = 32,
           episode_end_rewarded_claim = 33, episode_end_next = 34, daily_chain_claimed = 35, unknown = 36,
           bright_data_accepted = 37, level_failed = 39, refill_health_rv = 42, refill_health_coin = 43,
           seat_pass_premium = 44, seat_pass_key_claimed = 45, seat_pass_free = 46, free_claim = 47, iap_claim = 48,
           seat_pass_event_earn = 49, seat_pass_event_unclaimed_auto_earn = 50,
           daily_challenge_replay_old_by_coin = 51, collection_unlock = 52, daily_challenge_replay_by_coin = 53,
           balloon_rise_claimed = 55, badge_race_completed = 56, badge_race_completed_claim = 57,
           badge_race_started = 58, caudron_event_completed = 59, cauldron_row_evaluation = 60,
           cauldron_event_started = 62, story_level_completed = 63, series_level_completed = 64,
           seat_league_level_completed = 65, weekly_leaderboard_completed = 66,
           weekly_leaderboard_reward_claimed = 67, cauldron_event_time_end = 68, brick_breaker_event_completed = 69,
           brick_breaker_ball_throw = 70, brick_breaker_event_started = 72, brick_breaker_event_time_end = 73,
           secret_recipe_event_started = 74, secret_recipe_event_time_end = 75, secret_recipe_event_completed = 76,
           secret_recipe_hammer_used = 77, carnival_catch_event_started = 78, carnival_catch_event_time_end = 79,
           carnival_catch_event_completed = 80, carnival_catch_ticket_used = 81, race_progress_earned = 82,
           buy_refill_by_skip_it = 85, daily_challenge_replay_old_by_skip_it = 86,
           daily_challenge_replay_by_skip_it = 87, daily_challenge_replay_unknown_by_skip_it = 88,
           daily_challenge_replay_unknown_by_coin = 89, multiplier_booster_tutorial = 90, promotion_claim = 91,
           clue_hunt_event_completed = 93, clue_hunt_event_started = 94, clue_hunt_event_time_end = 95,
           clue_hunt_event_clue_opened = 96, fail_favor_offer_claimed = 99, ticket_favor_offer_claimed = 101,
           chest_collect = 103, almedia_offer_earned = 104, christmas_pack_offer_claimed = 110,
           valentines_pack_offer_claimed = 111, easter_pack_offer_claimed = 112, summer_pack_offer_claimed = 113,
           autumn_pack_offer_claimed = 114, halloween_pack_offer_claimed = 115,
           black_friday_pack_offer_claimed = 116)

}  // namespace Game
