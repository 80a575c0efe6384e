#pragma once

#include <functional>
#include <string>

#include "app/game_types.h"
#include "engine/core/task.h"

namespace Game {

/// Where the game may show an interstitial. The names are sent as they stand.
NAMED_ENUM(InterstitialAdOrigin, finish_fail_retry = 0, finish_fail_to_home = 1, finish_win_to_home = 2,
           finish_win_to_next_level = 3, finish_fail_result = 4, finish_win_result = 5, finish_fail_to_home_dc = 6,
           finish_fail_before_result = 7, in_game_settings_quit = 8, coffee_break = 9, start_level = 10,
           cauldron_row_evaluation = 11, brick_breaker = 12, finish_win_to_next_stage = 13)

/// What the player gets for watching.
NAMED_ENUM(RewardedAdOrigin, finish_fail_continue = 0, finish_fail_retry = 1, more_health = 2, daily_challenge = 3,
           buy_booster_popup = 4, finish_success_rewarded_claim = 5, race_join = 6, store = 7,
           episode_finish_success_rewarded_claim = 8, daily_chain_reward = 9)

/// A place where an interstitial might be shown. `OnComplete` is answered exactly once, shown or not.
struct InterstitialAdRequest {
  InterstitialAdOrigin AdOrigin = InterstitialAdOrigin::start_level;
  UI::ScreenId ScreenId{};
  Engine::Completion<> OnComplete;
};

/// `Callback` hears exactly once whether the reward was earned.
struct RewardedAdRequest {
  RewardedAdOrigin AdOrigin = RewardedAdOrigin::store;
  std::string ScreenId;
  Engine::Completion<bool> Callback;
};

}  // namespace Game
