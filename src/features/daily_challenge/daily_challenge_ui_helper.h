#pragma once

#include <string>
#include <utility>
#include <vector>

#include "app/diff_info.h"
#include "economy/rv_usage_data.h"

namespace UI {

/// What it costs to play a day again, wherever that is offered.
struct DailyChallengeUIHelper {
  static int ReplayPrice(bool isCurrentDay);
  static bool CanPurchaseReply(bool isCurrentDay);
  /// Spends the price, or nothing.
  [[nodiscard]] static bool TryPurchase(bool isReplay, bool isCurrentDay);
  static bool IsRewardedButtonCanActive();
  static Game::RvUsageData GetRvUsageData();
  static Game::DiffInfo GetSkipItDiffInfo(bool isReplay, bool isCurrentDay);
  /// "DAILY_CHALLENGE_MONTH" and "DAILY_CHALLENGE_DAY" for a term.
  static std::vector<std::pair<std::string, std::string>> DateParameters(Engine::DateTime day);
};

}  // namespace UI
